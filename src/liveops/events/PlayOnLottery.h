// The window in which the wheel turns that can let a lost level go on. It turns by itself, and closes by itself: what
// it brings is drawn when it opens.
#pragma once
#include "app/popups/PopupEnums.h"
#include "foundation/text/Localization.h"
#include "liveops/events/LotteryRewardData.h"
#include "liveops/events/wheel/TurningWheel.h"

class PlayOnLottery : public PopupEnums {
 public:
  bool IsDeviceBackSafe() const override { return false; }
  void ForgetReward() { _rewardIndex = -1; }  // this opening is over

 private:
  void OnShown() override;
  void OnDisabled() override;
  void Draw();
  void ShowSlices(const std::vector<GiftClassList>& gifts);
  Routine Spin();
  void ReturnToOffer();
  void GoOn();

  Ref<TurningWheel> _lotteryGroup;
  Ref<Localization> _countForBigPrizeText;
  int _rewardIndex = -1;  // of the slice that was drawn
  GiftClassList _reward;
  bool isBigPrize = false;  // it was this one's turn
};
