// Multiplies the coins of a won level for a video: by how much, a marker decides that the player stops.
#pragma once
#include "ads/RewardedArrow.h"
#include "engine/Interface.h"
#include "engine/Text.h"

class GameWinPopup;

class RewardedGameWinManager : public Component {
 public:
  static bool IsInUse();  // remote values can take the offer away

 private:
  void OnEnabled() override;
  void OnUpdate() override;
  void RewardComplete();

  Ref<GameWinPopup> gameWinPopup;
  Ref<RewardedArrow> rewardedArrow;
  Ref<Label> rewardButtonText;  // the coins that the player would get
  Ref<Button> rewardButton, noThanksButton, closeButton;
};
