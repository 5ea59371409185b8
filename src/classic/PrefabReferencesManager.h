// Effects that older and today's levels share.
#pragma once
#include "engine/Component.h"

class PrefabReferencesManager : public SceneSingleton<PrefabReferencesManager> {
 public:
  Template GamePlayInOutPrefab, GamePlayInOutExplosionParticlePrefab;  // a goal on its way to the top bar
  Template ImpenetrableHitParticlePrefab;                              // where a wall stops a rocket
  std::vector<Template> HammerBoosterExplosionParticlePrefab;          // shown together
  std::vector<Template> ColorBallCorBoosterExplosionParticlePrefab;    // by colour
  Template Particle_Teleport_Entry_Teleport, Particle_Teleport_Exit_Teleport;
};
