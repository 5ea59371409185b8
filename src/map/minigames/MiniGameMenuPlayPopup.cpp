#include "map/minigames/MiniGameMenuPlayPopup.h"

#include "analytics/LevelAnalytics.h"
#include "analytics/LoggingManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/files/LevelDataHelper.h"
#include "level/files/LevelDataStore.h"
#include "level/minigames/MiniGameConcepts.h"
#include "level/minigames/MiniGameData.h"
#include "map/minigames/MiniGameExit.h"

DESCRIBE(MiniGameMenuPlayPopup, levelPlayButton, skipButton, closeButton, descriptionText, MiniGameType_ImageGroup,
         PlayCurrentMiniGameLevel, SkipCurrentMiniGameLevel)

static bool IsInGame() { return SceneManagement::IsCurrentSceneMiniGameCommon(); }
// The one behind the mini game. Another device may have brought the player further since the game began.
static int Level() {
  return IsInGame() ? StaticPlayerPref::CurrentMiniGameLevel() : StaticPlayerPref::LastOpenedLevel() + 1;
}

static void Report(const std::string& status) {
  auto* game = MiniGameDataHandler::Of(Level());
  if (IsInGame()) LevelAnalytics::MiniGameEnded.Raise(status, 0);
  else
    LevelAnalytics::MiniGamePopup.Raise(status, LevelDataHelper::ParseLevelNumber(game->MiniGameScriptableLevelName));
}

// --- what it shows
void MiniGameMenuPlayPopup::OnStart() {
  levelPlayButton->Clicked.Add(this, &MiniGameMenuPlayPopup::PlayCurrentMiniGameLevel);
  skipButton->Clicked.Add(this, &MiniGameMenuPlayPopup::SkipCurrentMiniGameLevel);
  if (IsInGame()) closeButton->Clicked.Add(this, &MiniGameMenuPlayPopup::SkipCurrentMiniGameLevel);
}

void MiniGameMenuPlayPopup::OnShown() {
  _isOpeningLevel = false;
  ToggleButtonInteractions(true);
  shownAt = Time::Real();
  auto* game = MiniGameDataHandler::Of(Level());
  if (!game) return;
  auto& looks = MiniGameConceptSO::Of(game->MiniGameConceptName);
  bool isLost = IsInGame();
  descriptionText->Key = isLost ? looks.InGame.MiniGameConceptLevelFailedPopupLocalizationKey
                                : looks.Map.MiniGameMenuPlayConceptLocalizationKey;
  auto& picture =
      isLost ? looks.InGame.MiniGameConceptLevelFailedPopupTemplate : looks.Map.MiniGameConceptMenuPlayTemplate;
  _instantiatedImageObject = picture.Create(MiniGameType_ImageGroup->Position(), MiniGameType_ImageGroup);
}

void MiniGameMenuPlayPopup::OnDisabled() {
  if (_instantiatedImageObject) _instantiatedImageObject->Destroy();
  PopupEnums::OnDisabled();
}

void MiniGameMenuPlayPopup::ToggleButtonInteractions(bool isUsable) {
  levelPlayButton->IsUsable = skipButton->IsUsable = closeButton->IsUsable = isUsable;
}

// --- playing
void MiniGameMenuPlayPopup::PlayCurrentMiniGameLevel() {
  if (_isOpeningLevel) return;
  if (!MiniGameDataHandler::IsDue(Level()))  // the player has come further on another device
    return IsInGame() ? MiniGameExit::GiveUp("Fail_Skip") : void();
  // In the game the window would lie over the message. There the scene finds out, and leads back to the map.
  if (!IsInGame() && !LevelDataStore::CanBeHad(MiniGameDataHandler::Of(Level())->FileAddress())) {
    WindowManager::Instance->CloseAllWindows();
    return ButtonListenerManager::OpenNoInternetPopup();
  }
  _isOpeningLevel = true;
  Run(LoadMiniGame());
}

// What is still flying lands first. On the way back the map goes on from the newest level, whatever was played before.
Routine MiniGameMenuPlayPopup::LoadMiniGame() {
  ToggleButtonInteractions(false);
  StaticPlayerPref::SetCurrentMiniGameLevel(Level());
  StaticPlayerPref::SetCurrentLevel(StaticPlayerPref::LastOpenedLevel());
  Report(IsInGame() ? "Fail_Start" : "start");
  co_await Until(&InOutManager::GetInOutFinished);
  co_await Seconds(0.1f);
  SceneChange change("MiniGameCommon");
  change.waitSeconds = 2;
  change.openLoadingScreen = change.additive = true;
  if (IsInGame()) change.previousScene = change.sceneName;
  LoggingManager::CreateQALog("Level Information", "LEVEL OPEN");
  SceneManagement::Instance->ResetMapMoveVariables();
  SceneManagement::Instance->LoadScene(change);
}

// --- skipping. The window can come by itself under a finger that is still tapping at balls or at the map.
void MiniGameMenuPlayPopup::SkipCurrentMiniGameLevel() {
  static constexpr double surprise = 0.5;  // seconds
  if (_isOpeningLevel || Time::Real() < shownAt + surprise) return;
  if (IsInGame()) return MiniGameExit::GiveUp("Fail_Skip");
  if (!WindowManager::Instance->CloseWindow(object)) return;  // it was pressed before
  MiniGameDataHandler::SetData(Level());
  Report("skip");
}
