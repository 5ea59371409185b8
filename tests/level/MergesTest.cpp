#include "BallKinds.h"
#include "level/balls/special/RocketFly.h"
#include "level/balls/special/SpecialMerge.h"
#include "level/core/Interaction.h"
#include "level/core/InteractionManager.h"

struct Merges : BallKinds {
  // Two balls that touch, and what is there after the time that a merge takes.
  std::string Merge(std::string one, std::string other, std::string subTypeOfOther = "Normal") {
    Put(one, "Normal", {-0.53f, 0});
    Put(other, subTypeOfOther, {0.53f, 0});
    world.Play(0.5f);
    std::string left;
    for (auto& [index, ball] : BallManager::Instance->BallsByIndex) left += ball->MainType + " " + ball->SubType + ", ";
    return left;
  }
};

TEST_F(Merges, FollowTheRulesOfTheScene) {
  EXPECT_EQ(Merge("Rocket", "Rocket"), "CrossRocket Normal, ");
  Open("");
  EXPECT_EQ(Merge("CrossRocket", "BombBomb"), "BombRocket Normal, ");
  Open("");
  EXPECT_EQ(Merge("Bomb", "Disco", "Red"), "DiscoBomb Red, ");
  Open("");
  EXPECT_EQ(Merge("Rocket", "Bomb"), "Rocket Normal, Bomb Normal, ") << "no rule";
}

TEST_F(Merges, TakeThreeTenthsOfASecond) {
  auto left = Put("Rocket", "Normal", {-0.53f, 0}), right = Put("Rocket", "Normal", {0.53f, 0});
  right->object->SetLocalScale({1.2f, 1.2f});
  world.Frames(4);
  EXPECT_FALSE(left->isInteractable);
  world.Play(0.2f);
  EXPECT_TRUE(left);
  world.Play(0.12f);
  ASSERT_EQ(Balls(), 1);
  auto merged = (*BallManager::Instance->BallsByIndex.begin()).second;
  EXPECT_NEAR(merged->object->Position().x, 0, 0.01f);
  EXPECT_FLOAT_EQ(merged->object->LocalScale().x, 1.2f) << "as large as the larger one";
}

TEST_F(Merges, WaitForExplosionsAndEndWithTheLevel) {
  {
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
  EXPECT_EQ(Scenes::FindAll<RocketFly>().size(), 12u);
  world.Play(1);
  EXPECT_FALSE(ball);
  EXPECT_FALSE(aside);
  EXPECT_TRUE(far);
}

TEST_F(Merges, CanBePlayedWithoutTheTwoBalls) {
  auto red = Put("Normal", "Red", {0, 4}), blue = Put("Normal", "Blue", {0, -4});
  auto merge =
      world.Load<SpecialMerge>(R"({ "SpecialMerge": { "MainTypeToSpawn": "DiscoBomb", "group": "BombDiscoMerge" } })");
  merge->StartMerge({"Bomb", "Normal"}, {"Disco", "Red"});
  world.Play(1);
  EXPECT_TRUE(InteractionManager::IsAnyInteractionRunning("BombDiscoMerge"));
  world.Play(4);
  EXPECT_FALSE(merge);
  EXPECT_FALSE(red);
  EXPECT_TRUE(blue);
}
