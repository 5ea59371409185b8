// The press above the chick. It comes down with the clock, and reaches the chick's head when the time is up.
// Then nothing holds it any more.
#include "engine/Drawing.h"
#include "level/minigames/LoopedSound.h"
#include "level/minigames/MiniGameCountDownManager.h"
#include "level/view/CameraSizeManager.h"

class ChickDestroyerManager : public Component {
  void OnUpdate() override {
    auto clock = MiniGameCountDownManager::Instance;
    Vector2 press = destroyerPosition->Position();
    press.y = clock->PartLeft() > 0 ? HeightByClock(clock->PartLeft())
                                    : std::max(characterFeet->Position().y, press.y - fallSpeed * Time::Delta());
    destroyerPosition->SetPosition(press);
    sound.SetIsWanted(clock->IsCounting());
  }
  float HeightByClock(float partLeft) const {
    auto camera = CameraSizeManager::Instance;  // which shakes; its rig doesn't
    float top = camera->Rig()->Position().y + camera->gameCamera->Height / 2;
    float start = top - destroyerStartPositionOffSet;
    return Mix(characterPosition->Position().y, start, partLeft);
  }
  void OnDisabled() override { sound.SetIsWanted(false); }

  static constexpr float fallSpeed = 9;  // metres a second
  LoopedSound sound{MiniGamesAudioNames::PressSound, 0.4f};

 public:
  Ref<Object> characterPosition;           // the top of its head
  Ref<Object> characterFeet;               // on the table
  Ref<Object> destroyerPosition;           // the lower edge of the press
  float destroyerStartPositionOffSet = 5;  // of that edge, in metres below the upper one of the screen
};
DESCRIBE(ChickDestroyerManager, characterPosition, characterFeet, destroyerPosition, destroyerStartPositionOffSet)
