// The order in which the locks and unlocks of a game field open: those with the highest OrderIndex first, all together.
// Only they are fed by the balls that go. A ball that several want flies to each of them.
//
// Coloured and special padlocks have an order each, and so a manager each.
#pragma once
#include "level/balls/BallBase.h"
#include "level/obstacles/locks/Padlock.h"

class LockManagerBase : public Component {
 public:
  bool AreThereAnyActiveLocks() const { return !_activeLocks.empty(); }  // or unlocks
  bool IsWanted(const BallBase& ball) const;                             // by one of them
  bool GetIsManagerActive() const { return isManagerActive; }
  void SetIsManagerActive(bool isActive) { isManagerActive = isActive; }

  std::string lockType, unLockType;  // types of level objects
  bool LowestFirst = false;          // the other way round

 protected:
  void OnEnabled() override;
  void OnDisabled() override { isManagerActive = false; }
  void OnQuit() override { isManagerActive = false; }

 private:
  using Padlocks = std::vector<Ref<Padlock>>;
  Padlocks AllPadlocks() const;
  Padlocks PadlocksInField() const;

  void UpdateAllLocksAndUnLocks();
  int TurnOf(const Padlock& padlock) const { return LowestFirst ? -padlock.OrderIndex : padlock.OrderIndex; }
  void TryGetHighestOrderIndex();
  void TryUpdateCurrentOrderIndex();
  void ActivateCurrentOrder();
  void OnActiveLockGetsUnlocked(Ref<Padlock> padlock);

  void OnBallRemoved(Ref<BallBase> ball);
  Routine FlyToLock(Ref<Padlock> padlock, std::string mainType, std::string subType, Vector2 from);

  Template FlightTemplate;
  Padlocks _activeLocks;  // whose turn it is
  static constexpr int none = std::numeric_limits<int>::min();
  int _currentOrderIndex = none;
  bool isManagerActive = false;
};

class NormalLockManager : public SceneSingleton<NormalLockManager, LockManagerBase> {};
class SpecialLockManager : public SceneSingleton<SpecialLockManager, LockManagerBase> {};
