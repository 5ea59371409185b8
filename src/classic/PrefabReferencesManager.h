// The templates, pictures and goal data of the classic levels, by the names of their balls. Some effects are the
// current levels' too.
#pragma once
#include "classic/BallKinds.h"
#include "classic/MissionCollectScriptableObj.h"
#include "engine/Component.h"

class PrefabReferencesManager : public SceneSingleton<PrefabReferencesManager> {
 public:
  // Each gives an empty one for what it doesn't know.
  Template FindPrefabBasedOnBallType(BallType ballType, NormalBallType normalBallType,
                                     ObstacleBallType obstacleBallType, SpecialBallType specialBallType,
                                     MissionBallType missionBallType, NormalBallType missionColor,
                                     bool SelectAlternative) const;
  Sprite GetNormalBallSpriteBasedOnNormalBallType(NormalBallType normalBallType) const;
  Sprite GetObstacleBallSpriteBasedOnObstacleBallType(ObstacleBallType obstacleBallType) const;
  Sprite GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType specialBallType,
                                                    NormalBallType DiscoColorEnum) const;
  // Variants and colours count from 1.
  Sprite GetMissionBallSpriteBasedOnMissionBallTypeAndEnum(MissionBallType missionBallType, int EnumNumber,
                                                           int AlternativeColor, bool getInoutSprite) const;

  // --- balls
  std::vector<Template> NormalBallPrefabs;    // by colour
  std::vector<Template> ObstacleBallPrefabs;  // by kind
  std::vector<Template> MissionBallPrefabs;
  std::vector<Template> SpecialBallPrefabs;                 // rocket, bomb, six disco balls, cross rocket
  std::vector<Sprite> NormalBallSprites, DiscoBallSprites;  // by colour; the last disco ball stands for any other
  std::vector<Sprite> ObstacleBallSprites;                  // ice, rock, unbreakable, TNT
  std::vector<Sprite> SpecialBallSprites;                   // rocket, bomb
  Template PinObject;

  // --- goals, by variant
  std::vector<MissionCollectScriptableObj> missionCollectScriptableObjs, missionCollectLineScriptableObjs,
      missionCollectFragileScriptableObjs, missionCollectInfectedScriptableObjs, missionCollectUnderScriptableObjs,
      missionCollectChestScriptableObjs, missionCollectHarvestScriptableObjs, missionCollectOpenCloseScriptableObjs,
      missionCollectBoulderScriptableObjs;
  std::vector<MissionCollectColoredScriptableObj> missionCollectColoredScriptableObjs,
      missionCollectColoredWaterScriptableObjs;
  std::vector<MissionCollectLineInBushScriptableObj> missionCollectLineInBushScriptableObjs;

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
