/*
 * Leads the player through the change of his name as a small state machine: enter, repeat,
 * confirm, then success or failure. Each tap runs the step of the current state, and
 * SetCurrentState moves on and redraws the page. The name stays in _playerInput from the first
 * entry to the result, since the text field is emptied between the steps. Only the confirmed name
 * goes to NewName, and _loading guards that one request.
 */
#include "online/names/ChangeNamePopup.h"

#include "app/popups/WindowManager.h"
#include "engine/Input.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/text/AnimatedText.h"
#include "foundation/text/QelUtil.h"
#include "foundation/text/Trimmed.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/names/NewName.h"

DESCRIBE(UiGroupChangeName, ActiveMember)
DESCRIBE(UiMemberChangeName, option)
DESCRIBE(ChangeNamePopup, localizedEnterDifferentName, localizedInvalidName, localizedNamesDoNotMatch,
         localizedEnterNewName, localizedEnterAgain, localizedYes, localizedContinue, localizedChangeName,
         localizedAreYouSure, localizedSuccessful, localizedSuccessMessage, localizedFailure, localizedFailureMessage,
         inputLabel, titleText, buttonText, resultText, uiGroup, input, _playerInput, CurrentState)

void ChangeNamePopup::OnStart() {
  // Without a network no answer comes. What the server has done all the same shows when the next change is asked for.
  InternetConnectionListener::Instance->CanConnectChanged.Add(this, [this](bool canConnect) {
    if (canConnect || !_loading.IsOn()) return;
    // Giving up comes first: an answer that arrives late then fails at End(turn) in ConfirmName
    // and can't replace the failure shown here.
    _loading.GiveUp();
    SetCurrentState(State::Failure);
  });
}
void ChangeNamePopup::OnShown() {
  // Set directly, because SetCurrentState returns early if the state is EnterName already, and the
  // page would not be redrawn.
  _currentState = State::EnterName;
  UpdatePopup();
}
void ChangeNamePopup::OnDisabled() {
  PopupEnums::OnDisabled();
  _loading.GiveUp();
}

// --- what it shows
void ChangeNamePopup::SetCurrentState(State state) {
  if (state == _currentState) return;
  _currentState = state;
  Pointer::TapIsAnswered();  // the same button asks something else now
  UpdatePopup();
}

void ChangeNamePopup::UpdatePopup(State state) {
  // Every page starts with an empty, locked field; the cases below fill or unlock it as they need.
  input->Set("");
  input->IsUsable = false;
  buttonText->Key = localizedContinue;
  switch (state) {
    case State::EnterName:
    case State::RepeatName:
      // RepeatName must keep the first entry, as it is what the second one is compared with.
      if (state == State::EnterName) _playerInput.clear();
      uiGroup->EnableSingleMember(ChangeNameMode::EnterName);
      titleText->Key = localizedChangeName;
      inputLabel->Key = state == State::EnterName ? localizedEnterNewName : localizedEnterAgain;
      input->IsUsable = true;
      return;
    case State::ConfirmName:
      uiGroup->EnableSingleMember(ChangeNameMode::Confirm);
      titleText->Key = localizedAreYouSure;
      buttonText->Key = localizedYes;
      return input->Set(_playerInput);
    case State::Success:
    case State::Failure:
      uiGroup->EnableSingleMember(ChangeNameMode::Result);
      titleText->Key = state == State::Success ? localizedSuccessful : localizedFailure;
      resultText->Key = state == State::Success ? localizedSuccessMessage : localizedFailureMessage;
      return input->Set(_playerInput);
  }
  // Reached only with a value outside the enum, as every case returns.
  throw std::invalid_argument("state");
}

// --- the steps
void ChangeNamePopup::OnButtonClicked() {
  input->End();
  switch (_currentState) {
    case State::EnterName:
      return EnterName();
    case State::RepeatName:
      return RepeatName();
    case State::ConfirmName:
      return ConfirmName().Forget();
    case State::Success:
    case State::Failure:
      WindowManager::Instance->CloseWindow(object);
  }
}

// Empties the field as it reads it, so after a refusal the player writes from the start.
std::string ChangeNamePopup::TakeInput() {
  std::string name(Trimmed(input->Text));
  input->Set("");
  return name;
}
// Drops the name and says why, but leaves the state alone; the caller switches it if needed.
void ChangeNamePopup::Refuse(const TextKey& why) {
  _playerInput.clear();
  AnimatedTextProvider::Instance->DisplayLocalized(why, titleText->object->Position());
}

void ChangeNamePopup::EnterName() {
  _playerInput = TakeInput();
  // The current name is ruled out first, so it gets its own message even though it may be valid.
  if (_playerInput == NakamaSessionProvider::DisplayName()) Refuse(localizedEnterDifferentName);
  else if (QelUtil::IsDisplayNameValid(_playerInput)) SetCurrentState(State::RepeatName);
  else Refuse(localizedInvalidName);
}

void ChangeNamePopup::RepeatName() {
  if (TakeInput() == _playerInput) return SetCurrentState(State::ConfirmName);
  // A mismatch discards both entries: the player goes back to the first page and writes the name
  // twice again.
  Refuse(localizedNamesDoNotMatch);
  SetCurrentState(State::EnterName);
}

Task<> ChangeNamePopup::ConfirmName() {
  // A second tap on the confirming button must not send the name twice.
  if (_loading.IsOn()) co_return;
  int turn = _loading.Begin();
  bool isChanged = co_await NewName::Change(_playerInput);
  if (_loading.End(turn)) SetCurrentState(isChanged ? State::Success : State::Failure);
}
