// Puts whom the mini game is about into the field.
#include "level/core/TickBase.h"
#include "level/minigames/MiniGameInGameDataHandler.h"
#include "level/view/LevelFieldsManager.h"

class TickSpawnMiniGameConceptCharacter : public TickBase {
  Routine Tick() override {
    auto& who = MiniGameInGameDataHandler::Instance->GetMiniGameConceptInGameReferences();
    who.MiniGameConceptGameplayAnimationTemplate.Create(LevelFieldsManager::Instance->GetCurrentFieldPosition());
    co_return;
  }
};
DESCRIBE(TickSpawnMiniGameConceptCharacter)
