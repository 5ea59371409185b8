/*
 * Sets off a rocket ball by launching one flying rocket for each configured rotation. The paths
 * are searched for boosters first, and the one result goes to each of the rockets. They also share
 * a list of affected balls, so together they act as a single explosion.
 */
#include "level/balls/special/OnExplodeRocketBall.h"

#include "app/audio/AudioManager.h"
#include "level/balls/special/RocketFly.h"

DESCRIBE(OnExplodeRocketBall, RotationsOfRocketsToSend, RocketFlyTemplate, ExplosionAreaProperties)
DESCRIBE(OnExplodeCrossRocketBall)

void OnExplodeRocketBall::SetExplosionAreaProperties(const RocketBallExplosionAreaProperties& area) {
  ExplosionAreaProperties.AffectedAreaSize = area.AffectedAreaSize;
  ExplosionAreaProperties.FlightTime = area.FlightTime;
  ExplosionAreaProperties.FlightSpeed = area.FlightSpeed;
}

BoosterSearch OnExplodeRocketBall::SearchPaths() {
  auto search = SearchBoosters();
  auto& area = ExplosionAreaProperties;
  for (float rotation : RotationsOfRocketsToSend)
    search.AlongPath(Vector2{area.FlightSpeed * area.FlightTime, 0}.Turned(object->Rotation() + rotation),
                     area.AffectedAreaSize * object->LocalScale().x);
  return search;
}

Routine OnExplodeRocketBall::GoOff(BallActionData) {
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::RocketExplosion, {.pitch = 1.2f});
  auto ball = AttachedBall();
  auto next = SearchPaths().Next();
  // The list begins with one entry, this ball's own index, so the rockets count it as already hit.
  auto affected = std::make_shared<std::vector<int>>(1, ball->Index);
  for (float rotation : RotationsOfRocketsToSend) {
    auto rocket = RocketFlyTemplate.Create<RocketFly>(object->Position());
    rocket->object->SetRotation(object->Rotation() + rotation);
    rocket->object->SetLocalScale(object->LocalScale());
    rocket->SetOrigin(ball->MainType, ball->SubType, ball);
    rocket->TriggerOnly(next);
    // Rotation, scale and area have to be set before StartFlight, which takes the direction from
    // the rotation.
    rocket->Area = ExplosionAreaProperties;
    rocket->StartFlight(affected);
  }
  co_return;
}
