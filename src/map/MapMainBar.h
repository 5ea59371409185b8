// The tabs below the home screen. The one of the page that is seen stands out, wider than the others and with its name.
#pragma once
#include "engine/Interface.h"
#include "engine/Tween.h"

class MapMainBar : public SceneSingleton<MapMainBar> {
 public:
  std::vector<Ref<Object>> Bar_MainButtons;      // the tabs, in the order of their pages
  std::vector<Ref<Object>> Bar_MainButtonIcons;  // on them
  std::vector<Ref<Object>> Bar_MainButtonTexts;
  Ref<Object> buttonBackGroudImage;  // lies under the tab that stands out
  float riseHeight = 34;             // pixels
  float movementTime = 0.3f;         // seconds
  float scaleValue = 1.25f;
  float buttonFlexibleWidthValue = 1.2f;  // how much wider than the others it is

  Ref<Button> DoubleHarvest;  // offers as many coins as a harvest for a video

  void MapMainBarControl(int previousButtonIndex, int currentButtonIndex);
  void ControlRewardedHarvest(bool isTimer);  // offers it, if there is a video; false: no longer

 private:
  void OnStart() override;
  void Raise(int tab, bool isUp, float seconds);
  void Widen(int tab, float seconds);
  Tween widening;
};
