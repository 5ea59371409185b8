// Butterflies that open and close with every pass, and can be collected only while they are open.
#pragma once
#include "engine/View.h"
#include "level/balls/BallBase.h"
#include "level/balls/BaseBallInfoAsset.h"

class MissionOpenCloseBallInfoSO : public BaseBallInfoAsset {
 public:
  Sprite OpenCloseButterflyBodySprite, OpenCloseButterflyWingSprite;
};

class BallMissionOpenClose : public BallBase {
 public:
  void SetIsOpen(bool isOpen);
  bool IsOpen() const { return !IsHeldBy(BallHold::Closed); }

  Ref<Animator> OpenCloseAnimator;
  Ref<Picture> ButterflyBody, ButterflyWingLeft, ButterflyWingRight;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
};
