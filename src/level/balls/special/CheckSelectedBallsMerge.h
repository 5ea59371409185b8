// Merges special balls that touch: both slide into each other, and a stronger one takes their place. The rules are
// those of GameRelevantDatas.
#pragma once
#include "level/balls/BallManager.h"

class CheckSelectedBallsMerge : public Component {
 public:
  float waitTimeBeforeMergeTime = 0.1f, mergeTime = 0.2f;  // seconds that both lie still, then slide
  // No merge begins while one of these interactions runs.
  std::vector<std::string> interactionGroupsToStopMergeList{"BoosterExplosion", "MergeGivenBalls", "RocketFly",
                                                            "BombExplosion"};

 private:
  using Balls = std::vector<Ref<BallBase>>;
  void OnStart() override;
  void OnBallAdded(Ref<BallBase> ball);
  void OnBallRemove(Ref<BallBase> ball) { BallsToBeChecked.Remove(ball->Index); }

  Routine CheckAllMerges();                              // until the level is won
  Routine MergeAllOnce();                                // each ball at most once
  Template FindPartner(Ref<BallBase> ball, Balls& met);  // that becomes the last one met; what the two turn into
  Routine Merge(Ref<BallBase> first, Ref<BallBase> second, Template merged);
  static void Freeze(BallBase& ball);
  void SlideLooks(const BallBase& ball, Vector2 to) const;

  BallManager::Balls BallsToBeChecked;  // whose kind can begin a merge
};
