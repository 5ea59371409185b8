/*
 * Gathers the state of the player and the device into one block of text and writes it to the log
 * in a single call. The stock comes from the stored preferences, while the lives are asked of
 * RewardSlots. A block is written when a caller asks for it, after a delay if wanted, and whenever
 * the remote fetch reports that it has completed.
 */
#include "analytics/LoggingManager.h"

#include "app/flyins/RewardSlots.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/rewards/GiftType.h"
#include "foundation/time/Clock.h"
#include "foundation/time/TimeUtilities.h"

using Key = PlayerPrefsEnums;

static int Stock(Key key) { return PlayerPrefsManager::GetPrefValue<int>(key); }

void LoggingManager::CreateQALog(std::string methodName, std::string logName) {
  std::string block;
  // Adds one line to the block. The text is itself a format, so a gift's name that becomes part of
  // it must not contain braces.
  auto add = [&block](std::string_view text, const Printed& value) { block += Format(text, value) + "\n"; };
  add("---------QA Log QA ---------\n{0}", logName);
  add("This method called from: {0}", methodName);
  if (auto network = InternetConnectionListener::Instance) add("Is connected to internet: {0}", network->CanConnect());
  add("Device time: {0}", Clock::UtcNow().ToText());
  add("Last opened level: {0}", StaticPlayerPref::LastOpenedLevel());
  if (SceneManagement::IsInChampionLevel()) add("Champion level: {0}", StaticPlayerPref::ChampionLevelOrCurrentLevel());

  auto lives = RewardSlots::CurrentLives.Ask();
  add("Coin count: {0}", Stock(Key::coinTotal));
  for (auto& gift : stockedGifts) {
    std::string name = gift.kind == GiftType::Pickaxe ? "PickAxe " : gift.name;  // so it has always been written
    // A tool reads "Name Count: 3", another gift "Name Boost Count: 3". The name written for the
    // pickaxe ends in a space, so two spaces follow it in the log.
    add(name + (gift.IsTool() ? "" : " Boost") + " Count: {0}", Stock(gift.amount));
  }
  add("Single Life Count: {0}", lives.Life);
  add("Has Unlimited life: {0}", lives.HasUnlimited);
  if (lives.HasUnlimited) add("Unlimited life: {0}", TimerText(lives.UnlimitedLeft));

  add("Has battle pass: {0}", Stock(Key::BattlePassBought) == 1);
  add("Has remove ads: {0}", StaticPlayerPref::RemoveAdsActive());
  add("Is buyer: {0}", Stock(Key::buyer) > 0);
  Log::Info("{0}", block);
}

// The strings are taken by value because the coroutine needs its own copies after the wait. The
// state is read after the delay too, so the log shows the player as of then.
Task<> LoggingManager::QaLogWithDelay(std::string methodName, std::string logName, float delay) {
  co_await Seconds(delay);
  CreateQALog(methodName, logName);
}

// The flag that comes with the signal is ignored, so the launch log is written whatever it says.
static auto launched = FireEventAndRemoteManager::OnFetchCompletedStatic.Always(
    [](bool) { LoggingManager::CreateQALog("After Firebase Fetch", "GAME LAUNCH"); });
