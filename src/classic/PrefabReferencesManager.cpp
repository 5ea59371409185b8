#include "classic/PrefabReferencesManager.h"

#include "classic/GameFieldPreferences.h"
#include "engine/View.h"

DESCRIBE(MissionCollectScriptableObj, isDestroyable, isAffectedByNormalBallMatch, isAffectedBySpecialExplosion,
         AmountToDestroy, Sprites, InOutSprite, TargetSprite)
DESCRIBE(SpriteList, Sprites)
DESCRIBE(MissionCollectColoredScriptableObj, ColoredSprites)
DESCRIBE(MissionCollectLineInBushScriptableObj, AmountToDestroys)
DESCRIBE(GameFieldPreferences, fieldIndex, spawnPoints, stuckBallSpawnerIndex, cameraPlaceholder, leftWall, rightWall,
         bottom, BottomBarReference, TopBarReference, camera, yPositionOffset)
DESCRIBE(PrefabReferencesManager, NormalBallPrefabs, ObstacleBallPrefabs, MissionBallPrefabs, SpecialBallPrefabs,
         NormalBallSprites, DiscoBallSprites, ObstacleBallSprites, SpecialBallSprites, PinObject,
         missionCollectScriptableObjs, missionCollectLineScriptableObjs, missionCollectFragileScriptableObjs,
         missionCollectInfectedScriptableObjs, missionCollectUnderScriptableObjs, missionCollectChestScriptableObjs,
         missionCollectHarvestScriptableObjs, missionCollectOpenCloseScriptableObjs,
         missionCollectBoulderScriptableObjs, missionCollectColoredScriptableObjs,
         missionCollectColoredWaterScriptableObjs, missionCollectLineInBushScriptableObjs, NormalChainSprite,
         SteelChainSprite, ImpenetrableChainSprite, LineCollectChainSprite, NormalIronBarSprite,
         ImpenetrableIronBarSprite, GamePlayInOutPrefab, GamePlayInOutExplosionParticlePrefab,
         InfectedBallSpreadParticle, ImpenetrableHitParticlePrefab, Particle_PowerUps_Rocket_InsideGlow,
         Particle_PowerUps_Bomb_InsideGlow, Particle_PowerUps_Disco_InsideGlow, SpecialBallMergePrefab,
         SpecialBall_Merge_Animation, MissionBallCollectColoredExplosionParticlePrefab,
         MissionBallCollectPowerupExplosionParticlePrefab, MissionBallCollectUnderExplosionParticlePrefab,
         MissionBallCollectPowerupExplodedSprite, HammerBoosterExplosionParticlePrefab,
         ColorBallCorBoosterExplosionParticlePrefab, Particle_Reaping_Explosion, Particle_Chest_Explosion,
         Particle_Obstacle_Ice, Particle_LineCollect_Explosion, Particle_Teleport_Entry_Teleport,
         Particle_Teleport_Exit_Teleport)

// The one at this place; an empty one where the list has none.
template <class T> static T At(const std::vector<T>& list, int place) {
  return place >= 0 && place < int(list.size()) ? list[std::size_t(place)] : T();
}
// Names of kinds begin at 1, for 0 is no kind.
template <class T, class Kind> static T Of(const std::vector<T>& list, Kind kind) { return At(list, int(kind) - 1); }

static constexpr int none = -1;

// --- templates
static int PlaceOf(SpecialBallType type) {
  switch (type) {
    case SpecialBallType::Rocket:
      return 0;
    case SpecialBallType::Bomb:
      return 1;
    case SpecialBallType::Disco:
      return 2;
    default:
      return none;  // the others are made in other ways
  }
}

static int PlaceOfWater(NormalBallType color) {
  switch (color) {
    case NormalBallType::Red:
      return 9;
    case NormalBallType::Green:
      return 10;
    case NormalBallType::Yellow:
      return 11;
    case NormalBallType::Purple:
      return 12;
    case NormalBallType::Pink:
      return 13;
    default:
      return 8;
  }
}

static int PlaceOf(MissionBallType type, NormalBallType color, bool isAlternative) {
  switch (type) {
    case MissionBallType::Collect:
      return 0;
    case MissionBallType::ColoredCollect:
      return 1;
    case MissionBallType::PowerUpCollect:
      return 2;
    case MissionBallType::LineCollect:
      return 3;
    case MissionBallType::UnderCollect:
      return 4;
    case MissionBallType::FragileCollect:
      return isAlternative ? 6 : 5;
    case MissionBallType::InfectedBallSource:
      return 7;
    case MissionBallType::ColoredCollectWater:
      return PlaceOfWater(color);
    case MissionBallType::OpenClose:
      return 20;
    default:
      return none;
  }
}

Template PrefabReferencesManager::FindPrefabBasedOnBallType(BallType ballType, NormalBallType normalBallType,
                                                            ObstacleBallType obstacleBallType,
                                                            SpecialBallType specialBallType,
                                                            MissionBallType missionBallType,
                                                            NormalBallType missionColor, bool SelectAlternative) const {
  switch (ballType) {
    case BallType::Normal:
      return Of(NormalBallPrefabs, normalBallType);
    case BallType::Special:
      return At(SpecialBallPrefabs, PlaceOf(specialBallType));
    case BallType::Obstacle:
      return Of(ObstacleBallPrefabs, obstacleBallType);
    case BallType::Mission:
      return At(MissionBallPrefabs, PlaceOf(missionBallType, missionColor, SelectAlternative));
    default:
      return {};
  }
}

// --- pictures
Sprite PrefabReferencesManager::GetNormalBallSpriteBasedOnNormalBallType(NormalBallType normalBallType) const {
  return Of(NormalBallSprites, normalBallType);
}

Sprite PrefabReferencesManager::GetObstacleBallSpriteBasedOnObstacleBallType(ObstacleBallType obstacleBallType) const {
  switch (obstacleBallType) {
    case ObstacleBallType::Ice:
      return At(ObstacleBallSprites, 0);
    case ObstacleBallType::Rock:
      return At(ObstacleBallSprites, 1);
    case ObstacleBallType::Unbreakable:
      return At(ObstacleBallSprites, 2);
    case ObstacleBallType::TNT:
      return At(ObstacleBallSprites, 3);
    default:
      return {};
  }
}

Sprite PrefabReferencesManager::GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType specialBallType,
                                                                           NormalBallType DiscoColorEnum) const {
  bool isColor = DiscoColorEnum >= NormalBallType::Red && DiscoColorEnum <= NormalBallType::Pink;
  switch (specialBallType) {
    case SpecialBallType::Rocket:
      return At(SpecialBallSprites, 0);
    case SpecialBallType::Bomb:
      return At(SpecialBallSprites, 1);
    case SpecialBallType::Disco:
      return At(DiscoBallSprites, isColor ? int(DiscoColorEnum) - 1 : int(DiscoBallSprites.size()) - 1);
    default:
      return {};
  }
}

static Sprite CollectSprite(const MissionCollectScriptableObj& goal, bool isFlying) {
  if (goal.AmountToDestroy < 2) return At(goal.Sprites, 0);
  return isFlying && goal.InOutSprite ? goal.InOutSprite : At(goal.Sprites, goal.AmountToDestroy - 1);
}

Sprite PrefabReferencesManager::GetMissionBallSpriteBasedOnMissionBallTypeAndEnum(MissionBallType missionBallType,
                                                                                  int EnumNumber, int AlternativeColor,
                                                                                  bool getInoutSprite) const {
  auto first = [&](auto& goals) { return At(Of(goals, EnumNumber).Sprites, 0); };
  auto colored = [&](auto& goals) { return Of(At(Of(goals, EnumNumber).ColoredSprites, 0).Sprites, AlternativeColor); };
  switch (missionBallType) {
    case MissionBallType::Collect:
      return CollectSprite(Of(missionCollectScriptableObjs, EnumNumber), getInoutSprite);
    case MissionBallType::ColoredCollect:
      return colored(missionCollectColoredScriptableObjs);
    case MissionBallType::ColoredCollectWater:
      return colored(missionCollectColoredWaterScriptableObjs);
    case MissionBallType::LineCollect:
      return first(missionCollectLineScriptableObjs);
    case MissionBallType::UnderCollect:
      return first(missionCollectUnderScriptableObjs);
    case MissionBallType::FragileCollect:
      return first(missionCollectFragileScriptableObjs);
    case MissionBallType::Chest:
      return first(missionCollectChestScriptableObjs);
    case MissionBallType::InfectedBallSource:
      return first(missionCollectInfectedScriptableObjs);
    case MissionBallType::OpenClose:
      return Of(missionCollectOpenCloseScriptableObjs, EnumNumber).TargetSprite;
    case MissionBallType::Boulder:
      return Of(missionCollectBoulderScriptableObjs, EnumNumber).InOutSprite;
    default:
      return {};
  }
}
