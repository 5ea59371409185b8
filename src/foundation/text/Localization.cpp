/*
 * Each way to set the text ends in Show, which fills the label and marks it as updated, so
 * OnEnabled writes the plain text only if nothing was shown before.
 */
#include "foundation/text/Localization.h"

#include "foundation/text/SingularOrPlural.h"
#include "foundation/text/TextFit.h"

DESCRIBE(Localization, localizedTextKey, keepAutoSizeOn, formatKey, format, ByPassUpdateOnce)

void Localization::OnEnabled() {
  if (!isUpdated) Show(LocalizedText());
}

void Localization::UpdateText() {
  if (amount) ShowAmount(*amount);
  else Show(LocalizedText());
}

void Localization::ShowAmount(int newAmount) {
  // Kept so that a later UpdateText() without arguments can show the same number again.
  amount = newAmount;
  auto text = LocalizedText();
  Show(Format(SingularOrPlural(text).TryApply(newAmount, text), newAmount));
}

void Localization::Show(std::string text) {
  auto label = Get<Label>();
  if (!label) return;
  label->Text = formatKey ? Format(text, format) : std::move(text);
  isUpdated = true;
  if (!keepAutoSizeOn) ResizeText(*label);
}
