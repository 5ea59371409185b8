// All balls of the running level, in the order in which they came.
#pragma once
#include "level/core/BallBase.h"

class BallManager : public SceneSingleton<BallManager> {
 public:
  bool TryAddBall(Ref<BallBase> ball);
  bool TryRemoveBall(Ref<BallBase> ball);
  Event<void(Ref<BallBase>)> OnBallAdded, OnBallRemove;

  // The ball and all of its kind that touch it directly or through others, itself first. They stay marked as checked.
  std::vector<Ref<BallBase>> GetAllSimilarBallsWithSameSubType(Ref<BallBase> start);

  OrderedMap<int, Ref<BallBase>> BallsByIndex;
};
