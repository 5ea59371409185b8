// What an explosion sends out: it sweeps over the field and hits each ball that it meets once, unless a wall is
// between.
#pragma once
#include <memory>

#include "level/balls/BallBase.h"

// Indices of the balls that were met. Rockets that one ball has sent share a list.
using AffectedBalls = std::shared_ptr<std::vector<int>>;

class SpreadingExplosion : public Component {
 public:
  // Who sends it. The origin may be none; it isn't hit.
  void SetOrigin(std::string mainType, std::string subType, Ref<BallBase> originatedFromBall);
  // Of all boosters in its way, only this one goes off. With none, all do.
  void TriggerOnly(Ref<BallBase> booster);

  // What isn't a ball stays as it is, unless the level has somebody who listens here. Walls are between, here too.
  static inline Event<void(Ref<Collider> met, Vector2 from)> MeetsObstacle;

  Layers ExplosionContactFilter, TerminationContactFilter;  // what it hits, what stops it
  BallActionData actionData;                                // for each ball that it explodes
  AffectedBalls BallsIndexesGotAffected = std::make_shared<std::vector<int>>();

 protected:
  void Hit(Ref<Collider> collider, Vector2 from);
  void Meet(Ref<Collider> obstacle, Vector2 from) const;
  virtual bool Reaches(const BallBase& ball) const { return ball.isVisible; }
  static Layers Obstacles() { return {"Default", "LevelObj", "TerminationWall"}; }

 private:
  bool IsHidden(const BallBase& ball, Vector2 from) const;
  bool shouldTriggerOnlyOneBooster = false;
  Ref<BallBase> boosterInPathToTrigger;  // may be gone before the others are met
};
