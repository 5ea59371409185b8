// Baby animals: how they come down, what collects them and what waits for them.
#include "BallKinds.h"
#include "level/core/Interaction.h"
#include "level/goals/IBallContainer.h"
#include "level/goals/MissionsManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/LevelObjsTypesDataManager.h"
#include "level/view/LevelFieldsManager.h"

// Gives the body a sideways speed between -1 and 1 at each fixed step and sets its vertical speed
// to 0. An animal that has this never comes to rest for long.
class Swaying : public Component {
  void OnFixedStep() override { Get<Body>()->Velocity = {std::sin(float(Time::Now()) * 8), 0}; }
};
DESCRIBE(Swaying)

class HoldingLock : public BaseLevelObject {
 public:
  Ref<BallBase> held;

 private:
  // Gives back the hold that the test took on the ball when it made this lock. The ball may be
  // destroyed before its lock, hence the look at held first.
  void OnDisabled() override {
    BaseLevelObject::OnDisabled();
    if (held) held->Unlock();
  }
};
DESCRIBE(HoldingLock)

static Routine OpenLock(Ref<BallBase> held) {
  // Lives in the coroutine until its end, so the interaction called Lock lasts for the two seconds
  // and until Unlock has been called.
  Interaction lock("Lock");
  co_await Seconds(2);
  held->Unlock();
}

struct BabyAnimals : BallKinds {
  // Put leaves its ball pinned. Taking the pin away at once lets the animal fall from the given
  // place with the next played time.
  Ref<BallBase> Free(Vector2 at, std::string subType = "BabyDuck") {
    auto animal = Put("MissionLineCollect", std::move(subType), at);
    animal->UnPin();
    return animal;
  }
  static bool IsGliding(const Ref<BallBase>& animal) {
    return animal->object->Child("Look/Baby/Parachute")->IsActive();
  }
  // Turned round so that falling gives a positive speed.
  static float Fall(const Ref<BallBase>& animal) { return -animal->Rigidbody->Velocity.y; }

  void DrawLine(float y) {
    auto* line = LevelObjsTypesDataManager::Instance->LevelObjsData.Find("LineCollectLine");
    LevelObjSaveData data;
    data.Position = Vector2{0, y};
    data.LevelObjType = data.LevelObjName = "LineCollectLine";
    data.AdditionalData = R"({ "Spline": [{ "position": [-5, 0] }, { "position": [5, 0] }] })";
    line->LevelObjTemplate.Create<ISaveLoadLevelObj>({}, LevelObjsManager::Instance->object)->LoadData(data);
  }
  // The first call sets up the goal with 0 of 5, so a test has to call it before something is
  // collected. Later calls only read the amount, and their subType is not looked at.
  int Collected(std::string subType) {
    static constexpr int needed = 5;
    auto& goals = MissionsManager::Instance->MissionEntries->Entries;
    if (goals.empty()) goals = {{"MissionLineCollect", subType, 0, needed}};
    return goals[0].CurrentAmount;
  }
  // Runs the waiting step and plays the world in pieces of 0.1 seconds until the step is done. The
  // result is 0 if it ends at once, and the limit of 30 seconds keeps a wait without end from
  // hanging the test. Animals go on moving meanwhile.
  float SecondsOfWait() {
    world.Define("test/Wait", R"({ "TickWaitForMovingMissionLineCollects": {} })");
    auto step = Template("test/Wait").Create();
    auto wait = step->Get<TickBase>()->Run(step->Get<TickBase>()->Tick());
    float seconds = 0;
    for (; wait.IsRunning() && seconds < 30; seconds += 0.1f) world.Play(0.1f);
    return seconds;
  }
};

TEST_F(BabyAnimals, GlideOnlyWhereNothingHoldsThemUp) {
  Put("Rock", "Rock", {0, -2});
  auto resting = Free({0, -0.95f}), falling = Free({3, 4}), locked = Free({-3, 4});
  // A locked animal hangs in the air without falling, so it must keep its parachute folded until
  // Unlock.
  locked->Lock();
  world.Play(1);
  EXPECT_FALSE(IsGliding(resting));
  EXPECT_FALSE(IsGliding(locked));
  EXPECT_TRUE(IsGliding(falling));
  EXPECT_NEAR(Fall(falling), 2.2f, 0.3f);
  locked->Unlock();
  world.Play(1);
  EXPECT_TRUE(IsGliding(locked));

  ChainConnectionData chain;
  falling->OnChainConnect(chain);
  // Without the parachute the animal gains speed, from about 2.2 to more than 4 in 0.6 seconds.
  // Once the chain is gone, the parachute has 0.2 seconds to open again.
  world.Play(0.6f);
  EXPECT_FALSE(IsGliding(falling));
  EXPECT_GT(Fall(falling), 4) << "the chain carries it, not the parachute";
  falling->OnChainDisconnect(chain);
  world.Play(0.2f);
  EXPECT_TRUE(IsGliding(falling));
}

TEST_F(BabyAnimals, FoldTheirParachuteWhenTheyLand) {
  Put("Rock", "Rock", {0, -2});
  auto animal = Free({0, 1});
  world.Play(0.5f);
  EXPECT_TRUE(IsGliding(animal));
  // The way down is about 2 units at roughly 2.2 a second, so after 2 seconds in all the animal
  // lies on the rock.
  world.Play(1.5f);
  EXPECT_FALSE(IsGliding(animal));
  EXPECT_EQ(animal->Rigidbody->Mass, 1);
}

TEST_F(BabyAnimals, AreCollectedByTheirLineAlone) {
  EXPECT_EQ(Collected("BabyDuck"), 0);
  auto animal = Free({0, 2});
  world.Frames(2);
  // Neither the explosion nor the hit beside it may remove the animal, though both come from the
  // player with a rocket. The test stops here if it is gone, as the rest needs it.
  auto hit = BallActionData::ByPlayer();
  hit.SetLastInteractedBall("Rocket", "Normal");
  animal->ExplodeWithPermission(hit);
  animal->GetAffectedByNeighborWithPermission(hit);
  world.Frames(2);
  ASSERT_TRUE(animal);

  DrawLine(0);
  // The normal ball starts as high as the animal and crosses the line too. The held one is put
  // right on the line, and its lock keeps it from being collected.
  auto ball = Put("Normal", "Red", {3, 2}), held = Free({-3, 0});
  ball->UnPin();
  held->Lock();
  world.Play(1.5f);
  EXPECT_FALSE(animal);
  EXPECT_TRUE(ball) << "all else falls through";
  EXPECT_TRUE(held);
  EXPECT_EQ(Collected("BabyDuck"), 1);
  // It has no way left to fall before it meets the line, so being released there has to count. The
  // amount goes from 1 to 2.
  held->Unlock();
  world.Frames(3);
  EXPECT_FALSE(held) << "it hung on the line already";
  EXPECT_EQ(Collected("BabyDuck"), 2);
}

TEST_F(BabyAnimals, ComeOutAfterTheLastHit) {
  for (auto [mainType, subType, hits] :
       {std::tuple("LineInBush", "GreenLeaves", 3), std::tuple("LineInEgg", "Egg", 2)}) {
    // Built by hand and not with Put, because the animal to come out is named in AdditionalData,
    // which LoadData reads.
    auto cover = BallTypesDataManager::Instance->GetBallTemplateByType(mainType).Create<BallBase>(
        {0, 2}, BallManager::Instance->object);
    BallSaveData data;
    data.MainType = mainType, data.SubType = subType, data.isPinned = true;
    data.AdditionalData = R"({ "SubTypeToSpawn": "BabyBear" })";
    cover->LoadData(data);
    world.Frames(2);
    auto bears = [] {
      return BallManager::Instance->GetBallsByMainAndSubType("MissionLineCollect", "BabyBear").size();
    };
    // Hits in the same frame count one by one: the bush takes two of its 3 here and the egg one of
    // its 2, which leaves 1 for both.
    for (int hit = 1; hit < hits; ++hit) cover->Explode();  // all in one frame
    EXPECT_EQ(cover->Get<IBallContainer>()->AmountToDestroy(), 1) << mainType;
    world.Frames(2);
    EXPECT_EQ(bears(), 0u) << mainType;
    cover->Explode();
    // One hit more than needed, in the same frame, must not bring out a second bear.
    cover->Explode();
    world.Frames(2);
    EXPECT_FALSE(cover);
    ASSERT_EQ(bears(), 1u) << mainType;
    // The next cover is tried in the same world, so this bear has to go at once or the count would
    // begin at 1.
    BallManager::Instance->GetBallsByMainAndSubType("MissionLineCollect", "BabyBear")[0]->object->DestroyNow();
  }
}

TEST_F(BabyAnimals, AreNotLeftInAFieldAbove) {
  auto level = std::make_shared<LevelInfo>();
  // Field 1 lies 30 above field 0. The bush and the animal are put at that height, so both are in
  // the field that is left behind.
  level->FieldPositions.IndexPositions = {{0, {0, 0, 0}}, {1, {0, 30, 0}}};
  auto fields = LevelFieldsManager::Instance;
  fields->OnLevelDataLoaded(level);
  auto bush = Put("LineInBush", "GreenLeaves", {0, 30}), animal = Free({3, 30});
  for (auto& ball : {bush, animal}) {
    // Each ball gets a lock object of its own that carries the ball's name. The Lock call below is
    // matched by the Unlock in HoldingLock::OnDisabled, so the ball is free only when the lock
    // object goes.
    auto lock = Object::Create("Lock", LevelObjsManager::Instance->object)->Add<HoldingLock>();
    lock->held = ball;
    ball->Lock();
    LevelObjSaveData data;
    data.LevelObjType = "Lock", data.LevelObjName = ball->object->Name;
    lock->LoadData(data);
    auto shackle = Object::Create("Shackle", lock->object);
    shackle->SetPosition({0, 30});
    // Without gravity the shackle stays at the height of the upper field.
    shackle->Add<Body>()->GravityScale = 0;
  }
  world.Frames(2);
  fields->DecreaseCurrentFieldIndexByOne();
  world.Play(3);
  EXPECT_FALSE(bush) << "its lock doesn't save it";
  auto animals = BallManager::Instance->GetBallByMainTypeAsList("MissionLineCollect");
  // One is the animal put there and the other came out of the bush. Both must be falling, so no
  // lock may still hold them.
  ASSERT_EQ(animals.size(), 2u);
  for (auto& free : animals) EXPECT_GT(Fall(free), 1);
}

TEST_F(BabyAnimals, AreWaitedForWithTheLastMoveOnly) {
  Put("Rock", "Rock", {0, -6});
  auto animal = Free({0, 5});
  world.Frames(2);
  EXPECT_EQ(SecondsOfWait(), 0) << "there are moves left";
  GameRelevantDatas::Instance->SetMoveAmount(0);
  // Back to the top with no speed. The wait must not take this first moment for rest: the way down
  // to the rock is some 10 units, which takes between 4 and 7 seconds.
  animal->object->SetPosition({0, 5});
  animal->Rigidbody->Velocity = {};
  float seconds = SecondsOfWait();
  EXPECT_GT(seconds, 4) << "it only stood still at the first look";
  EXPECT_LT(seconds, 7);
  EXPECT_LE(SecondsOfWait(), 0.7f);

  animal->object->SetPosition({0, 5});
  animal->Lock();
  // Two seconds under the lock and more than four of falling make more than 6.
  animal->Run(OpenLock(animal));
  EXPECT_GT(SecondsOfWait(), 6) << "the lock opens only after two seconds";

  animal->Rigidbody->GravityScale = 0;
  animal->object->Add<Swaying>();
  // The swaying animal never settles, so the wait has to give up by itself, after about 3 seconds.
  EXPECT_NEAR(SecondsOfWait(), 3, 0.6f);
}

TEST_F(BabyAnimals, AndBallsOnFlowersWearIvy) {
  auto ball = Put("Normal", "Red", {0, 0});
  auto one = Put("MissionUnderCollect", "GrassBlue", {0.3f, 0}),
       two = Put("MissionUnderCollect", "GrassPink", {-0.3f, 0});
  world.Frames(3);
  // Looks the child up anew at each call, so a check never rests on an ivy found earlier.
  auto ivy = [&] { return ball->object->Child("Look/Ivy"); };
  ASSERT_TRUE(ivy());
  // The patches lie 0.3 to either side of the ball and both touch it. The ivy goes with the last
  // of them, not with the first.
  one->Explode();
  world.Frames(3);
  EXPECT_TRUE(ivy()->IsActive()) << "the other patch still holds it";
  two->Explode();
  world.Frames(3);
  EXPECT_FALSE(ivy()->IsActive());
  Put("MissionUnderCollect", "GrassGreen", {0, 0});
  world.Frames(3);
  EXPECT_EQ(ivy()->GetInChildren<Picture>()->Sprite, Sprite("obstacle_ivy_green"));
}
