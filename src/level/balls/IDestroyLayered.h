// Balls that take several hits.
#pragma once

class IDestroyLayered {
 public:
  virtual ~IDestroyLayered() = default;
  virtual void SetDestroyAmount(int hits) = 0;
  virtual int GetDestroyAmount() const = 0;
};
