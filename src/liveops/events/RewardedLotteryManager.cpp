/*
 * Keeps the table of prizes in use and two counts of spins: one for the level, set to 0 as a level
 * scene loads, and a total in the player's prefs, which outlasts levels and leads to the big
 * prize. A spin calls Pick first and CountSpin after it, as Pick goes by the count so far.
 */
#include "liveops/events/RewardedLotteryManager.h"

#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/rewards/GiftCycler.h"
#include "level/endings/LotterySlots.h"

DESCRIBE(RewardedLotteryManager, RewardData, lotteryUsedCount, BigPrizeSpinCount, _localLotteryRewardData, Pick)

// --- the table
void RewardedLotteryManager::OnAwake() {
  RewardData = _localLotteryRewardData;
  SceneManagement::SceneLoading.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Level) lotteryUsedCount = 0;
  });
}

void RewardedLotteryManager::OnStart() {
  auto remote = FireEventAndRemoteManager::Instance;
  if (!remote) return;
  // Subscribes and also asks, since a fetch that ended before this start has already raised its
  // event.
  remote->FetchCompleted.Add(this, &RewardedLotteryManager::ChooseTable);
  if (remote->IsFetchCompleted()) ChooseTable(remote->Status());
}

static std::optional<LotteryRewardData> RemoteTable(int sliceCount) try {
  auto table =
      FireEventAndRemoteManager::RemoteConfigGetValue<LotteryRewardData>(RewardedLotteryManager::RemoteConfigKey);
  if (!table || table->Fits(sliceCount)) return table;
  Log::Warning("{0} doesn't fit the wheel", RewardedLotteryManager::RemoteConfigKey);
  return {};
} catch (const std::exception& error) {
  Log::Warning("{0} can't be read: {1}", RewardedLotteryManager::RemoteConfigKey, error.what());
  return {};
}

void RewardedLotteryManager::ChooseTable(FetchStatus status) {
  auto& local = _localLotteryRewardData;
  // The local table sets how many slices a remote one must have. A fetch that failed puts the
  // local one back in use.
  RewardData = (status == FetchStatus::Success ? RemoteTable(int(local.Gifts.size())) : std::nullopt).value_or(local);
}

// --- spins
static int TotalLotteryCount() {  // since the last big prize
  return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::TotalPlayOnLotteryCount);
}
static void SetTotalLotteryCount(int count) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::TotalPlayOnLotteryCount, count);
}

int RewardedLotteryManager::SpinsBeforeBigPrize() const {
  // With 5: after 0 counted spins 4 remain, after 4 none, so the fifth brings it. max() holds the
  // result at 0 if the stored total is higher.
  return std::max(0, BigPrizeSpinCount - 1 - TotalLotteryCount());
}
int RewardedLotteryManager::Pick() const {
  return SpinsBeforeBigPrize() == 0 ? int(RewardData.Gifts.size()) - 1 : RewardData.Pick(TotalLotteryCount());
}
void RewardedLotteryManager::CountSpin() {
  ++lotteryUsedCount;
  // The total stops at the guaranteed spin: with 5 it stays at 4 until CountBigPrize, however
  // often that spin is drawn.
  if (SpinsBeforeBigPrize() > 0) SetTotalLotteryCount(TotalLotteryCount() + 1);
}
void RewardedLotteryManager::CountBigPrize() { SetTotalLotteryCount(0); }

// --- what others ask
static Ref<RewardedLotteryManager> Lottery() { return RewardedLotteryManager::Instance; }
// The manager is looked up at each question, so these answer false, 0 or an empty list while there
// is none.
static auto isThere = LotterySlots::IsThere.Always([] { return bool(Lottery()); });
static auto cost = LotterySlots::SpinCost.Always([] { return Lottery() ? Lottery()->RewardData.LotteryCost : 0; });
static auto spins = LotterySlots::SpinsInThisLevel.Always([] { return Lottery() ? Lottery()->lotteryUsedCount : 0; });
static auto prizes =
    GiftCycler::Prizes.Always([] { return Lottery() ? Lottery()->RewardData.Gifts : std::vector<GiftClassList>(); });
