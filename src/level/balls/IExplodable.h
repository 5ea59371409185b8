// What can be blown up by whoever has nothing more to say about it. These stand apart from BallBase because their
// namesakes there take data, and DESCRIBE can't tell them apart.
#pragma once

class IExplodable {
 public:
  virtual ~IExplodable() = default;
  virtual void Explode() = 0;
  virtual void ExplodeWithPermission() = 0;
  virtual void GetAffectedByNeighborWithPermission() = 0;
};
