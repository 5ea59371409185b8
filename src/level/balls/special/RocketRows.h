// Rockets that fly off into several directions, some side by side. Of the special balls in their way one goes off.
#pragma once
#include "level/balls/special/BoosterSearch.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"

struct RocketRows {
  Template rocket;
  MainAndSubType kind;           // whose rockets they count as
  std::vector<float> rotations;  // degrees; a row for each
  RocketBallExplosionAreaProperties area;
  int inRow = 1;
  float distance = 0;  // metres between two of a row
  float start = 0;     // metres from the middle, at least

  void Send(BoosterSearch search) const;

 private:
  float AsideOf(int number) const;
  Vector2 StartOf(int number) const;  // from the middle, of one that flies to the right
};
