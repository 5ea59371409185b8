// Warns the player when the moves run out: once in a level, or again after the last one was spent.
#include "app/audio/AudioManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/TickBase.h"
#include "level/hud/TopBarAnimationManager.h"

class TickLast5MoveCheck : public TickBase {
  Routine Tick() override {
    auto play = GameRelevantDatas::Instance;
    if (play->MoveAmount == 0 && MovesAfterPlayOn > 0) {
      isAlreadyTriggered = false;
      warnsAt = MovesAfterPlayOn;
    }
    if (GameStateManager::Instance->IsOver() || isAlreadyTriggered || play->MoveAmount == 0 ||
        play->MoveAmount > warnsAt)
      co_return;
    isAlreadyTriggered = true;
    AudioManager::Instance->PlaySound(GameAudioNames::Last5MoveEffect);
    play->OnLast5Moves.Raise();
    TopBarAnimationManager::React(LambReaction::WorriedIdle);
  }
  bool isAlreadyTriggered = false;
  int warnsAt = 5;

 public:
  int MovesAfterPlayOn = 0;  // that are left when it warns again; 0: it doesn't
};
DESCRIBE(TickLast5MoveCheck, MovesAfterPlayOn)
