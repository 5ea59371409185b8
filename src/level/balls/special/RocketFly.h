// A rocket on its way: flies straight ahead and pops what lies in a band around its path. Walls stop the part of the
// band that meets them; the rest flies on until it has left the view. A rocket whose flight has a length ends as a
// whole.
#pragma once
#include <optional>

#include "level/balls/special/ExplosionAreas.h"
#include "level/balls/special/SpreadingExplosion.h"

class RocketFly : public SpreadingExplosion {
 public:
  // Rockets that share a list hit a ball only once.
  void StartFlight(AffectedBalls affected);

  static inline Event<void(const ::Hit& wall)> StoppedByWall;

  RocketBallExplosionAreaProperties Area;

 private:
  bool Reaches(const BallBase& ball) const override;
  Routine Fly();
  Routine Vanish();
  std::vector<float> SpreadRays() const;  // where in the band each one is, from -1 to 1
  Vector2 StartOf(float ray) const;
  bool IsWallBetween(Vector2 from, Vector2 to) const;
  bool IsWallBeside(float ray) const;
  void Sweep(Vector2 from, Vector2 to);
  std::optional<::Hit> WallAcross(const std::vector<float>& rays, Vector2 ahead) const;  // the one nearest the middle

  Vector2 MoveDirection{1, 0};
  Ref<Object> Looks;  // hidden when it is over
};
