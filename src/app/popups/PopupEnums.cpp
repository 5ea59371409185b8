/*
 * Resets a popup each time it is enabled: the closing mark goes, sequence 0 brings it in, and
 * OnShown lets a derived popup add its own part. Closing is handed to the WindowManager, which
 * runs the way out.
 */
#include "app/popups/PopupEnums.h"

#include "app/popups/WindowManager.h"

DESCRIBE(PopupEnums, popupEnum, Close_Click_Popup, OpenSettings, OpenStore, OpenMap, OpenTeam, OpenLeaderBoard,
         deactivateCloseButton, isAlreadyClosing, tweenSequence)

void PopupEnums::OnEnabled() {
  if (!tweenSequence) tweenSequence = Get<TweenSequence>();
  isAlreadyClosing = false;
  if (tweenSequence) tweenSequence->StartSequence(0);
  OnShown();
}

void PopupEnums::OnDisabled() { deactivateCloseButton = false; }

void PopupEnums::CloseWindow(Ref<Object> window, float waitDuration, bool /*closeAnimation*/) {
  WindowManager::Instance->StartClosing(this, window, waitDuration);
}
