// The device's back key: closes the popup on top, asks before a level or the game is left, brings the home screen back
// to the map. While something must not be interrupted it does nothing.
#pragma once
#include "engine/Component.h"

class DeviceButtonManager : public Component {
 public:
  static inline Event<bool()> TakenAbove;  // it was for something that lies over all windows
  // Seconds: of two quick presses the second was meant for what the first has already answered.
  static constexpr double DoublePress = 0.4;

 private:
  void OnUpdate() override;
  void GoBack();
  void GoBackOutsidePlay();
  void GoBackInPlay();
  void GoBackAfterLoss();
  void GoBackAfterWin();
  double lastAnswer = -1;  // when a press did something
};
