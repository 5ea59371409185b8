// What a teleport may carry away.
#pragma once

class ITeleportable {
 public:
  virtual ~ITeleportable() = default;
  virtual bool CanBeTeleported() const = 0;
};
