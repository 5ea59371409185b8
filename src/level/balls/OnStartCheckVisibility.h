// Reports a fault in a level's design: a new ball that has come to rest where the player can't see it.
#pragma once
#include "level/balls/BallBase.h"

struct VisibilityCheckData {
  VisibilityCheckData() {}
  std::string BallMainType, BallSubType;
  int RevisionNumber = 0;     // of the level's design
  int CurrentFieldIndex = 0;  // that is played
  Vector2 UnVisibleBallPosition;
};

class OnStartCheckVisibility : public Component {
 public:
  void CheckVisibility();  // once more, from the beginning
  bool IsStillMoving() const;

  static inline Event<void(const VisibilityCheckData& ball, bool isGoal)> Reported;  // analytics sends it

 protected:
  virtual void EventSender(const VisibilityCheckData& ball) { Reported.Raise(ball, false); }

 private:
  void OnEnabled() override;
  void OnStart() override;
  Routine WaitForPlay();
  Routine CheckBallVisibility();
  VisibilityCheckData SetVisibilityData() const;

  float velocityThresholdForStop = 0.5f;  // below it a ball is at rest, under the gravity of the next line
  float gravityBaseScale = 9.81f;
  float velocityThresholdForStopInternal = 0;  // under the gravity of now
};
