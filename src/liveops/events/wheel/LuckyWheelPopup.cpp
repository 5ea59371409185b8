/*
 * Runs an opening of the lucky wheel: lays out the prizes, spins to a slice chosen at random
 * beforehand, offers a second spin for a video, and pays out on the claim. The member slice is the
 * target while the wheel turns and -1 at rest; GivenGifts collects the slices that were won, and
 * the buttons follow from both. Earn books the prizes as debts, and LetFly pays out each debt with
 * its flight. Closing the window clears it all, while merely hiding it does not.
 */
#include "liveops/events/wheel/LuckyWheelPopup.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutData.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/GiftLabels.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/rewards/AwardExtensions.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "liveops/events/wheel/TurnedWheels.h"
#include "map/MapCamera.h"
#include "map/harvest/UIObjectPooling.h"

DESCRIBE(LuckyWheelPopup, wheel, spinButton, claimButton, spinAgainButton, GivenGifts, Spin, ClaimReward, RunGiftInOut)

// For what each spin's prize is owed. They fly one after the other, also when both are of one kind.
static constexpr const char* debts[] = {"LuckyWheel", "RewardedLuckyWheel"};

// --- the slices
static GiftAmount PrizeOf(const Award& award) {  // half the harvest time only if there is nothing else
  auto gifts = GetGiftAmounts(&award);
  auto first = std::ranges::find_if(gifts, [](auto& gift) { return gift.type != GiftType::HarvestHalfTime; });
  if (first != gifts.end()) return *first;
  return gifts.empty() ? GiftAmount() : gifts[0];
}

std::vector<GiftAmount> LuckyWheelPopup::Prizes() {
  static constexpr std::size_t sliceCount = 8;
  std::vector<GiftAmount> prizes;
  for (auto& award : EditorClassInitializer::Instance->CurrentSource().luckyWheel) prizes.push_back(PrizeOf(award));
  // Exactly eight remain: a longer list is cut, a shorter one filled up with default gifts. One
  // prize with an amount below 1 then makes the whole result empty, and LuckyWheelMap hides its
  // wheels.
  prizes.resize(sliceCount);
  bool isComplete = std::ranges::none_of(prizes, [](auto& prize) { return prize.amount < 1; });
  return isComplete ? prizes : std::vector<GiftAmount>();
}

void LuckyWheelPopup::ShowSlices() {
  for (int i = 0; i < wheel->SliceCount(); ++i) {
    auto place = wheel->Slice(i);
    place->SetActive(true);
    // The wheel may have no more slices than there are prizes, or at throws.
    ShowGift(prizes.at(std::size_t(i)), *place->Child("Icon")->Get<Picture>(), *place->Child("Amount")->Get<Label>());
  }
}

// --- an opening. Another window can hide it for a while.
void LuckyWheelPopup::ShowGifts() {
  if (prizes.empty()) prizes = Prizes();
  ShowSlices();
  ShowButtons();
  // A spin that was cut short, or one earned while the window was hidden, starts here towards the
  // slice already chosen, so hiding can't change the prize.
  if (slice >= 0) Run(SpinTo(slice));
}
void LuckyWheelPopup::OnDisabled() {
  EndSong();
  PopupEnums::OnDisabled();
}
void LuckyWheelPopup::ForgetSpins() {
  prizes.clear();
  GivenGifts.clear();
  slice = -1;
  Level = 0;
}
static auto forget = Closed(Popups::Popup_LuckyWheel).Always([](Ref<Object>, WindowEnd) {
  if (auto popup = LuckyWheelPopup::Instance) popup->ForgetSpins();
});

void LuckyWheelPopup::ShowButtons() {
  bool isAtRest = slice < 0 && !IsClaimed();
  spinButton->SetActive(isAtRest && GivenGifts.empty());
  claimButton->SetActive(isAtRest && !GivenGifts.empty());
  // Segments below 1 get the offer regardless of the flag; the others need LuckyWheel2X.
  bool isOffered = LevelAnalytics::CurrentSegmentID.Ask() < 1 || LevelAnalytics::LuckyWheel2X.Ask();
  spinAgainButton->SetActive(CanSpinAgain() && isOffered && AdsManager::IsRewardedVideoReady());
}

// --- the spins
static int AnySlice(const std::vector<GiftAmount>& prizes) { return Random::Range(0, int(prizes.size())); }

static auto spin = Pressed(Buttons::Button_Spin).Always([](Ref<Object>) { LuckyWheelPopup::Instance->Spin(); });
void LuckyWheelPopup::Spin() {
  if (slice < 0 && GivenGifts.empty()) Run(SpinTo(AnySlice(prizes)));
}

bool LuckyWheelPopup::CanSpinAgain() const { return slice < 0 && GivenGifts.size() == 1 && !IsClaimed(); }

static auto again =
    Pressed(Buttons::Button_RewardSpin).Always([](Ref<Object>) { LuckyWheelPopup::Instance->SpinAgainButtonFunc(); });
void LuckyWheelPopup::SpinAgainButtonFunc() {
  auto earned = [popup = Ref(this)] {
    // The popup may have closed or been claimed during the video, so the conditions are asked
    // again.
    if (!popup || !popup->CanSpinAgain()) return;
    EventManager::AdjustEvent(Milestone::LuckyWheelVideo);
    // Set even if the popup isn't live, for ShowGifts to pick up later.
    popup->slice = AnySlice(popup->prizes);
    if (popup->IsLive()) popup->Run(popup->SpinTo(popup->slice));
  };
  auto failed = [popup = Ref(this)] {
    if (popup) popup->ShowButtons();
  };
  AdsManager::ShowRewardedVideo("LuckyWheel", earned, failed);
}

Routine LuckyWheelPopup::SpinTo(int target) {
  // Set first, so that ShowButtons hides all three buttons and Spin refuses a second start during
  // the turn.
  slice = target;
  ShowButtons();
  AudioManager::Instance->StopMapAnimalSound2();
  AudioManager::Instance->PlaySound(MapAudioNames::LuckyWheelSpinSong, {.loop = true, .stopOthers = true});
  co_await wheel->TurnTo(target);
  EndSong();
  wheel->ShowWon();
  // The slice is counted only once the wheel rests, and before slice returns to -1, which makes
  // CanClaim true.
  GivenGifts.push_back(wheel->SliceUnderPin());
  slice = -1;
  ShowButtons();
}

void LuckyWheelPopup::EndSong() {
  auto& audio = *AudioManager::Instance;
  // OnDisabled calls this as well; without the song playing, the map's sound isn't started anew.
  if (!audio.IsPlaying(MapAudioNames::LuckyWheelSpinSong)) return;
  audio.StopSound(MapAudioNames::LuckyWheelSpinSong);
  audio.MapSound();
}

// --- the claim
void LuckyWheelPopup::Earn() {
  TurnedWheels::Add(Level > 0 ? Level : StaticPlayerPref::LastOpenedLevel());
  // CanSpinAgain allows a second spin only after exactly one, so there are at most two gifts and
  // debts has an entry for each.
  for (std::size_t i = 0; i < GivenGifts.size(); ++i)
    Goods::OweWithProgress(debts[i], {prizes[std::size_t(GivenGifts[i])]});
  LevelAnalytics::GiftEarned.Raise(debts[GivenGifts.size() - 1], prizes[std::size_t(GivenGifts.back())]);
  if (auto map = MapCamera::Instance) map->ShowLevelButtons();
  ShowButtons();
}

Routine LuckyWheelPopup::LetFly() {
  for (std::size_t i = 0; i < GivenGifts.size(); ++i) {
    auto place = wheel->Slice(GivenGifts[i]);
    // If both spins won slice 3, it must stay visible after the first flight leaves and vanishes
    // with the second; with 3 and 5 each goes with its own flight.
    bool comesAgain = i + 1 < GivenGifts.size() && GivenGifts[i + 1] == GivenGifts[i];
    Giving how(&InOutRules::luckyWheelFirstSpinGiftInOutRule, place->Child("Icon"));
    how.leaving = [place, comesAgain](GiftType kind, InOutPrefs& flight) {
      flight.AfterParticleSpawnActions.Always([place, comesAgain] {
        if (place && !comesAgain) place->SetActive(false);
      });
      SoundName sound = GameAudioNames::CollectObjectsExplosionSound;
      if (kind == GiftType::Coin) sound = MenuAudioNames::SpendCoin;
      flight.FinishActions.Always([sound] { AudioManager::Instance->PlaySoundOneShot(sound); });
    };
    co_await Goods::Give(debts[i], std::move(how));
  }
  co_await Seconds(0.5f);
}

// --- for the eye
void LuckyWheelPopup::RunGiftInOut(GiftAmount gift, Vector2 start, float delay) {
  if (gift.type == GiftType::Coin) {
    auto coins = UIObjectPooling::Instance;
    coins->Run(coins->CoinInout(start, true, false));
    return;
  }
  // Coins have returned by now; kinds other than these three groups end in an exception.
  if (!IsBooster(gift.type) && !IsSpecialBall(gift.type) && gift.type != GiftType::UnlimitedLife)
    throw std::out_of_range(Format("giftType is out of range: {0}", gift.type));
  auto flight = std::make_shared<InOutManager::InOutData>();
  flight->SetGiftType(gift.type);
  flight->Amount = gift.amount;
  flight->StartPosition = start;
  flight->Delay = delay;
  flight->PlayObjectInOut();
}
