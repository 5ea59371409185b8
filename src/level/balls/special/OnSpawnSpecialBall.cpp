// A special ball that a large group has left appears with a movement and a sound.
#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/ShowBriefly.h"
#include "level/balls/special/IOnSpawnSpecialBall.h"
#include "level/balls/special/SpecialBall.h"

class OnSpawnSpecialBall : public Component, public IOnSpawnSpecialBall {
 public:
  Template effect;

 private:
  void OnSpawn(Vector2 scale) override {
    object->SetLocalScale(scale);
    ShowBriefly(effect, object->Position());
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::SpecialBallMergeSound);
    Run(PlayClip(Get<SpecialBall>()->GetAnimator(), "Spawn"));
    Run(RestFromTaps());
  }
  Routine RestFromTaps() {
    constexpr float doubleTap = 0.4f;  // seconds
    auto ball = Get<BallBase>();
    ball->Hold(BallHold::Arrival);
    co_await Seconds(doubleTap);
    ball->LetGo(BallHold::Arrival);
  }
};
DESCRIBE(OnSpawnSpecialBall, effect)
