/*
 * Moves a rocket along its direction and hits what its rays meet. The rays divide the band across
 * the path; each turn of the loop in Fly drops those that meet a wall, sweeps the others and then
 * moves the rocket. A rocket with a set length stops as a whole at a wall across its path, or
 * shrinks away once the length is used up. Others fly on until they are out of view or have no
 * rays left.
 */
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

// Where it ends doesn't depend on the screen, so it pops coloured balls beyond that, too.
bool RocketFly::Reaches(const BallBase& ball) const {
  return SpreadingExplosion::Reaches(ball) || (Area.EndsAfterFlightTime && ball.MainType == "Normal");
}

// Spaces the rays no further apart than RayRange. With a size of 0.5, a scale of (1, 1) and a
// range of 0.3 the width is 1.41, which gives 5 rays: -1, -0.5, 0, 0.5 and 1. Fewer than two
// become one in the middle, which also keeps count - 1 from being zero.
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
// Looks from the middle to the ray's start, and again a little further ahead, so that no part of
// the band begins behind a wall.
bool RocketFly::IsWallBeside(float ray) const {
  Vector2 middle = object->Position(), ahead = MoveDirection * Area.FirstImpenetrableControlRayThreshold;
  return IsWallBetween(middle, StartOf(ray)) || IsWallBetween(middle + ahead, StartOf(ray) + ahead);
}

void RocketFly::Sweep(Vector2 from, Vector2 to) {
  for (auto& hit : Physics::Ray(from, to, ExplosionContactFilter)) Hit(hit.collider, from);
  if (MeetsObstacle.IsEmpty()) return;
  for (auto& hit : Physics::Ray(from, to, Obstacles())) Meet(hit.collider, from);
}

std::optional<::Hit> RocketFly::WallAcross(const std::vector<float>& rays, Vector2 ahead) const {
  static constexpr float along = 0.34f;  // walls within 20 degrees of the path let it pass
  std::optional<::Hit> nearest;
  // Beyond the range of -1 to 1, so the first wall found is taken.
  float aside = 2;
  for (float ray : rays)
    for (auto& wall : Physics::Ray(StartOf(ray), StartOf(ray) + ahead, TerminationContactFilter))
      if (std::abs(ray) < aside && std::abs(Dot(wall.normal, MoveDirection)) > along) {
        nearest = wall;
        aside = std::abs(ray);
      }
  return nearest;
}

Routine RocketFly::Vanish() {  // in the middle of the field: smaller and smaller
  static constexpr float seconds = 0.12f;
  Vector2 size = object->LocalScale();
  for (float time = 0; time < seconds; time += Time::Delta()) {
    object->SetPosition(object->Position() + MoveDirection * (Area.FlightSpeed * Time::Delta() / 2));
    object->SetLocalScale(size * (1 - time / seconds));
    co_await NextFrame();
  }
}

Routine RocketFly::Fly() {
  static constexpr float step = 0.5f, margin = 1, secondsUntilGone = 1.5f;
  Interaction game("Game"), flight("RocketFly");
  co_await EndOfFrame();
  CameraBounds view(*CameraSizeManager::Instance->gameCamera, margin);
  auto rays = SpreadRays();
  std::erase_if(rays, [this](float ray) { return IsWallBeside(ray); });
  // For a flight without a length this is so large that taking off a step changes nothing; only
  // the view or the walls end it.
  float left = Area.EndsAfterFlightTime ? Area.FlightSpeed * Area.FlightTime : std::numeric_limits<float>::max();
  Vector2 behind = Area.EndsAfterFlightTime ? Vector2() : MoveDirection;
  auto isInView = [&] { return view.IsInBounds(object->Position().x, object->Position().y); };
  while (left > 0 && (Area.EndsAfterFlightTime || isInView())) {
    if (Area.EndsAfterFlightTime) {
      Vector2 ahead = MoveDirection * std::min(1.0f, left);
      if (auto wall = WallAcross(rays, ahead)) {
        // The last stretch is swept before the rocket stops, so balls just before the wall are
        // still hit.
        for (float ray : rays) Sweep(StartOf(ray), StartOf(ray) + ahead);
        StoppedByWall.Raise(*wall);
        break;
      }
    }
    // Has to come before the sweep, or a ray would hit balls behind the wall that stops it.
    std::erase_if(rays, [&](float ray) { return IsWallBetween(StartOf(ray) - behind, StartOf(ray) + MoveDirection); });
    for (float ray : rays) Sweep(StartOf(ray), StartOf(ray) + MoveDirection * std::min(step, left));
    if (rays.empty()) break;
    co_await NextFixedStep();
    // No longer than the stretch just swept, so fast rockets leave no gaps: at speed 40 and 0.02
    // seconds, 0.8 becomes 0.5.
    float way = std::min(step, Area.FlightSpeed * Time::Delta());
    object->SetPosition(object->Position() + MoveDirection * way);
    left -= way;
  }
  if (left <= 0) co_await Vanish();
  if (Looks) Looks->SetActive(false);
  for (auto& trail : object->GetAllInChildren<Particles>()) trail->Stop();
  object->Destroy(secondsUntilGone);  // the trail fades
}
