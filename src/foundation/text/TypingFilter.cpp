#include "foundation/text/TypingFilter.h"

#include "foundation/text/AnimatedText.h"
#include "foundation/text/InputValidator.h"

DESCRIBE(TypingFilter, notAllowedCharMsgKey)

void TypingFilter::OnAwake() { Get<TextField>()->Changed.Add(this, &TypingFilter::OnTextChanged); }

void TypingFilter::OnTextChanged(std::string text) {
  constexpr int any = 255;  // lengths are judged when it is sent
  auto field = Get<TextField>();
  field->Text = InputValidator::ReplaceMultipleSpace(text);  // not by Set: it would be another change
  if (InputValidator::IsInputValidAllowEmptyOrWhiteSpace(text, 0, any)) return;
  AnimatedTextProvider::Instance->DisplayOver(Texts::Get(notAllowedCharMsgKey.ToText()), object->Position());
  field->Text = InputValidator::ReplaceDisallowedCharacters(text);
}
