// Touches and keys on their way from the device to what they hit.
#pragma once
#include "engine/Input.h"

class Fingers {
 public:
  void Deliver();  // what has come since the last frame
};
