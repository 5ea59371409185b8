/*
 * Sends floating balls through a teleport and checks when they may pass. The fixture builds it the
 * way a level does, from a registered template and saved data, and a ball has arrived once its x
 * is above 0. Passing needs a free exit, no lock on any of the three parts and a ball that nothing
 * holds. Arriving balls are set down at 3 -0.6, a little below the exit.
 */
#include "BallKinds.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/LevelObjsTypesDataManager.h"
#include "level/obstacles/LockableLevelObject.h"

// An entry at -3 0 and an exit at 3 0. Balls float where they are put.
struct Teleports : BallKinds {
  Ref<BaseLevelObject> teleport;

  Teleports() {
    LevelObjSaveData data;
    data.LevelObjName = "Whole", data.LevelObjType = "TeleportManager";
    // The names In and Out given here are what Part looks up later.
    data.AdditionalData = R"({
      "TeleportEntryData": { "Position": [-3, 0], "LevelObjType": "TeleportEntry", "LevelObjName": "In" },
      "TeleportExitData": { "Position": [3, 0], "LevelObjType": "TeleportExit", "LevelObjName": "Out" } })";
    auto& type = LevelObjsTypesDataManager::Instance->LevelObjsData[data.LevelObjType];
    teleport = type.LevelObjTemplate.Create<BaseLevelObject>({}, LevelObjsManager::Instance->object);
    teleport->LoadData(data);
  }
  Ref<BallBase> Float(Vector2 at) {
    auto ball = Put("Normal", "Red", at);
    // A pinned ball wouldn't be taken, and with gravity it would fall past the entry.
    ball->UnPin();
    ball->Rigidbody->GravityScale = 0;
    return ball;
  }
  Ref<LockableLevelObject> Part(const char* name) {
    // The cast isn't checked, so the name must belong to a LockableLevelObject.
    return static_cast<LockableLevelObject*>(LevelObjsManager::Instance->GetLevelObjByName(name).Get());
  }
  static bool HasArrived(Ref<BallBase> ball) { return ball->object->Position().x > 0; }
};

TEST_F(Teleports, LetBallsThroughOneByOne) {
  // It lies just where balls come out, which closes the way for both.
  auto blocker = Put("Normal", "Blue", {3, -0.6f});
  // Both are 0.54 from the entry, one on each side, so either may go first. The checks below don't
  // care which.
  auto first = Float({-3.54f, 0}), second = Float({-2.46f, 0});
  world.Play(0.5f);
  EXPECT_FALSE(HasArrived(first) || HasArrived(second));

  blocker->object->Destroy();
  world.Play(0.5f);
  EXPECT_NE(HasArrived(first), HasArrived(second)) << "the one that has come lies in the exit";
  auto& arrived = HasArrived(first) ? first : second;
  EXPECT_LT(Distance(arrived->object->Position(), {3, -0.6f}), 0.01f);

  // Moving the first one away clears the exit for the other.
  arrived->object->SetPosition({0, 5});
  world.Play(0.5f);
  EXPECT_TRUE(HasArrived(arrived == first ? second : first));
}

TEST_F(Teleports, AreClosedByALockOnAnyPart) {
  for (auto* name : {"Whole", "In", "Out"}) {
    Part(name)->Lock();
    auto ball = Float({-3, 0});
    world.Play(0.2f);
    EXPECT_FALSE(HasArrived(ball)) << name;
    Part(name)->Unlock();
    world.Play(0.2f);
    EXPECT_TRUE(HasArrived(ball)) << name;
    // Gone at once, or it would block the exit for the next name.
    ball->object->DestroyNow();
  }
}

TEST_F(Teleports, LeaveWhatIsHeld) {
  auto ball = Float({-3, 0});
  for (auto hold : {BallHold::Lock, BallHold::Pin, BallHold::Chain}) {
    ball->Hold(hold);
    world.Play(0.2f);
    EXPECT_FALSE(HasArrived(ball)) << int(hold);
    ball->LetGo(hold);
    // Put back before any time passes, so that the next hold finds it in the entry.
    ball->object->SetPosition({-3, 0});
  }
  world.Play(0.2f);
  EXPECT_TRUE(HasArrived(ball));
}

TEST_F(Teleports, FreeABallThatIsStuckInTheExit) {
  // A locked exit still pushes out a ball that lies in it.
  Part("Out")->Lock();
  auto ball = Float({3, 0.2f});
  world.Play(0.2f);
  EXPECT_LT(Distance(ball->object->Position(), {3, -0.6f}), 0.01f);
  ball->object->SetPosition({3, -0.7f});
  world.Play(0.2f);
  EXPECT_FLOAT_EQ(ball->object->Position().y, -0.7f) << "it lies before the exit, not in it";
}

TEST_F(Teleports, ComeBackFromLevelFiles) {
  auto saved = teleport->SaveData();
  // Moved after saving, so that loading has something to put back.
  Part("In")->object->SetPosition({0, 0});
  teleport->LoadData(saved);
  EXPECT_EQ(Part("In")->object->Position(), Vector2(-3, 0));
  EXPECT_EQ(Part("Out")->object->Position(), Vector2(3, 0));
}
