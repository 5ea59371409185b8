// Asks for the name that others know the player by, once rankings and teams want to show him. It has no button that
// closes it: who doesn't want a name turns to another page.
#pragma once
#include "app/popups/PopupEnums.h"
#include "app/popups/Waiting.h"
#include "engine/Interface.h"
#include "engine/Task.h"
#include "engine/Text.h"

class DisplayNamePopup : public PopupEnums {
 public:
  std::string InputText() const { return input->Text; }
  void ShowErrorMessage() { UpdateMessage(errorMsgKey); }
  void ShowInfoMessage() { UpdateMessage(infoMsgKey); }
  void UpdateMessage(const TextKey& key);
  void EditInput(std::string text);  // leaves out what names can't have, while the player writes

  void Enter();  // takes what is written, if it is a name
  Task<> EnterDisplayNameAsync(std::string name);

 private:
  void OnStart() override;
  void OnShown() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void OnCanConnectChanged(bool canConnect);
  void Close();

  Ref<Button> button;
  Ref<TextField> input;
  Ref<Label> localization;  // the message below the field
  TextKey errorMsgKey, infoMsgKey;
  Color errorColor, infoColor;
  Waiting waiting;
};
