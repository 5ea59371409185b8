// What the passes of a level know of the tap that they follow.
#pragma once
#include "engine/Math.h"
#include "engine/Ref.h"

class BallBase;

struct LooperData {
  Ref<BallBase> LastClickedBall;
  std::string LastClickedBallType, LastClickedBallSubType;
  Vector2 LastClickedPosition;
  int BallsToBeExplodedCount = 0;                // not 0 from an accepted tap to the end of its pass
  std::vector<Ref<BallBase>> BallsToBeExploded;  // the tapped ball first
  bool isAnyInfectedExploded = false;            // a ball has lost its honey: honey doesn't spread now

  void ResetData() { *this = {}; }
};
