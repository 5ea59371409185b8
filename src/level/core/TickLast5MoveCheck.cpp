// Warns the player, once in a level, when the moves run out.
#include "app/audio/AudioManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/TickBase.h"
#include "level/hud/TopBarAnimationManager.h"

class TickLast5MoveCheck : public TickBase {
  Routine Tick() override {
    auto play = GameRelevantDatas::Instance;
    if (GameStateManager::Instance->IsOver() || isAlreadyTriggered || play->MoveAmount == 0 || play->MoveAmount > 5)
      co_return;
    isAlreadyTriggered = true;
    AudioManager::Instance->PlaySound(GameAudioNames::Last5MoveEffect);
    play->OnLast5Moves.Raise();
    TopBarAnimationManager::React(LambReaction::WorriedIdle);
  }
  bool isAlreadyTriggered = false;
};
DESCRIBE(TickLast5MoveCheck)
