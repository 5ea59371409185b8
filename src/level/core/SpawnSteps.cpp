// Steps that begin and end the spawning of balls, and the ball that a big group leaves behind.
#include "level/balls/special/IOnSpawnSpecialBall.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/SpawnPointManager.h"
#include "level/view/LevelFieldsManager.h"

// After the spawn points were made.
class TickInitializeSpawnPointManager : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    auto manager = SpawnPointManager::Instance;
    auto fields = LevelFieldsManager::Instance;
    // Needs the level's data to be loaded already, since the points look up their groups by name
    // here.
    manager->Initialize();
    manager->SetMaxFieldIndex(fields ? fields->MaxFieldIndex() : 0);
    // Has to follow the line above, because it copies the maximum that was just set.
    manager->SetCurrentFieldToMaxFieldIndex();
    co_return;
  }
};
DESCRIBE(TickInitializeSpawnPointManager)

class TickStartBallSpawns : public TickBase {
  Routine Tick() override {
    // Balls that lie there already are counted before new ones come. The result is dropped, so a
    // field without spawn points does not hold up the level.
    SpawnPointManager::Instance->TryStartSpawnsForCurrentField();
    co_return;
  }
};
DESCRIBE(TickStartBallSpawns)

class TickStopBallSpawns : public TickBase {
  Routine Tick() override {
    SpawnPointManager::Instance->TryStopSpawnsForCurrentField();
    co_return;
  }
};
DESCRIBE(TickStopBallSpawns)
class TickStopSpawnBalls : public TickStopBallSpawns {};  // the name that it has in other lists
DESCRIBE(TickStopSpawnBalls)

class TickSpawnBallsByCondition : public TickBase {
  Routine Tick() override {
    auto& tap = GameLooperManager::Instance->LooperData;
    auto* rule = GameRelevantDatas::Instance->FindCondition(tap.LastClickedBallType, tap.LastClickedBallSubType,
                                                            tap.BallsToBeExplodedCount);
    // No rule for this kind and number of balls means that nothing is left behind.
    if (rule) Spawn(*rule, tap);
    co_return;
  }

  void Spawn(const SpawnTypeByExplodedAmountCondition& rule, const LooperData& tap) const {
    auto ball = BallManager::Instance->CreateBall(rule.MainTypeToSpawn, rule.SubTypeToSpawn, tap.LastClickedPosition);
    float size = SizeFor(tap.BallsToBeExplodedCount);
    // Creation may give no ball, and a ball without this interface is left as it was created, with
    // no size passed on.
    if (auto special = ball ? ball->Get<IOnSpawnSpecialBall>() : nullptr) special->OnSpawn({size, size});
  }

  float SizeFor(int balls) const {
    // With the default limits, 5 balls give size 1, 6 and 7 give 1.25, and 8 or more give 1.4. The
    // small limit is tested first, so it has to be below the middle one, or the middle size would
    // not occur.
    if (balls <= maxNumberOfExplodeForSmallRocket) return smallRocketSize;
    return balls <= maxNumberOfExplodeForMiddleRocket ? middleRocketSize : bigRocketSize;
  }

 public:
  float smallRocketSize = 1, middleRocketSize = 1.25f, bigRocketSize = 1.4f;
  int maxNumberOfExplodeForSmallRocket = 5, maxNumberOfExplodeForMiddleRocket = 7;
};
DESCRIBE(TickSpawnBallsByCondition, smallRocketSize, middleRocketSize, bigRocketSize, maxNumberOfExplodeForSmallRocket,
         maxNumberOfExplodeForMiddleRocket)
