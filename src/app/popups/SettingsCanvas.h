// The settings as a page of the home screen.
#pragma once
#include "app/popups/SettingsRows.h"

class SettingsCanvas : public Component, public SettingsRows {
 public:
  bool zendeskSupport = false;  // support is a web page, not a report from within the game

  void SettingCanvas();  // shows the state of everything; whenever the page comes
  void SetNotification() { FlipNotifications(); }

 private:
  void OnFocus(bool hasFocus) override;
};
