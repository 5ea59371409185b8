/*
 * Works out from the league's data and the stored name how the player stands, and tells it by
 * events. Progress is a single number, LevelIndex, which joining and winning change.
 */
#include "online/league/ChampionController.h"

#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/league/ChampionData.h"
#include "online/league/NakamaChampionsLeagueManager.h"

DESCRIBE(ChampionController, CheckLeagueCase, JoinChampionsLeague, StageUp, SetStageUp, EndChampionsLeague,
         IsNetConnected, IsOpen)

bool ChampionController::IsNetConnected() {
  auto root = NakamaInitializer::Instance;
  return root && root->IsPlayerOnline();
}

bool ChampionController::IsOpen() {
  return ChampionData::IsChampionsLeagueAvailable() && ChampionData::HasProgress() &&
         NakamaSessionProvider::HasDisplayName();
}

// The flag is touched only for a player with progress, who hears of the end once; without progress
// the event comes at each call.
void ChampionController::CheckLeagueCase() {
  if (IsOpen()) OnChampionProgress.Raise();
  else if (ChampionData::IsChampionsLeagueAvailable()) OnChampionBegins.Raise();
  else if (!ChampionData::HasProgress() || !std::exchange(ChampionSession::Instance->HasSaidItIsOver, true))
    EndChampionsLeague();
}

void ChampionController::EndChampionsLeague() {
  (ChampionData::HasProgress() ? OnChampionEnd : OnChampionIsNotAvailable).Raise();
}

void ChampionController::JoinChampionsLeague() {
  // Lifts a negative index to 0 and keeps a higher one: -1 becomes 0, 4 stays 4.
  ChampionData::LevelIndex = std::max<int>(0, ChampionData::LevelIndex);
}

void ChampionController::StageUp() { SetStageUp(ChampionData::LevelIndex + 1); }
int ChampionController::SetStageUp(int levelIndex) {
  ChampionData::LevelIndex = levelIndex;
  // Without a connection the stage still counts on the device.
  if (IsNetConnected()) NakamaInitializer::Instance->ChampionsLeagueManager->SendScore(levelIndex);
  OnChampionProgress.Raise();
  return levelIndex;
}
