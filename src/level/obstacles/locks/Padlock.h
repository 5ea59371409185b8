// A padlock hangs on a ball or an obstacle and shows how many balls it still wants of one kind. When its turn has come,
// each that goes flies to it and counts. After the last one it does what it is for: see LevelObjLock and
// LevelObjUnLock.
#pragma once
#include "engine/Drawing.h"
#include "engine/Physics.h"
#include "engine/Text.h"
#include "level/obstacles/BaseLevelObject.h"
#include "level/obstacles/IGameLock.h"
#include "level/obstacles/IGameLockable.h"

class Animator;

struct LevelObjLockData {  // in the level file
  std::string MainMatchType = "Normal", SubMatchType;
  int NeededCollectionAmount = 15;
  std::string LockedObjName;  // of a ball or a level object
};

struct PadlockSprites {
  Sprite Off, On, Opened;  // until its turn, in it, and after the last ball
};

class Padlock : public BaseLevelObject, public IGameLock {
 public:
  LevelObjSaveData SaveData() override;
  void ApplyRotation() override;  // turns the metal: the number stays upright
  bool TryLockAttachedObj() override;
  bool TryUnlockAttachedObj() override;
  void Lose(const IGameLockable& held);  // if it holds that, which is freed by force. It stays, and opens for nothing

  // --- its turn
  void ActivateLock();
  bool CheckTypeMatch(const std::string& mainType, const std::string& subType) const;
  void IncreaseCurrentAmountAndCheckLock(int amount);  // never above what it needs
  int AmountLeft() const { return LockData.NeededCollectionAmount - CurrentCollectedAmount; }
  bool IsActive() const { return isActive; }
  bool IsUnlocked() const { return isUnlocked; }  // or about to be
  Event<void(Ref<Padlock>)> OnLockGetsUnlocked;   // or it has gone before

  LevelObjLockData LockData;
  int CurrentCollectedAmount = 0;

 protected:
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void OnStart() override;
  void OnDisabled() override;

  virtual void Begin() = 0;     // with what it hangs on
  virtual void Act() = 0;       // after the last ball
  virtual void LeaveField() {}  // if it isn't needed any more
  virtual void StayAlone() {}   // without what it has held

  void Hold();
  Ref<IGameLockable> LockedObjLockable;
  Ref<Body> LockRB;
  Ref<Hinge> LockHingeJoint;
  Ref<Object> LockCollider;
  Ref<Animator> LockAnimator;

 private:
  void RefreshLock();
  void UpdateLockText();
  void ShowWantedKind();
  Routine Open();

  OrderedMap<std::string, PadlockSprites> LockSprites;  // by the colour wanted, or "Any"
  Ref<Picture> LockSpriteRenderer;
  Ref<Picture> TargetSprite;  // shows the kind wanted, if the padlock itself doesn't
  Ref<Object> LockMetalParent;
  Ref<Label> LockAmountText;
  bool isActive = false, isUnlocked = false, hasOpened = false, isHolding = false;
};
