// Rocks and balls of ice: they have no colour, and go after some hits. Each hit shows.
#pragma once
#include "level/balls/BallBase.h"
#include "level/balls/IDestroyLayered.h"

struct BreakableBallData {  // in the level file
  int AmountToDestroy = 1;  // hits left
};

class BreakableBall : public BallBase, public IDestroyLayered {
 public:
  void SetDestroyAmount(int hits) override;
  int GetDestroyAmount() const override { return data.AmountToDestroy; }
  void Wear(std::vector<Sprite> spritesByHits);  // the last hit's first

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void ShowHitsLeft();

  BreakableBallData data;
  std::vector<Sprite> sprites;
  Ref<Picture> BallSR;
};
class BallRock : public BreakableBall {};
class BallIce : public BreakableBall {};
