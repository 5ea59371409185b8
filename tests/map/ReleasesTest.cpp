#include "engine/Content.h"
#include "engine/Test.h"
#include "level/files/LevelDataHelper.h"
#include "map/LevelButton.h"
#include "map/LevelUnlockConfig.h"

static bool IsThere(int level) {
  try {
    return !ReadContent(Format("level/levels/ScriptableLevel{0}.json", level)).empty();
  } catch (const std::exception&) {
    return false;
  }
}

TEST(Releases, FitTheLevelsThatThereAre) {
  static constexpr auto advice = "run tools/map/pages.py";
  TestWorld world;
  Table<LevelUnlockConfig> releases{"map/releases.json"};
  EXPECT_TRUE(releases->IsValid());
  EXPECT_FALSE(IsThere(releases->maximumLevelCount + 1)) << advice;
  auto page = world.Load(R"({ "active": false, "children": [{ "use": "map/scenes/Map0" }] })");
  for (auto& button : page->GetAllInChildren<LevelButton>()) {
    if (button->LevelNumber > releases->maximumLevelCount) break;
    EXPECT_TRUE(IsThere(button->LevelNumber)) << advice;
    EXPECT_EQ(button->isHard, LevelDataHelper::IsHardLevel(button->LevelNumber))
        << button->LevelNumber << ": " << advice;
  }
}
