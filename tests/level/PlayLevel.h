// A level played by taps to its end, in a world of its own.
#pragma once
#include "devtools/Newcomer.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/ScoreManager.h"

struct PlayedLevel {
  bool isWon = false;
  int stars = 0;      // with the bonus for what is left
  float seconds = 0;  // of play
  std::string errors;
};

inline PlayedLevel PlayLevel(int level, int seed, LevelPlayer::Taps taps = LevelPlayer::Taps::WhatGoalsNeed) {
  static constexpr float patience = 300, often = 0.2f;
  TestWorld world;
  Random::Seed(std::uint32_t(seed));
  StaticPlayerPref::SetCurrentLevel(level);
  Scenes::Load("LevelCommon").Forget();
  Newcomer player{LevelPlayer(taps)};
  auto isOver = [] { return GameStateManager::Instance && GameStateManager::Instance->IsOver(); };
  for (float seconds = 0; !isOver() && seconds < patience; seconds += often) {
    world.Play(often);
    player.DoNextThing();
  }
  PlayedLevel played;
  played.isWon = GameStateManager::IsWon();
  played.errors = world.Errors();
  if (!isOver()) played.errors += "it doesn't end\n";
  auto score = ScoreManager::Instance;
  played.stars = score->GetStarAmountAccordingGivenScore(score->GameScore() + score->CalculateScoreToBeAdded());
  played.seconds = GameRelevantDatas::Instance->GameTimeCount;
  return played;
}
