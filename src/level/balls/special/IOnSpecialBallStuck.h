// Special balls that find a place in sight by themselves.
#pragma once

class IOnSpecialBallStuck {
 public:
  virtual ~IOnSpecialBallStuck() = default;
  virtual void CheckVisibilityAndFindPlace() = 0;
};
