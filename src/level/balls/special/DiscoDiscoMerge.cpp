// Two disco balls dance, then clear the whole field.
#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/ShowBriefly.h"
#include "level/balls/special/BombExplosion.h"
#include "level/balls/special/SpecialMerge.h"

// Plays the entry clip and the dance, then creates a growing circle where the merge stands and
// hides the pictures of the two. Play lasts until the circle has had its fixed steps to grow.
class DiscoDiscoMerge : public SpecialMerge {
 public:
  DiscoDiscoMerge() : SpecialMerge("DiscoDiscoMerge") {}

  int loopCount = 1;  // how often they dance
  Template DiscoExplosion, _discoDiscoExplosionParticle;
  DiscoDiscoBallExplosionAreaProperties ExplosionAreaProperties;
  int WaitForFramesBetweenEachAreaGrowth = 1;  // fixed steps
  std::vector<Ref<Picture>> DiscoDiscoSRs;     // what is seen of the two

 private:
  // Both are disco balls, so they count the same: with 100 for a disco ball and a coefficient of
  // 3, each is worth 300.
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    int each = scores.disco * scores.discoDiscoCoef;
    return {each, each};
  }

  Routine Play(MainAndSubType, MainAndSubType) override {
    co_await PlayClip(animator, "MergeEntry");
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::DiscoDiscoExplodeSound);
    for (int i = 0; i < loopCount; ++i) co_await PlayClip(animator, "MergeLoop");
    // The end clip is started but not awaited, so the circle begins while it plays.
    if (animator) animator->Trigger("MergeEnd");
    ShowBriefly(_discoDiscoExplosionParticle, object->Position());

    auto circle = DiscoExplosion.Create<BombExplosion>(object->Position());
    circle->SetOrigin("Bomb", "Normal", nullptr);
    // Area and pace have to be in place before StartExplosion.
    circle->Area = ExplosionAreaProperties;
    circle->WaitForFramesBetweenEachAreaGrowth = WaitForFramesBetweenEachAreaGrowth;
    circle->StartExplosion();
    for (auto& picture : DiscoDiscoSRs) picture->SetEnabled(false);
    // With 10 growths and 2 fixed steps for each, Play waits 20 steps; with no growths it ends at
    // once.
    int steps = ExplosionAreaProperties.AreaGrowthCount * WaitForFramesBetweenEachAreaGrowth;
    for (int i = 0; i < steps; ++i) co_await NextFixedStep();
  }
};
DESCRIBE(DiscoDiscoMerge, loopCount, DiscoExplosion, _discoDiscoExplosionParticle, ExplosionAreaProperties,
         WaitForFramesBetweenEachAreaGrowth, DiscoDiscoSRs)
