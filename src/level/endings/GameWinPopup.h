// What a won level has brought: its stars, and the coins, which count up before the player can claim them. If a
// rewarded video is ready, it can multiply them. The stars may go to an IStarBank first.
#pragma once
#include "ads/RewardedArrow.h"
#include "app/popups/PopupEnums.h"
#include "engine/Interface.h"
#include "engine/Text.h"
#include "foundation/text/Localization.h"
#include "level/endings/StarBank.h"

class GameWinPopup : public PopupEnums {
 public:
  static inline Ref<GameWinPopup> Instance;  // the one that was shown last
  std::vector<Ref<Object>> Star;             // three, lit by what the level has earned
  Ref<Object> ClaimButton;
  bool IsDeviceBackSafe() const override { return areButtonsShown; }
  void StarLands(int number);  // their animation tells when: each has its sound if it is lit

  // --- the video
  void SetUpTripleCoin();        // offers a fixed multiple, if the player's segment has one
  Event<> OnGameWinInOutFinish;  // its button can be pressed now
  void ShowRewarded(Function<void()> failed = {}, int times = 0);  // once it is over, the player leaves with the coins
  int MultipliedCoins() const;                                     // by what the marker points to
  bool IsRewardedLayoutActive = false;

 private:
  void OnShown() override;
  void SetMenuCompleteButtonLayout();
  void ShowButtons();
  void RewardedActions(int coins);  // with those of the win
  void CoinGainControl();
  Routine UpdateCoinTextOverTimeRoutine(int targetAmount, float duration);

  bool areButtonsShown = false;
  Ref<Label> coinText, infoText, contiueButtonText, levelTextField;
  Ref<Object> coinImageHolder, StarsParent, closeButton;
  Ref<Object> normalButtonLayout, rewardedButtonLayout, rewardedButtons;
  Ref<RewardedArrow> rewardedArrow;
  Ref<Button> TrippleReward;
  Ref<Localization> TrippleTxt;
  Ref<IStarBank> piggy;  // none if it doesn't take part
};
