// The buttons of the popup after a won level.
#include "ads/AdsManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/scenes/SceneManagement.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/ScoreManager.h"
#include "level/endings/LevelExit.h"

// The map lets the coins fly in and the player's figure walk.
static void GameWinActions() {
  auto play = GameRelevantDatas::Instance;
  if (!play || play->clickGameWinButton) return;
  play->clickGameWinButton = true;
  ScoreManager::LastLevelWonStar = ScoreManager::Instance->GetEarnedStarAmount();
  LevelAnalytics::LevelLeftAfterWin.Raise(play->remainingMoveForEvent);
}

// Who leaves while the video plays would lose what it brings. It leads on by itself.
static bool CanLeave() { return !SceneManagement::IsSceneChanging() && !AdsManager::IsVideoPlaying(); }

static auto claim = Pressed(Buttons::Button_Win).Always([](Ref<Object>) {
  if (!CanLeave()) return;
  GameWinActions();
  LevelExit::GameWinReturnToMapActions();
});

static auto exitPopup = Pressed(Buttons::Button_Win_Exit).Always([](Ref<Object>) {
  if (!CanLeave()) return;
  GameWinActions();
  if (!AdsManager::TryShowInterstitial("GameWin", "winExit", &LevelExit::GameWinReturnToMapActions))
    LevelExit::GameWinReturnToMapActions();
});
