// What single balls do otherwise in a level of the older kind.
#include "OlderLevel.h"
#include "level/balls/BallNormal.h"
#include "level/balls/IDestroyLayered.h"
#include "level/core/ScoreManager.h"
#include "level/goals/BallMissionBoulderCollect.h"
#include "level/goals/BallMissionHarvestCollect.h"
#include "level/goals/MissionsManager.h"

struct OlderBalls : OlderLevel {
  static int Collected() { return MissionsManager::Instance->MissionEntries->Entries[0].CurrentAmount; }
  // Replaces whatever goals the level file gave, so it has to come after the level is opened.
  static void AskFor(const char* mainType, const char* subType, int amount) {
    MissionsManager::Instance->MissionEntries->Entries = {
        {.MainType = mainType, .SubType = subType, .MaxAmount = amount}};
  }
};

// So does one that only loses its honey. It hits the rock beside it, too.
TEST_F(OlderBalls, ClearAllGroundWithinAMetreWhenTheyPop) {
  OpenOlder("Red 0 0, Red 1 0");
  auto honeyed = Put("Normal", "Green", 2, 0), iced = Put("Normal", "Green", -1, 0);
  honeyed->Get<BallNormal>()->SetHoney();
  iced->Get<BallNormal>()->AddIce();
  auto rock = Put("Rock", "Rock", 3, 0);
  rock->Get<IDestroyLayered>()->SetDestroyAmount(2);
  // The first two lie 1.35 and 1.5 above the tapped ball, one on each side of the limit. The other
  // two are about 1.33 from the honeyed and the iced ball but 1.84 from the nearest red, so only
  // those two balls could clear them.
  auto near = Put("MissionUnderCollect", "GrassBlue", 0, 1.35f), far = Put("MissionUnderCollect", "GrassBlue", 0, 1.5f),
       byHoney = Put("MissionUnderCollect", "GrassBlue", 2.3f, -1.3f),
       byIce = Put("MissionUnderCollect", "GrassBlue", -1.3f, -1.3f);
  world.Play(0.3f);
  Tap(0, 0);
  iced->Explode(BallActionData());  // as by a rocket: it only loses its ice
  world.Play(0.5f);
  EXPECT_FALSE(near || byHoney);
  EXPECT_TRUE(far && byIce);
  ASSERT_TRUE(honeyed && iced && rock);
  EXPECT_FALSE(honeyed->Get<BallNormal>()->IsHasHoney());
  // The rock is 1 away from the honeyed ball and 2 from the nearest red, so its one lost layer is
  // the honeyed ball's doing.
  EXPECT_EQ(rock->Get<IDestroyLayered>()->GetDestroyAmount(), 1);
}

TEST_F(OlderBalls, LoseTheirIceBeforeTheirHoney) {
  OpenOlder("");
  auto ball = Put("Normal", "Green", 0, 0)->Get<BallNormal>();
  ball->SetHoney();
  ball->AddIce();
  ball->Explode(BallActionData());
  world.Frames(2);
  EXPECT_TRUE(ball->IsHasHoney());
  EXPECT_FALSE(ball->IsHasIce());
}

TEST_F(OlderBalls, ScoreForTheirPaint) {
  OpenOlder("Red 0 0, Red 1 0");
  Put("ColorConvert", "Green", 2, 0);
  auto byRocket = Put("ColorConvert", "Green", -4, 5);
  world.Play(0.3f);
  Tap(0, 0);
  world.Play(1);
  // The tap pops both reds with the paint beside them. The other one lies far off at -4, 5 and
  // adds its 40 only when it is hit below.
  EXPECT_EQ(ScoreManager::Instance->GameScore(), 20 + 70);
  BallActionData hit;
  hit.SetLastInteractedBall("Rocket", "Normal");
  byRocket->Explode(hit);
  world.Play(1);
  EXPECT_EQ(ScoreManager::Instance->GameScore(), 20 + 70 + 40);
}

TEST_F(OlderBalls, SplitInTwoThoughOnlyOneIsWanted) {
  OpenOlder("Red 4 4");
  AskFor("MissionFragileCollect", "Mushroom", 1);
  Put("MissionFragileCollect", "Mushroom", 0, 0)->Explode(BallActionData::ByPlayer());
  world.Play(1);
  EXPECT_EQ(Count("MissionFragileCollect"), 2);
}

// But not for one of another colour.
TEST_F(OlderBalls, CountForAnyPlantOfTheirColour) {
  OpenOlder("");
  AskFor("MissionColoredCollect", "MangoRed", 9);
  for (auto* plant : {"AppleBlue", "AppleRed", "MangoRed"}) Put("MissionColoredCollect", plant, 0, 0)->Destroy();
  world.Frames(2);
  // AppleRed and MangoRed count for the goal of MangoRed, AppleBlue doesn't.
  EXPECT_EQ(Collected(), 2);
}

TEST_F(OlderBalls, SpreadTheirFlowersOverTheGoal) {
  // The basket is hit wanted - left times, so 12 - 9 = 3 times at first. The numbers shown agree
  // with five flowers in proportion, rounded up: 5 * 9 / 12 = 3.75 gives 4, and 5 * 1 / 3 = 1.67
  // gives 2.
  for (auto [wanted, left, shown] : {std::tuple(12, 9, 4), {12, 1, 1}, {5, 2, 2}, {3, 1, 2}}) {
    OpenOlder("");
    auto basket = Put("HarvestBasket", "Flower", 0, 0);
    AskFor("HarvestBasket", "Flower", wanted);
    MissionsManager::Instance->LoadMissions();
    for (int hit = wanted; hit > left; --hit) basket->Explode();
    auto flowers = basket->Get<BallMissionHarvestCollect>()->HarvestSRList;
    EXPECT_EQ(std::ranges::count_if(flowers, [](auto& flower) { return flower->object->IsActive(); }), shown)
        << left << " of " << wanted;
  }
}

TEST_F(OlderBalls, CountAsBushes) {
  OpenOlder("", "", R"(, "levelBalls": [{ "MainType": "LineInBush", "SubType": "GreenLeaves", "isPinned": true,
                         "AdditionalData": "{\"SubTypeToSpawn\": \"BabySheep\"}" }])");
  AskFor("LineInBush", "GreenLeaves", 3);
  auto bush = BallManager::Instance->GetBallByMainTypeAsList("LineInBush").front();
  // The two frames after each hit let a destroyed bush go before the loop asks for it again.
  // Nothing may count until it is gone, and nine hits are the limit should it never go.
  for (int hit = 0; hit < 9 && bush; ++hit, world.Frames(2)) {
    EXPECT_EQ(Collected(), 0);
    bush->Explode(BallActionData::ByPlayer());
  }
  EXPECT_EQ(Collected(), 1);
  EXPECT_EQ(Count("MissionLineCollect"), 1);
}

// But never to nothing, which nobody could hit.
TEST_F(OlderBalls, ShrinkByTheStepsOfTheirFile) {
  OpenOlder("", "", R"(, "levelBalls": [{ "MainType": "MissionBoulderCollect", "SubType": "Stone", "isPinned": true,
                         "AdditionalData": "{\"StartSize\": 0.1, \"StepSizeAddition\": 0.25, \"AmountToDestroy\": 3}" }])");
  auto boulder = BallManager::Instance->GetBallByMainTypeAsList("MissionBoulderCollect").front();
  // Three layers make 0.1 + 2 * 0.25 = 0.6, two make 0.1 + 0.25 = 0.35, and the last would be 0.1
  // but is held at 0.3. The first two sizes come twice because a layer takes two hits.
  for (float size : {0.6f, 0.6f, 0.35f, 0.35f, 0.3f}) {
    EXPECT_FLOAT_EQ(boulder->object->LocalScale().x, size);
    boulder->Explode(BallActionData::ByPlayer());
    world.Frames(2);
  }
}

// As the lights of a disco ball arrive.
TEST_F(OlderBalls, PopOneByOne) {
  OpenOlder("");
  Put("Disco", "Red", -4, -6);
  // They lie 2.8 apart on a diagonal, so none pops along with its neighbour.
  for (int i = 0; i < 5; ++i) Put("Normal", "Red", float(2 * i) - 4, float(2 * i) - 4);
  world.Play(0.3f);
  Tap(-4, -6);
  int pops = 0;
  // Counts the frames in which balls vanish, not the balls: two that go in the same frame add only
  // 1 and the sum misses 5. The limit of 500 frames ends the loop if one stays.
  for (int left = 5, frames = 0; left > 0 && frames < 500; ++frames) {
    world.Frames();
    pops += Count("Normal") < left;
    left = Count("Normal");
  }
  EXPECT_EQ(pops, 5);
}

// Rocks there are safe.
TEST_F(OlderBalls, ArePoppedByRocketsAboveTheView) {
  OpenOlder("");
  Put("CrossRocket", "Normal", 0, 5.5f);
  auto ball = Put("Normal", "Green", 0, 10), rock = Put("Rock", "Rock", 0.2f, 9.3f);
  world.Play(0.3f);
  // Both have to be out of view before the tap, or the test would say nothing about that rule.
  ASSERT_FALSE(ball->isVisible || rock->isVisible);
  Tap(0, 5.5f);
  world.Play(2);
  EXPECT_FALSE(ball);
  EXPECT_TRUE(rock);
}

// All that lies beside a group there is safe.
TEST_F(OlderBalls, PopAloneAboveTheView) {
  OpenOlder("");
  // Seven reds touch in a column from 4 to 10. The tap at its foot takes the whole group, and the
  // three others lie beside or on its topmost ball.
  for (int y = 4; y <= 10; ++y) Put("Normal", "Red", 0, float(y));
  auto rock = Put("Rock", "Rock", 1, 10), lemon = Put("MissionCollect", "Lemon", -1, 10),
       ground = Put("MissionUnderCollect", "GrassBlue", 0, 10.5f);
  world.Play(0.3f);
  Tap(0, 4);
  world.Play(0.5f);
  EXPECT_EQ(Count("Normal"), 0);
  EXPECT_TRUE(rock && lemon && ground);
}

TEST_F(OlderBalls, TakeTheLifeWithTheFirstTapThoughTheyDontPop) {
  OpenOlder("Red 0 0");
  BallManager::Instance->GetBallByName("Normal_Red_1")->Get<BallNormal>()->AddIce();
  auto play = GameRelevantDatas::Instance;
  // A tap on an empty place begins nothing. The one on the single iced ball counts as the first
  // input, yet no move is taken from the 20.
  Tap(3, 3);
  EXPECT_FALSE(play->FirstInput);
  Tap(0, 0);
  EXPECT_TRUE(play->FirstInput);
  EXPECT_EQ(Moves(), 20);
}
