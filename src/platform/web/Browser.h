// The device's browser, which also opens the pages of its store.
#pragma once
#include "engine/Service.h"

class Browser : public Entity {
 public:
  static inline Service<Browser> Instance;
  virtual void Open(std::string address) = 0;
};
