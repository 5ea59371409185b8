/*
 * Takes a first display name, checks it on the device and sends it through NewName. Enter starts
 * the request, and `waiting` keeps a second one from starting beside it. The window closes after
 * success, when the connection is lost, or when a name turns up from elsewhere; a refusal leaves
 * it open with the error message.
 */
#include "online/names/DisplayNamePopup.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/text/InputValidator.h"
#include "foundation/text/QelUtil.h"
#include "foundation/text/Trimmed.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/names/NewName.h"

DESCRIBE(DisplayNamePopup, button, input, localization, errorMsgKey, infoMsgKey, errorColor, infoColor, EditInput,
         InputText)

static auto enter = Pressed(Buttons::Button_EnterDisplayName).Always([](Ref<Object> button) {
  if (auto popup = button->GetInParents<DisplayNamePopup>()) popup->Enter();
});

void DisplayNamePopup::OnStart() {
  InternetConnectionListener::Instance->CanConnectChanged.Add(this, &DisplayNamePopup::OnCanConnectChanged);
  input->Changed.Add(this, &DisplayNamePopup::EditInput);
}
void DisplayNamePopup::OnShown() {
  auto& windows = *WindowManager::Instance;
  if (windows.IsAnySocialTabActive()) windows.background->SetActive(false);
  // A request abandoned by closing the window returns before it unlocks the button, so that is
  // made up for here.
  button->IsUsable = true;
  ShowInfoMessage();
}
void DisplayNamePopup::OnDisabled() {
  PopupEnums::OnDisabled();
  waiting.GiveUp();
}

void DisplayNamePopup::Close() { WindowManager::Instance->CloseWindow(object); }
void DisplayNamePopup::OnCanConnectChanged(bool canConnect) {
  if (!canConnect && object->IsActiveInTree()) Close();
}
// There may be a name that this device only now hears of.
void DisplayNamePopup::OnUpdate() {
  // While a request runs the window stays, even if the name is known already:
  // EnterDisplayNameAsync closes it after TellOthers.
  if (!waiting.IsOn() && !isAlreadyClosing && NakamaSessionProvider::HasDisplayName()) Close();
}

void DisplayNamePopup::UpdateMessage(const TextKey& key) {
  localization->Key = key;
  // The colour follows from the key: whatever isn't the error message gets the colour for
  // information.
  localization->Color = key == errorMsgKey ? errorColor : infoColor;
}
void DisplayNamePopup::EditInput(std::string text) { input->Set(InputValidator::ReplaceDisallowedCharacters(text)); }

void DisplayNamePopup::Enter() {
  std::string name(Trimmed(InputText()));
  input->End();
  if (waiting.IsOn()) return;
  if (QelUtil::IsDisplayNameValid(name)) EnterDisplayNameAsync(name).Forget();
  else ShowErrorMessage();
}

Task<> DisplayNamePopup::EnterDisplayNameAsync(std::string name) {
  int turn = waiting.Begin();
  button->IsUsable = false;
  bool isAccepted = co_await NewName::Send(name);
  // Only an accepted name is passed on, and the button stays locked until that is done too.
  if (isAccepted) co_await NewName::TellOthers();
  if (!waiting.End(turn)) co_return;
  button->IsUsable = true;
  if (isAccepted) Close();
  else ShowErrorMessage();
}
