// The bar over a lost classic level: going on for coins or, a few times a day, for a video.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Text.h"

class LevelLosePopup : public PopupEnums {
 public:
  int PlayOnStage(int stage);  // shows what this time costs and gives, and returns the price
  int PlayOnAmount = 0;        // it

 private:
  void OnShown() override;
  Ref<Object> rewardedPlayOnGroup, normalPlayOnGroup;  // with and without the video
  Ref<Label> PlayOnPriceText, NormalPlayOnPriceText;
  Ref<Label> playOnText, PlayOnCountTxt;
  std::vector<TextKey> playOnTextStages;
  std::vector<Ref<Object>> _playOnRewards;
};
