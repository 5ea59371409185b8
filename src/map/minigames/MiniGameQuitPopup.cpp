// Asks before a mini game is left, and says who relies on the player.
#include "engine/Text.h"
#include "engine/View.h"
#include "level/minigames/MiniGameInGameDataHandler.h"

class MiniGameQuitPopup : public Component {
  void OnStart() override {
    auto& looks = MiniGameInGameDataHandler::Instance->GetMiniGameConceptInGameReferences();
    conceptCharacterSpritePlaceHolder->Sprite = looks.MiniGameConceptQuitGameAnimationSprite;
    conceptText->Key = looks.MiniGameConceptQuitGameLocalizationKey;
  }

 public:
  Ref<Picture> conceptCharacterSpritePlaceHolder;
  Ref<Label> conceptText;
};
DESCRIBE(MiniGameQuitPopup, conceptCharacterSpritePlaceHolder, conceptText)
