/*
 * Loads small components from text beside balls and checks what they do to them: filters that
 * allow or refuse an action, sight by the camera, freezing, and physics values from remote
 * settings. Make puts the balls under the BallManager, where they register themselves when they
 * start. Tests that reach balls through the manager therefore let frames pass first. The remote
 * test needs no balls and drives three managers by itself.
 */
#include "engine/Test.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/balls/BallManager.h"
#include "level/core/PhysicsSettings.h"
#include "level/core/TickBase.h"

class StandingBall : public BallBase {};
DESCRIBE(StandingBall)

struct BallBehaviours : testing::Test {
  TestWorld world;
  Ref<BallManager> registry = world.Load<BallManager>(R"({ "BallManager": {} })");

  // The text in more goes in just before the last brace, so it has to begin with a comma. Gravity
  // is off, which keeps a ball where the test puts it.
  Ref<BallBase> Make(std::string kind, std::string more = {}) {
    auto ball = world.Load<BallBase>(R"({ "Body": { "GravityScale": 0 }, "StandingBall": { "MainType": ")" + kind +
                                     R"(" }, "OnStartAddToBallManager": { "ActionNamesToBeCalled": ["OnStart"] })" +
                                     more + "}");
    ball->object->SetParent(registry->object);
    return ball;
  }
};

TEST_F(BallBehaviours, AllowByKind) {
  BallActionData byRocket, byRed;
  byRocket.LastInteractedBallMainType = "Rocket", byRocket.LastInteractedBallSubType = "Normal";
  byRed.LastInteractedBallMainType = "Normal", byRed.LastInteractedBallSubType = "Red";
  struct Case {
    const char *list, *kinds, *white;
    bool rocket, red;
  };
  // A white list lets through what it names and a black list what it doesn't. With an empty white
  // list the two filters differ: nobody may explode the ball, but everybody may affect it. Where
  // SubTypesToFilter is given it must match as well, so Red fails against a list of just Blue.
  for (auto& c :
       {Case{"OnExplodePermission", "[]", "true", false, false}, Case{"OnExplodePermission", "[]", "false", true, true},
        Case{"OnGetAffectedPermission", "[]", "true", true, true},
        Case{"OnExplodePermission", R"([{ "MainTypeToFilter": "Rocket" }])", "true", true, false},
        Case{"OnExplodePermission", R"([{ "MainTypeToFilter": "Rocket" }])", "false", false, true},
        Case{"OnGetAffectedPermission", R"([{ "MainTypeToFilter": "Normal", "SubTypesToFilter": ["Blue", "Red"] }])",
             "true", false, true},
        Case{"OnGetAffectedPermission", R"([{ "MainTypeToFilter": "Normal", "SubTypesToFilter": ["Blue"] }])", "true",
             false, false}}) {
    auto ball = Make("Any", Format(R"(, "{0}ByBallTypes": { "ActionNamesToBeCalled": ["OnCreate"],
      "IsWhiteList": {1}, "TypesToAccept": {2} })",
                                   c.list, c.white, c.kinds));
    // The filter is hooked to OnCreate, so the test can raise that slot itself and read the answer
    // straight from it.
    auto& slot = ball->GetActionByName("OnCreate");
    EXPECT_EQ(slot.Raise(byRocket), c.rocket) << c.list << c.white << c.kinds;
    EXPECT_EQ(slot.Raise(byRed), c.red) << c.list << c.white << c.kinds;
  }
}

TEST_F(BallBehaviours, AreSeenInTheCamerasView) {
  auto camera =
      world.Load(R"({ "name": "Eye", "Camera": { "Height": 10 }, "CheckBallsVisibility": { "GameCamera": "." } })");
  auto ball = Make("Any");
  ball->object->SetPosition({0, 4});
  world.Play(0.6f);
  EXPECT_TRUE(ball->isVisible);
  // The view reaches 5 up and down from the camera. At first it covers -5 to 5 and holds the ball
  // at 4; now it covers -7 to 3.
  camera->SetPosition({0, -2});
  world.Frames();
  EXPECT_FALSE(ball->isVisible);
}

TEST_F(BallBehaviours, FreezeAndGoOn) {
  auto rock = Make("Rock"), ball = Make("Normal");
  // The first step freezes normal balls only, so the rock must stay dynamic. The second has
  // neither _freeze nor a list, and lets the ball go again.
  auto list = world.Load(R"({ "children": [
    { "TickFreezeOrUnFreezeGivenObjects": { "_freeze": true, "BallTypesToAccept": [{ "MainTypeToFilter": "Normal" }] } },
    { "TickFreezeOrUnFreezeGivenObjects": {} }] })");
  auto run = [&](int step) { list->Child(step)->Get<TickBase>()->Run(list->Child(step)->Get<TickBase>()->Tick()); };
  // Set before the freeze, so that the end can show two things: FreezeX is still there, and
  // FreezeY has not been added.
  ball->Get<Body>()->FreezeX = true;
  world.Frames();
  run(0);
  EXPECT_EQ(ball->Get<Body>()->Type, BodyType::Static);
  EXPECT_EQ(rock->Get<Body>()->Type, BodyType::Dynamic);
  run(1);
  EXPECT_EQ(ball->Get<Body>()->Type, BodyType::Dynamic);
  EXPECT_TRUE(ball->Get<Body>()->FreezeX);
  EXPECT_FALSE(ball->Get<Body>()->FreezeY);
}

TEST_F(BallBehaviours, FallAsRemoteValuesSay) {
  auto remote = world.Load<FireEventAndRemoteManager>(R"({ "FireEventAndRemoteManager": {} })");
  auto gravity = world.Load<GravityManager>(R"({ "GravityManager": { "defaultValue": { "y": -10 } } })");
  auto step = world.Load<TimeScaleManager>(R"({ "TimeScaleManager": {} })");
  world.Frames();
  Vector2 first = gravity->Value();
  // A fetch that succeeds without a value for gravity must leave the gravity as it was.
  remote->FetchCompleted.Raise(FetchStatus::Success);
  EXPECT_EQ(gravity->Value(), first) << "nobody has set it";
  world.Call("LocalRemoteConfig.Change gravity -15");
  // A time step below zero has to be refused, while the gravity changed beside it is taken over.
  world.Call("LocalRemoteConfig.Change fixedTimeStep -0.01");
  float before = step->Value();
  world.Play(1);  // the game fetches them by itself
  EXPECT_EQ(gravity->Value(), Vector2(0, -15));
  // The factor is measured against the default: -15 / -10 = 1.5. RestoreDefault then goes back to
  // -10, although the remote value is still -15.
  EXPECT_FLOAT_EQ(gravity->ChangeFactor(), 1.5f);
  EXPECT_EQ(step->Value(), before) << "time can't stand still";
  gravity->RestoreDefault();
  EXPECT_EQ(gravity->Value(), Vector2(0, -10));
}
