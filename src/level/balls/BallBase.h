// A ball of a level. It does almost nothing by itself: its look, its explosion and all else are behaviours beside it
// (OnActionBase), which serve its slots.
#pragma once
#include <array>
#include <memory>

#include "level/balls/BallAction.h"
#include "level/balls/BallHolds.h"
#include "level/balls/IBallInteractable.h"
#include "level/balls/IExplodable.h"
#include "level/balls/IPinable.h"
#include "level/core/EditableBehaviour.h"
#include "level/files/ISaveLoad.h"
#include "level/obstacles/IChainConnect.h"
#include "level/obstacles/IGameLockable.h"
#include "level/obstacles/ITeleportable.h"

class Picture;
struct ScoresEditorClass;
struct SpawnGroupDataEntry;

class BallBase : public EditableBehaviour,
                 public IGameLockable,
                 public ISaveLoadBall,
                 public IChainConnect,
                 public IPinable,
                 public IBallInteractable,
                 public IExplodable,
                 public ITeleportable {
 public:
  // --- what kind it is
  void SetIndex();  // a new one, unless it has one
  void SetName();   // from its kind and index
  virtual void ChangeToType(std::string subType);
  void RefreshCurrentType();  // as if it had changed to what it is

  // --- what happens to it
  BallAction& GetActionByName(std::string_view name);  // fails if there is no such slot
  void GameTick();                                     // in every pass
  // Nothing happens to a ball that is going already or that can't be touched. Without data it takes its own.
  void Explode() override;
  void Explode(const BallActionData& data);
  void ExplodeWithPermission() override;
  void ExplodeWithPermission(const BallActionData& data);
  void GetAffectedByNeighbor();
  void GetAffectedByNeighborWithPermission() override;
  void GetAffectedByNeighborWithPermission(const BallActionData& data);
  void Destroy() { object->Destroy(); }

  // --- level files
  void LoadData(const BallSaveData& data) final;
  BallSaveData SaveData() final;

  // --- what holds it, and what it is free to do: see BallHolds.h
  void Hold(BallHold hold);
  void LetGo(BallHold hold);                   // as often as it was taken; otherwise nothing happens
  void SetIsHeld(BallHold hold, bool isHeld);  // by a holder that there is only once
  bool IsHeldBy(BallHold hold) const { return holds.Has(hold); }
  bool isInteractable() const { return holds.CanBeHit(); }                    // may explode and be hit
  bool canAcceptInput() const { return holds.TakesTaps(); }                   // a tap on it counts
  bool isAvailableForSimilarityCheck() const { return holds.JoinsGroups(); }  // pops with others of its colour

  // --- locks, chains, pins, teleports
  void Lock() override;  // each lock opens with an Unlock of its own
  void Unlock() override;
  bool IsHasLock() const override { return AttachedLock || IsHeldBy(BallHold::Lock); }
  Ref<BaseLevelObject> InteractableLock() const override { return AttachedLock; }
  void SetInteractableLock(Ref<BaseLevelObject> lock) override { AttachedLock = lock; }
  void OnChainConnect(const ChainConnectionData& data) override;
  void OnChainDisconnect(const ChainConnectionData& data) override;
  bool IsConnectedToAnyChain() const override { return IsHeldBy(BallHold::Chain); }
  void Pin() override;
  void UnPin() override;
  void SetIsInteractable(bool isInteractable) override;  // grey while it isn't
  bool CanBeTeleported() const override { return !isPinned && !holds.IsAnyOnBody(); }

  std::string MainType, SubType;
  int Score = 0;        // for the player when it goes
  int Index = 0;        // its own in the level: from the level file, or below zero
  int FieldIndex = -1;  // the game field that it belongs to
  Ref<Body> Rigidbody;
  Ref<::Collider> Collider;
  OrderedMap<int, Ref<BallBase>> Neighboors;  // that touch it, by their index
  bool isChecked = false;                     // by the search that runs
  bool isVisible = false;                     // in the camera's view
  bool isBehindGlass = false;
  bool isDestroyed = false;  // it has exploded and is going
  bool isPinned = false;     // Pin and UnPin say so; a template may, before it starts

  // The spawn entry that it counts against, if any. Shared, for the entry belongs to the level's header.
  std::shared_ptr<SpawnGroupDataEntry> GetConnectedSpawnEntry() const { return ConnectedSpawnEntry; }
  void SetConnectedSpawnEntry(std::shared_ptr<SpawnGroupDataEntry> entry) { ConnectedSpawnEntry = std::move(entry); }

 protected:
  virtual void LoadDataEditorActions(const BallSaveData&) {}
  virtual void LoadDataGameActions(const BallSaveData& data);  // puts its look on
  // What only this kind has: the text that level files keep as AdditionalData.
  virtual void ReadOwnData(const std::string&) {}
  virtual std::string OwnData() const { return {}; }

  // Its Score. Kinds that the table doesn't have keep that of their template.
  virtual int Worth(const ScoresEditorClass&) const { return Score; }

  void OnStart() override;
  void OnUpdate() override;
  void OnContactBegin(const Contact& contact) override;
  void OnContactEnd(const Contact& contact) override;
  void OnOverlapBegin(Ref<::Collider> other) override;
  void OnOverlapEnd(Ref<::Collider> other) override;
  void OnDisabled() override;
  void OnDestroyed() override;

  BallAction& Slot(BallSlot slot) { return slots[int(slot)]; }
  bool Raise(BallSlot slot);  // with its own data
  BallActionData CurrentActionData;

 private:
  bool CanBeHit() const { return !isDestroyed && isInteractable(); }
  bool Allows(BallSlot permission, const BallActionData& data);
  void FindBodyAndCollider();
  void UpdateBody();

  std::array<BallAction, int(BallSlot::OnObjDestroy) + 1> slots;
  std::shared_ptr<SpawnGroupDataEntry> ConnectedSpawnEntry;
  BallHolds holds;
  BodyCondition free;                       // its body while nothing holds that
  std::vector<ChainConnectionData> chains;  // that it hangs on
  std::vector<std::pair<Ref<Picture>, Color>> beforeGrey;
  Ref<BaseLevelObject> AttachedLock;
  Template PinTemplate;
  Ref<Object> PinObj;
};

Ref<BallBase> BallOf(Ref<Collider> collider);  // on the collider's object or the one above it
