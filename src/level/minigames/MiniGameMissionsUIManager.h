// Shows the goal of a mini game in its bar: what has been collected of it, as a number and as a part.
#pragma once
#include "level/goals/MissionsUIManager.h"

class MiniGameGoalObjectsReferencer : public GoalObjectsReferencer {
 public:
  Ref<Picture> ProgressSliderImage;
  Ref<Label> ConceptText;          // what it is all about
  float progressBarLerpSpeed = 2;  // part of its way that the picture goes in a second

 private:
  void OnStart() override;
  void OnUpdate() override;
};

class MiniGameMissionsUIManager : public MissionsUIManager {
 public:
  void ActivateTick(int index) override;  // beside the number

 private:
  std::string CountText(int index, int missing) const override;
  Ref<GoalObjectsReferencer> FindGoalReferencer() const override;
};
