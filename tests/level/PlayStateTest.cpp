/*
 * Checks the counters behind a level: its moves, the moves a segment adds and the videos that let
 * it go on. The world holds just two managers and no balls. Tests call them directly and read the
 * results from members, events and stored values.
 */
#include "OpenLevel.h"
#include "engine/Storage.h"

struct PlayState : testing::Test {
  TestWorld world;
  Ref<GameRelevantDatas> play = world.Load<GameRelevantDatas>(R"({ "GameStateManager": {}, "GameRelevantDatas": {} })");
};

TEST_F(PlayState, CountsMoves) {
  std::string seen;
  play->OnMoveAmountChanged.Add(play.Get(), [&](int moves) { seen += Format("{0} ", moves); });
  play->SetMoveAmount(7);
  play->SetMoveAmount(3);
  // 3 - 5 stops at 0, and the decrease from 0 is announced as well, hence two zeros.
  play->UpdateMoveAmount(-5);
  play->DecreaseMoveAmount();
  EXPECT_EQ(seen, "7 3 0 0 ");
  play->IncreaseMoveAmount(6);
  GameStateManager::Instance->SetGameState(GameState::Win);
  play->DecreaseMoveAmount();
  EXPECT_EQ(play->remainingMoveForEvent, 6) << "the bonus of a win uses moves up";
}

TEST_F(PlayState, AddsTheMovesOfThePlayersSegment) {
  LevelMoveModifierData modifier;
  LevelAnalytics::GetLevelModifierData.Add(play.Get(), [&](int) { return modifier; });
  auto level = std::make_shared<LevelInfo>();
  level->MoveLimit = 20;
  // 20 - 19 leaves 1 move, but 20 - 20 would leave none, so that modifier is ignored.
  for (auto [more, moves] : {std::pair{3, 23}, {-19, 1}, {-20, 20}}) {
    modifier.additive_move = more;
    play->OnLevelDataLoaded(level);
    EXPECT_EQ(play->MoveAmount, moves) << more;
  }
}

TEST_F(PlayState, GoesOnOnceForAVideo) {
  const Stored<int> left{"PlayOnRemainingCount"};
  StaticPlayerPref::SetLastOpenedLevel(7);
  EXPECT_FALSE(play->GetPlayOnStatus());
  left = 2;
  EXPECT_TRUE(play->GetPlayOnStatus());
  play->UpdatePlayOnCounter();
  EXPECT_EQ(left, 1);
  EXPECT_FALSE(play->GetPlayOnStatus()) << "not twice in a level";
  StaticPlayerPref::SetLastOpenedLevel(8);
  EXPECT_TRUE(play->GetPlayOnStatus());
  play->UpdatePlayOnCounter();
  play->UpdatePlayOnCounter();
  EXPECT_EQ(left, 0);
}
