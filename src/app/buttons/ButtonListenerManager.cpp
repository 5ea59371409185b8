/*
 * Joins a button's click to the event that belongs to its Buttons value. AddListener raises
 * Binding at once and then puts the click handlers on the button, while handlers added to Pressed
 * run only when the click comes. The other methods play the click sound or open a popup through
 * the WindowManager.
 */
#include "app/buttons/ButtonListenerManager.h"

#include "app/audio/AudioManager.h"
#include "app/popups/ConfirmPopup.h"
#include "app/popups/NoInternetOptions.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneSlots.h"
#include "engine/View.h"
#include "foundation/text/Trimmed.h"

Event<void(Ref<Object> button)>& Pressed(Buttons value) {
  // A local static is made on first use, so sources that register from their own static
  // initialisers find it ready in whatever order they run. References into a std::map stay valid
  // when more values are added.
  static std::map<Buttons, Event<void(Ref<Object>)>> events;
  return events[value];
}
Event<void(Ref<Object> button)>& Binding(Buttons value) {
  static std::map<Buttons, Event<void(Ref<Object>)>> events;
  return events[value];
}

static bool IsDimming(Ref<Object> object) {
  auto windows = WindowManager::Instance;
  return windows && std::ranges::find(windows->backgrounds, object) != windows->backgrounds.end();
}

void ButtonListenerManager::AddListener(Buttons value, Ref<Object> object) {
  auto button = object->Get<Button>();
  Binding(value).Raise(object);
  // The button itself is the key of the handlers added here, which ButtonListeners::ResetListener
  // uses to take them off again.
  button->Clicked.Add(&*button, [value, object] { Pressed(value).Raise(object); });
  // The dimmed backgrounds get the click event, but no movement and no sound.
  if (IsDimming(object)) return;
  if (auto animator = object->Get<Animator>())
    button->Clicked.Add(&*button, [animator] { animator->Trigger("Release"); });
  button->Clicked.Add(&*button, &PlayButtonSound);
}

void ButtonListenerManager::PlayButtonSound() { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::ButtonClick); }

void ButtonListenerManager::ShowConfirmPopup(ConfirmationType type, std::string text, std::string contentText) {
  auto& windows = *WindowManager::Instance;
  if (windows.teamPopoverCurrent) windows.teamPopoverCurrent->Destroy();
  windows.OpenWindow(windows.confirmPopup, WindowOpenOrders::TopPriority);
  auto popup = windows.confirmPopup->Get<ConfirmPopup>();
  popup->UpdatePopup(type, text);
  if (!IsBlank(contentText)) popup->UpdateTextParam(contentText);
}

void ButtonListenerManager::OpenNoInternetPopup() {
  auto& windows = *WindowManager::Instance;
  windows.OpenWindowOption(windows.purchaseNoInternet, NoInternetOptions::Failed, WindowOpenOrders::NormalPriority);
}
static auto openNoInternet = SceneSlots::OpenNoInternet.Always([] {
  if (WindowManager::Instance) ButtonListenerManager::OpenNoInternetPopup();
});
