// Balls that hold others which the level asks for.
#pragma once

class IBallContainer {
 public:
  virtual ~IBallContainer() = default;
  virtual int AmountToDestroy() const = 0;  // how many it counts for
  virtual int SpawnAmount() const = 0;      // that come out at once
  virtual bool IsPinned() const = 0;
};
