/*
 * Carries one opening of the offer to a single outcome: back into the level, on to the wheel, or
 * to the popup about giving up. OnShown clears isAnswered and fills both halves, and each outcome
 * sets it, so that later presses and a video that ends late do nothing. If a payment fails the
 * popup stays open and unanswered, and the store is opened, so that the player can try again.
 */
#include "level/endings/PlayOnWithLotteryPopup.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/LevelSlots.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "engine/Storage.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/Currency.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/NetworkTimeManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/endings/LotterySlots.h"
#include "level/endings/PlayOn.h"

DESCRIBE(PlayOnWithLotteryPopup, _playOnButton, _freePlayOnButton, _playOnCostText, _playOnText, playOnTextStages,
         _playOnRewards, _playOnCost, _lotteryButton, _lotteryText, _lotteryCostText, _lotterButtonWithCam,
         _lotteryCostGroup, PlayGame, OpenLotteryPopup, ContinueToPlayOnPopup)

static const Stored<int> playOnRewardedWatchedCount{"PlayOnRewardedWatchedCount"};
static const Stored<std::string> lastPlayedDay{"LastPlayedDay"};

void PlayOnWithLotteryPopup::OnShown() {
  isAnswered = false;
  bool isFree = PlayOn::IsFree();
  _freePlayOnButton->SetActive(isFree);
  _playOnButton->SetActive(!isFree);
  LotteryButtonSetup();
  // A free go is shown as stage 1 whatever the fail count is, because it brings moves and no
  // balls.
  SetPlayOnPrice(isFree ? 1 : GameRelevantDatas::GetFailCount());
}

void PlayOnWithLotteryPopup::SetPlayOnPrice(int stage) {
  // With a stage outside 1 to 3, label and cost stay as they were.
  if (stage < 1 || stage > 3) return Log::Error("Given play on fail count not defined");
  _playOnCost = PlayOn::PriceOf(stage);
  _playOnCostText->Text = CurrencyText(_playOnCost);
  _playOnText->Key = playOnTextStages.at(std::size_t(stage) - 1);
  PlayOn::ShowReward(_playOnRewards, stage);
}

static void LeadToStore() {
  EventManager::AnalyticsGemsShopOpen();
  PlayOn::OpenStore();
}

// A second press, while the popup leaves, would pay once more; so would one when the last goal has closed it.
void PlayOnWithLotteryPopup::PlayGame() {
  if (isAnswered || !PlayOn::IsNeeded()) return;
  // The order matters: Pay runs only when the free go is used up, so that one press never takes
  // both.
  if (!PlayOn::TakeFreeOne() && !Pay()) {
    Log::Info("QA | PlayOn attempt failed, not enough coins.");
    return LeadToStore();
  }
  isAnswered = true;
  GameRelevantDatas::Instance->SetMoveAmount(PlayOn::Moves);
  // Started before the popup is closed, because Resume looks whether it is still active and then
  // waits for its movement.
  PlayOn::CloseLoseLevelPlayOnAgain();
  WindowManager::Instance->CloseWindow(object);
}

bool PlayOnWithLotteryPopup::Pay() {
  if (!Goods::Pay(_playOnCost, "PlayonBar")) return false;
  // The balls come with the payment, so PlayGame itself adds only moves. On fail count 3 this
  // gives a bomb and a rocket on top of the five moves.
  PlayOn::GiveBalls(GameRelevantDatas::GetFailCount());
  Log::Info("QA | PlayOn used.");
  return true;
}

// --- the wheel
static bool IsSpinForVideo() { return LotterySlots::SpinsInThisLevel.Ask() < 1; }

void PlayOnWithLotteryPopup::LotteryButtonSetup() {
  bool isOn = LotterySlots::IsThere.Ask() && !LevelAnalytics::IsPlayOnLotteryOff.Ask();
  // The button also depends on a ready video when the spin would cost coins.
  _lotteryButton->SetActive(isOn && AdsManager::IsRewardedVideoReady());
  // With no spin yet in this level the text is "freeSpin" and the camera shows; from the first
  // spin on it is "spin" with the cost beside it.
  _lotteryText->Key = IsSpinForVideo() ? "freeSpin" : "spin";
  _lotterButtonWithCam->SetActive(IsSpinForVideo());
  _lotteryCostGroup->SetActive(!IsSpinForVideo());
  _lotteryCost = LotterySlots::SpinCost.Ask();
  _lotteryCostText->Text = CurrencyText(_lotteryCost);
}

void PlayOnWithLotteryPopup::OpenLotteryPopup() {
  if (isAnswered || !PlayOn::IsNeeded()) return;
  if (IsSpinForVideo()) return ShowRewarded();
  if (!Goods::Pay(_lotteryCost, "Lottery")) {
    Log::Info("QA | PlayOnLottery attempt failed, not enough coins.");
    return LeadToStore();
  }
  Log::Info("QA | PlayOnLottery used.");
  GoToLotteryPopup();
}

void PlayOnWithLotteryPopup::ShowRewarded() {
  // The answer can come after the popup is gone, so both callbacks hold references that they test
  // first. A reward for a popup that has closed is dropped.
  auto earned = [offer = Ref(this)] {
    if (offer && WindowManager::Instance->IsOpen(offer->object)) offer->ShowRewardSuccess();
  };
  auto failed = [button = _lotteryButton] {
    // Hidden for the rest of this opening; the next one sets the button up anew.
    if (button) button->SetActive(false);
  };
  AdsManager::ShowRewardedVideo("RewardedShow_PlayOnLottery", earned, failed);
}

void PlayOnWithLotteryPopup::ShowRewardSuccess() {
  if (isAnswered) return;  // by another button, while the video came
  playOnRewardedWatchedCount = playOnRewardedWatchedCount + 1;
  EventManager::AdjustEvent(Milestone::LotteryVideo);
  // A video for going on moves the same counter, so both kinds add up.
  GameRelevantDatas::Instance->UpdatePlayOnCounter();
  lastLevelIdUsedPlayOn = StaticPlayerPref::CurrentLevel();
  // Without the network's clock the day isn't written, and the stored one stays.
  if (auto clock = NetworkTimeManager::Instance) lastPlayedDay = DateTimeSerializer::Date::ToDateString(clock->Now());
  GoToLotteryPopup();
}

void PlayOnWithLotteryPopup::GoToLotteryPopup() {
  isAnswered = true;
  auto& windows = *WindowManager::Instance;
  windows.CloseWindow(object);
  windows.OpenWindow(windows.playOnLottery, WindowOpenOrders::NormalPriority, false, false, true);
}

// --- neither
void PlayOnWithLotteryPopup::ContinueToPlayOnPopup() {
  auto& windows = *WindowManager::Instance;
  // Closing is tried first, and only its success counts as an answer. If it is refused, the other
  // buttons still work.
  if (isAnswered || !windows.CloseWindow(object)) return;
  isAnswered = true;
  windows.OpenWindow(PlayOn::Popup(), WindowOpenOrders::NormalPriority, true, false, true);
}
static auto passOver = LevelSlots::ContinueToPlayOnPopup.Always([] {
  auto offer = WindowManager::Instance->playOnWithLottery;
  // The event is ignored unless this offer is on the screen.
  if (offer && offer->IsActiveInTree()) offer->Get<PlayOnWithLotteryPopup>()->ContinueToPlayOnPopup();
});
