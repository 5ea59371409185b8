// One opening of a window, from the request on. It ends exactly once, however the window is closed. To be hidden for a
// while, under another window or by a page of the home screen, is no end. Whoever opens a window can wait for it:
//
//   WindowEnd how = co_await windows.OpenWindow(windows.CrownPopup, WindowOpenOrders::NormalPriority);
//
// and its feature hears of it wherever it was opened:
//
//   static auto claim = Closed(Popups::Popup_Daily_Reward).Always([](Ref<Object> window, WindowEnd how) { ... });
#pragma once
#include "app/popups/Popups.h"
#include "engine/Component.h"
#include "engine/Task.h"

enum class WindowEnd {
  Code,       // CloseWindow; also the window's own buttons, other than the one that closes it
  Button,     // its close button
  TapBeside,  // on the dimmed game
  BackKey,
  AllClosed,    // CloseAllWindows
  SceneChange,  // which closes all windows too
  Destroyed,    // its object is gone
  NeverShown,   // whatever ended it, the player hasn't seen it: the request was dropped, or another window was in front
};
constexpr bool IsByPlayer(WindowEnd how) {
  return how == WindowEnd::Button || how == WindowEnd::TapBeside || how == WindowEnd::BackKey;
}

class Opening : public Task<WindowEnd> {
 public:
  Opening() {}
};
template <> struct TypeOf<Opening> : TypeOf<Task<WindowEnd>> {};

// Raised after each opening of a window of this kind, when the window begins to leave. What the game itself does then
// (it goes on, another window comes) has been done. The window is none if its object is gone.
Event<void(Ref<Object> window, WindowEnd how)>& Closed(Popups kind);
