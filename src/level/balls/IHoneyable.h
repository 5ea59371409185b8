// Balls that honey can cover. Under honey a ball belongs to no group and can't be tapped; a hit takes the honey off.
#pragma once

class IHoneyable {
 public:
  virtual ~IHoneyable() = default;
  virtual void SetHoney() = 0;
  virtual void RemoveHoney() = 0;
  virtual bool IsHasHoney() const = 0;
  // Honey is flying to it: no other honey should choose it.
  virtual bool HasIncomingHoney() const = 0;
  virtual void SetIncomingHoney(bool isIncoming) = 0;
};
