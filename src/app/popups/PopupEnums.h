// On every popup: which one it is, where it may appear, and how it opens and closes. Popups that do more derive from
// it. They are opened and closed through the WindowManager.
#pragma once
#include "app/popups/Opening.h"
#include "engine/Component.h"
#include "foundation/common/TweenSequence.h"

class PopupEnums : public Component {
 public:
  Popups popupEnum = Popups::Blank;
  bool Close_Click_Popup = false;  // a tap beside it closes it

  // The pages of the home screen on which it may appear.
  bool OpenSettings = false, OpenStore = false, OpenMap = false, OpenTeam = false, OpenLeaderBoard = false;

  bool deactivateCloseButton = false;  // it can't be closed now; until it is hidden
  bool isAlreadyClosing = false;       // until the next popup may come
  Running closing;                     // its way out, for the WindowManager
  Ref<TweenSequence> tweenSequence;    // 0 opens and 1 closes it; by default the one on its object

  // For the WindowManager, once it has taken the popup off its queue.
  virtual void CloseWindow(Ref<Object> window, float waitDuration, bool closeAnimation);
  bool GetPopupCompletelyClosed() const { return !isAlreadyClosing; }
  virtual bool IsDeviceBackSafe() const { return true; }  // whether the back key may close it now
  // Asked before it is closed. One that still has something to do stays, and closes itself when that is done.
  virtual bool IsReadyToClose(WindowEnd /*how*/) { return true; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void OnShown() {}  // each time, for those that derive
};
