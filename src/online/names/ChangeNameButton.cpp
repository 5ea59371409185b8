/*
 * Handles a tap on the name button, which is the same button type in the settings and inside the
 * window. In the window the tap goes on to the popup; elsewhere it asks NewName whether a change
 * is still allowed, then opens the window or shows a message at the button.
 */
#include "online/names/ChangeNameButton.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "foundation/text/AnimatedText.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/names/ChangeNamePopup.h"
#include "online/names/NewName.h"

DESCRIBE(ChangeNameButton, localizedNoNameYet, localizedAlreadyChanged, localizedConnectionError)

// The button of the settings, and that of the window itself.
static auto changeName = Pressed(Buttons::Button_ChangeName).Always([](Ref<Object> button) {
  if (auto popup = button->GetInParents<ChangeNamePopup>()) popup->OnButtonClicked();
  else if (auto opener = button->Get<ChangeNameButton>()) opener->OnButtonClicked().Forget();
});

void ChangeNameButton::Say(const TextKey& message) const {
  AnimatedTextProvider::Instance->DisplayLocalized(message, object->Position());
}

Task<> ChangeNameButton::OnButtonClicked() {
  auto& windows = *WindowManager::Instance;
  // One question at a time: further taps are dropped until the answer is there.
  if (windows.IsOpen(windows.changeNamePopup) || waiting.IsOn()) co_return;
  if (!NakamaSessionProvider::HasDisplayName()) co_return Say(localizedNoNameYet);
  int turn = waiting.Begin();
  try {
    bool canBeChanged = co_await NewName::CanBeChanged();
    // If the button was disabled meanwhile, the wait was given up and no window may open.
    if (!waiting.End(turn)) co_return;
    if (canBeChanged) windows.OpenWindow(windows.changeNamePopup, WindowOpenOrders::Front);
    else Say(localizedAlreadyChanged);
  } catch (const std::exception& error) {
    Log::Warning("Caught while trying to change name: {0}", error.what());
    if (waiting.End(turn)) Say(localizedConnectionError);
  }
}
