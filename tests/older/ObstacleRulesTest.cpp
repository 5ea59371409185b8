/*
 * Tries the obstacles of older levels: locks and their order, chains, iron bars, walls, and what a
 * rocket sets going as it passes. The fixture finds objects by name through LevelObjsManager and
 * opens locks with Fill, so a test can open a level from JSON, change one thing and read the state
 * that follows. Where older levels and today's differ, the same row of obstacles is flown over in
 * both. Other tests look at where balls land that come near a lock.
 */
#include "OlderLevel.h"
#include "app/audio/AudioManager.h"
#include "level/boosters/BroughtAlong.h"
#include "level/core/ScoreManager.h"
#include "level/core/TickBase.h"
#include "level/goals/BallMissionBoulderCollect.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/chains/LevelObjChain.h"
#include "level/obstacles/locks/Padlock.h"
#include "level/view/LevelFieldsManager.h"
#include "level/view/OnGameFieldIndexChangeActions.h"
#include "older/GameManager.h"

// Counts how often it is freed, since a second opening of the same obstacle couldn't be told from
// its state.
class Trapdoor : public LockableLevelObject {
  void OnLocked() override {}
  void OnFreed() override { ++timesOpened; }

 public:
  int timesOpened = 0;
};
DESCRIBE(Trapdoor)

struct OlderObstacles : OlderLevel {
  static Ref<BaseLevelObject> Find(const std::string& name) {
    return LevelObjsManager::Instance->GetLevelObjByName(name);
  }
  // Names the locks whose turn it is, each followed by a space. One that is unlocked is left out
  // even if it still counts as active.
  static std::string Active() {
    std::string names;
    for (auto& [name, levelObj] : LevelObjsManager::Instance->LevelObjsByName)
      if (auto lock = levelObj->Get<Padlock>(); lock && lock->IsActive() && !lock->IsUnlocked()) names += name + " ";
    return names;
  }
  // 99 is more than any lock in these levels asks for. The time after it lets the lock open and
  // the next ones take their turn, so a check may follow at once.
  void Fill(const char* name) {
    Find(name)->Get<Padlock>()->IncreaseCurrentAmountAndCheckLock(99);
    world.Play(1.5f);
  }
};

TEST_F(OlderObstacles, LocksOpenFromTheLowestOrderUp) {
  OpenOlder(
      "",
      R"(, "lockInfos": [{ "LockIndex": 7, "CollectionType": "Blue", "MaxCollectionAmount": 4, "UnlockIndex": 1 }])",
      R"(, "levelObjects": [{ "LevelObjType": "Lock", "LevelObjName": "Lock_5", "OrderIndex": 1, "AdditionalData": "{\"SubMatchType\": \"Red\"}" },
                 { "LevelObjType": "Lock", "LevelObjName": "Lock_6", "OrderIndex": 0 },
                 { "LevelObjType": "UnLock", "LevelObjName": "UnLock_7", "OrderIndex": 9 }])");
  EXPECT_EQ(Active(), "Lock_6 ");
  EXPECT_EQ(Find("Lock_5")->object->Child("Look/Metal/Lock")->Get<Picture>()->Sprite, Sprite("obstacle_lock_red"))
      << "it has its colour, though its turn is still to come";
  // The record with LockIndex 7 belongs to UnLock_7 by the number in its name, and fills in what
  // the object itself leaves open.
  auto& settings = Find("UnLock_7")->Get<Padlock>()->LockData;
  EXPECT_EQ(settings.SubMatchType, "Blue") << "its record says so";
  EXPECT_EQ(settings.NeededCollectionAmount, 4);
  Fill("Lock_6");
  // The record's UnlockIndex of 1 goes before the OrderIndex of 9, so UnLock_7 has its turn
  // together with Lock_5.
  EXPECT_EQ(Active(), "Lock_5 UnLock_7 ");
}

// What hangs on its ends may go.
TEST_F(OlderObstacles, LocksKeepChainsWhole) {
  OpenOlder("Red 2.8 0, Blue -4 4", "",
            R"(, "levelObjects": [
                 { "LevelObjType": "Chain", "LevelObjName": "Chain_0", "AdditionalData": "{\"ChainFirstPosition\": {\"x\": -3}, \"ChainLastPosition\": {\"x\": 3}, \"LastPositionConnectObjName\": \"Normal_Red_1\"}" },
                 { "LevelObjType": "Lock", "LevelObjName": "Lock_0", "Position": [0, -0.5], "AdditionalData": "{\"LockedObjName\": \"Chain_0\"}" }])");
  auto chain = Find("Chain_0")->Get<LevelObjChain>();
  // The right end hangs on this ball. Without a lock the chain would break now, as Chain_2 does in
  // the next test.
  BallManager::Instance->GetBallByName("Normal_Red_1")->Destroy();
  world.Play(1);
  EXPECT_FALSE(chain->IsBreaking);
  EXPECT_NEAR(chain->GetChainLinks().back().ChainLinkObj->Position().x, 3, 0.5f) << "nailed to its place";
  Fill("Lock_0");
  EXPECT_TRUE(chain->IsBreaking);
}

TEST_F(OlderObstacles, ChainsHoldThoughTheirGoalBallGoes) {
  OpenOlder("", "", R"(, "levelObjects": [
                 { "LevelObjType": "Chain", "LevelObjName": "Chain_1", "AdditionalData": "{\"ChainLastPosition\": [3, 0], \"LastPositionConnectObjName\": \"MissionCollect_Lemon_1\"}" },
                 { "LevelObjType": "Chain", "LevelObjName": "Chain_2", "AdditionalData": "{\"ChainLastPosition\": [3, 4], \"LastPositionConnectObjName\": \"Normal_Red_2\"}" },
                 { "LevelObjType": "Chain", "LevelObjName": "Chain_3", "AdditionalData": "{\"ChainLastPosition\": [3, -4], \"LastPositionConnectObjName\": \"LineInEgg_Egg_3\"}" }],
               "levelBalls": [{ "Index": 1, "MainType": "MissionCollect", "SubType": "Lemon", "Position": [3, 0] },
                              { "Index": 2, "MainType": "Normal", "SubType": "Red", "Position": [3, 4] },
                              { "Index": 3, "MainType": "LineInEgg", "SubType": "Egg", "Position": [3, -4] }])");
  // Takes away what each chain hangs on. Only the one on the plain red breaks; those on a
  // MissionCollect and a LineInEgg ball hold.
  for (int end : {1, 2, 3}) BallManager::Instance->BallsByIndex[end]->Destroy();
  world.Frames(3);
  EXPECT_FALSE(Find("Chain_1")->Get<LevelObjChain>()->IsBreaking);
  EXPECT_TRUE(Find("Chain_2")->Get<LevelObjChain>()->IsBreaking);
  EXPECT_FALSE(Find("Chain_3")->Get<LevelObjChain>()->IsBreaking);
}

TEST_F(OlderObstacles, ChainsSoundOnlyIfTheyBreakByThemselves) {
  OpenOlder(
      "", "",
      R"(, "levelObjects": [{ "LevelObjType": "Chain", "LevelObjName": "Cut", "AdditionalData": "{\"ChainLastPosition\": [3, 0]}" },
                         { "LevelObjType": "Chain", "LevelObjName": "Broken", "AdditionalData": "{\"ChainLastPosition\": [3, 3]}" }])");
  // A chain that is already marked as breaking stays silent in BreakChain. It has to be the first
  // of the two, or the sound of the other would still be playing when it is checked.
  Find("Cut")->Get<LevelObjChain>()->SetChainIsBreaking(true);  // as scissors do
  for (auto* name : {"Cut", "Broken"}) {
    Find(name)->Get<LevelObjChain>()->BreakChain(1);
    world.Frames();
    // One side is a std::string so that the texts are compared and not two pointers.
    EXPECT_EQ(AudioManager::Instance->IsPlaying(GameAudioNames::DisableChainSound), name == std::string("Broken"));
  }
}

// The balls that are left above would open those below.
TEST_F(OlderObstacles, LocksRestWhileTheViewMovesOn) {
  OpenOlder("Blue 0 0, Blue 2 0", "",
            R"(, "levelObjects": [{ "LevelObjType": "Lock", "LevelObjName": "Lock_0", "Position": [0, 3],
                                             "AdditionalData": "{\"SubMatchType\": \"Blue\"}" }])");
  auto& lock = *Find("Lock_0")->Get<Padlock>();
  int fed = 0;
  for (bool isMoving : {true, false}) {
    // Raises the event by hand instead of moving the view, so the balls and the lock stay where
    // they are.
    LevelFieldsManager::Instance->Get<OnGameFieldIndexChangeActions>()->OnScreenChangeCor.Raise(isMoving);
    BallManager::Instance->GetBallsByMainAndSubType("Normal", "Blue").front()->Destroy();
    world.Play(2);
    // The ball that goes while the view moves adds nothing, the next one adds 1. If the first were
    // only counted late, the second round would find 2.
    EXPECT_EQ(lock.CurrentCollectedAmount, fed++);
  }
}

TEST_F(OlderObstacles, IronBarsMoveAtOnce) {
  OpenOlder("Red 0 0, Red 1 0", "",
            R"(, "levelObjects": [{ "LevelObjType": "IronBar", "LevelObjName": "IronBar_0", "Position": [-4, -4],
                                          "AdditionalData": "{\"_minSize\": 1, \"_maxSize\": 3, \"_moveSpeed\": 6}" }])");
  auto isOut = [&] { return world.Read("LevelObjIronBar.IronBarData._isInEndPosition") == "true"; };
  Put("Disco", "Red", -4, 4);
  world.Play(0.3f);
  Tap(-4, 4);
  world.Frames(2);
  EXPECT_TRUE(isOut());
  // Two frames after the tap the bar is out already. Were it to move again while the balls pop, it
  // would be found back at its start after these six seconds.
  world.Play(6);
  EXPECT_TRUE(isOut()) << "once a move";
}

// A metre aside of locks. Without a loose ball they come to the middle.
TEST_F(OlderObstacles, SpecialBallsOfThePlayerKeepClearOfLocks) {
  // The loose ball lies at 3, 2, a metre to the right of the lock at 2, 2, so the place for the
  // new one is a metre further on at 4, 2. Once that ball is pinned, the middle at 0, 0 is left.
  for (auto [isLoose, place] : {std::pair(true, Vector2{4, 2}), {false, Vector2()}}) {
    OpenOlder("Red 0 -6", "",
              R"(, "levelObjects": [{ "LevelObjType": "Lock", "LevelObjName": "Lock_0", "Position": [2, 2] }])");
    auto ball = BallManager::Instance->CreateBall("Normal", "Blue", {3, 2});
    ball->Hold(BallHold::Lock);
    if (!isLoose) ball->Pin();
    Ref<BallBase> brought;
    // The place is checked at the moment the ball is added, since it may have moved by the time
    // Play returns. Balls without BroughtAlong are passed over. The reference kept here proves in
    // the end that a ball came at all; otherwise a check that never ran would pass.
    BallManager::Instance->OnBallAdded.Add(&*BallManager::Instance, [&](Ref<BallBase> added) {
      if (!added->Get<BroughtAlong>()) return;
      EXPECT_LT(Distance(added->object->Position(), place), 0.6f) << isLoose;
      brought = added;
    });
    GameRelevantDatas::Instance->PreviousCrown = 1;
    auto step = Scenes::Find("Bring special balls")->Get<TickBase>();
    step->Run(step->Tick());
    world.Play(4);
    EXPECT_TRUE(brought);
  }
}

// What comes to the only coloured ball, close above a lock.
struct AboveALock : OlderObstacles {
  AboveALock() {
    OpenOlder("Red 3 2", "",
              R"(, "levelObjects": [{ "LevelObjType": "Lock", "LevelObjName": "Lock_0", "Position": [3.24, 1] }])");
  }
  // Takes the ball to be at 2.16, a little above the 2 it is put at, which makes 3.16.
  static constexpr float aside = 2.16f + 1;  // a metre higher than the ball
  // Two frames pass first so that what was just asked for is in the list. There has to be at least
  // one by then, as front is called without a check.
  Ref<BallBase> FirstOf(const char* mainType) {
    world.Frames(2);
    return BallManager::Instance->GetBallByMainTypeAsList(mainType).front();
  }
};
TEST_F(AboveALock, PiecesOfAMushroomLandAside) {
  Put("MissionFragileCollect", "Mushroom", -2, 3)->Explode(BallActionData::ByPlayer());
  auto piece = FirstOf("MissionFragileCollect");
  while (piece->IsHeldBy(BallHold::Flight)) world.Frames();
  // Measured only after the flight, since the height on the way says nothing about the place.
  EXPECT_NEAR(piece->object->Position().y, aside, 0.1f);
}
TEST_F(AboveALock, TheBombThatHelpsComesAsideAndReachesFar) {
  GameManager::Instance->PlaceBombNearARandomBall();
  auto bomb = FirstOf("Bomb");
  // Pinned so that it doesn't sink before it goes off; the distances below are reckoned from its
  // place.
  bomb->Pin();
  EXPECT_NEAR(bomb->object->Position().y, aside, 0.1f);
  // From a bomb at 3, 3.16 the first is about 2.91 away and the second 3.04, so the edge of its
  // reach has to lie between them.
  auto inReach = Put("Normal", "Blue", 0.1f, 2.93f), beyond = Put("Normal", "Blue", 3, 6.2f);
  world.Play(2);
  EXPECT_FALSE(inReach);
  EXPECT_TRUE(beyond);
}

// Also if the wall reaches only a little into their way. What lies before it pops, and all on the other side.
TEST_F(OlderObstacles, RocketsSplashAgainstWalls) {
  // The lower end of a wall that stands at x = 2 and goes up to 3. The rocket flies along y = 0:
  // the first wall lies right across its way, the second begins 0.3 above it.
  for (float end : {-2.0f, 0.3f}) {
    OpenOlder("Red 3 0", "",
              Format(R"(, "levelObjects": [{ "LevelObjType": "ImpenetrableWall", "AdditionalData":
                 "{\"isOpenEnded\": true, \"Spline\": [{\"position\": [2, {0}]}, {\"position\": [2, 3]}]}" }])",
                     end));
    world.Load(R"({ "ObjectPoolingManager": {} })");
    auto rocket = Put("Rocket", "Normal", 1.3f, 0), before = Put("Normal", "Blue", 1.4f, -0.5f),
         behind = Put("Normal", "Green", -2, 0);
    world.Frames(2);
    rocket->Explode(BallActionData::ByPlayer());
    Ref<Object> splash;
    // The splash is looked for in each frame, up to 60 of them, as it appears only when the rocket
    // gets to the wall.
    for (int i = 0; i < 60 && !splash; ++i, world.Frames()) splash = Scenes::Find("Wall hit");
    ASSERT_TRUE(splash) << end;
    EXPECT_NEAR(splash->Position().x, 2, 0.2f);
    world.Play(1);
    EXPECT_FALSE(before || behind) << end;
    // The red at 3, 0 is left, as it lies behind the wall.
    EXPECT_EQ(Count("Normal"), 1);
  }
}

// A row over which a rocket flies: a lid, a mill, a fan and a chain, each with a lock.
static const std::string row = [] {
  std::string objects;
  // The data is put into a string within the JSON, so its quotes have to be escaped here already.
  // The chain hangs upright at x = 3 and crosses the row, while the locks lie five metres below,
  // out of the rocket's way.
  const struct {
    const char* type;
    float x;
    const char* data;
  } held[] = {{"Lid", -3.8f, R"(\"SizeX\": 0.3)"},
              {"Windmill", -1.9f, R"(\"TurnSpeed\": 60)"},
              {"WindGenerator", 1.9f, R"(\"WindAreaSizeX\": 2)"},
              {"Chain", 3,
               R"(\"ChainFirstPosition\": {\"x\": 3, \"y\": 1.5}, \"ChainLastPosition\": {\"x\": 3, \"y\": -1.5})"}};
  for (auto& each : held)
    objects += Format(
        R"({0}{ "LevelObjType": "{1}", "LevelObjName": "{1}", "Position": [{2}, 0], "AdditionalData": "{ {3} }" },
        { "LevelObjType": "Lock", "LevelObjName": "Lock of {1}", "Position": [{2}, -5], "AdditionalData": "{ \"LockedObjName\": \"{1}\" }" })",
        objects.empty() ? "" : ", ", each.type, each.x, each.data);
  return Format(R"(, "levelObjects": [{0}])", objects);
}();

struct RocketOverObstacles : OlderObstacles {
  // Sends a rocket from the middle along the row. The red lies past the chain, so its going proves
  // that the flight went over the whole right side. For this way the turn is 0 in older levels and
  // 90 in today's.
  void Fly(float turn) {
    auto rocket = Put("Rocket", "Normal", 0, 0);
    Put("Normal", "Red", 3.7f, 0);  // at the end of its way
    rocket->object->SetRotation(turn);
    world.Play(0.2f);
    rocket->Explode(BallActionData::ByPlayer());
    world.Play(3);
    EXPECT_EQ(Count("Normal"), 0);
  }
  void ExpectState(bool isLidClosed, bool doesMillTurn, bool doesFanBlow, bool isChainBroken) {
    EXPECT_EQ(world.Read("LevelObjLid.isClosed"), isLidClosed ? "true" : "false");
    EXPECT_EQ(world.Read("LevelObjWindmill.canTurn"), doesMillTurn ? "true" : "false");
    EXPECT_EQ(Find("WindGenerator")->object->GetInChildren<Wind>()->IsEnabled(), doesFanBlow);
    EXPECT_EQ(Find("Chain")->Get<LevelObjChain>()->IsBreaking, isChainBroken);
  }
};
TEST_F(RocketOverObstacles, StartsThemInOlderLevels) {
  OpenOlder("", "", row);
  // Held by their locks, the four are at rest. This is checked before the flight so that what
  // changes is the rocket's doing.
  ExpectState(true, false, false, false);
  Fly(0);
  ExpectState(false, true, true, false);  // a lock hangs on the chain
  Fill("Lock of Lid");
  Fill("Lock of WindGenerator");
  Fill("Lock of Chain");
  // Lid and fan were set going by the rocket and stay so when their locks open. The chain breaks
  // only now, after its own lock is gone.
  ExpectState(false, true, true, true);
}
TEST_F(RocketOverObstacles, LeavesThemAsTheyAreInTodays) {
  Open("", "", row);
  Fly(90);
  // The same flight leaves the state as it was before the locks open, chain included.
  ExpectState(true, false, false, false);
}

TEST_F(OlderObstacles, OpenOnlyOnceAfterAnExplosion) {
  OpenOlder("");
  auto door = world.Load<Trapdoor>(R"({ "Trapdoor": {} })");
  door->Lock();
  door->FreeByExplosion({});
  door->FreeByExplosion({});
  door->Unlock();
  // The first explosion frees it. The second and the Unlock after them find it free and mustn't
  // call OnFreed again.
  EXPECT_EQ(door->timesOpened, 1);
  door->Lock();
  door->Unlock();
  EXPECT_EQ(door->timesOpened, 2) << "it was shut again";
}

TEST_F(OlderObstacles, BouldersScoreWithEachHit) {
  OpenOlder("");
  auto boulder = Put("MissionBoulderCollect", "Stone", 0, 0);
  boulder->Get<BallMissionBoulderCollect>()->MissionBoulderCollectData = {.AmountToDestroy = 2};
  world.Frames(2);
  // The worth is read before the first hit, as the boulder is gone when the score is checked.
  int worth = boulder->Score, hits = 0;
  for (; boulder && hits < 9; ++hits, world.Frames(2)) boulder->Explode(BallActionData::ByPlayer());
  EXPECT_GT(worth, 0);
  // Two layers at two hits each make 4, and each of these hits scores, not only the ones that take
  // a layer off.
  EXPECT_EQ(hits, 4);
  EXPECT_EQ(ScoreManager::Instance->GameScore(), 4 * worth);
}
