#include "classic/PrefabReferencesManager.h"

#include "engine/Enum.h"

DESCRIBE(PrefabReferencesManager, GamePlayInOutPrefab, GamePlayInOutExplosionParticlePrefab,
         ImpenetrableHitParticlePrefab, HammerBoosterExplosionParticlePrefab,
         ColorBallCorBoosterExplosionParticlePrefab, Particle_Teleport_Entry_Teleport, Particle_Teleport_Exit_Teleport)

Sprite PrefabReferencesManager::GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType type,
                                                                           NormalBallType DiscoColorEnum) const {
  auto [mainType, subType] = GetSpecialBallTypeData(type, DiscoColorEnum);
  if (subType == NameOf(NormalBallType::Blank)) subType.clear();  // any colour
  return mainType.empty() ? Sprite() : IconOf.Ask(mainType, subType);
}
