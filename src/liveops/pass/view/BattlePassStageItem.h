// What a stage of the season pass holds on one of its sides: a gift, a chest with several, or the pass itself.
#pragma once
#include "engine/View.h"
#include "foundation/rewards/GiftAmount.h"

class BattlePassStageItem : public Component {
 public:
  void SetStageItem(const std::vector<GiftAmount>& rewards, int stage);
  void ClaimOnClick();  // or tells why it can't be claimed yet
  void DropLock();

 private:
  bool IsVip() const { return !isFree && Rewards.empty(); }  // the pass itself
  void SetRewardVisuals();
  void Explain();

  bool isFree = true;
  Ref<Picture> rewardImage;
  Ref<Label> rewardText;
  Ref<Object> side;  // of the card: the amount and the green button
  Ref<Object> claimButtonGreen, tickIcon;
  Ref<Group> look;
  Ref<Animator> lockAnimator;  // none on the free side
  Sprite vipSprite;
  std::vector<GiftAmount> Rewards;
  int stage = 0;
};
