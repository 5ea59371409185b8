// The tabs below the home screen. The one of the page that is seen stands out, with its name.
#pragma once
#include "engine/Interface.h"

class MapMainBar : public SceneSingleton<MapMainBar> {
 public:
  std::vector<Ref<Object>> Bar_MainButtons;      // the tabs, in the order of their pages
  std::vector<Ref<Object>> Bar_MainButtonIcons;  // on them
  std::vector<Ref<Object>> Bar_MainButtonTexts;
  Ref<Object> buttonBackGroudImage;  // lies under the tab that stands out
  float riseHeight = 34;             // pixels
  float movementTime = 0.3f;         // seconds
  float scaleValue = 1.25f;

  void MapMainBarControl(int previousButtonIndex, int currentButtonIndex);

 private:
  void OnStart() override;
  void Raise(int tab, bool isUp, float seconds);
  void MoveBackGround(int tab, float seconds);
};
