/*
 * Places fans and windmills and measures what they do to balls and to their own wings. Place makes
 * an obstacle from its type's template and loads its data as a level would, and SpeedAt probes the
 * wind with a fresh ball that it removes again. Obstacles stay until a test destroys them, so fans
 * that are to be compared must be taken away in between.
 */
#include "BallKinds.h"
#include "level/core/PhysicsSettings.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/LevelObjsTypesDataManager.h"
#include "level/obstacles/LockableLevelObject.h"

struct WindObstacles : BallKinds {
  Ref<LockableLevelObject> Place(const char* type, const char* own, LevelObjSaveData data = {}) {
    // The name is the type as well, so two obstacles of one type share a name here. The data came
    // by value, so the caller's copy stays as it was.
    data.LevelObjName = data.LevelObjType = type;
    data.AdditionalData = own;
    auto& made = LevelObjsTypesDataManager::Instance->LevelObjsData[type].LevelObjTemplate;
    auto placed = made.Create<LockableLevelObject>({}, LevelObjsManager::Instance->object);
    placed->LoadData(data);
    return placed;
  }
  // How fast a ball is there after a tenth of a second, in metres a second to the right.
  float SpeedAt(Vector2 place) {
    auto ball = Put("Normal", "Red", place);
    ball->UnPin();
    // Without gravity the ball moves only by what pushes it, and the speed to the side is that of
    // the wind.
    ball->Rigidbody->GravityScale = 0;
    world.Frames(5);
    float speed = ball->Rigidbody->Velocity.x;
    // Removed at once, so that it can't get in the way of the next probe at the same place.
    ball->object->DestroyNow();
    return speed;
  }
};

TEST_F(WindObstacles, FansPushWhatIsBeforeThem) {
  auto fan = Place("WindGenerator", R"({ "WindAreaSizeX": 4, "WindAreaSizeY": 2, "ForceAmount": 20 })");
  EXPECT_GT(SpeedAt({2, 0}), 1);
  EXPECT_FLOAT_EQ(SpeedAt({4.1f, 0}), 0) << "the area ends 3.5 ahead";
  // The area is 2 high, and a ball 1.6 above the middle is out of it.
  EXPECT_FLOAT_EQ(SpeedAt({2, 1.6f}), 0);
  fan->Lock();
  EXPECT_FLOAT_EQ(SpeedAt({2, 0}), 0);
  fan->Unlock();
  EXPECT_GT(SpeedAt({2, 0}), 1);
}

TEST_F(WindObstacles, FansBlowToWhereTheyLook) {
  LevelObjSaveData mirrored, turned;
  mirrored.Scale = {-1, 1, 1};
  turned.Rotation = {0, 0, 180};
  // A mirrored fan and one turned by half a circle both look to the left, so one pair of checks
  // serves both.
  for (auto& data : {mirrored, turned}) {
    auto fan = Place("WindGenerator", "{}", data);
    EXPECT_LT(SpeedAt({-2, 0}), -1);
    EXPECT_FLOAT_EQ(SpeedAt({2, 0}), 0);
    fan->object->DestroyNow();
  }
}

TEST_F(WindObstacles, FansKeepUpWithGravityExceptUnderWater) {
  world.Load(R"({ "GravityManager": {} })");
  const char* own = R"({ "ForceAmount": 10 })";
  auto fan = Place("WindGenerator", own);
  float usual = SpeedAt({2, 0});
  fan->object->DestroyNow();

  // Twice the usual 9.81, so a fan that keeps pace gives twice the speed. The fan is placed anew
  // after the change.
  GravityManager::Instance->UpdateValue(-19.62f);
  fan = Place("WindGenerator", own);
  EXPECT_NEAR(SpeedAt({2, 0}), 2 * usual, 0.01f);
  fan->object->DestroyNow();

  Place("WindGenerator", own);  // level files name it before the water, or after
  // Gravity is still doubled here, yet the fan must push as usual. DampeningAmount is 0 so that
  // the water doesn't slow the ball and spoil the comparison.
  world.Load(R"({ "WaterPhysics": { "WaterAreaCollider": ".", "DampeningAmount": 0 },
                   "BoxCollider": { "Size": [20, 20], "IsArea": true } })");
  EXPECT_NEAR(SpeedAt({2, 0}), usual, 0.01f);
}

TEST_F(WindObstacles, WindmillsTurnUnlessALockHoldsThem) {
  auto lock = Place("WindGenerator", "{}");  // any obstacle can stand for one here
  auto free = Place("Windmill", R"({ "TurnSpeed": 90 })"), held = Place("Windmill", R"({ "TurnSpeed": 90 })");
  held->SetInteractableLock(lock);
  // The mills were placed by hand and not by a level, so the test has to tell them that loading is
  // over.
  LevelObjsManager::Instance->OnLevelObjsLoaded.Raise();
  auto turned = [](auto& mill) { return mill->object->Child("Wings")->Rotation(); };
  world.Frames(50);
  // 50 frames are one second, so 90 degrees a second end at -90. The remainder makes -90 and 270
  // the same.
  EXPECT_NEAR(std::remainder(turned(free) + 90, 360), 0, 0.1f);
  EXPECT_FLOAT_EQ(turned(held), 0);
  held->Unlock();
  free->Lock();
  world.Frames(25);
  // Now the roles are changed: the locked mill keeps its -90, and the other turns for half a
  // second to -45.
  EXPECT_NEAR(std::remainder(turned(free) + 90, 360), 0, 0.1f);
  EXPECT_NEAR(std::remainder(turned(held) + 45, 360), 0, 0.1f);
}
