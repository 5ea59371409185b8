/*
 * Checks how two special balls that touch become one, and what the finished merges do to the balls
 * around them. Merge places a pair, lets enough time pass and lists what is left, so a rule shows
 * as one new name and a missing rule as the old two. Locks, running explosions and the end of the
 * level hold a merge back. The last test starts merges straight from their templates, with only
 * the types of the two balls given.
 */
#include "BallKinds.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/special/ISpecialMerge.h"
#include "level/balls/special/RocketFly.h"
#include "level/core/Interaction.h"
#include "level/core/InteractionManager.h"
#include "level/core/ScoreManager.h"

struct Merges : BallKinds {
  // Two balls that touch, and what is there after the time that a merge takes.
  std::string Merge(std::string one, std::string other, std::string subTypeOfOther = "Normal") {
    // The centres are 1.06 apart around the origin, close enough to touch. Half a second is more
    // than the three tenths a merge needs.
    Put(one, "Normal", {-0.53f, 0});
    Put(other, subTypeOfOther, {0.53f, 0});
    world.Play(0.5f);
    std::string left;
    // Follows the order of the indices, so balls that didn't merge are listed in the order they
    // were put down.
    for (auto& [index, ball] : BallManager::Instance->BallsByIndex) left += ball->MainType + " " + ball->SubType + ", ";
    return left;
  }
};

TEST_F(Merges, FollowTheRulesOfTheScene) {
  EXPECT_EQ(Merge("Rocket", "Rocket"), "CrossRocket Normal, ");
  // Empties the field, or the merged ball would turn up in the next result.
  Open("");
  EXPECT_EQ(Merge("CrossRocket", "BombBomb"), "BombRocket Normal, ");
  Open("");
  EXPECT_EQ(Merge("Bomb", "Disco", "Red"), "DiscoBomb Red, ");
  Open("");
  EXPECT_EQ(Merge("Rocket", "Bomb"), "Rocket Normal, Bomb Normal, ") << "no rule";
}

TEST_F(Merges, WaitForLocks) {
  auto locked = Put("Rocket", "Normal", {-0.53f, 0});
  locked->Lock();
  // The bomb lands on the locked rocket's place. Rocket and bomb have no rule, so the two rockets
  // are the only pair that could merge, and the lock prevents it. After unlocking, three balls
  // become two.
  EXPECT_EQ(Merge("Bomb", "Rocket"), "Rocket Normal, Bomb Normal, Rocket Normal, ");
  locked->Unlock();
  world.Play(0.5f);
  EXPECT_EQ(Balls(), 2);
}

TEST_F(Merges, TakeThreeTenthsOfASecond) {
  auto left = Put("Rocket", "Normal", {-0.53f, 0}), right = Put("Rocket", "Normal", {0.53f, 0});
  right->object->SetLocalScale({1.2f, 1.2f});
  world.Frames(4);
  // The merge has begun, so neither ball should react to anything else, though both stay on the
  // field until it ends.
  EXPECT_FALSE(left->isInteractable());
  world.Play(0.2f);
  EXPECT_TRUE(left);
  // Together with the 0.2 seconds and the four frames before, this just passes the 0.3 seconds.
  // The new ball appears halfway between the two, at x = 0.
  world.Play(0.12f);
  ASSERT_EQ(Balls(), 1);
  auto merged = (*BallManager::Instance->BallsByIndex.begin()).second;
  EXPECT_NEAR(merged->object->Position().x, 0, 0.01f);
  EXPECT_FLOAT_EQ(merged->object->LocalScale().x, 1.2f) << "as large as the larger one";
}

TEST_F(Merges, WaitForExplosionsAndEndWithTheLevel) {
  {
    // Stands in for a rocket in flight. It ends with the block, and the waiting pair merges in the
    // half second after that.
    Interaction flight("RocketFly");
    EXPECT_EQ(Merge("Rocket", "Rocket"), "Rocket Normal, Rocket Normal, ");
  }
  world.Play(0.5f);
  EXPECT_EQ(Balls(), 1);
  Open("");
  GameStateManager::Instance->SetGameState(GameState::Win);
  world.Frames(2);
  EXPECT_EQ(Merge("Rocket", "Rocket"), "Rocket Normal, Rocket Normal, ");
}

TEST_F(Merges, BombAndRocketSendRowsOfRockets) {
  auto ball = Put("BombRocket", "Normal", {0, 0});
  auto aside = Put("Normal", "Red", {1.3f, 5}), far = Put("Normal", "Red", {2.6f, 5});
  world.Frames(2);
  ball->Explode(BallActionData::ByPlayer());
  // The rows are wide enough to reach x = 1.3 but not 2.6, which the two balls at the same height
  // show.
  EXPECT_EQ(Scenes::FindAll<RocketFly>().size(), 12u);
  world.Play(1);
  EXPECT_FALSE(ball);
  EXPECT_FALSE(aside);
  EXPECT_TRUE(far);
}

TEST_F(Merges, CanBePlayedWithoutTheTwoBalls) {
  auto& scores = EditorClassInitializer::Instance->Scores();
  int rocket = scores.rocket, bomb = scores.bomb, disco = scores.disco;
  const struct {
    const char* name;
    MainAndSubType first, second;
    int worth;
    // The disco merges run an interaction of their own beside ExplodeGivenBalls. An empty group
    // means there is none to look for.
    const char* group;
    bool popsRed, popsBlue, popsAside;  // above; to the left; to the left, a row higher
  } cases[] = {
      {"BombBomb", {"Bomb", "Normal"}, {"Bomb", "Normal"}, 2 * bomb * scores.bombBombCoef, "", 1, 1, 1},
      {"RocketRocket", {"Rocket", "Normal"}, {"Rocket", "Normal"}, 2 * rocket * scores.rocketRocketCoef, "", 1, 1, 0},
      {"RocketBomb", {"Rocket", "Normal"}, {"Bomb", "Normal"}, (rocket + bomb) * scores.bombRocketCoef, "", 1, 1, 1},
      {"BombDisco",
       {"Bomb", "Normal"},
       {"Disco", "Red"},
       (disco + bomb) * scores.discoBombCoef,
       "BombDiscoMerge",
       1,
       0,
       0},
      {"RocketDisco",
       {"Rocket", "Normal"},
       {"Disco", "Red"},
       (disco + rocket) * scores.discoRocketCoef,
       "RocketDiscoMerge",
       1,
       0,
       0},
      {"DiscoDisco",
       {"Disco", "Red"},
       {"Disco", "Blue"},
       2 * disco * scores.discoDiscoCoef,
       "DiscoDiscoMerge",
       1,
       1,
       1},
  };
  for (auto& c : cases) {
    Open("");
    auto red = Put("Normal", "Red", {0, 2.5f}), blue = Put("Normal", "Blue", {-2.5f, 0});
    auto aside = Put("Normal", "Green", {-2.2f, 1.2f});
    // Popped balls then add no points, so the difference in score is the worth of the merge alone.
    for (auto& ball : {red, blue, aside}) ball->Score = 0;
    world.Frames(2);
    int before = ScoreManager::Instance->GameScore();
    auto merge = Template(std::string("level/balls/merges/") + c.name).Create<ISpecialMerge>();
    merge->StartMerge(c.first, c.second);
    EXPECT_EQ(ScoreManager::Instance->GameScore() - before, c.worth) << c.name;
    EXPECT_TRUE(InteractionManager::IsAnyInteractionRunning("ExplodeGivenBalls")) << c.name;
    EXPECT_EQ(InteractionManager::IsAnyInteractionRunning(c.group), *c.group != 0) << c.name;
    world.Play(6);
    EXPECT_FALSE(merge) << c.name;
    // A reference to a ball that is gone reads as false. Two rockets clear the column and the row
    // but miss the ball a row higher, while a bomb and a red disco take only the red one.
    EXPECT_EQ(std::tuple(!red, !blue, !aside), std::tuple(c.popsRed, c.popsBlue, c.popsAside)) << c.name;
    EXPECT_FALSE(InteractionManager::IsAnyInteractionRunning("ExplodeGivenBalls")) << c.name;
  }
}
