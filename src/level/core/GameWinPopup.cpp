/*
 * Fills the win popup and counts its amount up before the buttons appear. OnShown sets the level
 * number, hides normalButtonLayout and leaves it to CoinGainControl to choose coins or score. The
 * coroutine started there brings the buttons back as its last step, whether the count ran its full
 * time or a released pointer cut it short.
 */
#include "level/core/GameWinPopup.h"

#include "app/audio/AudioManager.h"
#include "engine/Animator.h"
#include "engine/Input.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/Currency.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/ScoreManager.h"
#include "level/core/WinSteps.h"

DESCRIBE(GameWinPopup, Star, ClaimButton, coinText, infoText, contiueButtonText, levelTextField, coinImageHolder,
         normalButtonLayout, StarsParent)

static constexpr float countSeconds = 1.5f;

void GameWinPopup::OnShown() {
  Instance = this;
  levelTextField->Text = Format(Texts::Get("level"), StaticPlayerPref::CurrentLevel());
  normalButtonLayout->SetActive(false);
  CoinGainControl();
}

// Where wins bring no coins, the score is what counts.
void GameWinPopup::CoinGainControl() {
  bool areCoinsGained = AreCoinsGained();
  coinImageHolder->SetActive(areCoinsGained);
  infoText->Key = areCoinsGained ? "Gained" : "SCORE";
  contiueButtonText->Key = areCoinsGained ? "CLAIM" : "CONTINUE";
  int amount = areCoinsGained ? GameRelevantDatas::Instance->CoinWon : ScoreManager::Instance->GameScore();
  Run(UpdateCoinTextOverTimeRoutine(amount, countSeconds));
}

Routine GameWinPopup::UpdateCoinTextOverTimeRoutine(int targetAmount, float duration) {
  using enum GameAudioNames;
  coinText->Text = CurrencyText(0);
  co_await EndOfFrame();
  co_await Seconds(tweenSequence ? tweenSequence->GetSequenceDuration(0) : 0);
  int frames = 0;
  // part is the share of the duration that has passed: at 1.5 s, a frame of 0.02 s adds about
  // 0.013, so a target of 300 shows 4 after it.
  for (float part = 0; part < 1; part += Time::Delta() / duration) {
    coinText->Text = CurrencyText(int(std::lround(float(targetAmount) * part)));
    if (++frames % 5 == 0) AudioManager::Instance->PlaySoundOneShot(MenuAudioNames::SpendCoin, {.volume = 0.5f});
    if (Pointer::WasReleased()) {
      for (auto sound : {GameWinStar1, GameWinStar2, GameWinStar3}) AudioManager::Instance->StopSound(sound);
      StarsParent->Get<Animator>()->Trigger("StopStartsAnimation");
      break;
    }
    co_await NextFrame();
  }
  // The loop ends without having shown the full amount, so the exact target is written here.
  coinText->Text = CurrencyText(targetAmount);
  normalButtonLayout->SetActive(true);
}
