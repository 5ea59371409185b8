// The calendar's window: a week of gifts, of which today's can be claimed, or twice as much for a video.
#include "ads/AdsManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "foundation/rewards/AwardExtensions.h"
#include "liveops/gifts/DailyRewardGroup.h"
#include "liveops/gifts/DailyRewardManager.h"
#include "liveops/gifts/GivingPopup.h"

// The base class drives it: ShowGifts fills the week and picks today, a claim calls Earn and then
// LetFly. Both of these read today, so they need ShowGifts to have run.
class DailyRewardScreen : public GivingPopup {
 public:
  void RequestRewardedAds();

 private:
  void ShowGifts() override;
  // Reads the gifts from the group at the moment of the claim, so a doubling made before it
  // counts.
  void Earn() override { DailyRewardManager::Instance->GivePlayerAward(today->Gifts()); }
  Routine LetFly() override;
  Routine Animate(int day);
  void ShowButtons();

  std::vector<Ref<DailyRewardGroup>> dayGroups;  // from the first day on
  Ref<Object> claimVisual;                       // the buttons
  Ref<Object> claimRewarded;                     // that for a video
  float textAnimationDelay = 0.5f;
  Ref<DailyRewardGroup> today;
};
DESCRIBE(DailyRewardScreen, dayGroups, claimVisual, claimRewarded, textAnimationDelay, RequestRewardedAds)

// --- the week
void DailyRewardScreen::ShowGifts() {
  auto& calendar = *DailyRewardManager::Instance;
  auto awards = calendar.RewardsToDisplay();
  // The index is held within the days that can be shown: with 7 awards, 7 groups and index 9, day
  // is 6, the last one.
  int count = int(std::min(awards.size(), dayGroups.size())), day = std::min(calendar.DailyRewardIndex, count - 1);
  today = dayGroups[std::size_t(day)];
  for (int i = 0; i < int(dayGroups.size()); ++i) {
    auto& group = dayGroups[std::size_t(i)];
    group->object->SetActive(i < count);
    if (i >= count) continue;
    if (i < day) group->UpdateUiPast(i + 1);
    else if (i == day) group->UpdateUiToday();
    else group->UpdateUiDefault(i + 1);
    group->UpdateGifts(GetGiftAmounts(&awards[std::size_t(i)]));
  }
  claimVisual->SetActive(false);
  // Animate reaches for the group after today. With 7 days and day 6 that would be index 7, past
  // the end, so the last day shows its buttons at once.
  if (day == count - 1) ShowButtons();
  else Run(Animate(day));
}

Routine DailyRewardScreen::Animate(int day) {
  co_await Seconds(1 + textAnimationDelay);
  co_await dayGroups[std::size_t(day + 1)]->UpdateUiTomorrowAnimate();
  ShowButtons();
}

void DailyRewardScreen::ShowButtons() {
  // Animate waits for seconds and a video can fail late, so the gift may have been claimed before
  // this runs.
  if (!DailyRewardManager::Instance->IsRewardReady) return;  // the cross was faster
  claimRewarded->SetActive(AdsManager::IsRewardedVideoReady() && today->CanBeDoubled());
  claimVisual->SetActive(true);
}

// --- the claim
Routine DailyRewardScreen::LetFly() {
  claimVisual->SetActive(false);  // a video would come too late
  co_await today->UpdateUiTodayAnimate();
  co_await Seconds(0.5f);
  auto how = FromLabels(&InOutRules::dailyRewardInOutRule, today->GiftPositions());
  how.pause = 0.6f;
  co_await Goods::Give(DailyRewardManager::Debt, std::move(how));
  co_await Seconds(0.1f);
}

// Also when code closes all windows: the player has seen what there is.
static auto claim = Closed(Popups::Popup_Daily_Reward).Always([](Ref<Object> window, WindowEnd how) {
  if (window && how != WindowEnd::NeverShown) window->Get<GivingPopup>()->ClaimGifts();
});

// Paying and closing are apart: paid doubles and owes the gifts, earned starts the flight, failed
// brings the buttons back. Each asks for the window first, as it can be gone by the time the video
// answers.
void DailyRewardScreen::RequestRewardedAds() {
  auto paid = [window = Ref(this)] {
    if (!window || !DailyRewardManager::Instance->IsRewardReady) return;
    // The doubling has to precede Earn, which hands over whatever the group holds by then.
    window->today->MakeDoubleGifts();
    window->Earn();
  };
  auto earned = [window = Ref(this)] {
    if (window) window->ClaimGifts();
  };
  auto failed = [window = Ref(this)] {
    // Asks again whether a video is ready, so the button for it may be missing the second time
    // while the plain claim stays.
    if (window) window->ShowButtons();
  };
  AdsManager::ShowRewardedVideo("RewardedShow_DailyReward_Adjust", earned, failed, paid);
}
static auto claimDouble = Pressed(Buttons::Button_Claim_Daily).Always([](Ref<Object> button) {
  if (auto window = button ? button->GetInParents<DailyRewardScreen>() : nullptr) window->RequestRewardedAds();
});
