#include "level/balls/special/RocketFly.h"

#include "engine/View.h"
#include "level/core/Interaction.h"
#include "level/view/CameraBounds.h"
#include "level/view/CameraSizeManager.h"

DESCRIBE(RocketFly, Area, Looks)

void RocketFly::StartFlight(AffectedBalls affected) {
  BallsIndexesGotAffected = std::move(affected);
  MoveDirection = Vector2{1, 0}.Turned(object->Rotation());
  Run(Fly());
}

std::vector<float> RocketFly::SpreadRays() const {
  float width = 2 * Area.AffectedAreaSize * object->Scale().Length();
  int count = Area.RayRange > 0 ? int(std::ceil(width / Area.RayRange)) : 1;
  if (count < 2) return {0};
  std::vector<float> rays(count);
  for (int i = 0; i < count; ++i) rays[i] = 2 * float(i) / float(count - 1) - 1;
  return rays;
}

// The band lies across the path of upright and level rockets; that of slanting ones is as high.
Vector2 RocketFly::StartOf(float ray) const {
  bool isUpright = std::abs(MoveDirection.x) < 0.001f;
  Vector2 across = isUpright ? Vector2{-1, 0} : Vector2{0, 1};
  return object->Position() + across * object->Scale() * (ray * Area.AffectedAreaSize);
}

bool RocketFly::IsWallBetween(Vector2 from, Vector2 to) const {
  return !Physics::Ray(from, to, TerminationContactFilter).empty();
}
bool RocketFly::IsWallBeside(float ray) const {
  Vector2 middle = object->Position(), ahead = MoveDirection * Area.FirstImpenetrableControlRayThreshold;
  return IsWallBetween(middle, StartOf(ray)) || IsWallBetween(middle + ahead, StartOf(ray) + ahead);
}

void RocketFly::Sweep(Vector2 from, Vector2 to) {
  for (auto& hit : Physics::Ray(from, to, ExplosionContactFilter)) Hit(hit.collider, from);
}

Routine RocketFly::Fly() {
  static constexpr float step = 0.5f, margin = 1, secondsUntilGone = 1.5f;
  Interaction game("Game"), flight("RocketFly");
  co_await EndOfFrame();
  CameraBounds view(*CameraSizeManager::Instance->gameCamera, margin);
  auto rays = SpreadRays();
  std::erase_if(rays, [this](float ray) { return IsWallBeside(ray); });
  while (view.IsInBounds(object->Position().x, object->Position().y)) {
    std::erase_if(
        rays, [this](float ray) { return IsWallBetween(StartOf(ray) - MoveDirection, StartOf(ray) + MoveDirection); });
    for (float ray : rays) Sweep(StartOf(ray), StartOf(ray) + MoveDirection * step);
    if (rays.empty()) break;
    co_await NextFixedStep();
    object->SetPosition(object->Position() + MoveDirection * std::min(step, Area.FlightSpeed * Time::Delta()));
  }
  if (Looks) Looks->SetActive(false);
  for (auto& trail : object->GetAllInChildren<Particles>()) trail->Stop();
  object->Destroy(secondsUntilGone);  // the trail fades
}
