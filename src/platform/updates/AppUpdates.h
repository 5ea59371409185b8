// The device's store can bring a newer version of the game while it is played, and lets the player review it.
#pragma once
#include "engine/Service.h"

class AppUpdates : public Entity {
 public:
  static inline Service<AppUpdates> Instance;

  enum class Kind { Flexible, Immediate };  // beside the game, or in front of it
  virtual Task<bool> IsThereOne(Kind kind) = 0;
  virtual Task<> Bring(Kind kind) = 0;
};

class AppReviews : public Entity {
 public:
  static inline Service<AppReviews> Instance;

  virtual Task<> Prepare() = 0;  // fails if the store wants none now
  virtual Task<> Show() = 0;
};
