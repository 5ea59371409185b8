// Balls that go off when the player taps them or something hits them. What they do then is up to the SpecialExplosion
// beside them.
#pragma once
#include "engine/Animator.h"
#include "level/balls/BallBase.h"
#include "level/balls/special/DiscoBallInfoSO.h"
#include "level/balls/special/IBallVisuals.h"
#include "level/balls/special/INeighboorTrigger.h"

class SpecialBall : public BallBase, public IBallVisuals, public INeighboorTrigger {
 public:
  bool TryGetVisualObj(Ref<Object>& visuals) const override { return bool(visuals = Visuals); }
  bool TryGetNeighboorTrigger(Ref<::Collider>& trigger) const override { return bool(trigger = _triggerCollider); }

  Ref<Animator> GetAnimator() const;  // of its looks

  // Disco balls have looks and projectiles for each colour.
  void Wear(Ref<DiscoBallInfoSO> colour);
  Template DiscoFlyParticleTemplate;  // seeks the balls of its colour

 protected:
  int Worth(const ScoresEditorClass& scores) const override = 0;

  Ref<::Collider> _triggerCollider;
  Ref<Object> Visuals;

 private:
  Ref<DiscoBallInfoSO> worn;
};

class BallRocket : public SpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallBomb : public SpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallTNT : public SpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallDisco : public SpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};

// Mostly made by merges, which change no type: they put on their looks when they start.
class DressedSpecialBall : public SpecialBall {
 protected:
  void OnStart() override;
};
class BallCrossRocket : public DressedSpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallBombBomb : public DressedSpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallBombRocket : public DressedSpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallDiscoBomb : public DressedSpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallDiscoRocket : public DressedSpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallDiscoCrossRocket : public BallDiscoRocket {
  int Worth(const ScoresEditorClass& scores) const override;
};
class BallDiscoDisco : public DressedSpecialBall {
  int Worth(const ScoresEditorClass& scores) const override;
};
