/*
 * Keeps the register of a level's balls and answers from it. TryAddBall and TryRemoveBall keep
 * several maps in step, by index, type and name, and raise their events once these agree. Searches
 * for a group mark balls as checked, and the marks stay until TurnBallsIsCheckedTrueToFalse clears
 * them, which has to happen before the next search. New balls get their place from a visible ball
 * or a spawn point, and the choice among boosters rests on their order in BoostersInOrder.
 */
#include "level/balls/BallManager.h"

#include "engine/Scenes.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/core/SpawnPointManager.h"

DESCRIBE(BallManager, BallsByIndex, BallsByTypes, BallsByNames, TypesToExcludeFromTerrain,
         TrySpawnBallByTypeAtRandomPosition, ChangeActiveGameBallsCanAcceptInput, TurnBallsIsCheckedTrueToFalse,
         CollectEditorBalls, GetBallByName, GetBallByMainTypeAsList, GetBallsByMainAndSubType,
         GetAllSimilarBallsWithSameSubType, GetRandomVisibleBallFromMainType,
         GetRandomVisibleBallFromMainTypeAndSubType, IsBoosterBall, GetBoosterExplosionPriority,
         BallsByTransformsForTerrain)

// --- who is there
bool BallManager::TryAddBall(Ref<BallBase> ball) {
  // This makes an entry for the type if there is none, and it stays even if the ball is refused.
  auto& ofItsType = BallsByTypes[ball->MainType];
  // Both maps are asked before either is written, so a refused ball leaves no half entry behind.
  for (auto [balls, name] : {std::pair(&ofItsType, "BallsByTypes"), std::pair(&BallsByIndex, "BallsByIndex")})
    if (balls->Has(ball->Index)) {
      Log::Error("{0} already contains Ball : {1} with Index : {2}! Not Adding...", name, ball->MainType, ball->Index);
      return false;
    }
  ofItsType[ball->Index] = BallsByIndex[ball->Index] = BallsByNames[ball->object->Name] = ball;
  BallsByTransforms[ball->Index] = ball->object;

  auto& excluded = TypesToExcludeFromTerrain;
  bool isExcluded = std::find(excluded.begin(), excluded.end(), ball->MainType) != excluded.end();
  // Whether it is pinned is asked only now; a later Pin or UnPin doesn't change this map.
  if (!isExcluded && !ball->isPinned) BallsByTransformsForTerrain[ball->Index] = ball->object;
  OnBallAdded.Raise(ball);
  return true;
}

bool BallManager::TryRemoveBall(Ref<BallBase> ball) {
  // Looks under the type that the ball has now, so MainType must still be the one it was added
  // with.
  auto* ofItsType = GetBallByMainType(ball->MainType);
  if (!ofItsType) {
    Log::Error("There is no balls for type {0} in BallsByTypes! Can't Remove...", ball->MainType);
    return false;
  }
  for (auto [balls, name] : {std::pair(ofItsType, "BallsByTypes"), std::pair(&BallsByIndex, "BallsByIndex")})
    if (!balls->Has(ball->Index)) {
      Log::Error("{0} does not contains Ball : {1} with Index : {2}! Can't Remove...", name, ball->MainType,
                 ball->Index);
      return false;
    }
  // The map of the type stays, even when it is empty: GetBallByMainType then gives an empty map,
  // not null.
  ofItsType->Remove(ball->Index);
  BallsByIndex.Remove(ball->Index);
  BallsByTransforms.Remove(ball->Index);
  BallsByTransformsForTerrain.Remove(ball->Index);
  ForgetName(ball);
  // Listeners hear of it when the ball is already out of the maps.
  OnBallRemove.Raise(ball);
  return true;
}

// A ball that has changed its colour stands under its first name.
void BallManager::ForgetName(Ref<BallBase> ball) {
  // The quick way works while the name is unchanged. Otherwise the search goes by the ball itself.
  if (BallsByNames.Remove(ball->object->Name)) return;
  for (auto& [name, named] : BallsByNames)
    if (named == ball) {
      BallsByNames.Remove(name);
      // Leaves at once, since the loop must not go on over a map that has just lost an entry.
      return;
    }
}

// The maps are emptied first, or TryAddBall would refuse the balls that they still hold.
// OnBallRemove is not raised for the old entries, but OnBallAdded is for those that are added
// again.
void BallManager::CollectEditorBalls() {
  BallsByIndex.Clear();
  BallsByTypes.Clear();
  BallsByNames.Clear();
  BallsByTransforms.Clear();
  BallsByTransformsForTerrain.Clear();
  for (auto& ball : Scenes::FindAll<BallBase>()) TryAddBall(ball);
}

void BallManager::ChangeActiveGameBallsCanAcceptInput(bool canAcceptInput) {
  // Sets one hold of its own kind, so a ball that is also locked or under honey still takes no
  // taps after this is lifted.
  for (auto& [index, ball] : BallsByIndex) ball->SetIsHeld(BallHold::Tutorial, !canAcceptInput);
}

// --- questions
Ref<BallBase> BallManager::GetBallByName(const std::string& name) const {
  auto* ball = BallsByNames.Find(name);
  return ball ? *ball : nullptr;
}

BallManager::Balls* BallManager::GetBallByMainType(const std::string& mainType) const {
  return BallsByTypes.Find(mainType);
}

std::vector<Ref<BallBase>> BallManager::GetBallByMainTypeAsList(const std::string& mainType) const {
  std::vector<Ref<BallBase>> list;
  if (auto* balls = GetBallByMainType(mainType))
    for (auto& [index, ball] : *balls) list.push_back(ball);
  return list;
}

std::vector<Ref<BallBase>> BallManager::GetBallsByMainAndSubType(const std::string& mainType,
                                                                 const std::string& subType) const {
  auto list = GetBallByMainTypeAsList(mainType);
  // The list is a copy, so erasing from it leaves the register as it is.
  std::erase_if(list, [&](auto& ball) { return ball->SubType != subType; });
  return list;
}

Ref<BallBase> BallManager::GetRandomVisibleBallFromMainType(const std::string& mainType) const {
  auto balls = GetBallByMainTypeAsList(mainType);
  // Draws can hit the same ball again, so null doesn't prove that none is visible. With no balls
  // there are no tries, as there would be nothing to draw from.
  for (int tries = balls.empty() ? 0 : 100; tries > 0; --tries) {
    auto ball = balls[Random::Range(0, int(balls.size()))];
    if (ball->isVisible) return ball;
  }
  return nullptr;
}

Ref<BallBase> BallManager::GetRandomVisibleBallFromMainTypeAndSubType(const std::string& mainType,
                                                                      const std::string& subType) const {
  for (auto& ball : GetBallsByMainAndSubType(mainType, subType))
    if (ball->isVisible) return ball;
  return nullptr;
}

// --- groups
std::vector<Ref<BallBase>> BallManager::GetAllSimilarBallsWithSameSubType(Ref<BallBase> start) {
  std::vector<Ref<BallBase>> group;
  auto take = [&](Ref<BallBase> ball) {
    // Marked when taken, not when visited, so a ball that touches two of the group gets in only
    // once.
    ball->isChecked = true;
    isCheckedTrueBallList.push_back(ball);
    group.push_back(ball);
  };
  // The start is taken without any test, even if a hold keeps it from joining groups.
  take(start);
  // The group is also the queue: it grows while the loop runs, hence an index, which stays valid
  // when the vector moves its contents.
  for (std::size_t i = 0; i < group.size(); ++i) {
    auto ball = group[i];
    for (auto& [index, other] : ball->Neighboors) {
      if (!other || other->isChecked || other->MainType != ball->MainType || other->SubType != ball->SubType) continue;
      if (other->isAvailableForSimilarityCheck()) take(other);
    }
  }
  return group;
}

void BallManager::TurnBallsIsCheckedTrueToFalse() {
  // The list is emptied in the same step, so a second call finds nothing to do. Refs that have
  // become empty are skipped.
  for (auto& ball : std::exchange(isCheckedTrueBallList, {}))
    if (ball) ball->isChecked = false;
}

// --- new ones
Ref<BallBase> BallManager::CreateBall(const std::string& mainType, const std::string& subType, Vector2 position) {
  Template made;
  if (!BallTypesDataManager::Instance->TryGetBallTemplateByType(mainType, made)) {
    Log::Error("Should have spawned {0}_{1} but there is no template for it!", mainType, subType);
    return nullptr;
  }
  auto ball = made.Create<BallBase>(position, object);
  // The template is chosen by main type alone; the sub type is put on afterwards.
  ball->ChangeToType(subType);
  return ball;
}

std::optional<Vector2> BallManager::FindPlaceInSight(const std::string& mainType) const {
  if (auto ball = GetRandomVisibleBallFromMainType(mainType)) return ball->object->Position();
  auto spawns = SpawnPointManager::Instance;
  Ref<SpawnPoint> spawnPoint;
  bool isFound = spawns && spawns->TryGetRandomSpawnPoint(spawns->CurrentFieldIndex, spawnPoint);
  return isFound ? std::optional(spawnPoint->object->Position()) : std::nullopt;
}

Vector2 BallManager::BesideObstacles(Vector2 place, Layers of) {
  static constexpr float room = 1.5f;
  auto obstacles = Physics::Circle(place, room, of);
  // Only the first obstacle found counts. With the place at (2, 0) and its closest point at (1.5,
  // 0), away is (0.5, 0) and the result (3, 0).
  Vector2 away = obstacles.empty() ? Vector2() : place - obstacles[0]->ClosestPoint(place);
  // A length of zero gives no direction and can't be divided by, so the place stays as it is.
  return away.Length() > 0 ? place + away * (1 / away.Length()) : place;
}

Ref<BallBase> BallManager::TrySpawnBallByTypeAtRandomPosition(std::string mainType, std::string subType) {
  // The place is sought near a ball of type Normal, whatever type is to be made.
  auto place = FindPlaceInSight("Normal");
  return place ? CreateBall(mainType, subType, BesideObstacles(*place, {"LevelObj"})) : nullptr;
}

// --- special balls
static constexpr int lastPriority = std::numeric_limits<int>::max();

// The position in the list is the priority: with the default order Rocket gives 0 and TNT 3. A
// type that isn't listed gets the largest int and so comes last.
static int PlaceAmongBoosters(std::string_view mainType) {
  auto& boosters = BallManager::Instance->BoostersInOrder;
  auto at = std::ranges::find(boosters, mainType);
  return at == boosters.end() ? lastPriority : int(at - boosters.begin());
}

bool BallManager::IsBoosterBall(Ref<BallBase> ball) { return PlaceAmongBoosters(ball->MainType) != lastPriority; }

int BallManager::GetBoosterExplosionPriority(const std::string& mainType) {
  int priority = PlaceAmongBoosters(mainType);
  if (priority == lastPriority) Log::Error("Could not get explosion priority for booster type: {0}!", mainType);
  return priority;
}

std::vector<Ref<BallBase>> BallManager::GetBoostersFromArray(const std::vector<Ref<Collider>>& colliders) {
  std::vector<Ref<BallBase>> boosters;
  for (auto& collider : colliders) {
    auto ball = BallOf(collider);
    // A ball with several colliders in the array is listed once for each of them.
    if (ball && ball->isVisible && !ball->isDestroyed && IsBoosterBall(ball)) boosters.push_back(ball);
  }
  return boosters;
}

Ref<BallBase> BallManager::GetHighestExplosionPriorityBoosterFromList(const std::vector<Ref<BallBase>>& balls,
                                                                      Ref<BallBase> explodingBall,
                                                                      Vector2 explodingPosition) {
  // The position given by the caller counts only when there is no exploding ball.
  if (explodingBall) explodingPosition = explodingBall->object->Position();
  Ref<BallBase> best;
  auto bestRank = std::pair(lastPriority, 0.0f);
  for (auto& ball : balls) {
    int turn = Instance->DoBoostersTakeTurns ? GetBoosterExplosionPriority(ball->MainType) : 0;
    // Pairs compare by turn first, then by distance: a Rocket 5 away, (0, 5), goes before a TNT 1
    // away, (3, 1). Without turns both start with 0 and the TNT wins.
    auto rank = std::pair(turn, Distance(ball->object->Position(), explodingPosition));
    // The first ball is taken whatever its rank, so null comes back only for an empty list. On a
    // tie the earlier one stays.
    if (best && rank >= bestRank) continue;
    best = ball;
    bestRank = rank;
  }
  return best;
}
