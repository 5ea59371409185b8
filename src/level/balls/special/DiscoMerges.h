// A disco ball and a bomb or a rocket: lights turn the balls of its colour into the other's kind, and these go off.
#pragma once
#include "level/balls/projectiles/BallReplacement.h"
#include "level/balls/special/DiscoLights.h"
#include "level/balls/special/SpecialMerge.h"

class DiscoMerge : public SpecialMerge, public DiscoLights {
 public:
  float ExplosionWaitTime = 0.1f;    // seconds from one of the new balls to the next
  Ref<Picture> DiscoBall;            // of the two
  Ref<Picture> DiscoVisual;          // what they become; both show the colour
  Template FlyToTargetBallTemplate;  // for a colour that the catalogue doesn't have

 protected:
  DiscoMerge(std::string group, std::string merged) : SpecialMerge(std::move(group)), merged(std::move(merged)) {}
  virtual void Adjust(BallReplacement&, int /*number*/) const {}

 private:
  void FindCurrentVisuals(const std::string& colour);
  Routine Play(MainAndSubType first, MainAndSubType second) override;
  Ref<FlyStraightToTargetBall> SendLight(int number) override;
  void OnDestroyed() override { DestroyLights(); }

  std::string merged;  // what the two would have become
  MainAndSubType kind;
  std::string colour;
};
