// The newer of the two systems: a field's first balls, then those that replace what has gone.
#pragma once
#include "engine/Component.h"

class SpawnerManager : public Component {
 public:
  bool AreSpawnersActive = false;  // the first balls are there

 private:
  void OnStart() override;
  void StartField();
  void StartSpawn();
  Routine StartSpawnsCor();
  Running starting;
};
