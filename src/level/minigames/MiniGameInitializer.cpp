// Starts a mini game as LevelInitializer starts a level: brings its file, tells all who need its header, and begins the
// first steps.
#include "analytics/LevelAnalytics.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/SpawnPointManager.h"
#include "level/files/ScriptableLevelLoader.h"
#include "level/goals/MissionsManager.h"
#include "level/minigames/MiniGameInGameDataHandler.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(MiniGameInGameDataHandler, miniGameLevelData, miniGameLevelInfo)

void MiniGameInGameDataHandler::OnAwake() {
  // A copy, so it doesn't depend on how long the list lives. The clock reads its time from here in
  // OnEnabled.
  if (auto* game = MiniGameDataHandler::Current()) miniGameLevelData = *game;
}
const MiniGameConceptInGameReferences& MiniGameInGameDataHandler::GetMiniGameConceptInGameReferences() const {
  return MiniGameConceptSO::Of(miniGameLevelData.MiniGameConceptName).InGame;
}

// Brings a mini game up in a fixed order: the file is loaded, its header handed round, the kind of
// loop chosen, and only then are the ticks set up and the first actions begun.
class MiniGameInitializer : public Component {
  void OnEnabled() override {
    // The file is looked up when somebody asks, not now: LoadLevel fills it only in OnStart.
    ScriptableLevelLoader::StartedLevel.Add(this, [] { return Game().miniGameScriptableLevel; });
  }
  void OnStart() override {
    // Without a file none of the steps below begins. The listeners get the level of the map, not
    // the number of the game's file.
    if (!LoadLevel()) return ScriptableLevelLoader::LoadFailed.Raise(Game().miniGameLevelData.MiniGameLevelNumber);
    TellOfLevel(Game().miniGameLevelInfo);
    auto steps = GameLooperManager::Instance;
    steps->ForceNewGivenLoopInitialization(GameLoopType::MiniGame);
    LevelAnalytics::LevelStarted.Raise(true);
    steps->InitAllTicks();
    steps->StartFirstTimeActions();
  }

  static MiniGameInGameDataHandler& Game() { return *MiniGameInGameDataHandler::Instance; }

  static bool LoadLevel() {
    auto number = LevelDataHelper::ParseLevelNumberNullable(Game().miniGameLevelData.MiniGameScriptableLevelName);
    auto file = number ? LevelDataHelper::LoadScriptableMiniGameLevel(*number) : nullptr;
    if (!file) return false;
    Game().miniGameScriptableLevel = file;
    Game().miniGameLevelInfo = file->levelInfo.GetFreshCopyOfLevelInfo();
    return true;
  }

  // All four share one header, so a change that one of them makes in it is seen by the others.
  static void TellOfLevel(const std::shared_ptr<LevelInfo>& info) {
    LevelFieldsManager::Instance->OnLevelDataLoaded(info);
    GameRelevantDatas::Instance->OnLevelDataLoaded(info);
    SpawnPointManager::Instance->OnLevelDataLoaded(info);
    MissionsManager::Instance->OnLevelDataLoaded(info);
  }
};
DESCRIBE(MiniGameInitializer)

static auto inPlay = LevelAnalytics::CurrentMiniGame.Always([]() -> std::optional<MiniGameInPlay> {
  auto game = MiniGameInGameDataHandler::Instance;
  // No game is reported outside the scene of mini games or before its file is loaded. LoadLevel
  // sets the header only after the name has yielded a number, so the parsing below finds one.
  if (!game || !game->miniGameLevelInfo) return {};
  int number = LevelDataHelper::ParseLevelNumber(game->miniGameLevelData.MiniGameScriptableLevelName);
  return MiniGameInPlay{number, game->miniGameLevelInfo->RevisionNumber};
});
