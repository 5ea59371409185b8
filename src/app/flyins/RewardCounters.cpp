// The part of the manager that stores rewards and lets their counters follow the flight.
#include "app/audio/AudioManager.h"
#include "app/flyins/GiftStock.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/flyins/RewardSlots.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Tween.h"
#include "foundation/prefs/ConvertPref.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/rewards/GiftTypeExtensions.h"

// How far a counter has come while its reward is on the way.
class CounterBinding {
 public:
  CounterBinding(GiftType kind, int amount) : kind(kind), amount(amount) {}

  // Only now does it count what is there: another flight may have brought some since this one was made.
  void Begin(const InOutPrefs& flight) {
    // Read at the start and not when bound, because a feature may still change the flight in
    // between, as Giving::leaving can. Three items make steps of a third.
    step = 1.0f / float(flight.MaxAmount);
    // Has to come before the gift is added below, or the amount would be counted twice.
    initial = GiftStock::Of(kind);
    final = AddWithinRange(initial, amount);
    // Switched off before the coins are stored, so that the text doesn't jump to the full sum
    // ahead of the first landing.
    if (kind == GiftType::Coin) PlayerPrefsActions::Instance->SetCoinTextAutoUpdate(false);
    GiftStock::Add({kind, amount});
  }
  void Step() {
    progress += step;
    Log::Info("inout test | initial: {0}, final: {1}, progress: {2}", initial, final, progress);
    // From 100 to 140 with three items this shows 113, 127 and 140. Rounding also absorbs the
    // small float error of the summed steps.
    Show(int(std::lround(Mix<double>(initial, final, progress))));
  }

 private:
  // Both ways pass on the new total, not what this landing has added.
  void Show(int value) const {
    if (kind == GiftType::Coin) PlayerPrefsActions::ShowCoins.Raise(value);
    else InOutManager::Instance->AddInOutBarObjectCount(kind, value);
  }

  GiftType kind;
  int amount, initial = 0, final = 0;
  float progress = 0, step = 0;
};

// Ends what Begin started: the coin text may follow the stored amount again. It runs for other
// kinds than coins, too.
static void SetEarningsFromPrefs() {
  InOutManager::Instance->IncreaseInOutBarObjectCount();
  PlayerPrefsActions::Instance->UnlockAutoCoinUpdate();
  PlayerPrefsActions::BoosterAmountsChanged.Raise();
}

// The icon of the bar in which something has landed.
static void PulseTarget(GiftType kind) {
  auto& flights = *InOutManager::Instance;
  auto icon = InOutManager::GetInOutEndTransform(kind);
  if (!icon) return;
  // Relative to the present scale. Landings during a pulse can't make the icon grow further, since
  // PerformInOutTargetAnimation ignores them.
  Vector2 grown = icon->LocalScale() * flights.inOutScaleAnimValue;
  flights.PerformInOutTargetAnimation(icon, flights.inOutScaleAnimTime, grown);
}

// Lives leave early because they have a binding of their own, and a single life keeps the
// MaxAmount that the flight already had. For the other kinds the reward count replaces the rule's
// MaxAmount.
void InOutManager::SetupGiftsForInOut(InOutPrefs& flight, GiftType kind, int addAmount) {
  bool isForTopBar = kind == GiftType::Coin || IsLifeType(kind);
  if (isForTopBar) flight.ForEachParticleStopActions.Always([kind] { PulseTarget(kind); });
  if (IsLifeType(kind)) return SetUpGiftsForLifeSystem(flight, kind, addAmount);
  CalculateInOutMaxAmount(flight, addAmount);
  BindCounter(flight, kind, addAmount);
}

void InOutManager::BindCounter(InOutPrefs& flight, GiftType kind, int addAmount) {
  GetPlayerPrefsEnum(kind);  // fails on what can't be stored, before anything is bound
  // Shared by two hooks, since the landings continue from what Begin has set.
  auto counter = std::make_shared<CounterBinding>(kind, addAmount);
  // The flight is held by reference because it owns this hook: a shared_ptr to it in here would
  // keep it alive forever.
  flight.StartActions.Always([counter, &flight] { counter->Begin(flight); });
  flight.ForEachParticleStopActions.Always([counter] { counter->Step(); });
  flight.FinishActions.Always(&SetEarningsFromPrefs);
}

// --- lives
class LifeBinding {
 public:
  LifeBinding(GiftType kind, int amount) : kind(kind), amount(amount) {}

  void Begin(const InOutPrefs& flight) {
    step = 1.0f / float(flight.MaxAmount);
    initial = GiftStock::Of(kind);
    RewardSlots::SetLifeAutoUpdate.Raise(false);
    // Stored at the start, so a flight that is cut short costs no lives; just the display lags
    // behind.
    GiftStock::Add({kind, amount});
  }
  void Step() {
    progress += step;
    if (kind == GiftType::UnlimitedLife) {
      // A duration isn't counted up: the bar simply follows the stored value again from the
      // landing on.
      RewardSlots::SetLifeAutoUpdate.Raise(true);
    } else {
      auto lives = RewardSlots::CurrentLives.Ask();
      // The current count is asked for anew and serves as the end of the way, so there is no field
      // for it. From 2 to 5 lives with three items it shows 3, 4 and 5.
      lives.Life = int(std::lround(Mix<double>(initial, lives.Life, progress)));
      RewardSlots::ShowLives.Raise(lives);
    }
    AudioManager::Instance->PlaySoundOneShot(MapAudioNames::LifeEarnHit);
  }

 private:
  GiftType kind;
  int amount, initial = 0;
  float progress = 0, step = 0;
};

void InOutManager::SetUpGiftsForLifeSystem(InOutPrefs& flight, GiftType kind, int addAmount) {
  // The amount is minutes here, so it says nothing about how many items should fly.
  if (kind == GiftType::UnlimitedLife) flight.MaxAmount = 1;
  auto lives = std::make_shared<LifeBinding>(kind, addAmount);
  flight.StartActions.Always([lives, &flight] { lives->Begin(flight); });
  flight.ForEachParticleStopActions.Always([lives] { lives->Step(); });
  // Without this the bar would stay at the last number shown after single lives.
  flight.FinishActions.Always([] { RewardSlots::SetLifeAutoUpdate.Raise(true); });
}

// --- how many fly, and where to
int InOutManager::CalculateInOutMaxAmount(int rewardCount) {
  // Two rewards fly as 2 items, 250 as 3; the counter then spreads the whole amount over them.
  if (rewardCount > 0) return std::min(rewardCount, 3);
  Log::Error("Reward Count can not be zero or less than zero!!!");
  return 0;
}
void InOutManager::CalculateInOutMaxAmount(InOutPrefs& flight, int rewardCount) {
  flight.MaxAmount = CalculateInOutMaxAmount(rewardCount);
}

// The result can be empty, so callers check it. The default case also needs a living manager,
// though the method is static.
Ref<Object> InOutManager::GetInOutEndTransform(GiftType kind) {
  switch (kind) {
    case GiftType::Coin:
      return RewardSlots::CoinImage.Ask();
    case GiftType::HarvestHalfTime:
      return RewardSlots::HarvestPlace.Ask();
    case GiftType::SingleLife:
    case GiftType::UnlimitedLife:
      return RewardSlots::LifeHeart.Ask();
    default:
      return Instance->GetBottomBarEndPosition(kind);
  }
}

// --- what reward screens do beside a flight
void InOutManager::PerformInOutTargetAnimation(Ref<Object> target, float time, Vector2 scale) {
  // Pulses that have ended are dropped at the next call, so they need no callback of their own.
  std::erase_if(pulses, [](auto& pulse) { return !pulse.tween.IsPlaying(); });
  bool isPulsing = std::any_of(pulses.begin(), pulses.end(), [&](auto& pulse) { return pulse.target == target; });
  if (isPulsing) return;
  // Taken only when no pulse runs on the target. In the middle of one, the grown scale would pass
  // for the resting one and the icon would stay too big.
  Vector2 atRest = target->LocalScale();
  Sequence pulse(target);
  pulse.Append(Tween::Scale(target, scale, time / 2)).Append(Tween::Scale(target, atRest, time / 2));
  pulses.push_back({target, pulse});
}

void InOutManager::Shrink(Ref<Object> target, float time, Function<void()> onComplete) {
  // The empty vector is a scale of zero. Hiding or destroying the target is left to onComplete.
  auto tween = Tween::Scale(target, {}, time);
  if (onComplete) tween.Then(std::move(onComplete));
}

// Null outside of levels and the map, so check before use. The pointer leads into this manager and
// is valid as long as it lives.
const InOutRule* InOutManager::SetInAppsAndCampaignsInOutRule() const {
  if (SceneManagement::IsCurrentSceneLevel()) return &gameInAppInOutRule;
  if (SceneManagement::IsCurrentSceneMap()) return &campaignInOutRule;
  return nullptr;
}

void InOutManager::SetInOutPriority(std::vector<GiftAmount>& rewards, GiftType kind) {
  // An empty list ends the condition below before front() is reached. Otherwise the last reward of
  // the kind changes places with the first: rocket, bomb, coin becomes coin, bomb, rocket.
  auto last = std::find_if(rewards.rbegin(), rewards.rend(), [&](auto& reward) { return reward.type == kind; });
  if (last != rewards.rend() && rewards.front().type != kind) std::swap(rewards.front(), *last);
}

// Throws for a kind without a template instead of returning an empty one.
Template InOutManager::Item(GiftType kind) const {
  if (auto* item = giftTypeTemplateMap.Find(kind)) return *item;
  throw std::out_of_range("there is no item for " + NameOf(kind));
}
