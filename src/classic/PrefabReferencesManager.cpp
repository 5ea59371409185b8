/*
 * Describes the shared effect templates by their member names, so that data can fill them.
 */
#include "classic/PrefabReferencesManager.h"

DESCRIBE(PrefabReferencesManager, GamePlayInOutPrefab, GamePlayInOutExplosionParticlePrefab,
         ImpenetrableHitParticlePrefab, HammerBoosterExplosionParticlePrefab,
         ColorBallCorBoosterExplosionParticlePrefab, Particle_Teleport_Entry_Teleport, Particle_Teleport_Exit_Teleport)
