// Finds the special balls that an explosion is going to reach. Of rockets and their like only one goes off next, so
// that the player sees a chain and not one big bang.
//
//   BoosterSearch search(position, ball, ExplosionContactFilter, TerminationContactFilter);
//   search.InCircles(ExplosionAreaProperties);
//   auto next = search.Next();
#pragma once
#include "level/balls/BallBase.h"
#include "level/balls/special/ExplosionAreas.h"

class BoosterSearch {
 public:
  // `exploding` may be none; it is never found itself.
  BoosterSearch(Vector2 from, Ref<BallBase> exploding, Layers hits, Layers walls);
  void InCircles(const BombBallExplosionAreaProperties& area);
  void AlongPath(Vector2 path, float halfWidth, Vector2 start = {});  // that far from the explosion
  bool IsInSight(Vector2 place) const;                                // no wall is between

  Ref<BallBase> Next() const;  // none if nothing was found
  Vector2 From() const { return from; }
  Ref<BallBase> Exploding() const { return exploding; }

 private:
  void Take(const std::vector<Ref<Collider>>& colliders);

  Vector2 from;
  Ref<BallBase> exploding;
  Layers hits, walls;
  std::vector<Ref<BallBase>> found;  // each once, none behind a wall
};
