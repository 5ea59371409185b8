/*
 * Moves the score bar towards each new amount and lights the stars as they are earned. filled is
 * the target, while StarBar shows the way there, so amounts added during a movement add up.
 */
#include "level/hud/StarBarPlaceHolder.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"

DESCRIBE(StarBarPlaceHolder, StarBar, star1, star2, star3, ResetStars, SetStarBarFillAmount, IncreaseStarBarFillAmount,
         StartStarMoveCor)

void StarBarPlaceHolder::ResetStars() {
  filling.Stop();
  StarBar->FillAmount = filled = 0;
  for (auto& star : Stars()) {
    star->SetActive(true);
    star->Child(0)->SetActive(true);
    star->Child(1)->SetActive(false);
  }
}

void StarBarPlaceHolder::SetStarBarFillAmount(float amount) {
  filled = std::clamp(amount, 0.0f, 1.0f);
  filling.Stop();
  // Starts from what is shown, not from the former target: at 0.3 on the way to 0.5, an increase
  // of 0.2 runs from 0.3 to 0.7.
  filling = Tween::Value(object, StarBar->FillAmount, filled, 0.25f, [this](float now) { StarBar->FillAmount = now; });
  filling.Ease(Ease::OutQuad);
}

void StarBarPlaceHolder::StartStarMoveCor(int number) {
  static constexpr GameAudioNames sounds[]{GameAudioNames::StarBarPlace1, GameAudioNames::StarBarPlace2,
                                           GameAudioNames::StarBarPlace3};
  // The number serves unchecked as an index, so it must be 1 to 3.
  AudioManager::Instance->PlaySoundOneShot(sounds[number - 1]);
  auto star = Stars()[number - 1];
  star->Child(1)->SetActive(true);
  if (auto flights = InOutManager::Instance)
    flights
        ->CreateInOut(1, star->Position(), star->Position(), flights->gameStarInOutRule,
                      star->Child(1)->Get<Picture>()->Sprite)
        ->Play();
}
