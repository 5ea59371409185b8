// Steps that keep the stars of a level.
#include "app/audio/AudioManager.h"
#include "app/popups/WindowManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/ScoreManager.h"
#include "level/core/TickBase.h"

class TickSetStarsOnPref : public TickBase {
  Routine Tick() override {
    ScoreManager::Instance->StarsOnPref = ScoreManager::StarsOnMap();
    co_return;
  }
};
DESCRIBE(TickSetStarsOnPref)

class TickCalculateScoreAndSetLevelStars : public TickBase {
  Routine Tick() override {
    ScoreManager::Instance->PreCalculateGameScore();
    co_return;
  }
};
DESCRIBE(TickCalculateScoreAndSetLevelStars)

class TickSetStarForCurrentLevelAndUpdateCurrentConcept : public TickBase {
  Routine Tick() override {
    auto windows = WindowManager::Instance;
    if (!windows) co_return;
    bool isWinShown = false;
    // Any of the three popups may be missing, so each is tested for null before it is asked
    // whether it shows. One that shows is enough.
    for (auto& window : {windows->levelWinPopup, windows->levelWinHardPopup, windows->levelWinChampionPopup})
      isWinShown |= window && window->IsActiveInTree();
    // Without a win popup on screen the step ends here: no stars are set, the song plays on and no
    // win sound comes.
    if (!isWinShown) co_return;
    // Not forced, and with the stars that GetEarnedStarAmount gives at this moment.
    ScoreManager::Instance->SetStarForCurrentLevel();
    GameRelevantDatas::StopGameSong();
    AudioManager::Instance->PlaySound(GameAudioNames::GameWin);
  }
};
DESCRIBE(TickSetStarForCurrentLevelAndUpdateCurrentConcept)
