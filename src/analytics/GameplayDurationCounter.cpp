/*
 * Adds up frame times while the game has focus and stores the total on leaving.
 */
#include "analytics/GameplayDurationCounter.h"

DESCRIBE(GameplayDurationCounter, duration, countTime)

void GameplayDurationCounter::OnUpdate() {
  if (countTime) duration += Time::Delta();
}

void GameplayDurationCounter::OnFocus(bool hasFocus) {
  if (countTime && !hasFocus) Store();
  countTime = hasFocus;
}
