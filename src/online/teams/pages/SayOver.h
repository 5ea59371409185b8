// A short message just above a button or a field, where neither the finger nor the tabs hide it.
#pragma once
#include "foundation/text/AnimatedText.h"

inline void SayTextOver(Ref<Object> place, const std::string& text) {
  constexpr float above = 4.2f;  // messages come 3 below the place that they are given
  AnimatedTextProvider::Instance->Display(text, place->Position() + Vector2{0, above});
}
inline void SayOver(Ref<Object> place, const TextKey& key) { SayTextOver(place, Texts::Get(key.ToText())); }
