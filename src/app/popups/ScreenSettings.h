// Lets the settings page of the home screen come and go.
#pragma once
#include "engine/Component.h"

class ScreenSettings : public Component {
 public:
  static inline Ref<ScreenSettings> Instance;  // the first; the object of a later one goes

  void SettingsOpenAnimation();
  void SettingsCloseAnimation();

 private:
  void OnAwake() override;
};
