// The red light at the edges of the screen when little time is left. It comes and goes, and sounds while the clock
// goes.
#pragma once
#include "engine/Tween.h"
#include "level/minigames/LoopedSound.h"

class MiniGameAlarm : public SceneSingleton<MiniGameAlarm> {
 public:
  void AlarmAnimation();
  void DeactiveAlarmAnimation();
  bool IsOn() const { return isOn; }

 private:
  void OnUpdate() override;
  void OnDisabled() override { sound.SetIsWanted(false); }

  LoopedSound sound{MiniGamesAudioNames::AlarmSound};
  Tween alarm;
  bool isOn = false;
};
