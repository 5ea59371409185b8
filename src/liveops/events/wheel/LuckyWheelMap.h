// A lucky wheel beside the road. The figure stops there when the level is won that it belongs to; until the player has
// turned it, a tap opens it, too.
#pragma once
#include "map/MapButton.h"

class LuckyWheelMap : public MapButton {
 public:
  int parentLevel = 0;
  Sprite Wheel, Claimed;

  static Ref<LuckyWheelMap> GetWheelForLevel(int level);  // if it can be turned
  static void ShowAll();
  bool IsDue() const;
  void Tap() override;

 private:
  void OnAwake() override { AllLuckyWheels[parentLevel] = this; }
  void Show();
  static inline std::map<int, Ref<LuckyWheelMap>> AllLuckyWheels;
};
