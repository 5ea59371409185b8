/*
 * Checks the balls that stand in the way: how many hits each takes, which hits count, and what it
 * leaves behind. Hit acts as a popped neighbour of a given colour. Rocks, ice and hay lose one
 * layer at a time, chests and layered ice let other balls out, and flasks and hives change balls
 * elsewhere on the field. A hit is often followed by two frames, because a ball is removed only
 * after the call.
 */
#include "BallKinds.h"
#include "level/balls/ContainerBalls.h"
#include "level/balls/IDestroyLayered.h"

struct ObstacleBalls : BallKinds {
  // The colour matters to boxes alone in these tests. The others take the default red.
  void Hit(Ref<BallBase> ball, const char* colour = "Red") {
    auto hit = BallActionData::ByPlayer();
    hit.LastInteractedBallMainType = "Normal", hit.LastInteractedBallSubType = colour;
    ball->GetAffectedByNeighborWithPermission(hit);
  }
};

TEST_F(ObstacleBalls, RocksAndIceShowTheHitsLeft) {
  for (std::string kind : {"Rock", "Ice"}) {
    auto ball = Put(kind, kind == "Ice" ? kind : "Normal", {0, 0});  // levels may call the only sub type something else
    auto picture = ball->object->Child("Look/Ball")->Get<Picture>();
    // The picture stops at the third, while the ball still counts all its hits.
    ball->Get<IDestroyLayered>()->SetDestroyAmount(5);  // more than there are pictures
    EXPECT_EQ(picture->Sprite, Sprite(kind == "Rock" ? "ball_rock_3" : "ball_ice_3"));
    ball->Get<IDestroyLayered>()->SetDestroyAmount(2);
    world.Frames();
    EXPECT_EQ(ball->SaveData().AdditionalData, R"({"AmountToDestroy":2})");
    Hit(ball);
    // Comes in the same frame as the hit before, so 2 falls to 1 and not to 0. The ball survives
    // with its first picture.
    Hit(ball);
    world.Frames(2);
    ASSERT_TRUE(ball) << "two hits in one frame count as one";
    EXPECT_EQ(picture->Sprite, Sprite(kind == "Rock" ? "ball_rock_1" : "ball_ice_1"));
    Hit(ball);
    world.Frames(2);
    EXPECT_FALSE(ball);
  }
}

TEST_F(ObstacleBalls, HayTakesThreeHitsAndNothingBreaksIron) {
  auto hay = Put("MissionPowerUpCollect", "Hay", {0, 0}), iron = Put("Unbreakable", "Unbreakable", {2, 0});
  for (int left = 3; left > 0; --left) {
    ASSERT_TRUE(hay);
    // The picture's number is the hits left: 3, 2, 1. The third hit removes the bale and ends the
    // loop.
    EXPECT_EQ(hay->object->Child("Look/Bale")->Get<Picture>()->Sprite, Sprite(Format("ball_hay_{0}", left)));
    Hit(hay);
    Hit(iron);
    // Iron is tried with a direct explosion as well as with a neighbour's, three times over.
    iron->ExplodeWithPermission(BallActionData());
    world.Frames(2);
  }
  EXPECT_FALSE(hay);
  EXPECT_TRUE(iron && !iron->isDestroyed);
}

TEST_F(ObstacleBalls, ChestsCountEachHitAndLetTheirBallsOut) {
  BallSaveData data;
  data.MainType = "Chest", data.SubType = "Normal", data.Scale = {1.5f, 1.5f, 1};
  data.AdditionalData = R"({"SpawnAmount":3,"AmountToDestroy":3,"MainTypeToSpawn":"Normal","SubTypeToSpawn":"Blue"})";
  auto chest = Put("Chest", "Normal", {0, 0});
  chest->LoadData(data);
  EXPECT_EQ(chest->object->LocalScale(), Vector2(1.5f, 1.5f));
  world.Frames(2);
  Hit(chest);
  Hit(chest);
  // No frame has passed between the hits, yet both count: 3 falls to 1. Rocks would count them as
  // one.
  EXPECT_EQ(chest->Get<IBallContainer>()->AmountToDestroy(), 1);
  Hit(chest);
  world.Play(0.4f);
  EXPECT_TRUE(chest) << "the player sees it open";
  // That makes 0.6 seconds since the last hit. By then the chest is gone and its three blue balls
  // are out.
  world.Play(0.2f);
  EXPECT_FALSE(chest);
  EXPECT_EQ(BallManager::Instance->GetBallsByMainAndSubType("Normal", "Blue").size(), 3u);
}

TEST_F(ObstacleBalls, ChestsOfADamagedFileDontBuryTheLevel) {
  BallSaveData data;
  data.MainType = "Chest", data.SubType = "Normal";
  data.AdditionalData =
      R"({"SpawnAmount":2000,"AmountToDestroy":1,"MainTypeToSpawn":"Normal","SubTypeToSpawn":"Blue"})";
  auto chest = Put("Chest", "Normal", {0, 0});
  chest->LoadData(data);
  world.Frames(2);
  Hit(chest);
  world.Play(0.6f);
  // The file asks for 2000 balls. The number let out has to be limited, whatever the data says.
  EXPECT_LE(BallManager::Instance->BallsByIndex.Count(), 20u);
}

TEST_F(ObstacleBalls, LayeredIceFreesItsBall) {
  auto ice = Put("IceLayered", "IceLayered", {0, 0});
  ice->Get<BallIceLayered>()->SetMainAndSubTypeToSpawn("Rocket", "Normal");
  // The picture inside is chosen here, so this has to follow the setting of the type to spawn.
  ice->RefreshCurrentType();
  EXPECT_EQ(ice->object->Child("Look/Inside")->Get<Picture>()->Sprite, Sprite("special_rocket"));
  world.Frames();
  Hit(ice);
  world.Frames(2);
  EXPECT_FALSE(ice);
  EXPECT_EQ(BallManager::Instance->GetBallByMainTypeAsList("Rocket").size(), 1u);
}

TEST_F(ObstacleBalls, BoxesBreakByTheirColour) {
  auto box = Put("ColoredBox", "Red", {0, 0});
  world.Frames();
  Hit(box, "Blue");
  // A hit of another colour must leave the box whole. Only the red hit breaks it.
  EXPECT_FALSE(box->isDestroyed);
  Hit(box, "Red");
  world.Frames(2);
  EXPECT_FALSE(box);
}

TEST_F(ObstacleBalls, FlasksColourOtherBalls) {
  // One red and two blue, so three reds at the end mean that both blue balls were coloured.
  for (int i = 0; i < 3; ++i) Put("Normal", i ? "Blue" : "Red", {float(i) * 1.5f - 3, 3});
  auto flask = Put("ColorConvert", "Red", {0, -2});
  world.Frames(2);
  Hit(flask);
  world.Play(3);
  EXPECT_FALSE(flask);
  EXPECT_EQ(BallManager::Instance->GetBallsByMainAndSubType("Normal", "Red").size(), 3u);
  // Each interaction that the flask began has to be closed again, as one left open would hold up
  // the level's end.
  EXPECT_EQ(world.Read("InteractionManager.TotalInteractionCount"), "0");
}

TEST_F(ObstacleBalls, HivesSendHoneyToThreeBalls) {
  // One ball more than the hive has honey for, so the count shows that it stops at three.
  for (int i = 0; i < 4; ++i) Put("Normal", "Blue", {float(i) * 1.5f - 3, 3});
  auto hive = Put("InfectedBallSource", "Honey", {0, -2});
  world.Frames(2);
  Hit(hive);
  world.Play(3);
  int covered = 0;
  // Honey is what keeps a normal ball from taking input, so each one that refuses it is covered.
  for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList("Normal")) covered += !ball->canAcceptInput();
  EXPECT_EQ(covered, 3);
}
