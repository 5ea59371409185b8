// The champions league's place on the map, behind the last released level: the button of the next stage, the player's
// rank, and the time that is left.
#pragma once
#include "engine/View.h"

class ChampionUI : public SceneSingleton<ChampionUI> {
 public:
  int Rank() const { return _rank; }  // the player's place in this round; below 1: none is known
  void SetRank(int rank);             // a better one is celebrated

 private:
  int _rank = 0;
};
