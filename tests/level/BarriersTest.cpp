/*
 * Opens levels with glass, bars and walls and checks what these stop: taps, rockets and falling
 * balls. OpenWith joins the balls with objects written by Placed, whose own data comes from Square
 * or from plain text. The level is then played through taps, rockets and time, and the tests look
 * at the moves spent, the balls left or the object itself, which It finds by name.
 */
#include "OpenLevel.h"
#include "level/core/InteractionManager.h"
#include "level/obstacles/IGameLockable.h"
#include "level/obstacles/LevelObjsManager.h"

struct Barriers : OpenLevel {
  static std::string Placed(std::string_view type, std::string_view place, std::string_view data) {
    std::string text(data);
    // AdditionalData is a string that holds JSON, so its quotes need a backslash. The insertion
    // pushes the quote to at + 1, and the search goes on at at + 2; from at + 1 it would find the
    // same quote for ever.
    for (auto at = text.find('"'); at != text.npos; at = text.find('"', at + 2)) text.insert(at, "\\");
    return Format(R"({ "LevelObjType": "{0}", "LevelObjName": "It", "Position": [{1}], "AdditionalData": "{2}" })",
                  type, place, text);
  }
  void OpenWith(std::string_view balls, std::string_view objects) {
    Open(balls, "", Format(R"(, "levelObjects": [{0}])", objects));
  }
  // Placed gives this name to whatever it writes, so a test that uses it opens its level with a
  // single object.
  Ref<BaseLevelObject> It() const { return LevelObjsManager::Instance->GetLevelObjByName("It"); }
  static std::string Square(float half) {  // as level files write outlines
    std::string points;
    for (Vector2 corner : {Vector2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}})
      points += Format(R"({0}{"position":{"x":{1},"y":{2},"z":0}})", points.empty() ? "" : ",", corner.x * half,
                       corner.y * half);
    return Format(R"({"Spline":[{0}]})", points);
  }
};

TEST_F(Barriers, GlassOnlyTakesTaps) {
  // The glass reaches 0.55 to each side, which covers the ball at 0 0 but not its neighbour at 1
  // 0.
  OpenWith("Red 0 0, Red 1 0, Red 2 0, Blue 0 1, Blue 0 2, Pink 4 4", Placed("Glass", "0, 0", Square(0.55f)));
  auto behind = BallManager::Instance->GetBallByMainTypeAsList("Normal")[0];
  EXPECT_TRUE(behind->isBehindGlass) << "so that a tap there sounds like one on glass";
  Tap(0, 0);
  EXPECT_EQ(Moves(), 20);
  Tap(2, 0);
  // Six balls less the three red ones. The one behind the glass goes with its group, as only the
  // tap on it is stopped.
  EXPECT_EQ(Balls(), 3) << "the group began beside it";
  EXPECT_EQ(Moves(), 19);
}

TEST_F(Barriers, GlassStaysInItsPlaceWhenSaved) {
  OpenWith("", Placed("Glass", "3, 2", Square(1)));
  auto saved = It()->SaveData();
  EXPECT_EQ(saved.Position, Vector3(0, 0, 0)) << "the middle of the field";
  // The position is saved as 0, so the points have to carry it: the corner (-1, -1) of an outline
  // at (3, 2) becomes (2, 1).
  EXPECT_NE(saved.AdditionalData.find(R"("position":{"x":2,"y":1,"z":0})"), std::string::npos) << saved.AdditionalData;
}

TEST_F(Barriers, OnlyImpenetrableOnesStopRockets) {
  const char *bar = R"({"_minSize":2})",
             *wall = R"({"isOpenEnded":true,"Spline":[{"position":{"x":-1,"y":0}},{"position":{"x":1,"y":0}}]})";
  // Each barrier lies at a height of 2, between a red ball at 4 and the rocket below it at 0. The
  // wall, for instance, runs from 2.8 to 4.8 and so crosses the column at 3.5.
  OpenWith("Red -3.5 4, Red 0 4, Red 3.5 4", Placed("IronBar", "-4.8, 2", bar) + "," +
                                                 Placed("ImpenetrableIronBar", "-1, 2", bar) + "," +
                                                 Placed("ImpenetrableWall", "3.8, 2", wall));
  auto reds = BallManager::Instance->GetBallByMainTypeAsList("Normal");
  for (auto& red : reds) {
    auto rocket = BallManager::Instance->CreateBall("Rocket", "Normal", {red->object->Position().x, 0});
    rocket->Pin();
    world.Frames(2);
    red->isVisible = true;
    rocket->Explode(BallActionData::ByPlayer());
    world.Play(1);
  }
  // The plain iron bar lets the rocket through, and its ball is gone.
  EXPECT_FALSE(reds[0]);
  EXPECT_TRUE(reds[1] && reds[2]);
}

TEST_F(Barriers, WallsAreAsThickAsTheyLook) {
  OpenWith(
      "",
      Placed("ImpenetrableWall", "0, 0",
             R"({"isOpenEnded":true,"Spline":[{"position":{"x":-2,"y":0,"z":0}},{"position":{"x":2,"y":0,"z":0}}]})"));
  auto above = BallManager::Instance->CreateBall("Normal", "Red", {0, 1});
  // The wall ends at x = 2, so a ball at 2.6 must fall past it. Were the wall wider than its
  // drawing, the ball would be caught.
  auto beside = BallManager::Instance->CreateBall("Normal", "Red", {2.6f, 1});
  world.Play(1);
  EXPECT_NEAR(above->object->Position().y, 0.52f + 0.18f, 0.03f);
  EXPECT_LT(beside->object->Position().y, -1) << "it ends where it is drawn to";
}

TEST_F(Barriers, IronBarsMoveOnceWithEachTapThatCounts) {
  OpenWith("Red 0 0, Red 1 0, Blue 0 2, Blue 1 2, Pink 0 4, Pink 1 4, Green 4 4",
           Placed("IronBar", "-5, -3", R"({"_minSize":1,"_maxSize":3,"_moveSpeed":4})"));
  auto length = [&] { return It()->Get<CapsuleCollider>()->Size.x; };
  EXPECT_FLOAT_EQ(length(), 1);
  Tap(4, 4);  // one ball is no group
  world.Play(1);
  EXPECT_FLOAT_EQ(length(), 1);
  Tap(0, 0);
  // From 1 to 3 at a speed of 4 takes half a second, so a quarter of a second finds the bar on its
  // way.
  world.Play(0.25f);
  EXPECT_GT(length(), 1);
  EXPECT_LT(length(), 3);
  EXPECT_TRUE(InteractionManager::IsAnyInteractionRunning("IronBar")) << "the last move waits for it";
  world.Play(1);
  EXPECT_FLOAT_EQ(length(), 3);
  EXPECT_FALSE(InteractionManager::IsAnyInteractionRunning("IronBar"));
  EXPECT_FLOAT_EQ(It()->object->Child("Fork")->LocalPosition().x, 2.7f);

  auto lockable = It()->Get<IGameLockable>();
  lockable->Lock();
  // The tap takes the blue group, but a locked bar doesn't move. It doesn't make up for that later
  // either: the next tap after Unlock is simply the way back from 3 to 1.
  Tap(0, 2);
  world.Play(1);
  EXPECT_FLOAT_EQ(length(), 3);
  lockable->Unlock();
  Tap(0, 4);
  world.Play(1);
  EXPECT_FLOAT_EQ(length(), 1);
}
