#include "level/balls/BallBase.h"

#include "engine/View.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/obstacles/BaseLevelObject.h"

DESCRIBE(IExplodable, Explode, ExplodeWithPermission, GetAffectedByNeighborWithPermission)
DESCRIBE(BallBase, MainType, SubType, Score, Index, FieldIndex, Neighboors, isChecked, isVisible, isBehindGlass,
         isDestroyed, isInteractable, isAvailableForSimilarityCheck, canAcceptInput, isPinned, isConnectedToAnyChain,
         PinTemplate, ChangeToType, RefreshCurrentType, GameTick, Destroy, Lock, Unlock, Pin, UnPin, SetIsInteractable,
         SetIndex, SetName, GetAffectedByNeighbor, IsHasLock, IsConnectedToAnyChain, CanBeTeleported, Rigidbody,
         Collider, AttachedLock, PinObj)

// --- what kind it is
void BallBase::SetIndex() {
  if (!Index) Index = object->Id();
}
void BallBase::SetName() {
  SetIndex();
  object->Name = Format("{0}_{1}_{2}", MainType, SubType, Index);
}

void BallBase::ChangeToType(std::string subType) {
  CurrentActionData.PreviousSubType = std::exchange(SubType, std::move(subType));
  SetName();
  Raise(BallSlot::OnTypeChange);
}
void BallBase::RefreshCurrentType() {
  SetName();
  CurrentActionData.PreviousSubType = SubType;
  Raise(BallSlot::OnTypeChange);
}

// --- what happens to it
BallAction& BallBase::GetActionByName(std::string_view name) {
  auto slot = ValueOf<BallSlot>(name);
  if (!slot) throw std::runtime_error("Does not have a type of action for given name : " + std::string(name));
  return Slot(*slot);
}

// Handlers get a copy: what they do to the ball doesn't change what the next ones hear.
bool BallBase::Raise(BallSlot slot) {
  if (Slot(slot).IsEmpty()) return false;
  BallActionData now = CurrentActionData;
  return Slot(slot).Raise(now);
}
void BallBase::GameTick() { Raise(BallSlot::OnGameTick); }

bool BallBase::Allows(BallSlot permission, const BallActionData& data) {
  return Slot(permission).IsEmpty() || Slot(permission).Raise(data);
}
void BallBase::Explode(const BallActionData& data) {
  if (CanBeHit()) Slot(BallSlot::OnExplode).Raise(data);
}
void BallBase::ExplodeWithPermission(const BallActionData& data) {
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
// Two kinds were renamed since many levels were made.
static std::pair<std::string, std::string> CurrentKind(const BallSaveData& data) {
  if (data.MainType == "Disco") return {"BombBomb", "Normal"};
  if (data.MainType == "Bomb") return {"CrossRocket", "Normal"};
  return {data.MainType, data.SubType};
}

void BallBase::LoadData(const BallSaveData& data) {
  std::tie(MainType, SubType) = CurrentKind(data);
  FieldIndex = data.FieldIndex;
  Index = data.Index;
  object->SetPosition(data.Position);
  if (data.isPinned) Pin();
  else UnPin();
  isPinned = data.isPinned;

  LoadDataEditorActions(data);
  ReadOwnData(data.AdditionalData);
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

// --- locks, chains, pins
void BallBase::Lock() {
  FindBodyAndCollider();
  isInteractable = canAcceptInput = false;
  Rigidbody->Type = BodyType::Static;
}
void BallBase::Unlock() {
  FindBodyAndCollider();
  isInteractable = canAcceptInput = true;
  Rigidbody->Type = BodyType::Dynamic;
}

void BallBase::OnChainConnect(const ChainConnectionData& data) {
  FindBodyAndCollider();
  Collider->SetEnabled(data.IsColliderEnabled);
  Rigidbody->Type = data.RBType;
  isConnectedToAnyChain = true;
}
void BallBase::OnChainDisconnect() {
  FindBodyAndCollider();
  Collider->SetEnabled(true);
  Rigidbody->Type = BodyType::Dynamic;
  isConnectedToAnyChain = false;
}

void BallBase::Pin() {
  if (!PinTemplate || PinObj) return;
  isPinned = true;
  PinObj = PinTemplate.Create(object->Position(), object);
  FindBodyAndCollider();
  if (!Rigidbody) return;
  beforePin = BodyCondition::Of(*Rigidbody);
  BodyCondition::Frozen(BodyType::Kinematic).ApplyTo(*Rigidbody);
  Rigidbody->Velocity = {};
  PinObj->SetActive(false);  // only the level's designer sees it
}
void BallBase::UnPin() {
  if (!PinObj) return;
  PinObj->Destroy();
  PinObj = nullptr;
  isPinned = false;
  if (Rigidbody) beforePin.ApplyTo(*Rigidbody);
}

void BallBase::SetIsInteractable(bool interactable) {
  isInteractable = interactable;
  static constexpr Color grey{0.5f, 0.5f, 0.5f, 1};
  for (auto& picture : object->GetAllInChildren<Picture>()) picture->Color = interactable ? White : grey;
}

Ref<BallBase> BallOf(Ref<Collider> collider) {
  if (!collider) return nullptr;
  if (auto ball = collider->object->Get<BallBase>()) return ball;
  auto parent = collider->object->Parent();
  return parent ? parent->Get<BallBase>() : nullptr;
}
