/*
 * Taps on an opened level and checks what each tap costs in balls and moves. A tap that counts
 * starts a pass of the game loop, and further taps are lost until that pass has ended, which is
 * why most tests run a few frames between taps. An Interaction held in a scope keeps a pass from
 * ending for as long as a test needs. Levels start with 20 moves here.
 */
#include "OpenLevel.h"
#include "level/balls/BallNormal.h"
#include "level/core/Interaction.h"

TEST_F(OpenLevel, PopsGroupsThatAreLargeEnough) {
  Open("Red 0 0, Red 1 0, Red 2 0, Blue 0 1, Green 0 -1, Green 1 -1, Green 2 -1, Green 4 0");
  EXPECT_EQ(State(), GameState::Play);
  Tap(0, 1);
  Tap(4, 0);
  Tap(3, 3);
  EXPECT_EQ(Balls(), 8) << "single balls and the sky cost nothing";
  EXPECT_EQ(Moves(), 20);
  EXPECT_FALSE(GameRelevantDatas::Instance->FirstInput);

  Tap(1, 0);
  EXPECT_EQ(Balls(), 5);
  EXPECT_EQ(Moves(), 19);
  EXPECT_TRUE(GameRelevantDatas::Instance->FirstInput);
  // The pass has to end first, or the next tap would be lost.
  world.Frames(5);
  Tap(1, -1);
  EXPECT_EQ(Balls(), 2);
  EXPECT_EQ(Moves(), 18);
  EXPECT_EQ(world.Read("GameLooperManager.LastUsedLooperData.LastClickedBallSubType"), "Green");
}

TEST_F(OpenLevel, LosesTapsDuringAPass) {
  Open("Red 0 0, Red 1 0, Blue 0 2, Blue 1 2");
  {
    Interaction effect("Game");
    Tap(0, 0);
    Tap(0, 2);
    world.Frames(10);
    EXPECT_EQ(Balls(), 2) << "the second tap came while the first one had its effect";
  }
  world.Frames(5);
  EXPECT_EQ(Balls(), 2) << "and is forgotten";
  Tap(0, 2);
  EXPECT_EQ(Balls(), 0);
}

TEST_F(OpenLevel, SparesBallsThatCantBeTapped) {
  Open("Red 0 0, Red 1 0, Blue 0 2, Blue 1 2, Pink 0 4, Pink 1 4");
  // Numbers follow the order in Open, so 0, 2 and 4 are the left balls of the three pairs, the
  // ones tapped below.
  auto at = [](int number) { return BallManager::Instance->object->GetAllInChildren<BallNormal>()[number]; };
  at(0)->SetIsInteractable(false);
  at(2)->AddIce();
  at(4)->isDestroyed = true;
  Tap(0, 0);
  Tap(0, 2);
  Tap(0, 4);
  EXPECT_EQ(Moves(), 20);
  GameLooperManager::Instance->SetIsManagerActive(false);
  Tap(1, 0);
  GameLooperManager::Instance->SetIsManagerActive(true);
  EXPECT_EQ(Moves(), 20);
  // Refused taps mustn't leave a count behind that the next pass would take for its own.
  EXPECT_EQ(GameLooperManager::Instance->LooperData.BallsToBeExplodedCount, 0);
}

TEST_F(OpenLevel, HitsNeighboursOnceForEachTap) {
  // The blue ball touches both red ones, so the one tap reaches it from two sides. Honey goes
  // first and the ice stays.
  Open("Red 0 0, Red 1 0, Blue 0.5 0.9");
  auto blue = BallManager::Instance->GetBallsByMainAndSubType("Normal", "Blue")[0]->Get<BallNormal>();
  blue->AddIce();
  blue->SetHoney();
  Tap(0, 0);
  world.Frames(5);
  EXPECT_FALSE(blue->IsHasHoney());
  EXPECT_TRUE(blue->IsHasIce()) << "it touched two of them and lost one cover";
}

TEST_F(OpenLevel, SpreadsHoneyAfterTapsThatTookNoneOff) {
  Open("Red 0 0, Red 1 0, Blue 0.5 0.9, Pink -3 0, Green -4 0, Yellow 0 4, Yellow 1 4");
  auto ball = [](const char* colour) {
    return BallManager::Instance->GetBallsByMainAndSubType("Normal", colour)[0]->Get<BallNormal>();
  };
  ball("Blue")->SetHoney();
  ball("Pink")->SetHoney();
  // This pop takes the honey off Blue, and that alone keeps Pink's honey from spreading to Green.
  // The yellow pair touches no honey, so after its tap the honey spreads.
  Tap(0, 0);
  world.Play(2);
  EXPECT_FALSE(ball("Blue")->IsHasHoney());
  EXPECT_FALSE(ball("Green")->IsHasHoney());
  Tap(0, 4);
  world.Play(2);
  EXPECT_TRUE(ball("Green")->IsHasHoney());
}

TEST_F(OpenLevel, LeavesTapsToTheButtonsAboveIt) {
  Open("Red 0 0, Red 1 0");
  auto above = world.Load(R"({ "Canvas": {}, "children": [
    { "Camera": {} }, { "Frame": { "Anchor": "Fill" }, "Button": {} }] })");
  Tap(0, 0);
  EXPECT_EQ(Balls(), 2);
  above->SetActive(false);
  world.Play(0.5f);
  Tap(0, 0);
  EXPECT_EQ(Balls(), 0);
}

TEST_F(OpenLevel, StandsStillUnderAWindow) {
  Open("Red 0 0, Red 1 0, Blue 0 2, Blue 1 2");
  auto state = GameStateManager::Instance;
  {
    Interaction effect("Game");
    Tap(0, 0);
    // Paused while the pass still waits for its effect. When the pass ends it must leave this
    // state alone, and play goes on only after Resume.
    state->SetGameState(GameState::Pause);
  }
  world.Frames(10);
  EXPECT_EQ(State(), GameState::Pause) << "the end of the pass doesn't go on with the game";
  Tap(0, 2);
  EXPECT_EQ(Balls(), 2);
  state->SetGameState(GameState::Resume);
  world.Frames(2);
  Tap(0, 2);
  EXPECT_EQ(Balls(), 0);
}

TEST_F(OpenLevel, WarnsOnceWhenFiveMovesAreLeft) {
  Open("Red 0 0, Red 1 0, Blue 0 2, Blue 1 2, Pink 0 4, Pink 1 4");
  auto play = GameRelevantDatas::Instance;
  play->SetMoveAmount(7);
  int warnings = 0;
  play->OnLast5Moves.Add(play.Get(), [&] { ++warnings; });
  // The moves go from 7 to 6, 5 and 4. The warning comes on reaching 5 and isn't repeated at 4.
  for (auto [y, expected] : {std::pair{0, 0}, {2, 1}, {4, 1}}) {
    Tap(0, y);
    world.Frames(5);
    EXPECT_EQ(warnings, expected) << Moves() << " moves left";
  }
}

TEST_F(OpenLevel, IsLostWithoutMoves) {
  Open("Red 0 0, Red 1 0, Blue 0 2, Blue 1 2");
  GameRelevantDatas::Instance->SetMoveAmount(1);
  Tap(0, 0);
  world.Frames(5);
  EXPECT_EQ(State(), GameState::Lose);
  // The blue pair could still be popped, so it is the lost state that refuses this tap.
  Tap(0, 2);
  EXPECT_EQ(Balls(), 2);
}
