/*
 * Checks that level objects keep their saved data and that LevelObjsManager finds them by name,
 * type and field while they exist. Place makes a plain object and gives it its data through
 * LoadData, as a level file would; from then on the registry knows it. The tests save it again or
 * destroy it and look at what the registry still tells.
 */
#include "engine/Test.h"
#include "level/obstacles/LevelObjsManager.h"

class PlainLevelObj : public BaseLevelObject {
  // Puts the name before the JSON, so the saved text shows whether the name was already set when
  // this was called.
  void ReadOwnData(const std::string& json) override { own = LevelObjName + json; }
  std::string OwnData() const override { return own; }
  std::string own;
};
DESCRIBE(PlainLevelObj)

struct LevelObjs : testing::Test {
  TestWorld world;
  Ref<LevelObjsManager> registry = world.Load<LevelObjsManager>(R"({ "LevelObjsManager": {} })");

  Ref<BaseLevelObject> Place(std::string type, std::string name, int field = 0) {
    LevelObjSaveData data;
    data.Position = {2, 3, 0};
    data.Rotation = {0, 0, 30};
    data.Scale = {2, 1, 1};
    data.LevelObjType = type, data.LevelObjName = name;
    data.FieldIndex = field;
    data.AdditionalData = "{}";
    auto placed = world.Load<BaseLevelObject>(R"({ "PlainLevelObj": {} })");
    placed->LoadData(data);
    return placed;
  }
};

TEST_F(LevelObjs, ComeBackFromLevelFiles) {
  auto data = Place("Lock", "Lock_1", 1)->SaveData();
  EXPECT_EQ(data.Position, Vector3(2, 3, 0));
  EXPECT_FLOAT_EQ(data.Rotation.z, 30);
  EXPECT_EQ(data.Scale, Vector3(2, 1, 1));
  EXPECT_EQ(std::tuple(data.LevelObjType, data.LevelObjName, data.FieldIndex), std::tuple("Lock", "Lock_1", 1));
  EXPECT_EQ(data.AdditionalData, "Lock_1{}") << "the kind reads its own part last";
}

TEST_F(LevelObjs, AreFoundUntilTheyGo) {
  auto lock = Place("Lock", "Lock_1", 1), twin = Place("Lock", "Lock_1", 2);
  // Placing has registered it already, so a second time is refused and the count stays at 2.
  EXPECT_FALSE(registry->TryAddLevelObjPerType(lock));
  EXPECT_EQ(registry->GetLevelObjByName("Lock_1"), lock) << "the first keeps the name";
  EXPECT_EQ(registry->GetCountForLevelObjType(*lock), 2);
  // A field without objects gives null, not an empty list.
  EXPECT_FALSE(registry->GetLevelObjsByTypesCurrentGamefieldIndexByRef(0));

  auto* field = registry->GetLevelObjsByTypesCurrentGamefieldIndexByRef(1);
  ASSERT_TRUE(field);
  lock->object->Destroy();
  world.Frames();
  // The list of the field stays valid and just loses the object. The name goes with its first
  // owner and doesn't pass to the twin, which is still found by type.
  EXPECT_TRUE(field->Find("Lock")->List.empty());
  EXPECT_FALSE(registry->GetLevelObjByName("Lock_1"));
  EXPECT_EQ(registry->GetLevelObjsByTypes("Lock")->List, std::vector{twin});
}
