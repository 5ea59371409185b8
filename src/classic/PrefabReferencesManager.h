// Templates and pictures that older and today's levels share.
#pragma once
#include "classic/BallTypeData.h"
#include "engine/Component.h"

class PrefabReferencesManager : public SceneSingleton<PrefabReferencesManager> {
 public:
  // Templates and pictures of balls by the names of the older levels. Each gives an empty one for what today's
  // catalogue of balls doesn't have.
  Template FindPrefabBasedOnBallType(const BallTypeData& type) const { return TemplateOf.Ask(type.MainType); }
  Sprite GetNormalBallSpriteBasedOnNormalBallType(NormalBallType type) const;
  Sprite GetObstacleBallSpriteBasedOnObstacleBallType(ObstacleBallType type) const;
  Sprite GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType type, NormalBallType DiscoColorEnum) const;
  // Variants and colours count from 1.
  Sprite GetMissionBallSpriteBasedOnMissionBallTypeAndEnum(MissionBallType type, int EnumNumber,
                                                           int AlternativeColor) const;
  static inline Event<Template(std::string mainType)> TemplateOf;  // the catalogue answers
  static inline Event<Sprite(std::string mainType, std::string subType)> IconOf;

  Template PinObject;

  // --- obstacles
  Sprite NormalChainSprite, SteelChainSprite, ImpenetrableChainSprite, LineCollectChainSprite;
  Sprite NormalIronBarSprite, ImpenetrableIronBarSprite;

  // --- effects
  Template GamePlayInOutPrefab, GamePlayInOutExplosionParticlePrefab;  // a goal on its way to the top bar
  Template InfectedBallSpreadParticle, ImpenetrableHitParticlePrefab;
  Template Particle_PowerUps_Rocket_InsideGlow, Particle_PowerUps_Bomb_InsideGlow, Particle_PowerUps_Disco_InsideGlow;
  Template SpecialBallMergePrefab, SpecialBall_Merge_Animation;
  Template MissionBallCollectColoredExplosionParticlePrefab;
  std::vector<Template> MissionBallCollectPowerupExplosionParticlePrefab,
      MissionBallCollectUnderExplosionParticlePrefab;
  Sprite MissionBallCollectPowerupExplodedSprite;
  std::vector<Template> HammerBoosterExplosionParticlePrefab;        // shown together
  std::vector<Template> ColorBallCorBoosterExplosionParticlePrefab;  // by colour
  std::vector<Template> Particle_Reaping_Explosion;
  Template Particle_Chest_Explosion, Particle_Obstacle_Ice, Particle_LineCollect_Explosion;
  Template Particle_Teleport_Entry_Teleport, Particle_Teleport_Exit_Teleport;
};
