// A level played by taps to its end, in a world of its own.
#pragma once
#include "devtools/Newcomer.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/ScoreManager.h"
#include "level/minigames/MiniGameCountDownManager.h"
#include "level/minigames/MiniGameData.h"

struct PlayedLevel {
  bool isOver = false;  // or else it would go on for ever
  bool isWon = false;
  int score = 0;      // with the bonus for what is left
  int stars = 0;      // that it earns
  int moves = 0;      // that are left
  float seconds = 0;  // of play
};

inline PlayedLevel PlayScene(TestWorld& world, const char* scene, int seed, LevelPlayer::Taps taps) {
  static constexpr float patience = 300, often = 0.2f;
  Random::Seed(std::uint32_t(seed));
  Scenes::Load(scene).Forget();
  Newcomer player{LevelPlayer(taps)};
  auto isOver = [] { return GameStateManager::Instance && GameStateManager::Instance->IsOver(); };
  for (float seconds = 0; !isOver() && seconds < patience; seconds += often) {
    world.Play(often);
    player.DoNextThing();
  }
  PlayedLevel played;
  played.isOver = isOver();
  played.isWon = GameStateManager::IsWon();
  return played;
}

inline PlayedLevel PlayLevel(int level, int seed, LevelPlayer::Taps taps = LevelPlayer::Taps::WhatGoalsNeed) {
  TestWorld world;
  StaticPlayerPref::SetCurrentLevel(level);
  StaticPlayerPref::SetLastOpenedLevel(level - 1);
  auto played = PlayScene(world, "LevelCommon", seed, taps);
  auto score = ScoreManager::Instance;
  played.score = score->GameScore() + score->CalculateScoreToBeAdded();
  played.stars = score->GetStarAmountAccordingGivenScore(played.score);
  played.moves = GameRelevantDatas::Instance->remainingMoveForEvent;
  played.seconds = GameRelevantDatas::Instance->GameTimeCount;
  return played;
}

// The mini game before that level of the map.
inline PlayedLevel PlayMiniGame(int level, int seed, LevelPlayer::Taps taps = LevelPlayer::Taps::WhatGoalsNeed) {
  TestWorld world;
  world.Load(R"({ "FireEventAndRemoteManager": {}, "MiniGameRemoteData": {} })");
  while (!MiniGameDataHandler::Of(level)) world.Frames();
  StaticPlayerPref::SetCurrentMiniGameLevel(level);
  auto played = PlayScene(world, "MiniGameCommon", seed, taps);
  auto clock = MiniGameCountDownManager::Instance;
  played.seconds = clock->TotalGameTime - clock->CurrentCountdownTime();
  return played;
}
