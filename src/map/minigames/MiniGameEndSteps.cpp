// How a mini game ends: won, when its goal is reached, or lost, when the time is up.
#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/goods/Goods.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/TickBase.h"
#include "level/endings/WinSteps.h"
#include "level/minigames/MiniGameCharacterAnimationAbstractBase.h"
#include "level/minigames/MiniGameData.h"
#include "map/minigames/MiniGamePopupManager.h"

// --- after each tap. Under an open window the game stands still.
class TickMiniGameCheckWinOrLose : public TickBase {
  Routine Tick() override {
    auto state = GameStateManager::Instance;
    while (state->CurrentGameState == GameState::Pause) co_await EndOfFrame();
    // Play is set again after a pause, but not once the game is over, or the win or loss would be
    // overwritten.
    if (!state->IsOver()) state->SetGameState(GameState::Play);
  }
};
DESCRIBE(TickMiniGameCheckWinOrLose)

// --- won. Whoever closes the game from now on has won it and gets its reward.
class TickMiniGameUpdatePlayerPref : public TickBase {
  // Nothing in here waits, so that the debt, the progress and the flags are written in one go and
  // leaving the game can't come between them.
  Routine Tick() override {
    // Read once and used for the debt, the coins and analytics, so that all three speak of the
    // same reward.
    auto reward = MiniGameDataHandler::CurrentMiniGameReward();
    Goods::OweWithProgress("MiniGame", {reward});
    MiniGameDataHandler::SetData(StaticPlayerPref::CurrentMiniGameLevel());
    StaticPlayerPref::SetHasLastOpenedMiniGameWon(true);
    levelStartEventStartCount = 0;
    playerDataRequiresUpdate = 1;
    auto play = GameRelevantDatas::Instance;
    play->LastOpenedMiniGameLevelUpdated = true;
    play->SetCoinWon(reward.amount);
    // Raised for coins alone: a reward of 50 of another type reports nothing here.
    if (AreCoinsGained() && reward.type == GiftType::Coin) LevelAnalytics::CoinsWon.Raise(reward.amount);
    co_return;
  }
};
DESCRIBE(TickMiniGameUpdatePlayerPref)

class TickMiniGameCloseAllWindows : public TickBase {
  Routine Tick() override {
    // A window left in the stack would come back as soon as those of the win were closed.
    MiniGamePopupManager::Instance->CloseAllPopups();
    co_return;
  }
};
DESCRIBE(TickMiniGameCloseAllWindows)

static void StopGameSong() { AudioManager::Instance->StopSound(MiniGamesAudioNames::MainGameSound); }

class TickMiniGameWinVFXAndSFX : public TickBase {
  Routine Tick() override {
    // The song stops before the character rejoices; after a loss it plays on until the animation
    // is over.
    StopGameSong();
    if (auto character = MiniGameCharacterAnimationAbstractBase::Instance)
      co_await character->Run(character->WinAnimation());
  }
};
DESCRIBE(TickMiniGameWinVFXAndSFX)

class TickMiniGamePreWinPopupAnimation : public TickBase {
  // Hands on the manager's own routine, so that this step lasts until the player has closed both
  // windows of the win.
  Routine Tick() override { return MiniGamePopupManager::Instance->StartPreWinPopupAnimations(); }
};
DESCRIBE(TickMiniGamePreWinPopupAnimation)

// --- lost
class TickMiniGamePlayLoseAnimation : public TickBase {
  Routine Tick() override {
    // Without a character the loss goes straight on to the sound.
    if (auto character = MiniGameCharacterAnimationAbstractBase::Instance)
      co_await character->Run(character->LoseAnimation());
    StopGameSong();
    AudioManager::Instance->PlaySoundOneShot(MiniGamesAudioNames::GameFailed);
  }
};
DESCRIBE(TickMiniGamePlayLoseAnimation)

class TickMiniGameOpenButtonLosePopup : public TickBase {
  Routine Tick() override {
    auto popups = MiniGamePopupManager::Instance;
    // Does not wait for the player: the step is over once the window is on the stack, and it
    // appears 0.3 seconds later.
    popups->OpenPopup(popups->minigameTryAgain);
    co_return;
  }
};
DESCRIBE(TickMiniGameOpenButtonLosePopup)
