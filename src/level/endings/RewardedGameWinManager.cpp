/*
 * Runs the video offer in the win popup. Once the popup raises OnGameWinInOutFinish the arrow
 * starts to sweep, and in each update the button shows the coins that the popup works out for that
 * moment. All three buttons stop the arrow; the reward button then also asks the popup for the
 * reward.
 */
#include "level/endings/RewardedGameWinManager.h"

#include "foundation/remote/VersionedData.h"
#include "foundation/text/Currency.h"
#include "level/endings/GameWinPopup.h"

struct RewardedGameWin {
  bool isUsingRewardedGameWin = false;
};
struct RewardedGameWinData {
  ::RewardedGameWin RewardedGameWin;
};
DESCRIBE(RewardedGameWin, isUsingRewardedGameWin)
DESCRIBE(RewardedGameWinData, RewardedGameWin)
DESCRIBE(VersionedData<RewardedGameWinData>, data, version)

DESCRIBE(RewardedGameWinManager, gameWinPopup, rewardedArrow, rewardButtonText, rewardButton, noThanksButton,
         closeButton)

bool RewardedGameWinManager::IsInUse() {
  using Record = VersionedData<RewardedGameWinData>;
  // The flag starts as false, so the offer has to be switched on by the record.
  return Record::LoadFromRemoteConfigIfNewer("RewardedGameWinData").RewardedGameWin.isUsingRewardedGameWin;
}

void RewardedGameWinManager::OnEnabled() {
  rewardButton->IsUsable = true;
  gameWinPopup->OnGameWinInOutFinish.Add(this, [this] { rewardedArrow->Sweep(); });
  for (auto& button : {noThanksButton, closeButton}) button->Clicked.Add(this, [this] { rewardedArrow->Stop(); });
  rewardButton->Clicked.Add(this, &RewardedGameWinManager::RewardComplete);
}

void RewardedGameWinManager::OnUpdate() { rewardButtonText->Text = CurrencyText(gameWinPopup->MultipliedCoins()); }

void RewardedGameWinManager::RewardComplete() {
  // Stopped first, so that the multiple stands still before the popup is asked for the reward.
  rewardedArrow->Stop();
  // Captures the button and not this, so the callback doesn't need the manager to be there still.
  gameWinPopup->ShowRewarded([button = rewardButton] {
    if (button) button->IsUsable = false;
  });
}
