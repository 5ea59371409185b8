/*
 * Runs a ball's life as a series of occasions: hooks of the engine, hits and changes of type each
 * raise a BallSlot, and the handlers added to that slot do the actual work. CurrentActionData
 * collects what is known between occasions, and handlers are given copies of it. Apart from that,
 * the ball keeps a set of holds, such as locks, chains, pins and flight. Hold and LetGo change the
 * set, and UpdateBody works out the body and collider anew from the holds, the chains and the
 * condition the body had when free.
 */
#include "level/balls/BallBase.h"

#include "engine/View.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/obstacles/BaseLevelObject.h"

DESCRIBE(IExplodable, Explode, ExplodeWithPermission, GetAffectedByNeighborWithPermission)
DESCRIBE(BallBase, MainType, SubType, Score, Index, FieldIndex, Neighboors, isChecked, isVisible, isBehindGlass,
         isDestroyed, isInteractable, isAvailableForSimilarityCheck, canAcceptInput, isPinned, IsHeldBy, PinTemplate,
         ChangeToType, RefreshCurrentType, GameTick, Destroy, Lock, Unlock, Pin, UnPin, SetIsInteractable, SetIndex,
         SetName, GetAffectedByNeighbor, IsHasLock, IsConnectedToAnyChain, CanBeTeleported, Rigidbody, Collider,
         AttachedLock, PinObj)

// --- what kind it is
void BallBase::SetIndex() {
  // 0 stands for no index yet; one that came from a level file is kept.
  if (!Index) Index = object->Id();
}
void BallBase::SetName() {
  SetIndex();
  object->Name = Format("{0}_{1}_{2}", MainType, SubType, Index);
}

void BallBase::ChangeToType(std::string subType) {
  // The old type has to be noted before handlers run, since they may compare it with the new one.
  CurrentActionData.PreviousSubType = std::exchange(SubType, std::move(subType));
  SetName();
  Raise(BallSlot::OnTypeChange);
}
void BallBase::RefreshCurrentType() {
  SetName();
  // Previous and current type are the same here, which tells handlers that the ball is only
  // dressed again.
  CurrentActionData.PreviousSubType = SubType;
  Raise(BallSlot::OnTypeChange);
}

// --- what happens to it
BallAction& BallBase::GetActionByName(std::string_view name) {
  auto slot = ValueOf<BallSlot>(name);
  // "OnExplode" finds the slot of that name. An unknown name throws, as there is no slot to return
  // a reference to.
  if (!slot) throw std::runtime_error("Does not have a type of action for given name : " + std::string(name));
  return Slot(*slot);
}

// Handlers get a copy: what they do to the ball doesn't change what the next ones hear.
bool BallBase::Raise(BallSlot slot) {
  // False can mean that nobody listens or that the last handler said no. Allows has to tell these
  // apart, so it checks for an empty slot itself.
  if (Slot(slot).IsEmpty()) return false;
  BallActionData now = CurrentActionData;
  return Slot(slot).Raise(now);
}
void BallBase::GameTick() { Raise(BallSlot::OnGameTick); }

bool BallBase::Allows(BallSlot permission, const BallActionData& data) {
  // A ball without a handler for the permission allows it.
  return Slot(permission).IsEmpty() || Slot(permission).Raise(data);
}
void BallBase::Explode(const BallActionData& data) {
  if (CanBeHit()) Slot(BallSlot::OnExplode).Raise(data);
}
void BallBase::ExplodeWithPermission(const BallActionData& data) {
  // CanBeHit is asked first, so the permission's handlers don't run for a ball that can't be hit.
  if (CanBeHit() && Allows(BallSlot::OnExplodePermission, data)) Slot(BallSlot::OnExplode).Raise(data);
}
void BallBase::GetAffectedByNeighborWithPermission(const BallActionData& data) {
  if (CanBeHit() && Allows(BallSlot::OnGetAffectedByNeighborPermission, data))
    Slot(BallSlot::OnGetAffectedByNeighbor).Raise(data);
}
void BallBase::GetAffectedByNeighbor() {
  if (CanBeHit()) Raise(BallSlot::OnGetAffectedByNeighbor);
}
void BallBase::Explode() { Explode(BallActionData(CurrentActionData)); }
void BallBase::ExplodeWithPermission() { ExplodeWithPermission(BallActionData(CurrentActionData)); }
void BallBase::GetAffectedByNeighborWithPermission() {
  GetAffectedByNeighborWithPermission(BallActionData(CurrentActionData));
}

// --- hooks
void BallBase::FindBodyAndCollider() {
  // What is already set is kept, so this can be called repeatedly.
  if (!Rigidbody) Rigidbody = Get<Body>();
  if (!Collider) Collider = Get<::Collider>();
}
void BallBase::OnStart() {
  SetName();
  FindBodyAndCollider();
  Score = Worth(EditorClassInitializer::Instance->Scores());
  Raise(BallSlot::OnStart);
}
void BallBase::OnUpdate() { Raise(BallSlot::OnUpdate); }
void BallBase::OnContactBegin(const Contact& contact) {
  CurrentActionData.ContactData = contact;
  Raise(BallSlot::OnContactEnter);
}
void BallBase::OnContactEnd(const Contact& contact) {
  CurrentActionData.ContactData = contact;
  Raise(BallSlot::OnContactExit);
}
void BallBase::OnOverlapBegin(Ref<::Collider> other) {
  CurrentActionData.ColliderData = other;
  Raise(BallSlot::OnOverlapEnter);
}
void BallBase::OnOverlapEnd(Ref<::Collider> other) {
  CurrentActionData.ColliderData = other;
  Raise(BallSlot::OnOverlapExit);
}
void BallBase::OnDisabled() { Raise(BallSlot::OnObjDisable); }
void BallBase::OnDestroyed() { Raise(BallSlot::OnObjDestroy); }

// --- level files
void BallBase::LoadData(const BallSaveData& data) {
  MainType = data.MainType;
  SubType = data.SubType;
  FieldIndex = data.FieldIndex;
  Index = data.Index;
  object->SetPosition(data.Position);
  if (data.isPinned) Pin();
  else UnPin();

  LoadDataEditorActions(data);
  ReadOwnData(data.AdditionalData);
  // Own data and previous type are in place before OnTypeChange is raised below. Otherwise
  // handlers would see the type from before loading as the previous one.
  CurrentActionData.PreviousSubType = SubType;
  LoadDataGameActions(data);

  Rotation = data.Rotation;
  ApplyRotation();
  ApplyScale();
}
void BallBase::LoadDataGameActions(const BallSaveData&) { Raise(BallSlot::OnTypeChange); }

BallSaveData BallBase::SaveData() {
  BallSaveData data;
  data.Position = object->Position();
  data.Rotation = Rotation;
  data.Scale = {ScaleX, ScaleY, 1};
  data.MainType = MainType;
  data.SubType = SubType;
  data.FieldIndex = FieldIndex;
  data.Index = Index;
  data.isPinned = isPinned;
  data.AdditionalData = OwnData();
  return data;
}

// --- what holds it
void BallBase::Hold(BallHold hold) {
  // LoadData can pin a ball before OnStart has looked these up.
  FindBodyAndCollider();
  // Taken only while no hold is on the body. With a second one it would record the restricted
  // condition as the free one, and the ball would stay restricted after its release.
  if (Rigidbody && !holds.IsAnyOnBody()) free = BodyCondition::Of(*Rigidbody);
  holds.Add(hold);
  if (BallHolds::IsOnBody(hold)) UpdateBody();
}
void BallBase::LetGo(BallHold hold) {
  if (holds.Remove(hold) && BallHolds::IsOnBody(hold)) UpdateBody();
}
void BallBase::SetIsHeld(BallHold hold, bool isHeld) {
  // Pinning twice thus adds one hold, and one UnPin ends it.
  if (IsHeldBy(hold) == isHeld) return;
  if (isHeld) Hold(hold);
  else LetGo(hold);
}

void BallBase::UpdateBody() {
  bool isSolid = !IsHeldBy(BallHold::Flight);
  // A single chain that wants the collider off is enough; without chains only flight counts.
  if (Collider) Collider->SetEnabled(isSolid && std::ranges::all_of(chains, &ChainConnectionData::IsColliderEnabled));
  if (!Rigidbody) return;
  auto condition = holds.Restrict(free);
  // The highest type among holds and chains wins, so this relies on the order of BodyType's
  // values.
  for (auto& chain : chains) condition.Type = std::max(condition.Type, chain.RBType);
  condition.ApplyTo(*Rigidbody);
  Rigidbody->IsSimulated = isSolid;
  // A held ball loses its speed and doesn't take it up again when it is let go.
  if (condition.Type != BodyType::Dynamic) Rigidbody->Velocity = {};
}

// --- locks, chains, pins
void BallBase::Lock() { Hold(BallHold::Lock); }
void BallBase::Unlock() {
  LetGo(BallHold::Lock);
  // The lock is forgotten only when no hold of that kind is left.
  if (!IsHeldBy(BallHold::Lock)) AttachedLock = nullptr;
}

void BallBase::OnChainConnect(const ChainConnectionData& data) {
  // Stored before Hold, because UpdateBody reads the list; OnChainDisconnect erases before LetGo
  // for the same reason.
  chains.push_back(data);
  Hold(BallHold::Chain);
}
void BallBase::OnChainDisconnect(const ChainConnectionData& data) {
  auto chain = std::ranges::find(chains, data);
  // An unknown connection must not end the hold that belongs to another chain.
  if (chain == chains.end()) return;
  chains.erase(chain);
  LetGo(BallHold::Chain);
}

void BallBase::Pin() {
  isPinned = true;
  SetIsHeld(BallHold::Pin, true);
  // A pinned ball that is pinned again keeps the object it has.
  if (!PinTemplate || PinObj) return;
  PinObj = PinTemplate.Create(object->Position(), object);
  PinObj->SetActive(false);  // only the level's designer sees it
}
void BallBase::UnPin() {
  isPinned = false;
  SetIsHeld(BallHold::Pin, false);
  if (PinObj) PinObj->Destroy();
  PinObj = nullptr;
}

void BallBase::SetIsInteractable(bool interactable) {
  bool isGrey = IsHeldBy(BallHold::Tool);
  // Already as asked. Going on would store grey as the pictures' own colour, and they would never
  // get the old one back.
  if (isGrey == !interactable) return;
  SetIsHeld(BallHold::Tool, !interactable);
  static constexpr Color grey{0.5f, 0.55f, 0.66f, 1};
  // Each picture's colour is kept beside it; on the way back the list is emptied, and pictures
  // that are gone by then are skipped.
  if (!interactable)
    for (auto& picture : object->GetAllInChildren<Picture>())
      beforeGrey.emplace_back(picture, std::exchange(picture->Color, grey));
  else
    for (auto& [picture, colour] : std::exchange(beforeGrey, {}))
      if (picture) picture->Color = colour;
}

Ref<BallBase> BallOf(Ref<Collider> collider) {
  // The collider may sit on the ball itself or on a direct child; it isn't searched for further
  // up.
  if (!collider) return nullptr;
  if (auto ball = collider->object->Get<BallBase>()) return ball;
  auto parent = collider->object->Parent();
  return parent ? parent->Get<BallBase>() : nullptr;
}
