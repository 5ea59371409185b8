/*
 * Turns the engine's events on a ball into slots that its behaviours listen to. Behaviours find a
 * slot through GetActionByName; the ball then raises it with CurrentActionData, which is filled
 * just before. Explode and GetAffectedByNeighbor pass on the caller's data instead. Apart from its
 * index, name and type, the ball changes nothing here itself.
 */
#include "level/core/BallBase.h"

DESCRIBE(BallBase, MainType, SubType, Score, Index, Neighboors, isDestroyed, isInteractable, canAcceptInput,
         ChangeToType, Destroy)

void BallBase::OnStart() {
  // An index of 0 means that none was stored. It must be settled before SetName, which puts it
  // into the name, as in Rocket_Normal_12.
  if (!Index) Index = Id();
  SetName();
  Raise(BallSlot::OnStart, CurrentActionData);
}
void BallBase::SetName() { object->Name = Format("{0}_{1}_{2}", MainType, SubType, Index); }

// The name must match a BallSlot value. The reference points into this ball's own array, so it is
// good only as long as the ball.
BallAction& BallBase::GetActionByName(std::string_view name) {
  auto slot = ValueOf<BallSlot>(name);
  if (!slot) throw std::runtime_error("Does not have a type of action for given name : " + std::string(name));
  return actions[int(*slot)];
}

void BallBase::ChangeToType(std::string subType) {
  // The old type is kept and the name renewed before the slot is raised, so handlers see the new
  // SubType beside the previous one.
  CurrentActionData.PreviousSubType = std::exchange(SubType, std::move(subType));
  SetName();
  Raise(BallSlot::OnTypeChange, CurrentActionData);
}

void BallBase::Explode(const BallActionData& data) {
  // The permission slot isn't asked here; a caller that wants its answer must raise it first. The
  // flags are checked only here and in GetAffectedByNeighbor, so the other slots are raised for a
  // destroyed ball too.
  if (!isDestroyed && isInteractable) Raise(BallSlot::OnExplode, data);
}
void BallBase::GetAffectedByNeighbor(const BallActionData& data) {
  if (!isDestroyed && isInteractable) Raise(BallSlot::OnGetAffectedByNeighbor, data);
}

void BallBase::OnUpdate() { Raise(BallSlot::OnUpdate, CurrentActionData); }
void BallBase::OnContactBegin(const Contact& contact) {
  // The contact stays in the data afterwards, so handlers of other slots see the last one, even if
  // it has ended.
  CurrentActionData.ContactData = contact;
  Raise(BallSlot::OnContactEnter, CurrentActionData);
}
void BallBase::OnContactEnd(const Contact& contact) {
  CurrentActionData.ContactData = contact;
  Raise(BallSlot::OnContactExit, CurrentActionData);
}
void BallBase::OnOverlapBegin(Ref<Collider> other) {
  // Overlaps have their own field and leave the last contact as it was.
  CurrentActionData.ColliderData = other;
  Raise(BallSlot::OnOverlapEnter, CurrentActionData);
}
void BallBase::OnOverlapEnd(Ref<Collider> other) {
  CurrentActionData.ColliderData = other;
  Raise(BallSlot::OnOverlapExit, CurrentActionData);
}
void BallBase::OnDisabled() { Raise(BallSlot::OnObjDisable, CurrentActionData); }
void BallBase::OnDestroyed() { Raise(BallSlot::OnObjDestroy, CurrentActionData); }
