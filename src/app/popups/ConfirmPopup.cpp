/*
 * Fills one popup for many questions. The confirmation type gives the keys of the texts and the
 * name of what the confirm button does; UpdateTexts and UpdateTextParam change words only, so the
 * action set by UpdatePopup stays.
 */
#include "app/popups/ConfirmPopup.h"

#include "app/buttons/ButtonListeners.h"

DESCRIBE(ConfirmPopup, title, content, paramText, confirmButton, denyButton, UpdatePopup, UpdateTextParam,
         ToggleButtons)

void ConfirmPopup::UpdatePopup(ConfirmationType type, std::string text) {
  auto keys = ConfirmationLocalizationData::GetKeys(type);
  UpdateTexts(keys.titleKey, keys.contentKey, text);

  auto confirm = confirmButton->Get<ButtonListeners>();
  // A name that isn't among Buttons gives Blank. The value has to be in place before the listener
  // is reset.
  confirm->buttonEnum = ValueOf<Buttons>(keys.confirmButtonType).value_or(Buttons::Blank);
  confirm->ResetListener();
}

void ConfirmPopup::UpdateTexts(TextKey titleKey, TextKey contentKey, std::string text) {
  title->localizedTextKey = titleKey;
  title->UpdateText();
  content->localizedTextKey = contentKey;
  content->UpdateText(text);
  paramText->Text = text;
}

// The title and paramText keep what they show.
void ConfirmPopup::UpdateTextParam(std::string text) { content->UpdateText(text); }

void ConfirmPopup::ToggleButtons(bool areUsable) { confirmButton->IsUsable = denyButton->IsUsable = areUsable; }
