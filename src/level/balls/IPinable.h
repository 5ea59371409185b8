// What can be pinned to its place in the level.
#pragma once

class IPinable {
 public:
  virtual ~IPinable() = default;
  virtual void Pin() = 0;
  virtual void UnPin() = 0;
};
