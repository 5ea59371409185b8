// Behaviours by which balls know whom they touch. An area a little larger than the ball finds the areas of others.
#include "engine/View.h"
#include "level/balls/MainOneToManySubTypes.h"
#include "level/balls/OnActionBase.h"

class NeighbourAction : public OnActionBase {
 protected:
  // The ball whose area it is; none if it is anything else.
  Ref<BallBase> BallAround(Ref<Collider> area) const {
    if (!area || !LayerToCheck.HasNumber(area->object->Layer.Number())) return nullptr;
    auto parent = area->object->Parent();
    return parent ? parent->Get<BallBase>() : nullptr;
  }

 public:
  Layers LayerToCheck;
};
DESCRIBE(NeighbourAction, LayerToCheck)

class OnOverlapEnterAddNeighboor : public NeighbourAction {
  bool OnAction(const BallActionData& data) override {
    auto other = BallAround(data.ColliderData);
    auto& neighbours = AttachedBall()->Neighboors;
    if (!other || neighbours.Has(other->Index)) return false;
    neighbours[other->Index] = other;
    return true;
  }
};
DESCRIBE(OnOverlapEnterAddNeighboor)

class OnOverlapExitRemoveNeighboor : public NeighbourAction {
  bool OnAction(const BallActionData& data) override {
    auto other = BallAround(data.ColliderData);
    return other && AttachedBall()->Neighboors.Remove(other->Index);
  }
};
DESCRIBE(OnOverlapExitRemoveNeighboor)

// Particles that run while balls of certain kinds touch this one. Nothing uses them today.
class TouchParticles : public OnActionBase {
 protected:
  bool IsWanted(const BallBase& ball) const { return MatchesAny(TypesToActivate, ball.MainType, ball.SubType); }

 public:
  std::vector<MainOneToManySubTypes> TypesToActivate;
  Ref<Particles> ParticleObj;
};
DESCRIBE(TouchParticles, TypesToActivate, ParticleObj)

class OnOverlapEnterActivateParticle : public TouchParticles {
  bool OnAction(const BallActionData& data) override {
    auto other = BallOf(data.ColliderData);
    if (!other || !IsWanted(*other)) return false;
    if (!ParticleObj->IsPlaying() || !ParticleObj->IsLooping) {
      ParticleObj->IsLooping = true;
      ParticleObj->Play();
    }
    return true;
  }
};
DESCRIBE(OnOverlapEnterActivateParticle)

// Stands after the behaviour that takes the leaving ball off the neighbours.
class OnOverlapExitDisableParticleInNoNeighboorGivenType : public TouchParticles {
  bool OnAction(const BallActionData&) override {
    for (auto& [index, neighbour] : AttachedBall()->Neighboors)
      if (neighbour && IsWanted(*neighbour)) return true;
    if (ParticleObj->IsPlaying() && ParticleObj->IsLooping) {
      ParticleObj->IsLooping = false;
      ParticleObj->Stop();
    }
    return true;
  }
};
DESCRIBE(OnOverlapExitDisableParticleInNoNeighboorGivenType)
