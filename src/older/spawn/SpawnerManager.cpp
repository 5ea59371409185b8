/*
 * Takes a field through two phases, in the newer system only. When the field begins, the replacing
 * spawners are stopped and the first balls start; when spawning goes on, a coroutine waits until
 * those are done and then starts the other three. AreSpawnersActive is false from the one event
 * until that coroutine ends.
 */
#include "older/spawn/SpawnerManager.h"

#include "older/spawn/SpawnerFirstBall.h"
#include "older/spawn/SpawnerNormalBall.h"
#include "older/spawn/SpawnerRefill.h"

DESCRIBE(SpawnerManager, AreSpawnersActive)

void SpawnerManager::OnStart() {
  auto manager = BallSpawnManager::Instance;
  manager->OnFieldBegins.Add(this, &SpawnerManager::StartField);
  manager->OnSpawnsGoOn.Add(this, &SpawnerManager::StartSpawn);
}

void SpawnerManager::StartField() {
  if (!BallSpawnManager::Instance->UseNewSpawnSystem) return;
  AreSpawnersActive = false;
  Get<SpawnerNormalBall>()->StopSpawn();
  Get<SpawnerObstacleBall>()->StopSpawn();
  Get<SpawnerMissionBall>()->StopSpawn();
  Get<SpawnerFirstBall>()->StartSpawn();
}

// First balls that the view has stopped go on by themselves.
void SpawnerManager::StartSpawn() {
  if (!BallSpawnManager::Instance->UseNewSpawnSystem) return;
  // An earlier wait is dropped, so a repeated event doesn't start the spawners twice.
  starting.Stop();
  starting = Run(StartSpawnsCor());
}
Routine SpawnerManager::StartSpawnsCor() {
  while (!Get<SpawnerFirstBall>()->IsFirstBallSpawnDone()) co_await EndOfFrame();
  co_await NextFrame();  // the last ones are on the lists then
  Get<SpawnerNormalBall>()->StartSpawn();
  Get<SpawnerObstacleBall>()->StartSpawn();
  Get<SpawnerMissionBall>()->StartSpawn();
  AreSpawnersActive = true;
}
