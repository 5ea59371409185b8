/*
 * Explodes disco balls as a player would and follows their lights to the balls of the same colour.
 * PutRow lays out targets and keeps references to them, Left counts those still alive, and Lights
 * counts what is in flight. The tests step frame by frame where the moment matters, and play whole
 * seconds where only the outcome does. They also cover a disco ball destroyed halfway, the merged
 * kinds that first make other special balls, and two disco balls in one.
 */
#include "BallKinds.h"
#include "level/balls/projectiles/FlyToTargetBall.h"
#include "level/core/InteractionManager.h"

struct DiscoBalls : BallKinds {
  int Lights() const { return int(Scenes::FindAll<FlyToTargetBall>().size()); }
  // Balls stand 1.3 apart from x = -2.6 on, so five reach 2.6 and three end at 0.
  std::vector<Ref<BallBase>> PutRow(std::string subType, int count, float y) {
    std::vector<Ref<BallBase>> row;
    for (int i = 0; i < count; ++i) row.push_back(Put("Normal", subType, {1.3f * float(i) - 2.6f, y}));
    return row;
  }
  // A reference turns false when its ball is gone, so the row can be counted long after it was put
  // down.
  int Left(const std::vector<Ref<BallBase>>& balls) const {
    return int(std::ranges::count_if(balls, [](auto& ball) { return bool(ball); }));
  }
  int CountOf(std::string mainType) const {
    return int(BallManager::Instance->GetBallByMainTypeAsList(mainType).size());
  }
};

TEST_F(DiscoBalls, PopAllOfTheirColourTogether) {
  auto disco = Put("Disco", "Red", {0, 0});
  auto reds = PutRow("Red", 5, 4), blues = PutRow("Blue", 3, -4);
  world.Frames(2);
  disco->Explode(BallActionData::ByPlayer());
  std::vector<int> sent;  // in which frames
  int left = 5;
  // Stops at the first frame in which a red ball is missing. If they popped one after another,
  // left would be 4 here and not 0.
  for (int frame = 0; frame < 200 && left == 5; ++frame, world.Frames()) {
    if (Lights() > int(sent.size())) sent.push_back(frame);
    left = Left(reds);
  }
  ASSERT_EQ(sent.size(), 5u);
  // Five lights have four gaps of five frames, so about 20 frames lie between the first and the
  // last.
  EXPECT_NEAR(sent[4] - sent[0], 4 * 5, 4) << "a tenth of a second between two, to the frame";
  EXPECT_EQ(left, 0) << "all in one frame";
  world.Play(1);
  EXPECT_FALSE(disco);
  EXPECT_EQ(Left(blues), 3);
  EXPECT_EQ(Lights(), 0);
}

TEST_F(DiscoBalls, GoQuietlyWithoutTheirColour) {
  auto disco = Put("Disco", "Red", {0, 0});
  auto blues = PutRow("Blue", 3, -4);
  world.Frames(2);
  disco->Explode(BallActionData::ByPlayer());
  world.Play(3);
  EXPECT_FALSE(disco);
  EXPECT_EQ(Left(blues), 3);
}

TEST_F(DiscoBalls, TakeTheirLightsWithThem) {
  auto disco = Put("Disco", "Red", {0, 0});
  PutRow("Red", 5, 4);
  world.Frames(2);
  disco->Explode(BallActionData::ByPlayer());
  // Waits until three of the five lights are on their way, so that the disco ball is destroyed
  // while it is still sending.
  for (int frame = 0; frame < 200 && Lights() < 3; ++frame) world.Frames();
  ASSERT_EQ(Lights(), 3);
  disco->object->Destroy();  // as the end of a level does
  world.Frames(2);
  EXPECT_EQ(Lights(), 0);
  EXPECT_FALSE(InteractionManager::IsAnyInteractionRunning("Game")) << "which the level would wait for";
}

TEST_F(DiscoBalls, MergedOnesTurnTheirColourIntoOtherSpecialBalls) {
  for (auto [kind, made] : {std::pair("DiscoBomb", "Bomb"), std::pair("DiscoRocket", "Rocket"),
                            std::pair("DiscoCrossRocket", "CrossRocket")}) {
    Open("");
    auto disco = Put(kind, "Red", {0, 0});
    auto reds = PutRow("Red", 3, 5);
    world.Frames(2);
    disco->Explode(BallActionData::ByPlayer());
    int most = 0;
    // The new balls appear and pop again within these frames, so the highest count is kept;
    // looking only at the end would find none.
    for (int frame = 0; frame < 250; ++frame, world.Frames()) most = std::max(most, CountOf(made));
    EXPECT_EQ(most, 3) << kind;
    EXPECT_EQ(CountOf(made), 0) << kind;
    EXPECT_EQ(Left(reds), 0) << kind;
    EXPECT_FALSE(disco) << kind;
  }
}

TEST_F(DiscoBalls, TwoInOneClearTheField) {
  auto disco = Put("DiscoDisco", "Normal", {0, 0});
  auto reds = PutRow("Red", 5, 6), blues = PutRow("Blue", 5, -6);
  world.Frames(2);
  disco->Explode(BallActionData::ByPlayer());
  world.Play(4);
  // Zero includes the disco ball itself, not just the ten around it.
  EXPECT_EQ(Balls(), 0);
}
