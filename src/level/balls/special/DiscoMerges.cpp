/*
 * Plays the merge of a disco ball with a bomb or a rocket. Play notes the other ball's kind and
 * the disco ball's colour, picks the matching pictures, and sends lights that each carry a
 * BallReplacement. The derived classes only fill in what is particular to their kind, through
 * Adjust, and say what the merge is worth.
 */
#include "level/balls/special/DiscoMerges.h"

#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/BallInfo.h"
#include "level/balls/projectiles/FlyToTargetBallAndReplaceBall.h"
#include "level/balls/special/DiscoBallInfoSO.h"

DESCRIBE(DiscoMerge, ExplosionWaitTime, DiscoBall, DiscoVisual, FlyToTargetBallTemplate)

void DiscoMerge::FindCurrentVisuals(const std::string& colour) {
  if (auto ball = InfoOf("Disco", colour); ball && DiscoBall) DiscoBall->Sprite = ball->MissionIcon;
  auto info = InfoOf(merged, colour);
  auto* visuals = dynamic_cast<DiscoBallInfoSO*>(info.Get());
  // Without a disco entry for this colour, the template and the picture set on the component stay
  // as they are.
  if (!visuals) return;
  FlyToTargetBallTemplate = visuals->DiscoFlyParticleTemplate;
  if (DiscoVisual) DiscoVisual->Sprite = visuals->MissionIcon;
}

Routine DiscoMerge::Play(MainAndSubType first, MainAndSubType second) {
  kind = std::move(first);
  colour = second.SubType;
  // This has to come before the lights are sent, because SendLight creates them from the template
  // chosen here.
  FindCurrentVisuals(colour);
  co_await PlayClip(animator, "MergeStart");
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::DiscoDiscoMergeSound);
  co_await PlayClip(animator, "MergeIdle");
  AudioManager::Instance->PlaySound(GameAudioNames::DiscoExplosion);
  co_await SendLights(Get<DiscoLights>(), colour, "FlyToTargetAndReplace");
  co_await PlayClip(animator, "MergeEnd");
  // The new balls are released only now, after all lights have arrived and the end clip is over.
  Release();
  EndExplosion();
  co_await UntilFaded();
}

Ref<FlyStraightToTargetBall> DiscoMerge::SendLight(int number) {
  auto replacement = BallReplacement::ByLight(number, ExplosionWaitTime, colour, kind);
  // The derived class completes the replacement before the light gets it.
  Adjust(replacement, number);
  return SendReplacingLight(FlyToTargetBallTemplate, object->Position(), replacement);
}

class BombDiscoMerge : public DiscoMerge {
 public:
  BombDiscoMerge() : DiscoMerge("BombDiscoMerge", "DiscoBomb") {}
  BombBallExplosionAreaProperties ExplosionAreaProperties;  // of each bomb

 private:
  // With 100 for a disco ball, 50 for a bomb and a coefficient of 2, the pair is worth 200 and
  // 100.
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    return {scores.disco * scores.discoBombCoef, scores.bomb * scores.discoBombCoef};
  }
  void Adjust(BallReplacement& replacement, int) const override {
    replacement.bombBallExplosionAreaProperties = ExplosionAreaProperties;
  }
};
DESCRIBE(BombDiscoMerge, ExplosionAreaProperties)

class RocketDiscoMerge : public DiscoMerge {
 public:
  RocketDiscoMerge() : DiscoMerge("RocketDiscoMerge", "DiscoRocket") {}
  RocketBallExplosionAreaProperties ExplosionAreaProperties;  // of each rocket
  float verticalChance = 0.5f;                                // that a rocket flies up and down
  std::vector<float> RotationsInTurn;                         // degrees; none: by chance

 private:
  std::pair<int, int> Worth(const ScoresEditorClass& scores) const override {
    return {scores.disco * scores.discoRocketCoef, scores.rocket * scores.discoRocketCoef};
  }
  void Adjust(BallReplacement& replacement, int number) const override {
    replacement.MakeRocket(ExplosionAreaProperties, verticalChance);
    // This follows MakeRocket so that the list has the last word on the rotation. With 0 and 90 in
    // it, lights 0, 1 and 2 get 0, 90 and 0 degrees.
    if (!RotationsInTurn.empty()) replacement.zRotation = RotationsInTurn[std::size_t(number) % RotationsInTurn.size()];
  }
};
DESCRIBE(RocketDiscoMerge, ExplosionAreaProperties, verticalChance, RotationsInTurn)
