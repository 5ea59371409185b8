// What the buttons do. Each feature says it for its own, in a source of its own:
//
//   static auto replay = Pressed(Buttons::Button_Replay).Always([](Ref<Object> button) { ... });
//
// On a click that comes first, then the button's "Release" movement, then the click sound. Whatever a button does can
// also be done without one: Pressed(Buttons::Button_Lose_Level).Raise({}).
#pragma once
#include "app/buttons/Buttons.h"
#include "engine/Event.h"
#include "engine/Object.h"

enum class ConfirmationType;

Event<void(Ref<Object> button)>& Pressed(Buttons value);

// Raised once, when a button gets this value: for the few that depend on what is beside them at that moment. The
// handler adds to the button's Clicked by itself.
Event<void(Ref<Object> button)>& Binding(Buttons value);

class ButtonListenerManager {
 public:
  static void AddListener(Buttons value, Ref<Object> button);  // for ButtonListeners
  static void PlayButtonSound();

  // Asks before something is done to a member of a team. Without a second text the content has none filled in.
  static void ShowConfirmPopup(ConfirmationType type, std::string text, std::string contentText = {});
  static void OpenNoInternetPopup();

  // --- closing
  static void CloseMenu(Ref<Object> button);     // the popup that the button is in, with all that follows from it
  static void Close_Popups(Ref<Object> button);  // the one on the screen, if a tap beside it may close it
  static void CheckCloseMenuExceptions(Ref<Object> inPopup);  // what follows when a player closes it, in whatever way
  static void OpenWinPopup();                                 // after a won level

  // --- settings and consent
  static void SoundOnOff(Ref<Object> button);
  static void MusicOnOff(Ref<Object> button);
  static void VibrationOnOff(Ref<Object> button);
  static void ConfirmGDPR();
};
