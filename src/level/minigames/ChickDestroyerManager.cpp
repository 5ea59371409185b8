// The press above the chick. It comes down with the clock, and reaches the chick's head when the time is up.
#include "engine/Drawing.h"
#include "level/minigames/LoopedSound.h"
#include "level/minigames/MiniGameCountDownManager.h"
#include "level/view/CameraSizeManager.h"

class ChickDestroyerManager : public Component {
  void OnUpdate() override {
    auto clock = MiniGameCountDownManager::Instance;
    auto camera = CameraSizeManager::Instance;
    float start = camera->gameCamera->Seen().max.y - destroyerStartPositionOffSet;
    float height = Mix(characterPosition->Position().y, start, clock->PartLeft());
    destroyerPosition->SetPosition({destroyerPosition->Position().x, height});
    sound.SetIsWanted(clock->IsCounting());
  }
  void OnDisabled() override { sound.SetIsWanted(false); }

  LoopedSound sound{MiniGamesAudioNames::PressSound, 0.4f};

 public:
  Ref<Object> characterPosition;           // the top of its head
  Ref<Object> destroyerPosition;           // the lower edge of the press
  float destroyerStartPositionOffSet = 5;  // of that edge, in metres below the upper one of the screen
};
DESCRIBE(ChickDestroyerManager, characterPosition, destroyerPosition, destroyerStartPositionOffSet)
