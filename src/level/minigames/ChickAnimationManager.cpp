// The chick that waits to be saved, ever more afraid as the time runs out.
#include "engine/Animator.h"
#include "engine/Drawing.h"
#include "level/minigames/MiniGameAlarm.h"
#include "level/minigames/MiniGameCharacterAnimationAbstractBase.h"
#include "level/minigames/MiniGameCountDownManager.h"

struct ChickStage {
  std::string State;                                       // of the animator
  float Percent = 0;                                       // of the game's time
  MiniGamesAudioNames Sound = MiniGamesAudioNames::Blank;  // with which it begins
};
DESCRIBE(ChickStage, State, Percent, Sound)

class ChickAnimationManager : public MiniGameCharacterAnimationAbstractBase {
  // The clock says when the next stage comes: so the chick rests with it. The last one has the alarm.
  Routine PlayAnimations() override {
    auto clock = MiniGameCountDownManager::Instance;
    float percentLeft = 100;
    for (stage = 0; stage < int(Stages.size()); ++stage) {
      auto& now = Stages[stage];
      animator->Trigger(now.State);
      AudioManager::Instance->PlaySoundOneShot(now.Sound);
      if (&now == &Stages.back()) MiniGameAlarm::Instance->AlarmAnimation();
      percentLeft -= now.Percent;
      while (100 * clock->PartLeft() > percentLeft) co_await NextFrame();
    }
  }

  Routine WinAnimation() override {
    static constexpr int calmStages = 3;
    MiniGameAlarm::Instance->DeactiveAlarmAnimation();
    animator->Trigger(stage < calmStages ? winTrigger : Win2);
    co_await Seconds(animator->ClipLength() / 4);
  }

  Routine LoseAnimation() override {
    MiniGameAlarm::Instance->DeactiveAlarmAnimation();
    bigBangSmokeEffect->Play();
    smokeEffect->Play();
    co_await Seconds(0.2f);
    SetActiveCharacterGO();
  }

  void SetActiveCharacterGO() override { characterSkin->SetActive(false); }

  int stage = 0;

 public:
  std::vector<ChickStage> Stages;
  std::string winTrigger, Win2;  // saved in good time, or at the last moment
  Ref<Animator> animator;
  Ref<Object> characterSkin;
  Ref<Particles> bigBangSmokeEffect, smokeEffect;
};
DESCRIBE(ChickAnimationManager, Stages, winTrigger, Win2, animator, characterSkin, bigBangSmokeEffect, smokeEffect)
