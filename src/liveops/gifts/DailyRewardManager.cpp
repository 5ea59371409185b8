/*
 * Decides on each visit to the map whether a daily gift is due, and books it when it is claimed.
 * OnMapFocused picks the day from the time since the last claim and sets DailyReward,
 * DailyRewardIndex and IsRewardReady, which the popup, the claim and the display go by.
 * GivePlayerAward owes the gifts, moves the stored index on and adds the day to the saved past
 * ones, which RewardsToDisplay shows.
 */
#include "liveops/gifts/DailyRewardManager.h"

#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "app/popups/NotificationSlots.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/rewards/AwardExtensions.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/Dates.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "liveops/gifts/DailyRewardPersistence.h"
#include "store/bundles/CampaignsManager.h"

DESCRIBE(DailyRewardManager, IsRewardReady, DailyRewardIndex, dailyRewardCounter, OnMapFocused, NextDailyRewardIndex,
         GetApplicableDailyRewardIndex)

using Key = PlayerPrefsEnums;

static constexpr auto reminderAfter = TimeSpan::Days(1);

static const std::vector<Award>& Rewards() { return EditorClassInitializer::Instance->CurrentSource().dailyReward; }

// --- when
std::string DailyRewardManager::LastRewardTimestamp() {
  return PlayerPrefsManager::GetPrefValue<std::string>(Key::lastDailyRewardTimestamp);
}
DateTime DailyRewardManager::LastRewardTime() {
  return Dates::Claim("lastDailyRewardTimestamp",
                      DateTimeSerializer::Legacy::ParseTimestampOrDateTime(LastRewardTimestamp(), DateTime(), false));
}
TimeSpan DailyRewardManager::TimeSinceLastReward() { return Clock::UtcNow() - LastRewardTime(); }

// Index of the reward due, or -1 for none: 0 days give -1, 1 day the stored index, 3 days 0, as a
// missed day starts the row over.
int DailyRewardManager::GetApplicableDailyRewardIndex(int daysSinceClaim) {
  if (daysSinceClaim < 1) return -1;
  return daysSinceClaim == 1 ? PlayerPrefsManager::GetPrefValue<int>(Key::nextDailyRewardIndex) : 0;
}
int DailyRewardManager::NextDailyRewardIndex() {
  // Cut to whole days: 1.9 days count as 1, so the row still holds.
  return GetApplicableDailyRewardIndex(int(TimeSinceLastReward().TotalDays()));
}
int DailyRewardManager::DailyRewardCount() { return int(Rewards().size()); }

void DailyRewardManager::UpdateLastRewardTime(DateTime claim) {
  PlayerPrefsManager::SetPrefValue(Key::lastDailyRewardTimestamp, std::to_string(claim.UnixSeconds()));
  IsRewardReady = false;
}

// --- visits to the map
void DailyRewardManager::OnAwake() {
  firstRewardLevel = StaticGameVariables::DailyRewardOpeningLevel();
  SceneManagement::SceneFocused.Add(this, &DailyRewardManager::OnMapFocused);
}

void DailyRewardManager::OnMapFocused(SceneType scene) {
  if (scene != SceneType::Map) return;
  IsRewardReady = false;
  if (LastRewardTimestamp().empty()) UpdateLastRewardTime(DateTime());  // long ago: the first gift is due at once
  int day = NextDailyRewardIndex();
  // Day 0 begins a new row, so the past days of the old one go, even if no gift becomes ready
  // below.
  if (day == 0) DailyRewardPersistence::Clear();
  bool isOpen = StaticPlayerPref::LastOpenedLevel() >= firstRewardLevel;
  // The range checks on day come before it is used as an index.
  if (!isOpen || day < 0 || day >= DailyRewardCount() || GetGiftAmounts(&Rewards()[std::size_t(day)]).empty()) return;
  if (!DefaultDateTimeNowProvider::Instance->IsUsingNetworkTime()) return;
  DailyReward = Rewards()[std::size_t(day)];
  DailyRewardIndex = day;
  IsRewardReady = true;
  ++dailyRewardCounter;
}

Routine DailyRewardManager::OpenDailyRewardPopup(float waitTime) {
  // The count grows with each map visit that finds a gift ready and falls to 0 on a claim, so the
  // popup opens from the second such visit on.
  if (!IsRewardReady || dailyRewardCounter < 2) co_return;
  co_await Seconds(waitTime);
  auto& windows = *WindowManager::Instance;
  co_await windows.OpenWindow(windows.dailyRewardScreen, WindowOpenOrders::TopPriority);
}

// --- the claim
static std::vector<Award> PastDays(int count) {
  auto past = DailyRewardPersistence::Load();
  past.resize(std::min(past.size(), std::size_t(count)));  // a game that was closed may have left one too many
  return past;
}

void DailyRewardManager::GivePlayerAward(const std::vector<GiftAmount>& gifts) {
  // UpdateLastRewardTime clears this flag below, so a second call for the same gift pays nothing.
  if (!IsRewardReady) return;
  Goods::Owe(Debt, gifts);
  // After the last of 7 days, (6 + 1) % 7 leads back to 0; max keeps an empty list from dividing
  // by zero.
  PlayerPrefsManager::SetPrefValue(Key::nextDailyRewardIndex, (DailyRewardIndex + 1) % std::max(DailyRewardCount(), 1));
  UpdateLastRewardTime(Dates::Stamp(TimeSpan::Days(1)));
  dailyRewardCounter = 0;
  auto past = PastDays(DailyRewardIndex);
  past.push_back(DailyReward);
  DailyRewardPersistence::Save(std::move(past));
  for (auto& gift : gifts) {
    EventManager::AdjustEvent(Milestone::DailyReward);
    LevelAnalytics::GiftEarned.Raise("RewardedDailyReward", gift);
  }
  NotificationSlots::RemindOfDailyReward.Raise(int(reminderAfter.TotalSeconds()));
}

std::vector<Award> DailyRewardManager::RewardsToDisplay() const {
  static constexpr std::size_t week = 7;
  auto shown = Rewards();
  auto past = PastDays(DailyRewardIndex);
  // Copying must not run past the list, which may have become shorter since the days were saved.
  past.resize(std::min(past.size(), shown.size()));
  std::ranges::copy(past, shown.begin());
  auto today = std::min(std::size_t(DailyRewardIndex), week - 1);  // a longer list goes on in the last place
  // With 10 rewards and index 8, today is place 6 and 7 days are shown; with 5 rewards and index 2
  // all 5 are. The lower bound makes sure that place today exists.
  shown.resize(std::clamp(shown.size(), today + 1, week));
  shown[today] = DailyReward;
  return shown;
}

static auto comesBeforeBundle =
    CampaignsManager::IsDailyGiftWaiting.Always([] { return DailyRewardManager::Instance->IsRewardReady; });
