// The clock of a mini game. It goes only while the game is played: it rests under a window, and a win ends it. When the
// time is up the game is lost.
#pragma once
#include "engine/Component.h"

class MiniGameCountDownManager : public SceneSingleton<MiniGameCountDownManager> {
 public:
  void StartCountDown() { startCountDown = true; }
  void StopCountDown() { startCountDown = false; }
  bool IsCounting() const;  // now

  float CurrentCountdownTime() const { return _countdownTime; }  // seconds that are left
  float PartLeft() const { return _countdownTime / TotalGameTime; }
  float TotalGameTime = 1;

 private:
  void OnEnabled() override;
  void OnUpdate() override;
  static void TimeUpActions();

  float _countdownTime = 1;
  bool startCountDown = false;
};
