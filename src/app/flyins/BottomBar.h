// The bar at the foot of the screen that boosters fly to. Its badges show which of them cost nothing for a while.
#pragma once
#include "engine/Component.h"

class BottomBar : public Component {
 public:
  std::vector<Ref<Object>> timeLimitedIcons;  // of rocket, bomb and disco

 private:
  void OnEnabled() override;
};
