// After a player has passed over the offer to go on: what giving up costs, and the offer once more.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Text.h"

class GameLosePopup : public PopupEnums {
 public:
  void PlayOnStage(int stage);  // the lose steps call it with each loss
  void ChangeCoinTexts(int coins);
  void PlayOnForFree();  // the button that is there as long as the first time is free

 private:
  void OnShown() override;
  std::vector<Ref<Object>> LoseObjectsImage;  // as in LostItems
  std::vector<Ref<Object>> _playOnRewards;    // one for each time
  Ref<Object> _playOnButton, _freePlayOnButton;
  Ref<Label> playonText;            // the price
  Ref<Object> rewardedPlayOnGroup;  // moves for a video
  Ref<Label> PlayOnCountTxt;        // such videos left today
};
