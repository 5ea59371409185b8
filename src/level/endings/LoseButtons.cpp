// The buttons by which a player gives a level up, or begins it anew.
#include "ads/AdsManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/RewardSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/ScoreManager.h"
#include "level/endings/LevelExit.h"
#include "level/endings/LostItems.h"
#include "level/endings/PlayOn.h"
#include "level/endings/WinSteps.h"
#include "level/hud/GameUIManager.h"
#include "level/hud/MenuPlayPopup.h"
#include "level/hud/TopBarAnimationManager.h"

// The steps of a lost level don't wait for this display, so it can still run when the player asks
// to quit or refuses an offer.
static void HideOutOfMoves() {
  if (auto hud = GameUIManager::Instance) hud->StopOutOfMovesCor();
}

static void QuitGameplayPopup(Ref<Object>) {
  auto state = GameStateManager::Instance;
  if (SceneManagement::IsCurrentSceneMap() || !GameRelevantDatas::Instance || !state) return;
  auto& windows = *WindowManager::Instance;
  windows.CloseAllWindows();
  HideOutOfMoves();
  auto question = SceneManagement::IsInChampionLevel() ? windows.championsQuit : windows.quitGamePlay;
  windows.OpenWindow(question, WindowOpenOrders::TopPriority);
  if (!state->IsOver()) state->SetGameState(GameState::Pause);  // who stays in a lost level can't play on
}
static auto askBeforeQuitting = Pressed(Buttons::Button_Game_Settings_Quit_Level).Always(&QuitGameplayPopup);

// --- what it costs
static void GameLoseActions() {
  // These resets need no running level, so they come before the check for one; only the life and
  // the last call depend on it.
  LevelSlots::HideTopCoinBar.Raise();
  if (auto score = ScoreManager::Instance) score->SetStarForCurrentLevel(0, false);
  SceneManagement::Instance->ResetCrown();
  LostItems::ResetDailyEvent.Raise();
  auto play = GameRelevantDatas::Instance;
  if (!play) return;
  if (!play->FirstInput) RewardSlots::SpendLife.Raise();  // else the first tap has cost it
  play->GameFailedSceen(true);
}

static auto quit = Pressed(Buttons::Button_Quit_Game).Always([](Ref<Object>) {
  // A press during the change of scene would charge the loss a second time.
  if (SceneManagement::IsSceneChanging()) return;
  GameLoseActions();
  LevelExit::GameLoseReturnToMapActions();
});

static auto leaveLostLevel = Pressed(Buttons::Button_Fail_Exit).Always([](Ref<Object>) {
  if (SceneManagement::IsSceneChanging()) return;
  GameLoseActions();
  Ref<Object> menuPlay;
  // The ad is tried only if a level's play window waits in the queue. The way out is handed to the
  // ad as its callback, and called directly only when no ad was shown, so that it isn't taken
  // twice.
  bool isAdShown = WindowManager::Instance->TryGetMenuPlayInQueue(menuPlay) &&
                   AdsManager::TryShowInterstitial("GameOver", "failedExit", &LevelExit::GameLoseReturnToMapActions);
  if (!isAdShown) LevelExit::GameLoseReturnToMapActions();
});

// --- the offers to go on are refused
static Routine OfferOnceMore() {
  auto& windows = *WindowManager::Instance;
  co_await EndOfFrame();
  windows.CloseWindow(windows.levelLosePopup, 0, true);
  windows.OpenWindow(PlayOn::Popup(), WindowOpenOrders::NormalPriority, true, false, true);
}
// Nothing is lost yet: stars, crown and daily event stay until the player gives up in the next
// popup. The routine runs on the window manager and not on the popup, which it closes halfway.
static auto loseLevel = Pressed(Buttons::Button_Lose_Level).Always([](Ref<Object>) {
  if (!GameRelevantDatas::Instance) return;
  HideOutOfMoves();
  WindowManager::Instance->Run(OfferOnceMore());
  TopBarAnimationManager::React(LambReaction::Cry);
});

// The level is lost for good.
static void OutLevel() {
  if (auto score = ScoreManager::Instance) score->SetStarForCurrentLevel(0, false);
  SceneManagement::Instance->ResetCrown();
  LevelSlots::HideTopCoinBar.Raise();
  LostItems::ResetDailyEvent.Raise();
  int level = StaticPlayerPref::CurrentLevel();
  // Only the first level that isn't passed yet counts. With 11 as the last opened level, giving up
  // level 12 adds one, and giving up level 7 adds nothing.
  if (level == StaticPlayerPref::LastOpenedLevel() + 1) lastOpenedLevelFailCount = lastOpenedLevelFailCount + 1;
  // Raised after the count, so that a listener who reads it finds this failure included.
  LevelAnalytics::LevelGivenUp.Raise();
  // From now on leadOn answers an empty screen with the window to try again, and no longer with
  // the offer to go on.
  if (auto hud = GameUIManager::Instance) hud->openTryAgain = true;
}

static void OfferToTryAgain() {
  // This can be called late, at the end of an ad, when the player may be on the way to another
  // scene.
  if (SceneManagement::IsSceneChanging()) return;
  auto& windows = *WindowManager::Instance;
  auto again = SceneManagement::IsInChampionLevel()
                   ? windows.ChampionLevelPlay
                   : LevelSlots::GetCorrectMenuPlay.Ask(StaticPlayerPref::CurrentLevel());
  windows.OpenWindow(again, WindowOpenOrders::NormalPriority, false, false, true);
}

static auto giveUp = Pressed(Buttons::Button_Out_Level).Always([](Ref<Object>) {
  auto offer = PlayOn::Popup();
  // A refusal to close means that the popup is on its way out already. Without this test a quick
  // second press would run OutLevel twice and count one failure as two. If there is no such popup
  // at all, the press is accepted.
  bool isClosing = offer && !WindowManager::Instance->CloseWindow(offer);
  if (isClosing || SceneManagement::IsSceneChanging()) return;  // it was pressed before
  // The loss is booked before the ad, so it holds whatever happens while the ad is open.
  OutLevel();
  if (!AdsManager::TryShowInterstitial("GameOver", "failed", &OfferToTryAgain)) OfferToTryAgain();
});

// There is nothing to go back to below the windows of a lost level: another one always leads on.
static auto leadOn = LevelSlots::LastWindowClosed.Always([] {
  auto state = GameStateManager::Instance;
  // Only a lost level is caught. After the question whether to quit has set the state to Pause, an
  // empty screen is left as it is.
  if (!state || state->CurrentGameState != GameState::Lose || SceneManagement::IsSceneChanging()) return;
  auto hud = GameUIManager::Instance;
  if (hud && hud->openTryAgain) OfferToTryAgain();
  else WindowManager::Instance->OpenWindow(PlayOn::Popup(), WindowOpenOrders::NormalPriority, false, false, true);
});

static auto replay = Pressed(Buttons::Button_Replay).Always([](Ref<Object>) {
  if (SceneManagement::IsSceneChanging()) return;
  // Asked before anything is closed, so that a player without lives keeps the windows that were
  // open. A life is only required here, not spent.
  if (!MenuPlayPopup::HasLife()) return MenuPlayPopup::OfferLives();
  WindowManager::Instance->CloseAllWindows();
  LevelSlots::HideTopCoinBar.Raise();
  GameRelevantDatas::Instance->GameFailedSceen(true);
  SceneChange change(Format("Level{0}", StaticPlayerPref::CurrentLevel()));
  change.waitSeconds = 2;
  change.openLoadingScreen = change.additive = true;
  // A level is loaded over itself, so both names are the same: for level 12 the scene to load and
  // the one before it are "Level12".
  change.previousScene = change.sceneName;
  SceneManagement::Instance->LoadScene(change);
});
