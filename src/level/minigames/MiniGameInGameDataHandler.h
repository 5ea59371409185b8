// What the mini game is that is being played. It exists only in the scene of mini games, and everybody there can rely
// on it from the start on.
#pragma once
#include "level/files/LevelDataHelper.h"
#include "level/minigames/MiniGameConcepts.h"
#include "level/minigames/MiniGameData.h"

class MiniGameInGameDataHandler : public SceneSingleton<MiniGameInGameDataHandler> {
 public:
  MiniGameData miniGameLevelData;
  const MiniGameConceptInGameReferences& GetMiniGameConceptInGameReferences() const;
  LevelFile miniGameScriptableLevel;             // from its first steps on
  std::shared_ptr<LevelInfo> miniGameLevelInfo;  // this game's own copy of the file's header

 private:
  void OnAwake() override;
};
