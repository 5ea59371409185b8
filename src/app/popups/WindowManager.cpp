#include "app/popups/WindowManager.h"

#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/NoInternetOptions.h"
#include "app/popups/PopupEnums.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Tween.h"
#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(WindowManager, windows, _topPriorityBottom, activeWindow, LastClosedWindow, ScrollRectCanvasIndex, background,
         backgrounds, backgroundBehindBar, backGroundDefaultColor, isEnterPopupWillOpen, noInternetGroup, OpenWindow,
         CloseWindow, CloseAllWindows, GetNextWindow, IsOpen, CanOpenWindow, ChanceBackGroundsAlphaValue,
         IsSettingsTabActive, IsStoreTabActive, IsMapTabActive, IsTeamTabActive, IsLeaderboardTabActive,
         IsAnySocialTabActive, LifeBank, DisplayNextWindow)

static auto closeAll = SceneSlots::CloseAllWindows.Always([] {
  if (auto manager = WindowManager::Instance) manager->CloseAllWindows();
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
  return (map && SceneManagement::IsCurrentSceneMap()) == isRestricted;
}

void WindowManager::OpenWindow(Ref<Object> window, WindowOpenOrders order, bool openBackground, bool map, bool level) {
  if (!window) return Log::Warning("Can't open window: there is none");
  if (SceneManagement::IsCurrentSceneMap()) {
    bool canOpen = CanOpenWindow(window);
    Log::Info("canOpen {0}{1}", window->Name, canOpen);
    if (!canOpen) return Enqueue(window, order);
    if (!IsAllowedHere(map, level)) return;
  } else {
    Log::Info("Window requested: {0}", window->Name);
    if (!IsAllowedHere(map, level)) return Log::Info("Can't open window: {0}", window->Name);
  }
  Run(Open(window, order, openBackground));
}

void WindowManager::OpenWindowOnCondition(Ref<Object> window, bool condition, WindowOpenOrders order) {
  if (condition) OpenWindow(window, order);
}
void WindowManager::OpenOneOf(bool condition, Ref<Object> ifTrue, Ref<Object> ifFalse, WindowOpenOrders order) {
  OpenWindow(condition ? ifTrue : ifFalse, order);
}

static bool AreRewardsFlying() { return InOutManager::Instance && !InOutManager::GetInOutFinished(); }

Routine WindowManager::Open(Ref<Object> window, WindowOpenOrders order, bool openBackground) {
  while (isEnterPopupWillOpen) co_await NextFrame();
  Log::Info("Trying to open window: in OpenWindowCor {0}", window ? window->Name : "none");
  if (!SceneManagement::IsCurrentSceneLevel()) {
    while (LevelSlots::AreHarvestCoinsFlying.Raise()) co_await EndOfFrame();
    while (AreRewardsFlying()) co_await EndOfFrame();
  }
  if (!window || (SceneManagement::IsSceneChanging() && !dailyRewardScreen)) co_return;
  Enqueue(window, order);
  DisplayNextWindow(openBackground);
}

bool WindowManager::CanOpenWindow(Ref<Object> window) const {
  auto popup = window->Get<PopupEnums>();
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

void WindowManager::Enqueue(Ref<Object> window, WindowOpenOrders order) {
  DropGoneWindows();
  if (IsOpen(window)) return;
  if (order != WindowOpenOrders::TopPriority) return windows.push_back(window);
  auto bottom = _topPriorityBottom ? std::ranges::find(windows, _topPriorityBottom) : windows.end();
  windows.insert(bottom == windows.end() ? windows.begin() : bottom + 1, window);
  _topPriorityBottom = window;
}

void WindowManager::Dequeue(Ref<Object> window) {
  DropGoneWindows();
  auto place = std::ranges::find(windows, window);
  if (place == windows.end()) return;
  if (window == _topPriorityBottom) _topPriorityBottom = place == windows.begin() ? Ref<Object>() : *(place - 1);
  windows.erase(place);
}

Ref<Object> WindowManager::GetNextWindow() const {
  auto first = std::ranges::find_if(windows, [](auto& window) { return bool(window); });
  return first == windows.end() ? Ref<Object>() : *first;
}
bool WindowManager::IsOpen(Ref<Object> window) const {
  return window && std::ranges::find(windows, window) != windows.end();
}
bool WindowManager::TryGetMenuPlayInQueue(Ref<Object>& window) const {
  auto startsLevel = [this](auto& w) { return w && (w == menuPlay || w == menuHardPlay || w == miniGameMenuPlay); };
  auto found = std::ranges::find_if(windows, startsLevel);
  window = found == windows.end() ? Ref<Object>() : *found;
  return bool(window);
}

static bool IsClosing(Ref<Object> window) {  // it hides by itself, when it has moved out
  auto popup = window->Get<PopupEnums>();
  return popup && popup->isAlreadyClosing;
}

void WindowManager::DisplayNextWindow(bool openBackground) {
  auto next = GetNextWindow();
  if (activeWindow && activeWindow != next && !IsClosing(activeWindow)) activeWindow->SetActive(false);
  activeWindow = next;
  if (!next) return HideBackgrounds();
  if (!openBackground) ShowBackgrounds();
  FadeBackgrounds(1);  // also what was about to go with the window before
  if (SceneManagement::IsCurrentSceneMap() && !CanOpenWindow(next)) HideBackgrounds();
  else next->SetActive(true);
}

// --- closing

bool WindowManager::CloseWindow(Ref<Object> window, float waitDuration, bool closeAnimation) {
  auto popup = window ? window->Get<PopupEnums>() : nullptr;
  bool isLocked = popup && (popup->deactivateCloseButton || popup->isAlreadyClosing);
  if (!window || (isLocked && window->IsActiveInTree())) return false;
  Dequeue(window);
  if (popup) {
    bool isOfPurchase =
        popup->popupEnum == Popups::Popup_PurchaseCanceled || popup->popupEnum == Popups::Popup_ProcessingPurchase;
    if (!isOfPurchase) LastClosedWindow = window;
    popup->CloseWindow(window, waitDuration, closeAnimation);
  } else if (!GetNextWindow()) {
    window->SetActive(false);
    activeWindow = {};
    HideBackgrounds();
  }
  return true;
}

Running WindowManager::StartClosing(Ref<PopupEnums> popup, Ref<Object> window, float waitDuration) {
  return Run(Close(popup, window, waitDuration));
}

Routine WindowManager::Close(Ref<PopupEnums> popup, Ref<Object> window, float waitDuration) {
  if (popup->isAlreadyClosing || popup->deactivateCloseButton) co_return;
  popup->isAlreadyClosing = popup->deactivateCloseButton = true;
  if (!GetNextWindow()) FadeBackgrounds(0);
  if (popup->tweenSequence) co_await Seconds(popup->tweenSequence->StartSequence(1));

  SetActive(window, false);
  activeWindow = GetNextWindow();
  if (!activeWindow) HideBackgrounds();

  if (waitDuration > 0.0001f) co_await Seconds(waitDuration);
  if (popup) popup->deactivateCloseButton = false;
  co_await Seconds(0.2f);
  while (AreRewardsFlying()) co_await EndOfFrame();
  if (popup) popup->isAlreadyClosing = false;
  co_await Seconds(0.2f);
  DisplayNextWindow(false);
}

void WindowManager::CloseAllWindows() {
  for (auto& window : std::exchange(windows, {})) SetActive(window, false);
  _topPriorityBottom = activeWindow = {};
  HideBackgrounds();
}

// --- dimming

static void FadeTo(float alpha, Ref<Object> image) {
  if (!image || !image->IsActive()) return;
  Tween::StopAll(image);
  Tween::Fade(image, alpha, 0.2f);
}
void WindowManager::FadeBackgrounds(float alpha) {
  FadeTo(alpha, backgroundBehindBar);
  for (auto& image : backgrounds) FadeTo(alpha, image);
}

static void ShowAfresh(Ref<Object> image) {
  if (!image || image->IsActive()) return;
  image->SetActive(true);
  if (auto group = image->Get<Group>()) group->Alpha = 0;
}
void WindowManager::ShowBackgrounds() {
  bool isBehindBar = IsAnySocialTabActive();
  SetActive(background, !isBehindBar);
  if (isBehindBar) ShowAfresh(backgroundBehindBar);
  else std::ranges::for_each(backgrounds, &ShowAfresh);
}

void WindowManager::HideBackgrounds() {
  SetActive(background, false);
  SetActive(backgroundBehindBar, false);
  for (auto& image : backgrounds) SetActive(image, false);
}

void WindowManager::ChanceBackGroundsAlphaValue(float alpha) {
  for (auto& image : backgrounds)
    if (auto picture = image ? image->Get<Picture>() : nullptr) picture->Color.a = alpha;
}

// --- popups that depend on the place

Ref<Object> WindowManager::BattlePassPurchasePopup() const {
  return SceneManagement::IsCurrentSceneLevel() ? BattlePassPurchaseGamePopup : battlePassPurchasePopup;
}
Ref<Object> WindowManager::LifeBank() const {
  return SceneManagement::IsCurrentSceneMap() ? lifeBankMap : lifeBankGame;
}
