// Judges how well players do, and says which levels should give them more moves. It answers over HTTP.
#pragma once
#include "engine/Service.h"

class SegmentationService : public Entity {
 public:
  static inline Service<SegmentationService> Instance;
  virtual std::string AddressOf(
      std::string question) = 0;  // "leveldesign/additive_move?level=12.3"; ask anew each time
};
