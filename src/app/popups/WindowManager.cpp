/*
 * Keeps a queue of windows and puts one of them in front of a dimmed game. A request is checked
 * against scene and page, waits in Open until flying coins and rewards have landed, and then joins
 * the queue, from which DisplayNextWindow shows what GetNextWindow picks. Closing takes the window
 * off the queue, lets it move out and displays the next. Alongside, openings holds an entry for
 * each window requested but not yet ended, even before it is queued; End removes entries and tells
 * those who wait.
 */
#include "app/popups/WindowManager.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/NoInternetOptions.h"
#include "app/popups/PopupEnums.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Input.h"
#include "engine/Tween.h"
#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(WindowManager, windows, _topPriorityBottom, activeWindow, LastClosedWindow, ScrollRectCanvasIndex, background,
         backgrounds, backgroundBehindBar, backGroundDefaultColor, isEnterPopupWillOpen, noInternetGroup, OpenWindow,
         CloseWindow, CloseAllWindows, GetNextWindow, IsOpen, CanOpenWindow, ChanceBackGroundsAlphaValue,
         IsSettingsTabActive, IsStoreTabActive, IsMapTabActive, IsTeamTabActive, IsLeaderboardTabActive,
         IsAnySocialTabActive, LifeBank, DisplayNextWindow)

static auto closeAll = SceneSlots::CloseAllWindows.Always([] {
  if (auto manager = WindowManager::Instance) manager->CloseAll(WindowEnd::SceneChange);
});

static void SetActive(Ref<Object> object, bool isActive) {
  if (object) object->SetActive(isActive);
}

void WindowManager::OnAwake() {
  PlayerPrefsManager::InitializePlayerPrefsManager();
  if (backgrounds.empty() || !backgrounds[0]) return;
  if (auto picture = backgrounds[0]->Get<Picture>()) backGroundDefaultColor = picture->Color;
}

// --- opening

// The level flag always holds in a level. Otherwise a restricted popup opens on the map, if it may, and nowhere else.
static bool IsAllowedHere(bool map, bool level) {
  if (level && SceneManagement::IsCurrentSceneLevel()) return true;
  bool isRestricted = map || level;
  // With neither flag both sides are false and the popup may open anywhere. With map alone it may
  // open only on the map. With level alone, outside a level, the left side is false and the right
  // true, so it is refused.
  return (map && SceneManagement::IsCurrentSceneMap()) == isRestricted;
}

// A task that has already ended, so whoever awaits it goes on at once. It never enters openings,
// and so Closed isn't raised for it.
static Opening NoOpening() {
  Opening none;
  none.Finish(WindowEnd::NeverShown);
  return none;
}

Opening WindowManager::OpenWindow(Ref<Object> window, WindowOpenOrders order, bool openBackground, bool map,
                                  bool level) {
  if (!window) {
    Log::Warning("Can't open window: there is none");
    return NoOpening();
  }
  // A window that is already requested shares its opening: both callers hold the same task and
  // hear of the same end.
  auto* known = Find(window);
  if (!known) {
    auto popup = window->Get<PopupEnums>();
    openings.push_back({window, popup ? popup->popupEnum : Popups::Blank, {}});
  }
  Opening opening = known ? known->opening : openings.back().opening;
  // A refusal ends only the entry made just now. If the window was known before, its earlier
  // request still stands and must not be ended by this one.
  if (!Request(window, order, openBackground, map, level, opening) && !known)
    End(WindowEnd::NeverShown, [&](auto& o) { return o.window == window; });
  return opening;
}

bool WindowManager::Request(Ref<Object> window, WindowOpenOrders order, bool openBackground, bool map, bool level,
                            Opening opening) {
  if (SceneManagement::IsCurrentSceneMap()) {
    bool canOpen = CanOpenWindow(window);
    Log::Info("canOpen {0}{1}", window->Name, canOpen);
    // A popup that this page doesn't admit is queued at once, before the map and level flags are
    // looked at. It shows when DisplayNextWindow runs on a page that admits it.
    if (!canOpen) {
      Enqueue(window, order);
      return true;
    }
    if (!IsAllowedHere(map, level)) return false;
  } else {
    Log::Info("Window requested: {0}", window->Name);
    if (!IsAllowedHere(map, level)) {
      Log::Info("Can't open window: {0}", window->Name);
      return false;
    }
  }
  Run(Open(window, order, openBackground, opening));
  return true;
}

Opening WindowManager::OpenWindowOnCondition(Ref<Object> window, bool condition, WindowOpenOrders order) {
  return condition ? OpenWindow(window, order) : NoOpening();
}

static bool AreRewardsFlying() { return InOutManager::Instance && !InOutManager::GetInOutFinished(); }

// Waits out whatever is in flight, then queues and displays. In a level it waits for neither coins
// nor rewards.
Routine WindowManager::Open(Ref<Object> window, WindowOpenOrders order, bool openBackground, Opening opening) {
  while (isEnterPopupWillOpen) co_await NextFrame();
  Log::Info("Trying to open window: in OpenWindowCor {0}", window ? window->Name : "none");
  if (!SceneManagement::IsCurrentSceneLevel()) {
    while (LevelSlots::AreHarvestCoinsFlying.Ask()) co_await EndOfFrame();
    while (AreRewardsFlying()) co_await EndOfFrame();
  }
  // During the waits the window may have been destroyed, or closed before it ever showed; its
  // request is then over and must not bring it back.
  if (!window || opening.IsDone()) co_return;
  if (SceneManagement::IsSceneChanging()) {
    // If the window is in the queue already, the opening belongs to that showing too and has to
    // live on.
    if (!IsOpen(window)) End(WindowEnd::NeverShown, [&](auto& o) { return o.window == window; });
    co_return;
  }
  Enqueue(window, order);
  DisplayNextWindow(openBackground);
}

bool WindowManager::CanOpenWindow(Ref<Object> window) const {
  auto popup = window->Get<PopupEnums>();
  // A window without PopupEnums fits every page.
  if (!popup) return true;
  switch (ScrollRectCanvasIndex) {
    case SettingsPage:
      return popup->OpenSettings;
    case StorePage:
      return popup->OpenStore;
    case MapPage:
      return popup->OpenMap;
    case TeamPage:
      return popup->OpenTeam;
    case LeaderboardPage:
      return popup->OpenLeaderBoard;
    default:
      return false;
  }
}

// --- the queue

void WindowManager::DropGoneWindows() {
  std::erase_if(windows, [](auto& window) { return !window; });
}

// From [A, B], top priority T1 gives [T1, A, B] and then T2 gives [T1, T2, A, B]: windows of top
// priority keep the order of their requests. Front puts F before them all.
void WindowManager::Enqueue(Ref<Object> window, WindowOpenOrders order) {
  DropGoneWindows();
  // A window in the queue keeps its place, whatever order is asked for now.
  if (IsOpen(window)) return;
  if (order == WindowOpenOrders::Front) {
    windows.insert(windows.begin(), window);
    // With no top group yet, the front window starts one, so that the next window of top priority
    // goes behind it and not before it.
    if (!_topPriorityBottom) _topPriorityBottom = window;
    return;
  }
  if (order != WindowOpenOrders::TopPriority) return windows.push_back(window);
  auto bottom = _topPriorityBottom ? std::ranges::find(windows, _topPriorityBottom) : windows.end();
  windows.insert(bottom == windows.end() ? windows.begin() : bottom + 1, window);
  _topPriorityBottom = window;
}

void WindowManager::Dequeue(Ref<Object> window) {
  DropGoneWindows();
  auto place = std::ranges::find(windows, window);
  if (place == windows.end()) return;
  // The top group now ends one place earlier. If T2 leaves [T1, T2, A], T1 becomes the bottom; if
  // the bottom was first in the queue, there is none. Gone windows were dropped above, so the
  // neighbour is a live one.
  if (window == _topPriorityBottom) _topPriorityBottom = place == windows.begin() ? Ref<Object>() : *(place - 1);
  windows.erase(place);
}

// What this page of the home screen keeps hidden holds up nothing that can show here.
Ref<Object> WindowManager::GetNextWindow() const {
  bool hasPages = SceneManagement::IsCurrentSceneMap();
  Ref<Object> hidden;
  for (auto& window : windows) {
    if (!window) continue;
    if (!hasPages || CanOpenWindow(window)) return window;
    if (!hidden) hidden = window;
  }
  // If nothing fits this page, the first hidden window is returned all the same: the queue isn't
  // empty, so LastWindowClosed must not be raised yet. Callers that show the result have to ask
  // CanOpenWindow again.
  return hidden;
}
bool WindowManager::IsOpen(Ref<Object> window) const {
  return window && std::ranges::find(windows, window) != windows.end();
}
bool WindowManager::TryGetMenuPlayInQueue(Ref<Object>& window) const {
  // The test of w comes first, since an empty reference could otherwise match a menu that isn't
  // set.
  auto startsLevel = [this](auto& w) { return w && (w == menuPlay || w == menuHardPlay || w == miniGameMenuPlay); };
  auto found = std::ranges::find_if(windows, startsLevel);
  window = found == windows.end() ? Ref<Object>() : *found;
  return bool(window);
}

static bool IsClosing(Ref<Object> window) {  // it hides by itself, when it has moved out
  auto popup = window->Get<PopupEnums>();
  return popup && popup->isAlreadyClosing;
}

// Safe to call again with nothing changed: the window in front then just stays. Note that
// openBackground = true leaves ShowBackgrounds out, and false calls it.
void WindowManager::DisplayNextWindow(bool openBackground) {
  auto next = GetNextWindow();
  if (activeWindow && activeWindow != next && !IsClosing(activeWindow)) activeWindow->SetActive(false);
  activeWindow = next;
  if (!next) return HideBackgrounds();
  if (!openBackground) ShowBackgrounds();
  FadeBackgrounds(1);  // also what was about to go with the window before
  // The window becomes activeWindow but isn't activated here, and the dimming goes, so that the
  // page stays usable.
  if (SceneManagement::IsCurrentSceneMap() && !CanOpenWindow(next)) HideBackgrounds();
  else Show(next);
}

// A window without a Group gets one, so that it can be made deaf as a whole.
static void SetDeaf(Ref<Object> window, bool isDeaf) {
  auto group = window->Get<Group>();
  if (!group) group = window->Add<Group>();
  group->IsDeaf = isDeaf;
}

void WindowManager::Show(Ref<Object> window) {
  auto popup = window->Get<PopupEnums>();
  if (popup && popup->isAlreadyClosing) {  // since its last opening: it comes in anew
    // Stopping the routine skips the rest of Close, which would have cleared both flags, so they
    // are cleared here. Switching the object off and on again lets OnEnabled open it afresh.
    popup->closing.Stop();
    window->SetActive(false);
    popup->isAlreadyClosing = popup->deactivateCloseButton = false;
  }
  // Close has made it deaf; a window shown again has to hear touches.
  SetDeaf(window, false);
  // Has to be asked before SetActive, after which the window no longer counts as newly shown.
  if (!window->IsActiveInTree()) Pointer::TapIsAnswered();
  window->SetActive(true);
  // Tell reads this: without it, any end is reported as NeverShown.
  if (auto* opened = Find(window)) opened->isSeen = true;
}

// --- the end of openings

WindowManager::Opened* WindowManager::Find(Ref<Object> window) {
  // The pointer is good only until openings next grows or shrinks.
  auto found = std::ranges::find(openings, window, &Opened::window);
  return found == openings.end() ? nullptr : &*found;
}

// All of them are over before the first is told: what hears of it may open windows again.
template <class F> void WindowManager::End(WindowEnd how, F isOver) {
  // A stable partition keeps both halves in order, so ends are told in the order of the requests.
  // The ended entries are copied out first, because a listener that opens a window changes
  // openings.
  auto over = std::ranges::stable_partition(openings, [&](auto& opened) { return !isOver(opened); });
  std::vector<Opened> ended(over.begin(), over.end());
  openings.erase(over.begin(), over.end());
  for (auto& opened : ended) Tell(opened, how);
}

// The order matters to listeners: first the task finishes, then the game's own reaction runs, then
// Closed is raised.
void WindowManager::Tell(const Opened& ended, WindowEnd how) {
  if (ended.isSeen) Pointer::TapIsAnswered();
  // This also makes IsByPlayer false below, so an unseen window doesn't set off what follows a
  // close by the player.
  if (!ended.isSeen) how = WindowEnd::NeverShown;
  ended.opening.Finish(how);
  if (IsByPlayer(how)) ButtonListenerManager::CheckCloseMenuExceptions(ended.window);
  Closed(ended.kind).Raise(ended.window, how);
  // The queue is asked last, since a listener to Closed may just have added a window.
  if (IsByPlayer(how) && !GetNextWindow()) LevelSlots::LastWindowClosed.Raise();
}

void WindowManager::OnDestroyed() {  // with the game, and with it who waits
  for (auto& opened : openings) opened.opening.Drop();
}

void WindowManager::OnUpdate() {
  auto isGone = [](auto& opened) { return !opened.window; };
  if (std::ranges::none_of(openings, isGone)) return;
  // Has to be noted before DropGoneWindows removes the evidence. A gone window further back
  // changes nothing in front, so nothing new is displayed for it.
  bool wasInFront = !windows.empty() && !windows.front();
  DropGoneWindows();
  if (wasInFront) DisplayNextWindow(false);
  End(WindowEnd::Destroyed, isGone);
}

// --- closing

bool WindowManager::CloseWindow(Ref<Object> window, float waitDuration, bool closeAnimation, WindowEnd how) {
  auto popup = window ? window->Get<PopupEnums>() : nullptr;
  bool isLocked = popup && (popup->deactivateCloseButton || popup->isAlreadyClosing);
  // The lock counts only while the window can be seen; one that is hidden may still be taken off
  // the queue.
  if (!window || (isLocked && window->IsActiveInTree())) return false;
  // Asked before anything is changed, so a popup that refuses keeps its place and its opening.
  if (popup && !popup->IsReadyToClose(how)) return false;
  // Goes before the popup's CloseWindow, because Close asks GetNextWindow whether another window
  // follows, and this one must not be the answer.
  Dequeue(window);
  if (popup) {
    bool isOfPurchase =
        popup->popupEnum == Popups::Popup_PurchaseCanceled || popup->popupEnum == Popups::Popup_ProcessingPurchase;
    // The two purchase popups leave LastClosedWindow as it was.
    if (!isOfPurchase) LastClosedWindow = window;
    popup->CloseWindow(window, waitDuration, closeAnimation);
  } else if (!GetNextWindow()) {
    window->SetActive(false);
    activeWindow = {};
    HideBackgrounds();
  }
  // The opening ends here, when the window begins to leave, and not when its way out is over.
  End(how, [&](auto& o) { return o.window == window; });
  return true;
}

void WindowManager::StartClosing(Ref<PopupEnums> popup, Ref<Object> window, float waitDuration) {
  if (popup->isAlreadyClosing || popup->deactivateCloseButton) return;
  // Kept so that Show can stop the way out if the window is wanted again.
  popup->closing = Run(Close(popup, window, waitDuration));
}

Routine WindowManager::Close(Ref<PopupEnums> popup, Ref<Object> window, float waitDuration) {
  // The two flags are released at different times. With waitDuration = 0.5 and no rewards flying,
  // the lock on closing is gone 0.5 s after the window is hidden at the latest, isAlreadyClosing
  // after 0.7 s, and the next window is displayed after 0.9 s, unless another call does so
  // earlier.
  popup->isAlreadyClosing = popup->deactivateCloseButton = true;
  SetDeaf(window, true);
  // The dimming stays if another window follows, so that it doesn't flicker between the two.
  if (!GetNextWindow()) FadeBackgrounds(0);
  // StartSequence's result serves as the time to wait; without a sequence the window is hidden at
  // once.
  if (popup->tweenSequence) co_await Seconds(popup->tweenSequence->StartSequence(1));

  SetActive(window, false);
  activeWindow = GetNextWindow();
  if (!activeWindow) HideBackgrounds();

  if (waitDuration > 0.0001f) co_await Seconds(waitDuration);
  // The popup may be destroyed during any of these waits, so it is tested again after each.
  if (popup) popup->deactivateCloseButton = false;
  co_await Seconds(0.2f);
  while (AreRewardsFlying()) co_await EndOfFrame();
  if (popup) popup->isAlreadyClosing = false;
  co_await Seconds(0.2f);
  DisplayNextWindow(false);
}

// Requests that still wait for rewards to land survive it, but no change of scene.
void WindowManager::CloseAll(WindowEnd how) {
  // The queue is empty before the first window is hidden, so whatever reacts to that finds nothing
  // left in it.
  auto closed = std::exchange(windows, {});
  for (auto& window : closed) SetActive(window, false);
  _topPriorityBottom = activeWindow = {};
  HideBackgrounds();
  End(how, [&](auto& o) { return how == WindowEnd::SceneChange || std::ranges::count(closed, o.window) > 0; });
}

// --- dimming

static void FadeTo(float alpha, Ref<Object> image) {
  // An inactive image is left alone, which is why DisplayNextWindow calls ShowBackgrounds before
  // it fades.
  if (!image || !image->IsActive()) return;
  // A fade still running towards the other value would work against the new one.
  Tween::StopAll(image);
  Tween::Fade(image, alpha, 0.2f);
  if (auto group = image->Get<Group>()) group->TakesTouches = alpha > 0;  // who plays on needn't wait for it
}
void WindowManager::FadeBackgrounds(float alpha) {
  FadeTo(alpha, background);
  FadeTo(alpha, backgroundBehindBar);
  for (auto& image : backgrounds) FadeTo(alpha, image);
}

static void ShowAfresh(Ref<Object> image) {
  // An image that already shows keeps its alpha; only one that has just come starts from 0 and
  // fades in.
  if (!image || image->IsActive()) return;
  image->SetActive(true);
  if (auto group = image->Get<Group>()) group->Alpha = 0;
}
void WindowManager::ShowBackgrounds() {
  // On a social tab the dimming behind the bar takes the place of the usual one.
  bool isBehindBar = IsAnySocialTabActive();
  SetActive(background, !isBehindBar);
  if (isBehindBar) ShowAfresh(backgroundBehindBar);
  else std::ranges::for_each(backgrounds, &ShowAfresh);
}

// Hides at once, without a fade.
void WindowManager::HideBackgrounds() {
  SetActive(background, false);
  SetActive(backgroundBehindBar, false);
  for (auto& image : backgrounds) SetActive(image, false);
}

// Changes the alpha in each picture's own colour, not that of the Group, which ShowAfresh sets.
void WindowManager::ChanceBackGroundsAlphaValue(float alpha) {
  for (auto& image : backgrounds)
    if (auto picture = image ? image->Get<Picture>() : nullptr) picture->Color.a = alpha;
}

// --- popups that depend on the place
Ref<Object> WindowManager::LifeBank() const {
  // Anywhere but on the map, the one for the game is given.
  return SceneManagement::IsCurrentSceneMap() ? lifeBankMap : lifeBankGame;
}
