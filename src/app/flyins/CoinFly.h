// Throws coins from one object to another, for buttons and events in data. No counter moves.
#pragma once
#include "engine/Component.h"

class CoinFly : public Component {
 public:
  void PlayInOut(Ref<Object> start, Ref<Object> end);
};
