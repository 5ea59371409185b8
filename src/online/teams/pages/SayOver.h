// A short message at a button or a row of the team page, unless the player has turned to another page meanwhile.
#pragma once
#include "app/popups/WindowManager.h"
#include "foundation/text/AnimatedText.h"

inline void SayTextOver(Ref<Object> place, const std::string& text) {
  if (WindowManager::Instance->IsTeamTabActive()) AnimatedTextProvider::Instance->DisplayOver(text, place->Position());
}
inline void SayOver(Ref<Object> place, const TextKey& key) { SayTextOver(place, Texts::Get(key.ToText())); }
