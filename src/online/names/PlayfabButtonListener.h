// A button that signs the player in with one of his accounts elsewhere, and out again.
#pragma once
#include "app/buttons/ButtonListeners.h"
#include "engine/Text.h"

class PlayfabButtonListener : public ButtonListeners {
 public:
  void SetLoginText(bool isLoggedIn);

 private:
  void OnEnabled() override;
  void Show();

  Ref<Label> textField;
  TextKey loginText, logOutText;
  Ref<Object> SignedInLook;  // over the button: to leave is nothing that it calls for
  bool loggedIn = false;
};
