/*
 * Registers balls under their Index, raises an event when one is added or removed, and collects
 * connected groups of one kind by walking from neighbour to neighbour.
 */
#include "level/core/BallManager.h"

DESCRIBE(BallManager, BallsByIndex)

bool BallManager::TryAddBall(Ref<BallBase> ball) {
  if (BallsByIndex.Has(ball->Index)) {
    Log::Error("BallsByIndex already contains Ball : {0} with Index : {1}! Not Adding...", ball->MainType, ball->Index);
    return false;
  }
  BallsByIndex[ball->Index] = ball;
  OnBallAdded.Raise(ball);
  return true;
}

bool BallManager::TryRemoveBall(Ref<BallBase> ball) {
  if (!BallsByIndex.Remove(ball->Index)) {
    Log::Error("BallsByIndex does not contains Ball : {0} with Index : {1}! Can't Remove...", ball->MainType,
               ball->Index);
    return false;
  }
  OnBallRemove.Raise(ball);
  return true;
}

std::vector<Ref<BallBase>> BallManager::GetAllSimilarBallsWithSameSubType(Ref<BallBase> start) {
  std::vector<Ref<BallBase>> group{start};
  // A ball is marked as it enters the group, so one that is reached from two sides is listed once.
  start->isChecked = true;
  for (std::size_t i = 0; i < group.size(); ++i) {
    // A copy, because push_back below may move the vector's storage.
    auto ball = group[i];
    for (auto& [index, other] : ball->Neighboors) {
      if (!other || other->isChecked || other->MainType != ball->MainType || other->SubType != ball->SubType) continue;
      other->isChecked = true;
      group.push_back(other);
    }
  }
  return group;
}
