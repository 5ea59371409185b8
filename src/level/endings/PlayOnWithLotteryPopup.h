// The offer to go on after the last move: free for the first time ever, then for coins. Or the player turns a wheel,
// for a video and, later in the same level, for coins.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Text.h"

class PlayOnWithLotteryPopup : public PopupEnums {
 public:
  void PlayGame();               // both buttons to go on
  void OpenLotteryPopup();       // the wheel
  void ContinueToPlayOnPopup();  // the close button: on to what giving up costs

 private:
  void OnShown() override;
  void SetPlayOnPrice(int stage);
  bool Pay();
  void LotteryButtonSetup();
  void ShowRewarded();
  void ShowRewardSuccess();
  void GoToLotteryPopup();

  Ref<Object> _playOnButton, _freePlayOnButton;
  Ref<Label> _playOnCostText, _playOnText;
  std::vector<TextKey> playOnTextStages;    // what is offered, each time
  std::vector<Ref<Object>> _playOnRewards;  // and a picture of it
  int _playOnCost = 0, _lotteryCost = 0;    // that it shows: newer ones may come meanwhile
  Ref<Object> _lotteryButton;
  Ref<Label> _lotteryText, _lotteryCostText;
  Ref<Object> _lotterButtonWithCam, _lotteryCostGroup;  // what it shows when a spin is for a video, and for coins
  bool isAnswered = false;                              // in this opening
};
