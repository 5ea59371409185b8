/*
 * Gives each kind of special ball its score when it starts, and lets a disco ball change its looks
 * and projectile. The shared start asks Worth of the concrete ball, so a kind sets its price by
 * its own formula over the common score settings.
 */
#include "level/balls/SpecialBall.h"

#include "foundation/remote/EditorClassInitializer.h"

DESCRIBE(SpecialBall, _triggerCollider, Visuals)
DESCRIBE(BallRocket)
DESCRIBE(BallBomb)
DESCRIBE(BallTNT)
DESCRIBE(BallDisco, DiscoFlyParticleTemplate)
DESCRIBE(BallCrossRocket)
DESCRIBE(BallBombBomb)
DESCRIBE(BallBombRocket)
DESCRIBE(BallDiscoBomb, DiscoFlyParticleTemplate)
DESCRIBE(BallDiscoRocket, DiscoFlyParticleTemplate)
DESCRIBE(BallDiscoCrossRocket)
DESCRIBE(BallDiscoDisco)

void SpecialBall::OnStart() {
  BallBase::OnStart();
  Score = Worth(EditorClassInitializer::Instance->Scores());
}
void DressedSpecialBall::OnStart() {
  // Comes before the shared start, so the type change is raised before the score is set.
  Raise(BallSlot::OnTypeChange);
  SpecialBall::OnStart();
}

void BallDisco::Wear(Template looks, Template projectile) {
  if (Visuals) {
    // The parent is read before the old looks are destroyed, so that the new ones hang in the same
    // place. Without old looks none are made, but the projectile is still taken over.
    auto parent = Visuals->Parent();
    Visuals->Destroy();
    Visuals = looks.Create(object->Position(), parent);
  }
  DiscoFlyParticleTemplate = projectile;
}

// --- what they are worth. A cross rocket counts as a bomb, two bombs as a disco ball.
using Scores = ScoresEditorClass;
int BallRocket::Worth(const Scores& scores) const { return scores.rocket; }
int BallCrossRocket::Worth(const Scores& scores) const { return scores.bomb; }
int BallBomb::Worth(const Scores& scores) const { return scores.bomb; }
int BallDisco::Worth(const Scores& scores) const { return scores.disco; }
int BallTNT::Worth(const Scores& scores) const { return scores.singleScore; }
int BallBombBomb::Worth(const Scores& scores) const { return scores.disco; }
// With a rocket at 10, a bomb at 20 and a coefficient of 2, this is 2 * (10 + 20) = 60.
int BallBombRocket::Worth(const Scores& scores) const { return scores.bombRocketCoef * (scores.rocket + scores.bomb); }
int BallDiscoBomb::Worth(const Scores& scores) const { return scores.discoBombCoef * (scores.bomb + scores.disco); }
int BallDiscoRocket::Worth(const Scores& scores) const {
  return scores.discoRocketCoef * (scores.disco + scores.rocket);
}
int BallDiscoCrossRocket::Worth(const Scores& scores) const {
  // Here the cross rocket counts as two rockets, not as the bomb it is worth alone: disco 50,
  // rocket 10 and coefficient 2 give 2 * (50 + 20) = 140.
  return scores.discoRocketCoef * (scores.disco + 2 * scores.rocket);
}
int BallDiscoDisco::Worth(const Scores& scores) const { return 2 * scores.disco * scores.discoDiscoCoef; }
