/*
 * On awaking, adds one to the stored session count, then has the level stars set and the editor
 * classes initialized, in that order.
 */
#include "foundation/remote/GameSession.h"

#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"

DESCRIBE(GameSession)

void GameSession::OnAwake() {
  PlayerPrefsManager::AddValueToPrefValue(PlayerPrefsEnums::sessionCount, 1);
  LevelStarController::Instance->SetLevelStars();
  EditorClassInitializer::Instance->InitializeEditorClasses();
}
