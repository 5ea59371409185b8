/*
 * Runs the common course of a special ball's explosion. OnAction decides whether a hit is accepted
 * and how long it waits; Explode then marks the ball, waits, lets the camera and the device shake,
 * and hands over to the kind's GoOff. The interactions it holds meanwhile are what other
 * explosions check when boosters take turns. Once GoOff is over they end and the ball is
 * destroyed.
 */
#include "level/balls/special/SpecialExplosion.h"

#include "app/audio/VibrationBehaviour.h"
#include "engine/View.h"
#include "level/balls/BallManager.h"
#include "level/balls/ShowBriefly.h"
#include "level/balls/special/BombExplosion.h"
#include "level/core/InteractionManager.h"
#include "level/view/CameraShake2d.h"
#include "level/view/LevelFieldsManager.h"
#include "level/view/OnGameFieldIndexChangeActions.h"

DESCRIBE(SpecialExplosion, ShakeAmount, Vibration, WaitParticle, overrideNonUserInputExplodeWaitTime,
         _nonUserInputExplodeWaitTime, VelocityThresholdForStop, GravityBaseScale, MaxWaitForSeconds,
         CheckIfStoppedIntervalSeconds, ExplosionContactFilter, TerminationContactFilter)

void SpecialExplosion::OnEnabled() {
  OnActionBase::OnEnabled();
  auto fields = LevelFieldsManager::Instance;
  // Without level fields or this component the flag stays false, and hits never wait for the field
  // to settle.
  if (auto change = fields ? fields->Get<OnGameFieldIndexChangeActions>() : nullptr)
    change->OnScreenChangeCor.Add(this, [this](bool isChanging) { _isGameFieldChanging = isChanging; });
}

// --- how long it waits
float SpecialExplosion::ShownWait() const {
  auto particles = WaitParticle ? WaitParticle->GetInChildren<Particles>() : nullptr;
  return particles ? particles->Duration : 0;
}
float SpecialExplosion::UsualWait() const {
  float shown = ShownWait();
  // The particle's length counts only if there is one and the override is off; otherwise the
  // configured seconds do.
  return overrideNonUserInputExplodeWaitTime || shown <= 0 ? _nonUserInputExplodeWaitTime : shown;
}
bool SpecialExplosion::ShowsWaitFor(const BallActionData& data) const {
  return data.LastInteractedBallMainType != "Disco";
}
void SpecialExplosion::ShowWait(bool isShown) {
  if (WaitParticle) WaitParticle->SetActive(isShown);
}

bool SpecialExplosion::IsStillMoving() const {
  auto body = Get<Body>();
  // Scales with gravity: at 19.62 instead of 9.81 the threshold of 0.1 becomes 0.2. A ball without
  // a body counts as still.
  float threshold = VelocityThresholdForStop * std::abs(Physics::Gravity().y / GravityBaseScale);
  return body && body->Velocity.Length() > threshold;
}

// --- going off
bool SpecialExplosion::OnAction(const BallActionData& data) {
  bool isByTurns = !data.isFromUserInput && BallManager::Instance->DoBoostersTakeTurns;
  // A refused hit changes nothing on the ball, so a later one can still set it off.
  if (isByTurns && InteractionManager::IsAnyInteractionRunning("BoosterExplosion")) return false;
  // The player's tap keeps its wait even if that is 0, while any other hit with 0 gets the usual
  // wait.
  bool hasWait = data.isFromUserInput || data.waitTime > 0;
  Run(Explode(data, hasWait ? data.waitTime : UsualWait()));
  return true;
}

Routine SpecialExplosion::Explode(BallActionData data, float wait) {
  // Marked before the first wait, so code that checks the flag treats the ball as gone while it is
  // still getting ready.
  AttachedBall()->isDestroyed = true;
  for (auto& group : groups) running.emplace_back(group, std::make_unique<Interaction>(group));
  if (wait > 0) {
    ShowWait(ShowsWaitFor(data));
    co_await Seconds(wait);
    bool isCutShort = !data.isFromUserInput && !overrideNonUserInputExplodeWaitTime && wait < ShownWait();
    if (isCutShort) co_await Seconds(ShownWait());
  }
  if (!data.isFromUserInput && _isGameFieldChanging) co_await WaitUntilSettled();
  // Called once, after all the waiting, because the call itself may start a movement.
  float buildUp = BuildUp();
  if (buildUp > 0) co_await Seconds(buildUp);

  ShowWait(false);
  if (auto camera = CameraShake2d::Instance) camera->AddShake(ShakeAmount);
  VibrationBehaviour::Instance->Vibrate(Vibration);
  co_await GoOff(data);
  running.clear();
  AttachedBall()->Destroy();
}

Routine SpecialExplosion::WaitUntilSettled() {
  while (_isGameFieldChanging) co_await Seconds(CheckIfStoppedIntervalSeconds);
  // The time limit lets a ball that never comes to rest go off anyway. Time in which the field is
  // changing again doesn't count towards it.
  while (IsStillMoving() && _currentWaitTime <= MaxWaitForSeconds) {
    co_await Seconds(CheckIfStoppedIntervalSeconds);
    if (!_isGameFieldChanging) _currentWaitTime += CheckIfStoppedIntervalSeconds;
  }
}

void SpecialExplosion::EndInteraction(const std::string& group) {
  // Destroying the entry ends its interaction; a group that isn't running is simply not found.
  std::erase_if(running, [&](auto& each) { return each.first == group; });
}

BoosterSearch SpecialExplosion::SearchBoosters() {
  return {object->Position(), AttachedBall(), ExplosionContactFilter, TerminationContactFilter};
}

void SpecialExplosion::SendCircle(Template explosion, const BombBallExplosionAreaProperties& area) {
  auto ball = AttachedBall();
  ::SendCircle(explosion, {ball->MainType, ball->SubType}, SearchBoosters(), area);
}

void SpecialExplosion::ShowEffect(Template effect) const { ShowBriefly(effect, object->Position()); }
