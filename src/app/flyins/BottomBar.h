// The bar at the foot of the screen that boosters fly to. Its badges show which of them cost nothing for a while.
#pragma once
#include "engine/View.h"

class BottomBar : public Component {
 public:
  Ref<Frame> Board;   // slides, and with it what can be seen of each slot
  Ref<Object> Slots;  // which stay, so that rewards can set off for them at once
  Template Slot;      // of one

 private:
  void OnEnabled() override;
  void OnLateUpdate() override;
};
