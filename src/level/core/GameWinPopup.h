// The window of a won level.
#pragma once
#include "engine/Component.h"

class GameWinPopup : public Component {
 public:
  std::vector<Ref<Object>> Star;  // three, shown as they are earned
};
