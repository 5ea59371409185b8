// Balls that the ivy of goal balls twines around. Whoever reaches the ball with its ivy raises the count, sets the
// template if it is another one, and calls IvyTwine; on leaving it lowers the count and calls IvyUnTwine.
#pragma once
#include "engine/Content.h"

class IIvyAnim {
 public:
  virtual ~IIvyAnim() = default;
  virtual void IvyTwine() = 0;
  virtual void IvyUnTwine() = 0;
  virtual void SetIvyTemplate(Template ivy) = 0;
  virtual Template GetIvyTemplate() const = 0;
  virtual void IncreaseIvyCount(int amount) = 0;
  virtual void DecreaseIvyCount(int amount) = 0;
};
