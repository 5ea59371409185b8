// How special balls go off, whatever they then do: after a moment for all to see it coming they shake the camera, and
// their kind's effect begins. While one gets ready no other can be set off, but by the player.
#pragma once
#include <memory>

#include "level/balls/OnActionBase.h"
#include "level/balls/special/BoosterSearch.h"
#include "level/core/Interaction.h"
#include "platform/haptics/VibrationService.h"

class SpecialExplosion : public OnActionBase {
 public:
  bool IsStillMoving() const;

  float ShakeAmount = 1;
  ::Vibration Vibration;
  Ref<Object> WaitParticle;  // shown while it waits; a hit waits as long as this lasts
  bool overrideNonUserInputExplodeWaitTime = false;
  float _nonUserInputExplodeWaitTime = 1;  // seconds; instead of it, or without it
  // While the camera moves to another game field, it waits for that, and then for the ball to lie still.
  float VelocityThresholdForStop = 0.1f, GravityBaseScale = 9.81f;  // metres a second, at this gravity
  float MaxWaitForSeconds = 2, CheckIfStoppedIntervalSeconds = 0.1f;
  Layers ExplosionContactFilter, TerminationContactFilter;  // what it hits, what stops it

 protected:
  // Groups of interactions that run from the hit until the effect is over, or until it ends them itself.
  explicit SpecialExplosion(std::vector<std::string> groups) : groups(std::move(groups)) {}

  // The kind's effect, with its sound. When it is over, the ball goes.
  virtual Routine GoOff(BallActionData data) = 0;
  void EndInteraction(const std::string& group);
  BoosterSearch SearchBoosters();  // begins where the ball is
  void SendCircle(Template explosion, const BombBallExplosionAreaProperties& area);
  void ShowEffect(Template effect) const;

  virtual float BuildUp() { return 0; }                         // plays what comes before; its seconds
  virtual float UsualWait() const;                              // of a hit that doesn't say how long
  virtual float ShownWait() const;                              // how long the wait particle lasts
  virtual bool ShowsWaitFor(const BallActionData& data) const;  // not if a disco ball has set it off

  void OnEnabled() override;
  bool OnAction(const BallActionData& data) override;

 private:
  Routine Explode(BallActionData data, float wait);
  Routine WaitUntilSettled();
  void ShowWait(bool isShown);

  std::vector<std::string> groups;
  std::vector<std::pair<std::string, std::unique_ptr<Interaction>>> running;
  bool _isGameFieldChanging = false;
  float _currentWaitTime = 0;
};
