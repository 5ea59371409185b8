// Steps that change what a level sounds like.
#include "app/audio/AudioManager.h"
#include "app/audio/BusAudioManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/TickBase.h"

class TickStopGameSong : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    if (!GameStateManager::IsWon()) GameRelevantDatas::StopGameSong();
    co_return;
  }
};
DESCRIBE(TickStopGameSong)

// It loops until the player goes on or comes to the map.
class TickPlayGameFailedSound : public TickBase {
  Routine Tick() override {
    if (!GameStateManager::IsWon()) AudioManager::Instance->PlaySound(GameAudioNames::GameFailed, {.loop = true});
    co_return;
  }
};
DESCRIBE(TickPlayGameFailedSound)

// A mini game has its own quiet music, and nothing of the map's.
class TickCloseBusSounds : public TickBase {
  Routine Tick() override {
    BusAudioManager::Instance->SetPause(true);
    AudioManager::Instance->StopMapAnimalSound2();
    AudioManager::Instance->PlaySound(MiniGamesAudioNames::MainGameSound,
                                      {.loop = true, .stopOthers = true, .volume = 0.1f});
    co_return;
  }
};
DESCRIBE(TickCloseBusSounds)
