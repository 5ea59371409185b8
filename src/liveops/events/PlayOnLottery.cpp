/*
 * Draws the prize as the window opens and then merely turns the wheel to it. Draw fixes and counts
 * the result, Spin shows it, and the kind of prize decides the way out: coins are given and lead
 * back to the offer, whereas moves and balls go into the level, which continues. _rewardIndex
 * holds the draw across repeated showings until the window's closing resets it.
 */
#include "liveops/events/PlayOnLottery.h"

#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "engine/Text.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "level/balls/BallManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/endings/PlayOn.h"
#include "level/hud/GameUIManager.h"
#include "liveops/events/RewardedLotteryManager.h"

DESCRIBE(PlayOnLottery, _lotteryGroup, _countForBigPrizeText, _rewardIndex)

static constexpr auto debt = "PlayOnLottery";
static constexpr auto analyticsItem = "RewardedLottery";

// --- the draw
void PlayOnLottery::OnShown() {
  GameUIManager::ShowWayToStore(false);  // nothing leads away while the wheel turns
  if (_rewardIndex < 0) Draw();          // else another window has hidden it for a while
  Run(Spin());
}
void PlayOnLottery::OnDisabled() {
  GameUIManager::ShowWayToStore(true);
  PopupEnums::OnDisabled();
}
static auto forget = Closed(Popups::Popup_PlayOnRewarded).Always([](Ref<Object> window, WindowEnd) {
  // Without this, showing the same window again would find an index of 0 or more and turn to the
  // old prize without a new draw.
  if (auto lottery = window ? window->Get<PlayOnLottery>() : nullptr) lottery->ForgetReward();
});

void PlayOnLottery::Draw() {
  auto& lottery = *RewardedLotteryManager::Instance;
  // Read before CountSpin, which changes the number, and so is Pick below. With a
  // BigPrizeSpinCount of 5 and 4 spins counted this is 0.
  int spinsLeft = lottery.SpinsBeforeBigPrize();
  isBigPrize = spinsLeft == 0;
  _countForBigPrizeText->localizedTextKey =
      isBigPrize ? "In this spin you will get +5 moves and bomb" : "{0} times left to guarantee 5 moves and bomb";
  _countForBigPrizeText->UpdateText(spinsLeft);
  ShowSlices(lottery.RewardData.Gifts);

  _rewardIndex = lottery.Pick();
  _reward = lottery.RewardData.Gifts.at(std::size_t(_rewardIndex));
  lottery.CountSpin();
  if (!LotteryPrize::IsCoins(_reward)) return;
  // Coins are owed before the wheel turns, and Spin gives them under the same name. Moves and
  // balls are not owed: GoOn brings and reports them.
  Goods::Owe(debt, _reward.giftClasses);
  LevelAnalytics::GiftEarned.Raise(analyticsItem, _reward.giftClasses[0]);
}

void PlayOnLottery::ShowSlices(const std::vector<GiftClassList>& gifts) {
  for (int i = 0; i < _lotteryGroup->SliceCount(); ++i) {
    // at() throws if the table has fewer prizes than the wheel has slices.
    auto& prize = gifts.at(std::size_t(i)).giftClasses;
    auto slice = _lotteryGroup->Slice(i);
    slice->Child("Icon")->Get<Picture>()->Sprite = ToIcon(prize[0].type);
    bool isCoins = prize[0].type == GiftType::Coin;
    slice->Child("Amount")->SetActive(isCoins);
    slice->Child("Amount")->Get<Label>()->Text = Format("{0}", prize[0].amount);
    slice->Child("Second")->SetActive(prize.size() > 1);
    if (prize.size() > 1) slice->Child("Second")->Get<Picture>()->Sprite = ToIcon(prize[1].type);
  }
}

// --- the spin
Routine PlayOnLottery::Spin() {
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::LotterySpin);
  co_await _lotteryGroup->TurnTo(_rewardIndex);
  _lotteryGroup->ShowWon();
  if (!LotteryPrize::IsCoins(_reward)) {
    co_await Seconds(1);
    GoOn();
    co_return;
  }
  co_await Seconds(0.4f);
  auto icon = _lotteryGroup->Slice(_rewardIndex)->Child("Icon");
  co_await Goods::Give(debt, {&InOutRules::battlePassChestGiftFlyInOutRule, icon});
  co_await Seconds(0.3f);
  ReturnToOffer();
}

void PlayOnLottery::ReturnToOffer() {
  auto& windows = *WindowManager::Instance;
  windows.CloseWindow(object);
  windows.OpenWindow(windows.playOnWithLottery, WindowOpenOrders::NormalPriority, false, false, true);
}

void PlayOnLottery::GoOn() {
  auto& play = *GameRelevantDatas::Instance;
  for (auto& gift : _reward) {
    // {ExtraFiveMoves, Bomb} adds 5 moves, then 0 for the ball, and spawns one Bomb. For the moves
    // BallOf gives an empty name, so nothing spawns.
    play.IncreaseMoveAmount(LotteryPrize::MovesOf(gift.type));
    auto ball = LotteryPrize::BallOf(gift.type);
    if (!ball.empty()) BallManager::Instance->TrySpawnBallByTypeAtRandomPosition(ball, "Normal");
    LevelAnalytics::GiftEarned.Raise(analyticsItem, gift);
  }
  // The guaranteed spin starts the count anew. The last slice drawn earlier by its weight leaves
  // the count as it is.
  if (isBigPrize) RewardedLotteryManager::Instance->CountBigPrize();
  play.IncreaseFailCount(-1);  // the next loss costs what this one did
  PlayOn::CloseLoseLevelPlayOnAgain();
}
