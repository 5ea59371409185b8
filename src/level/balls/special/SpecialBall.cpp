/*
 * Gives special balls their looks and their scores. Wear swaps a disco ball's visuals and
 * projectile for those of a colour, and GetAnimator looks the animator up anew, so it follows such
 * a swap. Each kind's Worth combines values from the shared score table.
 */
#include "level/balls/special/SpecialBall.h"

#include "foundation/remote/ScoresEditorClass.h"

DESCRIBE(SpecialBall, _triggerCollider, Visuals, DiscoFlyParticleTemplate)
DESCRIBE(BallRocket)
DESCRIBE(BallBomb)
DESCRIBE(BallTNT)
DESCRIBE(BallDisco)
DESCRIBE(BallCrossRocket)
DESCRIBE(BallBombBomb)
DESCRIBE(BallBombRocket)
DESCRIBE(BallDiscoBomb)
DESCRIBE(BallDiscoRocket)
DESCRIBE(BallDiscoCrossRocket)
DESCRIBE(BallDiscoDisco)

void DressedSpecialBall::OnStart() {
  Raise(BallSlot::OnTypeChange);
  SpecialBall::OnStart();
}

Ref<Animator> SpecialBall::GetAnimator() const { return Visuals ? Visuals->GetInChildren<Animator>() : nullptr; }

void SpecialBall::Wear(Ref<DiscoBallInfoSO> colour) {
  // Putting on the same colour again would destroy and rebuild the visuals for nothing.
  if (worn == colour) return;
  worn = colour;
  // Set before the check for visuals, so a ball without any still gets the projectile of its
  // colour.
  DiscoFlyParticleTemplate = colour->DiscoFlyParticleTemplate;
  if (!Visuals) return;
  // Read before the old visuals go, as the new ones take their place under the same parent.
  auto parent = Visuals->Parent();
  Visuals->Destroy();
  Visuals = colour->DiscoAnimation.Create(object->Position(), parent);
  if (auto looks = Visuals->Get<DiscoLooks>()) looks->Ball->Sprite = colour->MissionIcon;
}

// --- what they are worth. A cross rocket counts as a bomb, two bombs as a disco ball.
using Scores = ScoresEditorClass;
int BallRocket::Worth(const Scores& scores) const { return scores.rocket; }
int BallCrossRocket::Worth(const Scores& scores) const { return scores.bomb; }
int BallBomb::Worth(const Scores& scores) const { return scores.bomb; }
int BallDisco::Worth(const Scores& scores) const { return scores.disco; }
int BallTNT::Worth(const Scores& scores) const { return scores.singleScore; }
int BallBombBomb::Worth(const Scores& scores) const { return scores.disco; }
// With 10 for a rocket, 20 for a bomb and a factor of 2 this is 60, the sum of the pair that
// RocketBombMerge::Worth returns.
int BallBombRocket::Worth(const Scores& scores) const { return scores.bombRocketCoef * (scores.rocket + scores.bomb); }
int BallDiscoBomb::Worth(const Scores& scores) const { return scores.discoBombCoef * (scores.bomb + scores.disco); }
int BallDiscoRocket::Worth(const Scores& scores) const {
  return scores.discoRocketCoef * (scores.disco + scores.rocket);
}
int BallDiscoCrossRocket::Worth(const Scores& scores) const {
  // Here the cross rocket counts as two rockets, not as a bomb.
  return scores.discoRocketCoef * (scores.disco + 2 * scores.rocket);
}
int BallDiscoDisco::Worth(const Scores& scores) const { return 2 * scores.disco * scores.discoDiscoCoef; }
