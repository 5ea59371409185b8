// Templates and pictures that older and today's levels share.
#pragma once
#include "classic/BallTypeData.h"
#include "engine/Component.h"

class PrefabReferencesManager : public SceneSingleton<PrefabReferencesManager> {
 public:
  // By the names of the older levels. None for what today's catalogue of balls doesn't have.
  Sprite GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType type, NormalBallType DiscoColorEnum) const;
  static inline Event<Sprite(std::string mainType, std::string subType)> IconOf;  // the catalogue answers

  // --- effects
  Template GamePlayInOutPrefab, GamePlayInOutExplosionParticlePrefab;  // a goal on its way to the top bar
  Template ImpenetrableHitParticlePrefab;                              // where a wall stops a rocket
  std::vector<Template> HammerBoosterExplosionParticlePrefab;          // shown together
  std::vector<Template> ColorBallCorBoosterExplosionParticlePrefab;    // by colour
  Template Particle_Teleport_Entry_Teleport, Particle_Teleport_Exit_Teleport;
};
