/*
 * Keeps the count of lives and works out from the clock how many have come back. No timer runs:
 * Refill turns the time since LifeSpendTime into lives whenever someone asks for the amount, so
 * methods that depend on an up-to-date Life call it or LifeAmount first. Changes end in Save,
 * which stores them and raises LifeDataChanged. The handlers at the end connect rewards and levels
 * to the one instance.
 */
#include "liveops/events/LifeController.h"

#include "analytics/EventManager.h"
#include "app/flyins/RewardSlots.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/time/Boost.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"

DESCRIBE(LifeController, Life, MaxLife, LifeBank, LifeAmount, HasLife, HasUnlimitedLife, TrySpendLife, AddLife,
         SetMaxLife, AddUnlimitedLife, ResetUnlimitedLife, AddLifeToBank, TransferLivesFromBank, CanOpenLifeShop,
         LifeSpendTime)

using Key = PlayerPrefsEnums;
static constexpr Boost unlimited{Key::UnlimitedLifeExpireTime};

static void RequireAmount(int amount, const char* what) {
  if (amount < 1) throw std::out_of_range(Format("{0} can't be {1}!", what, amount ? "negative" : "zero"));
}

// --- what is stored
static DateTime StoredMoment(Key key) {
  // Text that can't be read gives a default DateTime, and the constructor takes a moment not after
  // 1970 as unknown.
  return DateTimeSerializer::Timestamp::FromText(PlayerPrefsManager::GetPrefValue<std::string>(key), DateTime());
}
static void StoreMoment(Key key, DateTime moment) {
  PlayerPrefsManager::SetPrefValue(key, Format("{0}", moment.UnixSeconds()));
}

// Lives that have come back since then are added with the first question: whoever hears of them asks this controller,
// which must be there by then.
LifeController::LifeController() {
  LifeBank = PlayerPrefsManager::GetPrefValue<int>(Key::LifeBank);
  int freePlays = PlayerPrefsManager::GetPrefValue<int>(Key::levelFreePlayAmount);  // what older versions gave
  if (freePlays > 0) {
    // At most 15 move to the bank: 20 free plays give 15. The old value is then set to zero, or
    // each start would add them again.
    LifeBank += std::min(freePlays, 15);
    PlayerPrefsManager::SetPrefValue(Key::LifeBank, LifeBank);
    PlayerPrefsManager::SetPrefValue(Key::levelFreePlayAmount, 0);
  }
  MaxLife = IsPaidBattlePassBought.Ask() ? MaxLifeWithBattlePass : InitialMaxLife;
  // The -1 tells a count never stored from a true 0. Without both a count and a moment the player
  // starts with full lives.
  int life = PlayerPrefsManager::GetPrefValue<int>(Key::Life, -1);
  auto spent = StoredMoment(Key::LifeSpendTime);
  bool isKnown = spent.UnixSeconds() > 0;
  if (isKnown) LifeSpendTime = spent;
  Life = isKnown && life >= 0 ? life : MaxLife;
}

void LifeController::Save() {
  PlayerPrefsManager::SetPrefValue(Key::Life, Life);
  StoreMoment(Key::LifeSpendTime, LifeSpendTime);
  PlayerPrefsManager::SetPrefValue(Key::LifeBank, LifeBank);
  // Raised last, when all is stored. Listeners may ask for the lives again from here: Refill saves
  // only when something has changed, so this comes to an end.
  LifeDataChanged.Raise();
}

// --- time
// Who sets a clock right that was ahead would miss lives for as long as it was ahead: they count from now.
void LifeController::CountFromNow() {
  auto now = Clock::UtcNow();
  // Full lives have the end of time here, which must not pass for a wrong clock. If 5 of 5 were
  // stored and the maximum is now 8, that same value does go on, and the missing lives count from
  // now.
  if (Life >= MaxLife || LifeSpendTime <= now) return;
  Log::Info("The device's clock was ahead: lives count from now");
  LifeSpendTime = now;
  Save();
}

// One life for each whole interval; what is left of the last one goes on counting.
void LifeController::Refill() {
  CountFromNow();
  auto now = Clock::UtcNow(), started = LifeSpendTime;
  auto interval = TimeSpan::Minutes(LifeCooldown);
  int before = Life;
  // With 2 of 5 lives and 40 minutes gone, two rounds give 4 lives and move the start by 30
  // minutes; the other 10 count towards the fifth.
  while (Life < MaxLife && now - LifeSpendTime >= interval) {
    LifeSpendTime = LifeSpendTime + interval;
    ++Life;
  }
  if (Life >= MaxLife) LifeSpendTime = DateTime::Max();
  if (Life != before || LifeSpendTime != started) Save();
}

TimeSpan LifeController::LifeCooldownDuration() {
  Refill();
  if (Life >= MaxLife) return {};
  // Refill has used up the whole intervals, so 10 minutes into one this gives 5.
  return LifeSpendTime + TimeSpan::Minutes(LifeCooldown) - Clock::UtcNow();
}

bool LifeController::HasUnlimitedLife() { return unlimited.End() >= Clock::UtcNow(); }
TimeSpan LifeController::UnlimitedLifeDuration() { return unlimited.Left(); }

// --- questions
int LifeController::LifeAmount() {
  Refill();
  return Life;
}
bool LifeController::HasLife() { return LifeAmount() >= 1 || HasUnlimitedLife(); }
bool LifeController::CanOpenLifeShop() { return !HasUnlimitedLife() && LifeAmount() < MaxLife; }

// --- changes
bool LifeController::TrySpendLife() {
  if (LifeAmount() <= 0) return false;
  if (HasUnlimitedLife()) return true;
  --Life;
  // Starts the count on the first life missing; a count already running keeps its start. Above the
  // maximum, as with 8 lives of 5 after SetMaxLife, spending one starts nothing.
  if (Life < MaxLife && LifeSpendTime > Clock::UtcNow()) LifeSpendTime = Clock::UtcNow();
  Save();
  return true;
}

void LifeController::AddLife(int amount) {
  RequireAmount(amount, "Adding life amount");
  Refill();
  // Also keeps lives above a lowered maximum, which the min below would cut off.
  if (Life >= MaxLife) return;
  Life = std::min(MaxLife, Life + amount);
  if (Life == MaxLife) LifeSpendTime = DateTime::Max();
  Save();
}

void LifeController::SetMaxLife(int maxLife) {
  RequireAmount(maxLife, "Max life amount");
  // Must compare with the old maximum, so it comes before the assignment. From 5 to 8 gives 8
  // lives; from 8 to 5 leaves 7 lives at 7 and stops the count.
  if (maxLife > MaxLife) Life = maxLife;
  MaxLife = maxLife;
  if (Life >= MaxLife) LifeSpendTime = DateTime::Max();
  Save();
}

void LifeController::AddUnlimitedLife(int minutes) {
  RequireAmount(minutes, "Unlimited life minutes");
  unlimited.Add(minutes);
  Life = std::max(Life, MaxLife);
  LifeSpendTime = DateTime::Max();
  Save();
}

void LifeController::ResetUnlimitedLife() {
  unlimited.Stop();
  Save();
}

void LifeController::AddLifeToBank(int amount) {
  // Zero is let through and merely saves; a negative amount throws.
  if (amount) RequireAmount(amount, "Life amount");
  LifeBank += amount;
  Save();
}

void LifeController::TransferLivesFromBank() {
  // With 4 in the bank and 3 of 5 lives, 2 move. Lives above the maximum make this negative, and
  // nothing happens.
  int moved = std::min(LifeBank, MaxLife - LifeAmount());
  if (moved <= 0) return;
  // Taken from the bank first, because AddLife saves both numbers together.
  LifeBank -= moved;
  AddLife(moved);
  LifeClaimed.Raise(moved);
}

// --- levels, rewards and popups reach the lives this way
static auto canOpenLifeShop =
    RewardSlots::CanOpenLifeShop.Always([] { return LifeController::Instance->CanOpenLifeShop(); });
static auto current = RewardSlots::CurrentLives.Always([] {
  auto& lives = *LifeController::Instance;
  return LifeData{lives.LifeAmount(), lives.LifeBank, lives.HasUnlimitedLife(), lives.UnlimitedLifeDuration()};
});
// The answer is dropped here: without a life nothing is spent and the caller isn't told.
static auto spend = RewardSlots::SpendLife.Always([] { LifeController::Instance->TrySpendLife(); });
static auto add = RewardSlots::AddLife.Always([](int lives) { LifeController::Instance->AddLife(lives); });
static auto addUnlimited =
    RewardSlots::AddUnlimitedLife.Always([](int minutes) { LifeController::Instance->AddUnlimitedLife(minutes); });
static auto claimed = LifeController::LifeClaimed.Always(&EventManager::TeamClaimLifeEvent);
