/*
 * Plays sequence 0 to bring the settings page in and 1 to send it out. Only the first instance to
 * awake is registered.
 */
#include "app/popups/ScreenSettings.h"

#include "foundation/common/TweenSequence.h"

DESCRIBE(ScreenSettings, SettingsOpenAnimation, SettingsCloseAnimation)

void ScreenSettings::OnAwake() {
  if (Instance) object->Destroy();
  else Instance = this;
}

void ScreenSettings::SettingsOpenAnimation() { Get<TweenSequence>()->StartSequence(0); }
void ScreenSettings::SettingsCloseAnimation() { Get<TweenSequence>()->StartSequence(1); }
