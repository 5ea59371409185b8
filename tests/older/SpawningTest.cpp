/*
 * Checks that balls are dealt out to the spawn points and that destroyed ones are replaced, by
 * opening a level of the older kind from JSON and letting it run. Each test plays a second, reads
 * the balls back from BallManager, destroys some and plays on. Where a ball came from is told from
 * its x position alone.
 */
#include "OlderLevel.h"
#include "level/view/LevelFieldsManager.h"
#include "older/spawn/BallSpawnManager.h"

static constexpr const char* fourPoints = R"(, "spawnPoints": [{ "Position": [-3, 0] }, { "Position": [-1, 0] },
    { "Position": [1, 0] }, { "Position": [3, 0] }])";

struct OlderSpawning : OlderLevel {
  static std::vector<int> Columns() {  // of the balls, in the order in which they came
    // With the points of fourPoints, x = -3, -1, 1, 3 gives 0, 1, 2, 3. Rounding absorbs a ball's
    // drift of less than one unit from its point.
    std::vector<int> columns;
    for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList("Normal"))
      columns.push_back(int(std::round((ball->object->Position().x + 3) / 2)));
    return columns;
  }
};

TEST_F(OlderSpawning, TakesThePointsInTurnAndReplacesWhatGoes) {
  OpenOlder(
      "", R"(, "normalBallSpawnInfo": [{ "BallSpawnCount": 12, "normalBallTypeList": [{ "normalBallType": "Red" }] }])",
      fourPoints);
  // Twelve balls on four points make three rounds, so the fifth ball is back in column 0.
  world.Play(1);
  auto columns = Columns();
  ASSERT_EQ(columns.size(), 12u);
  EXPECT_EQ(std::vector<int>(columns.begin(), columns.begin() + 5), (std::vector<int>{0, 1, 2, 3, 0}));
  // The list is fetched before anything goes, so 0, 5 and 11 still mean the first, a middle and
  // the last ball.
  auto balls = BallManager::Instance->GetBallByMainTypeAsList("Normal");
  for (std::size_t i : {0, 5, 11}) balls[i]->Destroy();
  // Long enough for the three to leave the count, 12 - 3 = 9, but too short for a replacement.
  world.Frames();
  EXPECT_EQ(Count("Normal"), 9);
  world.Play(1);
  EXPECT_EQ(Count("Normal"), 12);
}

// More lists than points: the third begins again at the first point.
TEST_F(OlderSpawning, HasAListForEachPoint) {
  std::string lists;
  for (auto* colour : {"Red", "Blue", "Green"})
    lists += Format(R"({0}{ "BallSpawnCount": 4, "normalBallTypeList": [{ "normalBallType": "{1}" }] })",
                    lists.empty() ? "" : ", ", colour);
  OpenOlder("", Format(R"(, "firstlBallSpawnInfo": [{0}], "normalBallSpawnInfo": [{0}])", lists),
            R"(, "spawnPoints": [{ "Position": [-6, 0] }, { "Position": [6, 0] }])");
  world.Play(1);
  auto& balls = *BallManager::Instance;
  // x is the side on which the colour has to be: multiplied by the ball's position it is positive
  // when both signs agree. Green, third of three lists on two points, shares the left one with
  // Red.
  for (auto [colour, x] : {std::pair("Red", -1), {"Blue", 1}, {"Green", -1}}) {
    auto there = balls.GetBallsByMainAndSubType("Normal", colour);
    ASSERT_EQ(there.size(), 4u) << colour;
    for (auto& ball : there) EXPECT_GT(ball->object->Position().x * x, 0) << colour;
    // No frame passes inside the loop, so nothing is replaced before all three colours have been
    // counted.
    for (auto& ball : there) ball->Destroy();
  }
  world.Play(1);
  EXPECT_EQ(Count("Normal"), 4) << "the first list says how many there are from then on";
  EXPECT_EQ(balls.GetBallsByMainAndSubType("Normal", "Green").size(), 2u);
}
