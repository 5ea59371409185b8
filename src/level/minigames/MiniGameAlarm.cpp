/*
 * Fades the light in and out without end until the game is decided; the clock's state pauses both
 * light and sound.
 */
#include "level/minigames/MiniGameAlarm.h"

#include "level/minigames/MiniGameCountDownManager.h"

DESCRIBE(MiniGameAlarm, IsOn)

static constexpr float fadeSeconds = 0.5f;

void MiniGameAlarm::AlarmAnimation() {
  isOn = true;
  alarm = Tween::Fade(object, 1, fadeSeconds).Loop(-1, true);
}
void MiniGameAlarm::DeactiveAlarmAnimation() {
  // Without an alarm that was begun there is nothing to fade out.
  if (!std::exchange(isOn, false)) return;
  alarm.Stop();
  Tween::Fade(object, 0, fadeSeconds);
}

void MiniGameAlarm::OnUpdate() {
  bool isCounting = MiniGameCountDownManager::Instance->IsCounting();
  alarm.SetPaused(!isCounting);
  sound.SetIsWanted(isOn && isCounting);
}
