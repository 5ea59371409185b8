// Skips levels, and ends the running one.
#include "app/buttons/LevelSlots.h"
#include "app/scenes/SceneManagement.h"
#include "devtools/ReachedLevel.h"
#include "devtools/panel/TestManager.h"
#include "devtools/panel/WonByTool.h"
#include "engine/ReadNumber.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/files/LevelDataStore.h"
#include "level/goals/MissionsManager.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"
#include "map/LevelUnlockManager.h"
#include "online/backend/NakamaInitializer.h"
#include "online/ranking/NakamaLeaderboardManager.h"

// Last opened level, one more if all goals of the running level are done, and CountAll: 12, done
// and 30 make 12 + 1 + 30 = 43. Without a running level the middle part is 0.
int CountWon() {
  auto goals = MissionsManager::Instance;
  bool isWon = goals && goals->AreAllMissionsCompleted();
  return StaticPlayerPref::LastOpenedLevel() + isWon + LevelStarController::Instance->CountAll();
}

// --- on the map
static Task<> SendScore(int level) {
  co_await TestManager::ServerChange();  // the name has to be there
  // Looked up only after the wait, so that it is the one that is there once the server has
  // changed. Level 20 is sent with a score of 60.
  auto root = NakamaInitializer::Instance;
  if (root && root->LeaderboardManager) co_await root->LeaderboardManager->SendScoreAsync(level, 3 * level);
}

void TestManager::CompleteXLevels() {
  // Typing 500 where 300 levels are available reaches 300. A text that is no number counts as 0
  // and does nothing.
  int level = std::min(ReadNumber<int>(mapLevel->Text).value_or(0), LevelUnlockManager::GetLatestAvailableLevel());
  if (level < 1 || SceneManagement::IsSceneChanging()) return;
  // Noted before the progress changes and the score is sent, so that neither is there without the
  // mark.
  TestLevels::Note();
  ReachLevel(level);
  SendScore(level).Forget();
  auto& scenes = *SceneManagement::Instance;
  scenes.countNewLevelsOpeningTime = false;
  scenes.ChooseLastOpenedPage();
  scenes.ReloadMap();
}

void TestManager::OpenOlderLevel(int level) {
  if (!SceneManagement::IsCurrentSceneMap() || SceneManagement::IsSceneChanging()) return;
  auto& scenes = *SceneManagement::Instance;
  // The asset is called ScriptableLevel7 where the scene is called Level7. Asked before
  // SetCurrentLevel, so that a level that doesn't exist leaves the current one as it was.
  if (LevelDataStore::GetAssetAvailability(Format("ScriptableLevel{0}", level)) == AssetAvailability::NotAvailable)
    return Log::Warning("Tester | there is no level {0}", level);
  StaticPlayerPref::SetCurrentLevel(level);
  SceneChange change("Level" + std::to_string(level));
  change.openLoadingScreen = change.additive = true;
  scenes.LoadScene(change);
  ClosePopup();
}

// --- in a level
void TestManager::GameWin() {
  auto goals = MissionsManager::Instance;
  if (!SceneManagement::IsCurrentSceneLevel() || !goals) return;
  TestLevels::Note();
  goals->ForceCompleteAllMissions();
}

static void LeaveMoves(int count) {
  auto play = GameRelevantDatas::Instance;
  // Goes down one by one: 17 moves and a count of 1 make 16 calls. With no more than count left
  // nothing happens, so this never adds moves.
  if (SceneManagement::IsCurrentSceneLevel() && play)
    for (int left = play->MoveAmount; left > count; --left) play->DecreaseMoveAmount();
}
void TestManager::GameLose() {
  auto state = GameStateManager::Instance;
  if (!SceneManagement::IsCurrentSceneLevel() || !state || state->IsOver()) return;
  LeaveMoves(0);
  GameLooperManager::Instance->StartLoseActions();
  state->SetGameState(GameState::Lose);
}
void TestManager::RemainingMoveSetOne() { LeaveMoves(1); }

// --- the view
bool TestManager::IsZoomedOut() const {
  auto view = UIAndWorldCameraPosExchanger::Instance;
  // The exact comparison works because CameraZoomOut assigns the same product. The camera's height
  // is the only state, so there is no flag that could differ from it.
  return view && view->MainCamera && view->MainCamera->Height == 2 * maxOrthographicSize;
}
static void ShowBars(bool areShown) {
  auto& scenes = *SceneManagement::Instance;
  // A copy, so that adding the game's bar leaves the scene manager's own list alone.
  auto bars = scenes.mapSceneStatics;
  bars.push_back(scenes.gameSceneStatics);
  for (auto& bar : bars) bar->SetLocalScale(areShown ? Vector2{1, 1} : Vector2());
}
void TestManager::CameraZoomOut() {
  auto view = UIAndWorldCameraPosExchanger::Instance;
  if (!view || !view->MainCamera) return;
  float& height = view->MainCamera->Height;  // sizes are half of it
  bool isNear = !IsZoomedOut();
  // Kept only on the way out: a height of 12 is stored as 6 and comes back as 12. Storing it on
  // the way back, too, would replace it with the far size.
  if (isNear) minOrthographicSize = height / 2;
  height = 2 * (isNear ? maxOrthographicSize : minOrthographicSize);
  ShowBars(!isNear);
}
// The next scene has a view of its own, but the same bars.
static auto nearAgain = SceneManagement::SceneLoaded.Always([](SceneType) {
  if (TestManager::Instance) ShowBars(true);
});
