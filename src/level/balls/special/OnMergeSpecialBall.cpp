// A merged ball arrives with a sound and a movement of its own.
#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/ShowBriefly.h"
#include "level/balls/special/IOnMergeSpecialBall.h"
#include "level/balls/special/SpecialBall.h"
#include "level/core/Interaction.h"

class OnMergeSpecialBall : public Component, public IOnMergeSpecialBall {
 public:
  GameAudioNames audioNames = GameAudioNames::Blank;
  Template effect;
  bool takesSize = false;  // becomes as large as the larger of the two

 private:
  void OnMerge(Vector2 newSize) override {
    if (takesSize) object->SetLocalScale(newSize);
    Run(Arrive());
  }
  Routine Arrive() {
    Interaction arrival("AdjustVisualGivenBall");
    AudioManager::Instance->PlaySoundOneShot(audioNames);
    ShowBriefly(effect, object->Position());
    co_await PlayClip(Get<SpecialBall>()->GetAnimator(), "Spawn");
  }
};
DESCRIBE(OnMergeSpecialBall, audioNames, effect, takesSize)
