/*
 * Flies a drop of honey to a ball, covers it and plays a sound. It has its own flight loop,
 * without a time limit, and looks for another ball whenever its own has popped. The search marks a
 * ball as expecting honey, and landing clears that mark.
 */
#include "level/balls/projectiles/FlyToTargetNormalBallAndActivateHoney.h"

#include "app/audio/AudioManager.h"
#include "level/balls/BallManager.h"
#include "level/balls/IHoneyable.h"
#include "level/balls/IIceable.h"
#include "level/core/Interaction.h"

DESCRIBE(FlyToTargetNormalBallAndActivateHoney, BallToFlyTo, FirstImpulseSpeed, ObjRB, HoneySprite)

void FlyToTargetNormalBallAndActivateHoney::SetData(std::string mainType, std::string subType) {
  actionData.SetLastInteractedBall(std::move(mainType), std::move(subType));
}

void FlyToTargetNormalBallAndActivateHoney::StartFlight(Ref<BallBase> target) {
  // A given ball only has to be able to take honey; the stricter tests of IsFreeForHoney apply to
  // balls that the search finds.
  bool canTakeHoney = target && target->Get<IHoneyable>();
  BallToFlyTo = canTakeHoney ? target : FindSuitableBall();
  if (BallToFlyTo) Run(Fly());
  else object->Destroy();
}

static bool IsFreeForHoney(const BallBase& ball) {
  auto honeyable = ball.Get<IHoneyable>();
  auto iceable = ball.Get<IIceable>();
  // A ball must have neither honey nor a drop on its way. Ice rules it out too, but a ball that
  // can't be iced at all passes that test.
  return ball.isVisible && honeyable && !honeyable->IsHasHoney() && !honeyable->HasIncomingHoney() &&
         !(iceable && iceable->IsHasIce());
}

Ref<BallBase> FlyToTargetNormalBallAndActivateHoney::FindSuitableBall() {
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
    if (ball && IsFreeForHoney(*ball)) {
      ball->Get<IHoneyable>()->SetIncomingHoney(true);
      return ball;
    }
  return nullptr;
}

Routine FlyToTargetNormalBallAndActivateHoney::Fly() {
  Interaction game("Game");
  static constexpr Vector2 up{0, 1};
  static constexpr float reach = 0.2f;
  Vector2 velocity = up.Turned(object->Rotation()) * (FirstImpulseSpeed / ObjRB->Mass);
  while (BallToFlyTo) {
    Vector2 way = BallToFlyTo->object->Position() - object->Position();
    // Checked before steering, so a drop that starts within reach lands without moving.
    if (way.Length() <= reach) break;
    velocity = flight.Steer(velocity, way, Time::Delta());
    ObjRB->Velocity = velocity;
    // The sprite points up at rotation 0, so the angle of up is taken off: flying straight up
    // leaves it unturned.
    HoneySprite->SetRotation(velocity.Angle() - up.Angle());
    co_await EndOfFrame();
    // Done right after the wait, so that the loop ends for want of a ball only when none is free.
    if (!BallToFlyTo) BallToFlyTo = FindSuitableBall();  // it has popped
  }
  if (BallToFlyTo) {
    InfectedBallSoundRandomPitch();
    auto honeyable = BallToFlyTo->Get<IHoneyable>();
    // The honey is set before the mark is cleared, so the ball doesn't look free to another drop
    // in between.
    honeyable->SetHoney();
    honeyable->SetIncomingHoney(false);
  }
  object->Destroy();
}

void FlyToTargetNormalBallAndActivateHoney::InfectedBallSoundRandomPitch() {
  static constexpr float pitches[]{0.95f, 0.98f, 1.01f, 1.04f, 1.1f};
  // The 5 is the number of pitches and has to change with the list.
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::InfectedBallSound, {.pitch = pitches[Random::Range(0, 5)]});
}
