// Opens and closes popups. Those that are asked for wait in a queue, and one at a time shows over the dimmed game.
//
//   auto& windows = *WindowManager::Instance;
//   windows.OpenWindow(windows.mapSettings, WindowOpenOrders::NormalPriority);
//   windows.CloseWindow(windows.mapSettings);
#pragma once
#include "app/popups/GameWindows.h"
#include "app/popups/HomePage.h"
#include "app/popups/Opening.h"
#include "app/popups/UiGroup.h"
#include "engine/Drawing.h"

class PopupEnums;
class UiGroupNoInternet;

enum class WindowOpenOrders {
  TopPriority,     // before all others, but after earlier ones of this kind
  NormalPriority,  // at the end
  StartPriority,   // likewise
  Front,           // before all others: those come back after it
};

class WindowManager : public SceneSingleton<WindowManager, GameWindows> {
 public:
  // --- opening. On the map, and wherever else no level is played, a popup waits until all rewards have landed.
  // `map` and `level` restrict the scenes in which the request counts; without either it counts in all.
  // `openBackground`: the dimming stays as it is. A popup that is asked for twice opens once.
  Opening OpenWindow(Ref<Object> window, WindowOpenOrders order, bool openBackground = false, bool map = false,
                     bool level = false);
  Opening OpenWindowOnCondition(Ref<Object> window, bool condition, WindowOpenOrders order);
  template <class T> Opening OpenWindowOption(Ref<Object> window, T option, WindowOpenOrders order) {
    if (window) window->template GetInChildren<UiGroup<T>>()->EnableSingleMember(option);
    return OpenWindow(window, order);
  }
  bool CanOpenWindow(Ref<Object> window) const;  // on this page of the home screen

  // --- closing. The next popup comes when this one has gone and all rewards have landed.
  // False if it is closing already or can't be closed now: then nothing happens.
  bool CloseWindow(Ref<Object> window, float waitDuration = 0, bool closeAnimation = false,
                   WindowEnd how = WindowEnd::Code);
  void CloseAllWindows() { CloseAll(WindowEnd::AllClosed); }  // at once
  void CloseAll(WindowEnd how);

  // --- the queue; its first popup that may show on this page is the one that does or is about to
  std::vector<Ref<Object>> windows;
  Ref<Object> GetNextWindow() const;  // that one, or else the first
  bool IsOpen(Ref<Object> window) const;
  bool TryGetMenuPlayInQueue(Ref<Object>& window) const;  // a window that starts a level
  void DisplayNextWindow(bool openBackground);
  Ref<Object> activeWindow;           // on the screen; also one that this page of the home screen keeps hidden
  Ref<Object> LastClosedWindow;       // leaves out what purchases show while they run
  bool isEnterPopupWillOpen = false;  // holds all requests: the champions league is about to open its own

  // --- the page of the home screen, a HomePage
  int ScrollRectCanvasIndex = MapPage;
  bool IsSettingsTabActive() const { return ScrollRectCanvasIndex == SettingsPage; }
  bool IsStoreTabActive() const { return ScrollRectCanvasIndex == StorePage; }
  bool IsMapTabActive() const { return ScrollRectCanvasIndex == MapPage; }
  bool IsTeamTabActive() const { return ScrollRectCanvasIndex == TeamPage; }
  bool IsLeaderboardTabActive() const { return ScrollRectCanvasIndex == LeaderboardPage; }
  bool IsAnySocialTabActive() const { return IsTeamTabActive() || IsLeaderboardTabActive(); }

  // --- what dims the game
  Ref<Object> background;
  std::vector<Ref<Object>> backgrounds;
  Ref<Object> backgroundBehindBar;  // in place of both on the team and leaderboard pages
  Color backGroundDefaultColor;     // of the first of `backgrounds`
  void ChanceBackGroundsAlphaValue(float alpha);
  void HideBackgrounds();

  // --- popups that depend on the place
  Ref<Object> LifeBank() const;
  Ref<UiGroupNoInternet> noInternetGroup;

  void StartClosing(Ref<PopupEnums> popup, Ref<Object> window, float waitDuration);  // for PopupEnums

 private:
  void OnAwake() override;
  void OnUpdate() override;
  void OnDestroyed() override;
  bool Request(Ref<Object> window, WindowOpenOrders order, bool openBackground, bool map, bool level, Opening opening);
  Routine Open(Ref<Object> window, WindowOpenOrders order, bool openBackground, Opening opening);
  void Show(Ref<Object> window);
  Routine Close(Ref<PopupEnums> popup, Ref<Object> window, float waitDuration);
  void Enqueue(Ref<Object> window, WindowOpenOrders order);
  void Dequeue(Ref<Object> window);
  void DropGoneWindows();
  void ShowBackgrounds();
  void FadeBackgrounds(float alpha);

  Ref<Object> _topPriorityBottom;  // the last in the queue that came with top priority

  struct Opened {
    Ref<Object> window;
    Popups kind;
    Opening opening;
    bool isSeen = false;
  };
  std::vector<Opened> openings;  // all that haven't ended: also of windows that aren't in the queue yet
  Opened* Find(Ref<Object> window);
  template <class F> void End(WindowEnd how, F isOver);
  void Tell(const Opened& ended, WindowEnd how);
};
