#include "liveops/gifts/RewardedVideoManager.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "app/scenes/CanvasManager.h"
#include "engine/Time.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/rewards/AwardExtensions.h"
#include "foundation/time/DateTimeManager.h"

DESCRIBE(RewardedVideoManager, VideosLeft, IsOffered, ClaimRewadHarvesTestPanel)

static const Stored<int> watchedCount{"RewardedVideoWatchingCount"};  // since the day or the game began

// --- how many
static const GameEconomyClass& Economy() { return EditorClassInitializer::Instance->Economy(); }
static bool IsByDay() { return Economy().rewardedVideoRepeatType == RewardedVideoRepeatType::ByDay; }

void RewardedVideoManager::OnAwake() {
  if (!IsByDay()) watchedCount = 0;
}

static int Allowance() {
  bool hasSegment = LevelAnalytics::CurrentSegmentID.Ask() > 0;
  return hasSegment ? LevelAnalytics::MapRewardedCount.Ask() : Economy().rewardedVideoRepeatCount;
}

// Later than the last one: a journey to the west, or another time zone in the settings, brings no day twice. One that
// lies further ahead was stored with a wrong clock.
static bool IsNewDay() {
  auto passed = DateTimeManager::Instance->Today() - StaticPlayerPref::RewardedVideoDay();
  return IsByDay() && (passed > TimeSpan() || passed < TimeSpan::Days(-2));
}

int RewardedVideoManager::VideosLeft() const {
  auto clock = DateTimeManager::Instance;
  if (!clock || !clock->IsUsingNetworkTime()) return 0;
  return std::max(0, Allowance() - (IsNewDay() ? 0 : watchedCount));
}

// Before the video: the network's time may go with it, and the device's clock can be anywhere.
static void BeginDay() {
  if (!IsNewDay() && watchedCount > 0) return;
  watchedCount = 0;
  StaticPlayerPref::SetRewardedVideoDay(DateTimeManager::Instance->Today());
}

// --- what
static std::vector<GiftAmount> Gifts() {
  auto& row = EditorClassInitializer::Instance->CurrentSource().rewardVideo;
  auto gifts = GetGiftAmounts(&row);
  if (row.singleLife > 0) gifts.push_back({GiftType::SingleLife, row.singleLife});
  std::erase_if(gifts, [](GiftAmount gift) { return gift.type == GiftType::CrossRocket; });
  return gifts;
}

bool RewardedVideoManager::IsOffered() const {
  return AdsManager::IsRewardedVideoReady() && VideosLeft() > 0 && !Gifts().empty();
}

GiftAmount RewardedVideoManager::Draw() {
  auto gifts = Gifts();
  if (gifts.empty()) return {};
  BeginDay();
  auto kind = gifts[std::size_t(Random::Range(0, int(gifts.size())))].type;
  std::ranges::reverse(gifts);  // of a kind that the row has twice, the last amount counts
  return *std::ranges::find(gifts, kind, &GiftAmount::type);
}

void RewardedVideoManager::Pay(GiftAmount gift) {
  watchedCount = watchedCount + 1;
  Goods::Owe(Debt, {gift});
  EventManager::AdjustEvent(Milestone::MapGiftVideo);
  LevelAnalytics::GiftEarned.Raise("RewardedVideoMapButton", gift);
}

void RewardedVideoManager::ClaimRewadHarvesTestPanel() {
  static constexpr auto debt = "HarvestTest";
  if (testClaim.IsRunning()) return;
  Goods::Owe(debt, {{GiftType::HarvestHalfTime, 1}});
  testClaim = Goods::Give(debt, {&InOutRules::rewardedVideoInOutRule, CanvasManager::Instance->UICamera->object});
}
