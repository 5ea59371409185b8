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
  bool isOver = false;  // or else it would go on for ever
  bool isWon = false;
  int stars = 0;      // with the bonus for what is left
  float seconds = 0;  // of play
};

inline PlayedLevel PlayLevel(int level, int seed, LevelPlayer::Taps taps = LevelPlayer::Taps::WhatGoalsNeed) {
  static constexpr float patience = 300, often = 0.2f, lastFlights = 3;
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
  if (!GameStateManager::IsWon()) world.Play(lastFlights);  // they can still win it
  PlayedLevel played;
  played.isOver = isOver();
  played.isWon = GameStateManager::IsWon();
  auto score = ScoreManager::Instance;
  played.stars = score->GetStarAmountAccordingGivenScore(score->GameScore() + score->CalculateScoreToBeAdded());
  played.seconds = GameRelevantDatas::Instance->GameTimeCount;
  return played;
}
