// The champions league: the player's stages there.
#include "devtools/panel/features/TestField.h"
#include "engine/Storage.h"
#include "online/backend/NakamaInitializer.h"
#include "online/league/ChampionController.h"
#include "online/league/NakamaChampionsLeagueManager.h"

// The pointer is borrowed from NakamaInitializer and null if there is no initializer or no league
// manager. That case is logged here, so callers just skip their work.
static NakamaChampionsLeagueManager* League() {
  auto root = NakamaInitializer::Instance;
  auto* league = root ? root->ChampionsLeagueManager.get() : nullptr;
  if (!league) Log::Warning("Tester | there is no game server");
  return league;
}

class ChampionsTestPopup : public Component {
 public:
  void SendScore() {
    auto stages = NumberIn(inputField);
    inputField->Set("");
    // The change itself happens in the arguments of the log call: without that line no stage would
    // be set. 0 is accepted, while a negative or unreadable number changes nothing, though the
    // field has been emptied by then.
    if (stages && *stages >= 0)
      Log::Info("Stage count has been changed to {0}.", ChampionController::SetStageUp(*stages));
  }
  void DeleteChampionData() {
    for (auto* key :
         {"championProgress", "IamInChampion", "RemainingMovesForChampions", "StoredTotalMovesForChampions"})
      Storage::Delete(key);
    // The four local keys are gone before this, so they are deleted even when there is no game
    // server and the league's own reset is left out.
    if (auto* league = League()) league->ResetChampionsLeagueData();
  }
  void LogRandomLevelList() {
    auto* league = League();
    if (!league) return;
    std::string levels;
    for (int level : league->GetRandomizedLevelPoolCopy()) levels += std::to_string(level) + '\n';
    Log::Info("------------- Random Level List (seed={0}) -------------\n{1}", league->Seed(), levels);
  }

 private:
  Ref<TextField> inputField;
};
DESCRIBE(ChampionsTestPopup, inputField, SendScore, DeleteChampionData, LogRandomLevelList)
