// The close button of popups, a tap beside them, and what follows when a player closes one: play goes on, another popup
// comes. Code that closes one says itself what comes then.
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"

using Manager = ButtonListenerManager;
static auto closeMenu = Pressed(Buttons::Button_Close).Always(&Manager::CloseMenu);
static auto closeBeside = Pressed(Buttons::Button_Close_Popup).Always(&Manager::Close_Popups);

void Manager::CloseMenu(Ref<Object> button) {
  // Code may raise the close button's event without a button; there is no popup to look for then.
  if (!button) return;
  auto popup = button->GetInParents<PopupEnums>();
  if (popup) WindowManager::Instance->CloseWindow(popup->object, 0, false, WindowEnd::Button);
  else CheckCloseMenuExceptions(button);  // which says so
}

void Manager::Close_Popups(Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  // The object that was tapped does not matter: the active window is the one to close, and it must
  // carry PopupEnums that allow it.
  auto window = windows.activeWindow;
  auto popup = window ? window->Get<PopupEnums>() : nullptr;
  bool canBeClosed = popup && popup->Close_Click_Popup && window->IsActiveInTree();
  // When CloseWindow returns false nothing else happens, so a paused level stays paused.
  if (!canBeClosed || !windows.CloseWindow(window, 0, false, WindowEnd::TapBeside)) return;
  // Resumes from Pause alone: a level that is won, lost or in its tutorial keeps its state.
  if (SceneManagement::IsCurrentSceneLevel() && popup->popupEnum != Popups::Popup_Bar_PrePlay &&
      LevelSlots::CurrentGameState.Ask() == GameState::Pause)
    LevelSlots::SetGameState.Raise(GameState::Resume);
}

void Manager::OpenWinPopup() {
  auto& windows = *WindowManager::Instance;
  // No second win popup is laid over the hard one; it only gets its stars.
  if (windows.IsOpen(windows.levelWinHardPopup)) return LevelSlots::ShowWinStars.Raise();  // it waits already
  auto popup = SceneManagement::IsInChampionLevel() ? windows.levelWinChampionPopup : windows.levelWinPopup;
  windows.OpenWindow(popup, WindowOpenOrders::TopPriority, false, false, true);
  LevelSlots::ShowWinStars.Raise();
}

// --- what follows

static void ResumeUnless(std::initializer_list<GameState> ended) {
  // Outside a level there is no state and nothing is raised. The list names the states that must
  // stay: with Lose and Win in it a lost level remains lost, while an empty list resumes from
  // whatever state there is, even Lose.
  auto state = LevelSlots::CurrentGameState.Ask();
  if (state && std::ranges::find(ended, *state) == ended.end()) LevelSlots::SetGameState.Raise(GameState::Resume);
}

static void ReopenMenuPlay(bool map) {
  // Off the map this does nothing, so callers need not ask where they are.
  if (!SceneManagement::IsCurrentSceneMap()) return;
  auto menuPlay = LevelSlots::GetCorrectMenuPlay.Ask(StaticPlayerPref::CurrentLevel());
  WindowManager::Instance->OpenWindow(menuPlay, WindowOpenOrders::NormalPriority, false, map);
}

static void LeaveStore() {
  // Entries of the backgrounds can be null, hence the test on each one.
  if (SceneManagement::IsCurrentSceneLevel())
    for (auto& image : WindowManager::Instance->backgrounds)
      if (image) image->SetActive(false);
  // Leaving the store must not set a level going that has not begun, is in its tutorial or is
  // over.
  ResumeUnless({GameState::Start, GameState::Tutorial, GameState::Win, GameState::Lose});
}

static void LeaveBoosterShop() {
  // Serves map and level alike: the menu opens only on the map, and the two steps after it act
  // only while a level has a state.
  ReopenMenuPlay(true);
  if (LevelSlots::CurrentGameState.Ask()) LevelSlots::HideTopCoinBar.Raise();
  ResumeUnless({GameState::Lose});
}

static void IntroduceCrown() {  // once, after the harvest at the level that opens it
  if (SceneManagement::IsCurrentSceneMap() &&
      StaticPlayerPref::LastOpenedLevel() == StaticGameVariables::CrownOpeningLevel() &&
      PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::CrownInfoFirstOpen) == 0)
    WindowManager::Instance->OpenWindow(WindowManager::Instance->CrownPopup, WindowOpenOrders::NormalPriority);
}

static void LeaveRateUs() {
  if (SceneManagement::IsCurrentSceneLevel()) Manager::OpenWinPopup();
  if (SceneManagement::IsCurrentSceneMap())
    LevelSlots::OpenMenuPlay.Raise(StaticPlayerPref::LastOpenedLevel() + 1, true, false);
}

static void FollowFrom(Popups closed, Ref<Object> inPopup) {
  auto& windows = *WindowManager::Instance;
  switch (closed) {
    case Popups::Popup_Settings:
      // A level goes on from whatever state it is in when its settings are closed.
      if (!SceneManagement::IsCurrentSceneMap()) ResumeUnless({});
      break;
    case Popups::Popup_LoseLevel:
      return ResumeUnless({});
    case Popups::Popup_Quit:
      return ResumeUnless({GameState::Lose, GameState::Win});
    case Popups::Popup_InApp:
    case Popups::Popup_PurchaseCompleted:
      return LeaveStore();
    case Popups::Popup_BoosterShop:
      return LeaveBoosterShop();
    case Popups::Popup_Harvest:
    case Popups::Popup_Harvest_Claim:
      return IntroduceCrown();
    case Popups::Popup_GameWin:
      // Closing the win popup counts as pressing its button, so the same handlers run. They get
      // the object the closing came from, which need not be that button.
      return Pressed(Buttons::Button_Win).Raise(inPopup);
    case Popups::Popup_RateUs:
      return LeaveRateUs();
    case Popups::Popup_Rewarded_Claim:
      return ReopenMenuPlay(false);
    case Popups::Popup_PlayOnRewarded:
      windows.OpenWindow(windows.levelLoseCrownPopup, WindowOpenOrders::NormalPriority, true, false, true);
      break;
    default:
      break;
  }
}

void Manager::CheckCloseMenuExceptions(Ref<Object> inPopup) {
  if (!inPopup) return;
  auto popup = inPopup->GetInParents<PopupEnums>();
  // An object outside a popup is logged and nothing follows, but the game is not stopped.
  if (!popup)
    return Log::Error("Popup type is null on object : {0}! But game should continue, this is a warning!",
                      inPopup->Name);
  FollowFrom(popup->popupEnum, inPopup);
}
