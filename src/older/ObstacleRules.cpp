// What obstacles do otherwise in levels of the older kind: locks open from the lowest order up, have their colour
// before that, and rest while the view moves on. Chains hold as long as a lock hangs on them, and though the goal ball
// at their end goes; one that scissors cut has no sound of its own. Explosions start what they reach, also what a lock
// holds, walls are heard and seen to stop rockets, honey that goes off a ball counts as a goal, and a plant counts for
// each goal of its colour.
#include "app/audio/AudioManager.h"
#include "classic/BallTypeData.h"
#include "classic/PrefabReferencesManager.h"
#include "engine/Physics.h"
#include "level/balls/BallNormal.h"
#include "level/balls/ShowBriefly.h"
#include "level/balls/special/RocketFly.h"
#include "level/goals/MissionsManager.h"
#include "level/obstacles/LevelObjsTypesDataManager.h"
#include "level/obstacles/chains/LevelObjChain.h"
#include "level/obstacles/locks/LockManagerBase.h"
#include "level/view/LevelFieldsManager.h"
#include "level/view/OnGameFieldIndexChangeActions.h"

static bool IsGoalBall(std::string_view name) {
  if (name.starts_with("LineInEgg_")) return true;  // older records call it a bush
  return std::ranges::any_of(AllOf<MissionBallType>(), [&](auto& type) {
    auto mainType = GetMissionBallTypeData(MissionBallType(type.value), 1, NormalBallType::Red).MainType;
    return !mainType.empty() && name.starts_with(mainType + '_');
  });
}

static bool HaveSameColour(std::string_view plant, std::string_view other) {
  return std::ranges::any_of(AllOf<NormalBallType>(), [&](auto& colour) {
    return plant.ends_with(colour.name) && other.ends_with(colour.name);
  });
}

class ObstacleRules : public Component {
 public:
  Template Lock;

 private:
  void OnAwake() override {
    LevelObjsTypesDataManager::Instance->LevelObjsData["Lock"].LevelObjTemplate = Lock;  // of the running level
    NormalLockManager::Instance->LowestFirst = true;
    SpecialLockManager::Instance->LowestFirst = true;
    LevelFieldsManager::Instance->Get<OnGameFieldIndexChangeActions>()->OnScreenChangeCor.Add(
        this, &ObstacleRules::PauseLocks);
    LevelObjChain::OutlastsItsEnds.Add(this, [](const LevelObjChain& chain, const std::string& tiedTo) {
      return chain.IsHasLock() || IsGoalBall(tiedTo);
    });
    LevelObjChain::IsCutInSilence.Add(this, [] { return true; });
    SpreadingExplosion::MeetsObstacle.Add(this, &ObstacleRules::Free);
    RocketFly::StoppedByWall.Add(this, &ObstacleRules::ShowHit);
    MissionEntry::AlsoCounts.Add(this, [](const MissionEntry& goal, const std::string& mainType,
                                          const std::string& subType) {
      return mainType == "MissionColoredCollect" && goal.MainType == mainType && HaveSameColour(goal.SubType, subType);
    });
    BallNormal::HoneyRemoved.Add(this, [](const BallNormal& ball) {
      MissionsManager::Instance->TryIncreaseToMissions("InfectedBallSource", "Honey", ball.object->Position());
    });
  }

  // What is left of a field when the view moves on doesn't feed the next one's.
  void PauseLocks(bool isViewMoving) {
    NormalLockManager::Instance->SetIsManagerActive(!isViewMoving);
    SpecialLockManager::Instance->SetIsManagerActive(!isViewMoving);
  }

  // An obstacle as a whole, such as both ends of a teleport. Where a fan blows is no part of it.
  void Free(Ref<Collider> met, Vector2 from) {
    auto obstacle = met->object->GetInParents<LockableLevelObject>();
    if (!obstacle || (met->IsArea && !(obstacle->object == met->object))) return;
    Vector2 place = met->ClosestPoint(from);
    for (auto parent = obstacle->object->Parent(); parent; parent = obstacle->object->Parent()) {
      auto whole = parent->GetInParents<LockableLevelObject>();
      if (!whole) break;
      obstacle = whole;
    }
    for (auto& part : obstacle->object->GetAllInChildren<LockableLevelObject>()) part->FreeByExplosion(place);
  }

  void ShowHit(const Hit& wall) {
    auto levelObj = wall.collider->object->GetInParents<BaseLevelObject>();
    if (levelObj && levelObj->LevelObjType == "ImpenetrableWall")
      AudioManager::Instance->PlaySoundOneShot(GameAudioNames::ImpenetrableWallCollision);
    ShowBriefly(PrefabReferencesManager::Instance->ImpenetrableHitParticlePrefab, wall.point);
  }
};
DESCRIBE(ObstacleRules, Lock)
