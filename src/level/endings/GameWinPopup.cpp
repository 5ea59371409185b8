/*
 * Runs the window of a won level: it counts an amount up and shows the buttons afterwards. OnShown
 * first settles whether a star bank takes part and which button layout applies, because the count
 * and ShowButtons rely on both. A rewarded video goes through ShowRewarded, whose callbacks add
 * the extra coins and raise the event of the win button.
 */
#include "level/endings/GameWinPopup.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Animator.h"
#include "engine/Input.h"
#include "foundation/text/Currency.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/LevelInitializer.h"
#include "level/core/ScoreManager.h"
#include "level/endings/RewardedGameWinManager.h"
#include "level/endings/WinSteps.h"

DESCRIBE(GameWinPopup, Star, ClaimButton, IsRewardedLayoutActive, coinText, infoText, contiueButtonText, levelTextField,
         coinImageHolder, StarsParent, closeButton, normalButtonLayout, rewardedButtonLayout, rewardedButtons,
         rewardedArrow, TrippleReward, TrippleTxt, StarLands, SetUpTripleCoin)

static constexpr float countSeconds = 1.5f;
static constexpr GameAudioNames starSounds[]{GameAudioNames::GameWinStar1, GameAudioNames::GameWinStar2,
                                             GameAudioNames::GameWinStar3};

void GameWinPopup::OnShown() {
  Instance = this;
  areButtonsShown = false;
  levelTextField->Text = SceneManagement::PlayedLevelText();
  piggy = object->GetInChildren<IStarBank>();
  // From here on an empty piggy means that no bank takes part. If one does, the close button stays
  // hidden until ShowButtons.
  if (piggy && !piggy->PiggyWillOpen()) piggy = {};
  if (closeButton) closeButton->SetActive(!piggy);
  SetMenuCompleteButtonLayout();
  CoinGainControl();
}

void GameWinPopup::StarLands(int number) {
  // The number counts from 1. For a star that isn't there at() throws, before the plain array of
  // sounds is read.
  if (Star.at(number - 1)->IsActive()) AudioManager::Instance->PlaySound(starSounds[number - 1]);
}

// --- buttons. They come when the coins are counted, but their room is there before.
static bool IsFullRewin() {
  return ScoreManager::Instance->IsCurrentLevel3Stars() && !LevelInitializer::Instance->isFirstTimePlayingCurrentLevel;
}
void GameWinPopup::SetMenuCompleteButtonLayout() {
  // Chosen before the count starts, so a video that gets ready during it doesn't change the
  // layout.
  IsRewardedLayoutActive =
      AreCoinsGained() && !IsFullRewin() && RewardedGameWinManager::IsInUse() && AdsManager::IsRewardedVideoReady();
  rewardedButtonLayout->SetActive(IsRewardedLayoutActive);
  normalButtonLayout->SetActive(!IsRewardedLayoutActive);
  rewardedButtons->SetActive(false);
  ClaimButton->SetActive(false);
}
void GameWinPopup::ShowButtons() {
  areButtonsShown = true;
  (IsRewardedLayoutActive ? rewardedButtons : ClaimButton)->SetActive(true);
  if (closeButton) closeButton->SetActive(true);
  if (IsRewardedLayoutActive) OnGameWinInOutFinish.Raise();
}

// --- the video
void GameWinPopup::ShowRewarded(Function<void()> failed, int times) {
  // The popup can be gone when the video ends, so both callbacks hold a Ref and test it. With
  // times 3 and 40 coins won, 120 is passed on; with times 0 the marker decides.
  auto paid = [popup = Ref(this), times] {
    if (!popup || !popup->IsLive()) return;
    popup->RewardedActions(times > 0 ? times * GameRelevantDatas::Instance->CoinWon : popup->MultipliedCoins());
  };
  auto earned = [popup = Ref(this)] {
    if (popup && popup->IsLive()) Pressed(Buttons::Button_Win).Raise({});
  };
  AdsManager::ShowRewardedVideo("RewardedShow_GameWinxGain", earned, std::move(failed), paid);
}

void GameWinPopup::SetUpTripleCoin() {
  // Removes the handler of an earlier call even if nothing is offered now; otherwise one click
  // could ask for several videos.
  TrippleReward->Clicked.Remove(this);
  // A segment below 1 gives 0, and a multiple of 1 would add nothing, so neither leads to an
  // offer.
  int times = LevelAnalytics::CurrentSegmentID.Ask() >= 1 ? LevelAnalytics::EndOfLevelXPointsRewarded.Ask() : 0;
  bool isOffered = AreCoinsGained() && times > 1 && AdsManager::IsRewardedVideoReady();
  TrippleReward->object->SetActive(isOffered);
  if (!isOffered) return;
  TrippleReward->Clicked.Add(this, [this, times] { ShowRewarded({}, times); });
  TrippleTxt->UpdateText(times);
}

void GameWinPopup::RewardedActions(int coins) {
  EventManager::AdjustEvent(Milestone::GameWinVideo);
  // The coins passed in include those of the win, so just the difference is owed: 120 with 40 won
  // makes 80.
  int more = coins - GameRelevantDatas::Instance->CoinWon;
  LevelAnalytics::GiftEarned.Raise("RewardedGameWinExtra", {GiftType::Coin, more});
  OweCoins(more);
  coinText->Text = CurrencyText(coins);
}

int GameWinPopup::MultipliedCoins() const {
  auto play = GameRelevantDatas::Instance;
  return play ? int(std::floor(rewardedArrow->rewardedStarCount * float(play->CoinWon))) : 0;
}

// --- the count. Where wins bring no coins, the score is what counts.
void GameWinPopup::CoinGainControl() {
  bool areCoinsGained = AreCoinsGained();
  coinImageHolder->SetActive(areCoinsGained);
  infoText->Key = areCoinsGained ? "Gained" : "SCORE";
  contiueButtonText->Key = areCoinsGained ? "CLAIM" : "CONTINUE";
  int amount = areCoinsGained ? GameRelevantDatas::Instance->CoinWon : ScoreManager::Instance->GameScore();
  Run(UpdateCoinTextOverTimeRoutine(amount, countSeconds));
}

Routine GameWinPopup::UpdateCoinTextOverTimeRoutine(int targetAmount, float duration) {
  coinText->Text = CurrencyText(0);
  co_await EndOfFrame();
  co_await Seconds(tweenSequence ? tweenSequence->GetSequenceDuration(0) : 0);
  int frames = 0;
  // Each frame adds its share of the duration, so the count takes as long at any frame rate. Half
  // way through, 200 coins read 100.
  for (float part = 0; part < 1; part += Time::Delta() / duration) {
    coinText->Text = CurrencyText(int(std::lround(float(targetAmount) * part)));
    if (++frames % 5 == 0) AudioManager::Instance->PlaySoundOneShot(MenuAudioNames::SpendCoin, {.volume = 0.5f});
    if (Pointer::WasReleased() && !piggy) {
      for (auto sound : starSounds) AudioManager::Instance->StopSound(sound);
      StarsParent->Get<Animator>()->Trigger("StopStartsAnimation");
      break;
    }
    co_await NextFrame();
  }
  // The loop ends without showing a part of 1, and a tap may break it off, so the full amount is
  // set here.
  coinText->Text = CurrencyText(targetAmount);
  if (piggy) co_await piggy->PiggyStarCollector(Star);
  ShowButtons();
}
