/*
 * Turns and scales a ball's picture apart from the ball itself. The late update carries the ball's
 * turning over into a limited lean, while landings and hits, heard through the ball's slots, scale
 * the picture. Squash and spring write the same scale, so the spring stops the squash first.
 */
#include "level/balls/BallLook.h"

#include <numbers>

#include "engine/Tween.h"
#include "level/balls/BallBase.h"

DESCRIBE(BallLook, MostLean, RightingSpeed, SpeedThatSquashes, SquashPart)

void BallLook::OnEnabled() {
  ball = object->GetInParents<BallBase>();
  ball->GetActionByName("OnContactEnter").Add(this, &BallLook::Land);
  ball->GetActionByName("OnExplode").Add(this, &BallLook::TakeHit);
  lastTurn = ball->object->Rotation();
}

// A rolling ball leans with its turning and rights itself.
void BallLook::OnLateUpdate() {
  float turn = ball->object->Rotation();
  // Without the floor at zero, a frame longer than 1 / RightingSpeed would throw the lean to the
  // other side.
  float righted = lean * std::max(0.0f, 1 - RightingSpeed * Time::Delta());
  // The remainder takes the short way round: from 359 to 2 degrees counts as 3, not as -357.
  lean = std::clamp(righted + std::remainder(turn - lastTurn, 360.0f), -MostLean, MostLean);
  lastTurn = turn;
  lastSize = ball->object->LocalScale().x;
  object->SetRotation(lean);
}

bool BallLook::Land(const BallActionData& data) {
  if (data.ContactData.speed < SpeedThatSquashes || squash.IsRunning()) return false;
  squash = Run(Squash());
  return true;
}
Routine BallLook::Squash() {
  co_await Tween::Scale(object, {1 + SquashPart, 1 - SquashPart}, 0.06f).Ease(Ease::OutQuad);
  co_await Tween::Scale(object, {1, 1}, 0.12f).Ease(Ease::OutBack);
}

// One that stays springs back, from the size that it had if the hit has made it smaller.
bool BallLook::TakeHit(const BallActionData&) {
  // A ball shrunk from 1 to 0.5 gives 2, so the picture starts at its former size.
  SpringBack(std::max(1.14f, std::min(lastSize / ball->object->LocalScale().x, 4.0f)));
  return true;
}
void BallLook::SpringBack(float from) {
  squash.Stop();
  Tween::StopAll(object);
  object->SetLocalScale({from, from});
  Tween::Scale(object, {1, 1}, 0.2f).Ease(Ease::OutBack);
}

void BallLook::Refuse() {
  shake.Stop();
  shake = Run(Shake());
}
Routine BallLook::Shake() {
  constexpr float seconds = 0.32f, width = 0.14f, times = 3;
  for (float passed = Time::Delta(); passed < seconds; passed += Time::Delta()) {
    float part = passed / seconds;
    float aside = width * (1 - part) * std::sin(2 * std::numbers::pi_v<float> * times * part);
    // Set from the ball's position, so that it shakes sideways however the ball is turned.
    object->SetPosition(ball->object->Position() + Vector2{aside, 0});
    co_await NextFrame();
  }
  object->SetLocalPosition({});
}
