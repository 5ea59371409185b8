// Counts the points of a level.
#pragma once
#include "engine/Component.h"

class ScoreManager : public SceneSingleton<ScoreManager> {
 public:
  void AddScore(int score, Vector2 /*where*/) { CurrentScore += score; }
  int CurrentScore = 0;
};
