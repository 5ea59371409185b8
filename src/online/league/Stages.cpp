// What levels, the map and reports ask the champions league.
#include "analytics/RemainingMoves.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/ChampionLevels.h"
#include "level/core/TickBase.h"
#include "level/hud/MenuPlayPopup.h"
#include "online/league/ChampionController.h"
#include "online/league/ChampionData.h"

using Data = ChampionData;

static auto isAvailable = ChampionLevels::IsAvailable.Always(&Data::IsChampionsLeagueAvailable);
static auto isOpen = ChampionLevels::IsOpen.Always(&ChampionController::IsOpen);

// --- the stage that is played
static auto stage = MenuPlayPopup::ChampionStage.Always(&Data::Progress);
// None outside a champion level, so that the stored scene number isn't taken for a level that is
// running.
static auto level = StaticPlayerPref::RunningChampionLevel.Always([]() -> std::optional<int> {
  if (!SceneManagement::IsInChampionLevel()) return {};
  return Data::LevelSceneNumber();
});

// It needs a connection, but not to be tried again. The map stays at the last level meanwhile.
static auto begins = ChampionLevels::Begins.Always([] {
  int next = Data::CurrentLevel();
  // Both checks come before the first write, so a refusal leaves the stored numbers as they were.
  // The connection counts only on the map: from within a level the stage begins offline too.
  if (next < 1 || (SceneManagement::IsCurrentSceneMap() && !ChampionController::IsNetConnected())) return false;
  Data::SetLevelSceneNumber(next);
  Data::SaveInt("LastPlayedStage", next);
  StaticPlayerPref::SetCurrentLevel(StaticPlayerPref::LastOpenedLevel());
  return true;
});
static auto leave = SceneManagement::SceneFocused.Always([](SceneType type) {
  // Entering a level doesn't clear the flag here, so it outlasts a stage that is tried again.
  if (type == SceneType::Map) SceneManagement::Instance->IsChampionLevel = false;
});

// --- moves
static auto change = ChampionLevels::GetMoveChange.Always([](int level) {
  // Without a config, or without an entry for this level, the moves stay as they are.
  auto* moves = Data::Config() ? Data::Config()->MoveChanges.Find(level) : nullptr;
  return moves ? *moves : 0;
});
static auto saved = ChampionLevels::MovesSaved.Always([](int remainingMoves, int allMoves) {
  // Filed under the player's progress, not the level's number: the pool starts over after its last
  // level, so one level can serve several stages.
  RemainingMovesForChampions.SaveRemainingAndTotalMovesForALevel(Data::Progress(), remainingMoves, allMoves);
});
static auto config = ChampionLevels::ConfigFilename.Always([] { return Data::ConfigFilename(); });

// --- the win
class TickChampionsLeagueStageUp : public TickBase {
  Routine Tick() override {
    // Ordinary levels may run this tick too; they don't count as a stage.
    if (SceneManagement::IsInChampionLevel()) ChampionController::StageUp();
    co_return;
  }
};
DESCRIBE(TickChampionsLeagueStageUp)
