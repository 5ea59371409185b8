// Balls that ice can cover. Under ice a ball belongs to no group and can't be tapped; a hit takes the ice off.
#pragma once

class IIceable {
 public:
  virtual ~IIceable() = default;
  virtual void AddIce() = 0;
  virtual void RemoveIce() = 0;
  virtual bool IsHasIce() const = 0;
};
