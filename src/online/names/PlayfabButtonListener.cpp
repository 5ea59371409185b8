/*
 * Shows on a login button whether the player is signed in, and keeps that state to draw it again
 * when enabled.
 */
#include "online/names/PlayfabButtonListener.h"

DESCRIBE(PlayfabButtonListener, textField, loginText, logOutText, SignedInLook, loggedIn, SetLoginText)

void PlayfabButtonListener::SetLoginText(bool isLoggedIn) {
  loggedIn = isLoggedIn;
  Show();
}
void PlayfabButtonListener::OnEnabled() {
  ButtonListeners::OnEnabled();
  Show();
}
void PlayfabButtonListener::Show() {
  textField->Key = loggedIn ? logOutText : loginText;
  // This reference may be left unset.
  if (SignedInLook) SignedInLook->SetActive(loggedIn);
}
