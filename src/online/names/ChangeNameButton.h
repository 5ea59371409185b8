// Opens the window that changes the player's name, or says why it can't be changed.
#pragma once
#include "app/buttons/ButtonListeners.h"
#include "app/popups/Waiting.h"
#include "engine/Task.h"
#include "engine/Text.h"

class ChangeNameButton : public ButtonListeners {
 public:
  Task<> OnButtonClicked();

 private:
  void OnDisabled() override { waiting.GiveUp(); }
  void Say(const TextKey& message) const;
  TextKey localizedNoNameYet, localizedAlreadyChanged, localizedConnectionError;
  Waiting waiting;
};
