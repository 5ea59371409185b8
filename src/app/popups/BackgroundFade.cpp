// How dark the game is behind the popup that this is on.
#include "app/popups/WindowManager.h"

class BackgroundFade : public Component {
  void OnEnabled() override { WindowManager::Instance->ChanceBackGroundsAlphaValue(backGroundFadeValue); }
  void OnDisabled() override {
    if (auto windows = WindowManager::Instance) windows->ChanceBackGroundsAlphaValue(windows->backGroundDefaultColor.a);
  }

 public:
  float backGroundFadeValue = 0.7f;
};
DESCRIBE(BackgroundFade, backGroundFadeValue)
