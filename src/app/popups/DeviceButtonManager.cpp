/*
 * Looks for a press of the back key at each update and decides what it means. OnUpdate first turns
 * away presses that were taken above, come too soon or are blocked by what is on the screen.
 * GoBack then chooses by the game state: closing the active window, moving to the map page, or
 * raising the event of a button, so that whoever listens to that button does the work.
 */
#include "app/popups/DeviceButtonManager.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Input.h"
#include "engine/Time.h"
#include "platform/remote/RemoteConfig.h"

DESCRIBE(DeviceButtonManager)

static void Press(Buttons value, Ref<Object> button = {}) { Pressed(value).Raise(button); }
// Asks anew each time, so it sees a state that an earlier step has just changed.
static bool IsIn(GameState state) { return LevelSlots::CurrentGameState.Ask() == state; }
static void Close(Ref<Object> window) { WindowManager::Instance->CloseWindow(window, 0, false, WindowEnd::BackKey); }

// --- when it does nothing

static bool IsUpdateForced() {
  auto& config = *RemoteConfig::Instance;
  // The switch counts only if its value came from the server. With a value from any other source
  // the update popup can be closed with the key.
  return config.SourceOf("ForceUpdate") == RemoteConfig::Source::Server && config.Switch("ForceUpdate");
}

// The popups listed first hold the key up whatever they show, the update popup does so only while
// the update is forced, and any other answers for itself through IsDeviceBackSafe.
static bool MustStay(const PopupEnums& popup) {
  switch (popup.popupEnum) {
    case Popups::Popup_LuckyWheel:
    case Popups::Popup_PurchaseCompleted:
    case Popups::Popup_GDPR:
    case Popups::Popup_LevelChestClaim:
    case Popups::Popup_LeaderboardDisplayName:
    case Popups::Popup_BattlePassPopup:
    case Popups::Popup_BattlePassPurchasePopup:
    case Popups::Popup_BattlePassPurchaseClaim:
    case Popups::Popup_BattlePassInfoPopup:
    case Popups::Popup_BattlePassEndedPopup:
    case Popups::Popup_PermanentGiftPopup:
    case Popups::Popup_EnterChampionLeague:
    case Popups::Popup_Champion_Leader_Finished:
      return true;
    case Popups::Popup_UpdateAvailable:
      return IsUpdateForced();
    default:
      return !popup.IsDeviceBackSafe();
  }
}

static bool IsBlocked() {
  // On the map these two block the key even when no window is open, so they are asked before the
  // windows.
  if (SceneManagement::IsCurrentSceneMap() &&
      (LevelSlots::IsHarvestAnimationPlaying.Ask() || LevelSlots::IsTutorialHandShown.Ask()))
    return true;
  auto& windows = *WindowManager::Instance;
  if (windows.teamPopoverCurrent) return true;  // it goes by itself
  auto window = windows.activeWindow;
  if (!window) return false;
  // The window is active for the manager but not on the screen yet. While it can still open, a
  // press would close something that the player hasn't seen.
  bool isStillToCome = !window->IsActiveInTree() && windows.CanOpenWindow(window);
  auto popup = window->Get<PopupEnums>();
  // A window without PopupEnums can't tell whether it may be closed, so it stays.
  return isStillToCome || !popup || MustStay(*popup);
}

// --- what it does

void DeviceButtonManager::OnUpdate() {
  // TakenAbove comes last, so its listeners are asked only when the key was really pressed.
  if (!Pointer::WasBackPressed() || !WindowManager::Instance || TakenAbove.Ask()) return;
  // After an answer at 10.0 seconds a press at 10.3 is dropped and one at 10.5 counts. Dropped and
  // blocked presses don't move lastAnswer, so they don't lengthen the wait. Its start value of -1
  // lets a press at 0 seconds through.
  if (Time::Real() < lastAnswer + DoublePress || IsBlocked()) return;
  lastAnswer = Time::Real();
  GoBack();
}

void DeviceButtonManager::GoBack() {
  // Between a level and what comes next. Whatever lies over it leads back to it.
  auto& windows = *WindowManager::Instance;
  // Comes before the state is looked at, so it holds in play as well as after a win or a loss.
  if (windows.IsOpen(windows.removeAdsPopup)) return Close(windows.activeWindow);
  auto state = LevelSlots::CurrentGameState.Ask();
  if (!state) return GoBackOutsidePlay();
  // Each step can change the state that the next one sees.
  if (state != GameState::Tutorial && state != GameState::Win && state != GameState::Lose) GoBackInPlay();
  // In Tutorial neither this step nor the ones around it apply, so the key does nothing there.
  if (IsIn(GameState::Lose) && SceneManagement::IsCurrentSceneLevel()) GoBackAfterLoss();
  if (IsIn(GameState::Win) && SceneManagement::IsCurrentSceneLevel()) GoBackAfterWin();
}

void DeviceButtonManager::GoBackOutsidePlay() {
  auto& windows = *WindowManager::Instance;
  // The order matters: a visible window goes first, and only without one does the scene decide. A
  // level asks to quit, the map's own tab offers to leave the game, another tab slides to the map,
  // and any other scene ignores the key.
  if (windows.activeWindow && windows.activeWindow->IsActiveInTree()) Close(windows.activeWindow);
  else if (SceneManagement::IsCurrentSceneLevel()) Press(Buttons::Button_Game_Settings_Quit_Level);
  else if (!SceneManagement::IsCurrentSceneMap()) return;
  else if (windows.IsMapTabActive()) windows.OpenWindow(windows.quitAppPopup, WindowOpenOrders::TopPriority);
  else LevelSlots::LerpToPage.Raise(MapPage);
}

void DeviceButtonManager::GoBackInPlay() {
  auto& windows = *WindowManager::Instance;
  if (!windows.GetNextWindow()) return GoBackOutsidePlay();
  // Read before the window closes, since closing may change the state. Play goes on only if the
  // game was paused and no further window follows.
  bool wasPaused = IsIn(GameState::Pause);
  Close(windows.activeWindow);
  if (wasPaused && !windows.GetNextWindow()) LevelSlots::SetGameState.Raise(GameState::Play);
}

// Some windows are known here by the name of their object and others by their place in
// GameWindows, so renaming one of those objects changes what the key does. The checks run from the
// special to the general: closing any window that lies over another comes near the end, and
// leaving the level is the last resort.
void DeviceButtonManager::GoBackAfterLoss() {
  auto& windows = *WindowManager::Instance;
  auto window = windows.activeWindow;
  // With no window there is nothing to answer, and the key must not leave the level by itself.
  if (!window) return;
  auto& name = window->Name;
  Log::Info(" OnDeviceBack activeWindow name {0}", name);
  if (name == "Popup_Normal_ChampionsLeague_PlayOn2_Variant" || name == "Popup_Normal_PlayOn2_Variant")
    Press(Buttons::Button_Out_Level);
  else if (name == "Bar_PlayOn") Press(Buttons::Button_Lose_Level);
  else if (name == "Screen_Inapp" || name == "Popup_Normal_BuyBooster_Variant") Close(window);
  else if (name == "Popup_Normal_PlayOnWithLottery_Variant") LevelSlots::ContinueToPlayOnPopup.Raise();
  else if (window == windows.menuPlay || window == windows.menuHardPlay || window == windows.ChampionLevelPlay)
    Press(Buttons::Button_Quit_Game, window->Child("Button_Close_TryAgain"));
  else if (window == windows.LifeShop || window == windows.LifeBank()) Close(window);
  else if (windows.windows.size() > 1) Close(window);  // it lies over the store, or over the offer to go on
  else Press(Buttons::Button_Game_Settings_Quit_Level);
}

// Only the rating popup is closed. On one of the three win popups the key counts as the win
// button, so the way on is the same as with a tap; over any other window it does nothing.
void DeviceButtonManager::GoBackAfterWin() {
  auto& windows = *WindowManager::Instance;
  auto window = windows.activeWindow;
  if (!window) return;
  const Ref<Object> wins[]{windows.levelWinPopup, windows.levelWinHardPopup, windows.levelWinChampionPopup};
  if (window == windows.rateUsPopup) Close(window);
  else if (std::ranges::count(wins, window) > 0) Press(Buttons::Button_Win);
}
