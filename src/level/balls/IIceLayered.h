// Balls of layered ice: they release another ball when the last layer breaks.
#pragma once
#include <string>

class IIceLayered {
 public:
  virtual ~IIceLayered() = default;
  virtual void SetMainAndSubTypeToSpawn(std::string mainType, std::string subType) = 0;
};
