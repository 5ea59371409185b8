/*
 * Moves and fades a label along two curves while enabled, then disables itself. The provider
 * places it, sets the words and restarts it through OnEnabled.
 */
#include "foundation/text/AnimatedText.h"

DESCRIBE(AnimatedText, text, duration, yOffsetOverTime, opacityOverTime)
DESCRIBE(AnimatedTextProvider, animatedText, offsetValue)

void AnimatedText::OnEnabled() {
  time = 0;
  Apply(0);
}
void AnimatedText::OnLateUpdate() {
  if (time >= duration) SetEnabled(false);
  // A time of 0.5 in a duration of 2 gives 0.25; a duration of 0 goes straight to the end instead
  // of dividing by zero.
  Apply(duration > 0 ? time / duration : 1);
  time += Time::Delta();
}
void AnimatedText::Apply(float part) {
  Get<Group>()->Alpha = opacityOverTime.At(part);
  object->SetLocalPosition({object->LocalPosition().x, yOffsetOverTime.At(part)});
}

void AnimatedTextProvider::Show(std::string text, Vector2 position) {
  // Switched off first, so that a message still on its way starts anew.
  animatedText->SetEnabled(false);
  object->SetPosition(position);
  animatedText->SetText(std::move(text));
  animatedText->SetEnabled(true);  // from the beginning
}
