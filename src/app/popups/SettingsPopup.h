// The settings over the map or a level. In a level it says which one, and offers to leave it.
#pragma once
#include "app/popups/PopupEnums.h"
#include "app/popups/SettingsRows.h"

class SettingsPopup : public PopupEnums, public SettingsRows {
 public:
  Ref<Object> levelLabel, Button_Settings_Quit_Variant;  // only seen in a level
  Ref<Label> levelText;
  bool zendeskSupport = false;  // support is a web page, not a report from within the game

  void SetNotification() { FlipNotifications(); }

 private:
  void OnEnabled() override;  // its TweenSequence opens it by itself
  void OnFocus(bool hasFocus) override;
};
