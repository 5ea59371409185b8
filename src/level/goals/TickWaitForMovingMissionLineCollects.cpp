// The last move is spent, but an animal may still be on its way to the line: the level isn't lost before it lies still.
#include "level/balls/BallManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/InteractionManager.h"
#include "level/core/TickBase.h"
#include "level/goals/BallMissionLineCollect.h"
#include "level/goals/MissionsManager.h"
#include "level/view/LevelFieldsManager.h"

static constexpr auto animalType = "MissionLineCollect";

class AnimalsOnTheirWay {
 public:
  // Asked at intervals. One that has just been freed, or turns round, stands still only for a moment; one that sways
  // on a chain or in water gets nowhere, and isn't waited for either.
  bool IsAny(float interval) {
    bool isAny = false;
    for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList(animalType)) {
      auto animal = dynamic_cast<BallMissionLineCollect*>(ball.Get());
      if (animal && IsOnItsWay(*animal, interval)) isAny = true;
    }
    return isAny;
  }

 private:
  struct Stay {
    Vector2 around;
    float seconds = 0;
    int looksAtRest = 0;
  };
  bool IsOnItsWay(const BallMissionLineCollect& animal, float interval) {
    static constexpr float sway = 0.5f, longestSway = 3;
    static constexpr int looksThatCount = 2;
    Vector2 place = animal.object->Position();
    bool isKnown = stays.Has(animal.Index);
    auto& stay = stays[animal.Index];
    if (!isKnown || Distance(place, stay.around) > sway) stay = {place};
    else stay.seconds += interval;
    stay.looksAtRest = animal.LineCollectPhysic->IsStillMoving() ? 0 : stay.looksAtRest + 1;
    return stay.looksAtRest < looksThatCount && stay.seconds < longestSway;
  }
  OrderedMap<int, Stay> stays;  // by the animals' indices
};

static bool AreAnimalsWanted() {
  return std::ranges::any_of(MissionsManager::Instance->MissionEntries->Entries, [](const MissionEntry& goal) {
    return goal.MainType == animalType && !goal.IsMissionCompleted();
  });
}

// One may still come out of an egg, or along from a field above when balls fall on to the next one.
static Routine LetOthersCome() {
  static constexpr int framesToHatch = 3;
  static constexpr float firstFall = 1;
  for (int i = 0; i < framesToHatch; ++i) co_await EndOfFrame();
  auto fields = LevelFieldsManager::Instance;
  if (fields && fields->CurrentFieldIndex > 0) co_await Seconds(firstFall);
}

class TickWaitForMovingMissionLineCollects : public TickBase {
  Routine Tick() override {
    if (GameRelevantDatas::Instance->MoveAmount > 0) co_return;
    bool areWanted = AreAnimalsWanted();
    if (areWanted) co_await Run(LetOthersCome());
    AnimalsOnTheirWay animals;
    for (float waited = 0; waited < maxWaitForLineCollects && !GameStateManager::Instance->IsOver();
         waited += checkIfStoppedIntervalSeconds) {
      if (!areWanted && BallManager::Instance->GetBallByMainTypeAsList(animalType).empty()) break;
      // An effect that still runs may free one: a lock that opens, water that rises, the way to the next field.
      auto fields = LevelFieldsManager::Instance;
      bool isAnyEffectRunning =
          InteractionManager::IsAnyInteractionRunning() || (areWanted && fields && fields->IsMovingOn());
      if (isAnyEffectRunning) animals = {};
      else if (!animals.IsAny(checkIfStoppedIntervalSeconds)) break;
      co_await Seconds(checkIfStoppedIntervalSeconds);
    }
  }

 public:
  float maxWaitForLineCollects = 20, checkIfStoppedIntervalSeconds = 0.5f;
};
DESCRIBE(TickWaitForMovingMissionLineCollects, maxWaitForLineCollects, checkIfStoppedIntervalSeconds)
