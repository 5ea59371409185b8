// Changes the player's name: it is written twice, then confirmed. A player may do so once; ChangeNameButton knows
// whether he still can.
#pragma once
#include "app/popups/PopupEnums.h"
#include "app/popups/UiGroup.h"
#include "app/popups/Waiting.h"
#include "engine/Interface.h"
#include "engine/Task.h"
#include "engine/Text.h"

enum class ChangeNameMode { EnterName, Confirm, Result };  // the pages
class UiGroupChangeName : public UiGroup<ChangeNameMode> {};
class UiMemberChangeName : public UiMember<ChangeNameMode> {};

class ChangeNamePopup : public PopupEnums {
 public:
  enum class State { EnterName, RepeatName, ConfirmName, Success, Failure };
  State CurrentState() const { return _currentState; }
  void SetCurrentState(State state);
  void UpdatePopup() { UpdatePopup(_currentState); }
  void UpdatePopup(State state);

  void OnButtonClicked();  // the next step
  void EnterName();
  void RepeatName();
  Task<> ConfirmName();

 private:
  void OnStart() override;
  void OnShown() override;
  void OnDisabled() override;
  bool IsReadyToClose(WindowEnd) override { return !_loading.IsOn(); }
  std::string TakeInput();
  void Refuse(const TextKey& why);

  TextKey localizedEnterDifferentName, localizedInvalidName, localizedNamesDoNotMatch;
  TextKey localizedEnterNewName, localizedEnterAgain, localizedYes, localizedContinue;
  TextKey localizedChangeName, localizedAreYouSure;
  TextKey localizedSuccessful, localizedSuccessMessage, localizedFailure, localizedFailureMessage;
  Ref<Label> inputLabel, titleText, buttonText, resultText;
  Ref<UiGroupChangeName> uiGroup;
  Ref<TextField> input;

  Waiting _loading;
  std::string _playerInput;  // the name that is being entered
  State _currentState = State::EnterName;
};
