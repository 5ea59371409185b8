// Adds up for how long the game has been played, without the time in other apps.
#pragma once
#include "engine/Component.h"
#include "engine/Storage.h"

class GameplayDurationCounter : public LastingSingleton<GameplayDurationCounter> {
 public:
  static inline const Stored<float> GameplayDuration{"GamePlayDuration"};  // in seconds, when the player last left

 private:
  void OnAwake() override { duration = GameplayDuration; }
  void OnUpdate() override;
  void OnFocus(bool hasFocus) override;
  void OnQuit() override { Store(); }
  void Store() { GameplayDuration = float(duration); }

  double duration = 0;
  bool countTime = true;
};
