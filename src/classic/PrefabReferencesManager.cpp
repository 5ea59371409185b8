#include "classic/PrefabReferencesManager.h"

DESCRIBE(PrefabReferencesManager, PinObject, NormalChainSprite, SteelChainSprite, ImpenetrableChainSprite,
         LineCollectChainSprite, NormalIronBarSprite, ImpenetrableIronBarSprite, GamePlayInOutPrefab,
         GamePlayInOutExplosionParticlePrefab, InfectedBallSpreadParticle, ImpenetrableHitParticlePrefab,
         Particle_PowerUps_Rocket_InsideGlow, Particle_PowerUps_Bomb_InsideGlow, Particle_PowerUps_Disco_InsideGlow,
         SpecialBallMergePrefab, SpecialBall_Merge_Animation, MissionBallCollectColoredExplosionParticlePrefab,
         MissionBallCollectPowerupExplosionParticlePrefab, MissionBallCollectUnderExplosionParticlePrefab,
         MissionBallCollectPowerupExplodedSprite, HammerBoosterExplosionParticlePrefab,
         ColorBallCorBoosterExplosionParticlePrefab, Particle_Reaping_Explosion, Particle_Chest_Explosion,
         Particle_Obstacle_Ice, Particle_LineCollect_Explosion, Particle_Teleport_Entry_Teleport,
         Particle_Teleport_Exit_Teleport)

static Sprite IconOfType(const BallTypeData& type) {
  return type.IsKnown() ? PrefabReferencesManager::IconOf.Ask(type.MainType, type.SubType) : Sprite();
}

Sprite PrefabReferencesManager::GetNormalBallSpriteBasedOnNormalBallType(NormalBallType type) const {
  return IconOfType(GetNormalBallTypeData(type));
}
Sprite PrefabReferencesManager::GetObstacleBallSpriteBasedOnObstacleBallType(ObstacleBallType type) const {
  return IconOfType(GetObstacleBallTypeData(type, NormalBallType::Blank));
}
Sprite PrefabReferencesManager::GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType type,
                                                                           NormalBallType DiscoColorEnum) const {
  return IconOfType(GetSpecialBallTypeData(type, DiscoColorEnum));
}
Sprite PrefabReferencesManager::GetMissionBallSpriteBasedOnMissionBallTypeAndEnum(MissionBallType type, int EnumNumber,
                                                                                  int AlternativeColor) const {
  return IconOfType(GetMissionBallTypeData(type, EnumNumber, NormalBallType(AlternativeColor)));
}
