/*
 * Dresses the button of a level as done, next or locked from one style table that all buttons
 * share, and passes taps on as an event. SetActive has to come before SetButtonStyle and
 * OpenLevelButton, because it stores isNext, by which they choose the face.
 */
#include "map/LevelButton.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "map/PlayerIconMove.h"
#include "map/harvest/HarvestFields.h"

DESCRIBE(LevelButtonFace, buttonStyles, HardSprite, Scale, TextColor, Outline)
DESCRIBE(LevelButtonStyle, done, next, locked, star, emptyStar, textSizes)
DESCRIBE(LevelButton, LevelNumber, isHard, isPlayable, face, numberText, stars, Tap)

static const Table<LevelButtonStyle> style{"map/LevelButtonStyle.json"};

// --- its look
void LevelButton::SetActive(bool isNextLevel, bool isPassed) {
  isNext = isNextLevel;
  isPlayable = isNextLevel || isPassed;
}

void LevelButton::SetButtonStyle(bool isPassed, int starCount) {
  SetButtonColor(isPassed);
  numberText->Text = Format("{0}", LevelNumber);
  // Level 12 takes the second size. With three sizes, 1234 takes the third, and an empty list
  // leaves the label as it is.
  auto digits = std::min(numberText->Text.size(), style->textSizes.size());
  if (digits > 0) numberText->Size = style->textSizes[digits - 1];
  stars->SetActive(isPassed && !isNext);
  for (auto& star : stars->Children())
    star->Get<Picture>()->Sprite = star->Index() < starCount ? style->star : style->emptyStar;
  ComeToRest(scale, isNext);
}

void LevelButton::SetButtonColor(bool isPassed) {
  // isPassed is asked first, so the next level wears its face only if the caller passes true, as
  // Unlock does.
  Wear(!isPassed ? style->locked : isNext ? style->next : style->done);
}

const Sprite& LevelButton::FieldStyle(const LevelButtonFace& look) const {
  if (look.buttonStyles.empty()) return look.HardSprite;
  auto* field = HarvestFields::Of(LevelNumber);
  // Fields beyond the last style begin again: with three styles, field 4 wears style 1. A level
  // without a field wears style 0.
  return look.buttonStyles[std::size_t(field ? field->FieldIndex : 0) % look.buttonStyles.size()];
}

void LevelButton::Wear(const LevelButtonFace& look) {
  ComeToRest(look.Scale, false);
  face->Sprite = isHard ? look.HardSprite : FieldStyle(look);
  numberText->Color = look.TextColor;
  numberText->Outline = look.Outline;
}

Running LevelButton::OpenLevelButton() { return Run(Unlock()); }
Routine LevelButton::Unlock() {
  co_await Tween::Scale(object, {0.5f, 0.5f}, closingTime).Ease(Ease::InQuad);
  SetButtonColor(true);
  // Read after the change of face, since Wear hands the new face's Scale to ComeToRest.
  float grown = scale;
  object->SetLocalScale({0.5f, 0.5f});
  co_await Tween::Scale(object, {grown, grown}, 0.25f).Ease(Ease::OutBack);
  ComeToRest(scale, isNext);
}

void LevelButton::Tap() {
  if (!CanBeTapped()) return;
  if (isPlayable) {
    ButtonListenerManager::PlayButtonSound();
    PlayerIconMove::Instance->TeleportToLevelButton(LevelNumber);
  }
  // Raised for a locked level too; isPlayable goes along, and the listener decides.
  LevelSlots::OpenMenuPlay.Raise(LevelNumber, isPlayable, true);
}
