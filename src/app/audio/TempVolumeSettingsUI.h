// A slider for each of the player's volumes.
#pragma once
#include "engine/Interface.h"

class TempVolumeSettingsUI : public Component {
 public:
  Ref<Slider> masterSlider, musicSlider, sfxSlider;

 private:
  void OnEnabled() override;
  void OnStart() override;
};
