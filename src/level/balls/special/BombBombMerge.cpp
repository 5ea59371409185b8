// Two bombs clear a circle.
#include "app/audio/AudioManager.h"
#include "app/audio/VibrationBehaviour.h"
#include "foundation/common/Objects.h"
#include "level/balls/special/BombExplosion.h"
#include "level/balls/special/SpecialMerge.h"
#include "level/view/CameraShake2d.h"

class BombBombMerge : public SpecialMerge {
 public:
  float bombShakeAmount = 1;
  Vibration bombVibration;
  Template BombExplosion;
  BombBombBallExplosionAreaProperties ExplosionAreaProperties;
  Ref<Object> bombBombSR;  // what is seen of the two

 private:
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    // Both bombs get the same score: a bomb at 20 and a coefficient of 2 give 40 for each.
    int each = scores.bomb * scores.bombBombCoef;
    return {each, each};
  }

  // The second kind has no name because it isn't needed: the circle carries the first one as its
  // origin.
  Routine Play(MainAndSubType first, MainAndSubType) override {
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::BombBombMerge);
    // Everything below waits for the end of this clip, so shake, vibration and circle come
    // together when the bombs have merged.
    co_await PlayClip(animator, "Merge");
    if (auto camera = CameraShake2d::Instance) camera->AddShake(bombShakeAmount);
    VibrationBehaviour::Instance->Vibrate(bombVibration);
    SendCircle(BombExplosion, first, SearchBoosters(), ExplosionAreaProperties);
    AudioManager::Instance->PlaySound(GameAudioNames::BombExplosion);
    // Hidden only once the circle has been sent, so the bombs are seen until it takes over. Play
    // itself goes on until the fading is done.
    if (bombBombSR) bombBombSR->SetActive(false);
    EndExplosion();
    co_await UntilFaded();
  }
};
DESCRIBE(BombBombMerge, bombShakeAmount, bombVibration, BombExplosion, ExplosionAreaProperties, bombBombSR)
