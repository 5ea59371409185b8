/*
 * Picks the padlocks of the current field whose turn it is and feeds them with the balls that are
 * removed. Once the level objects are loaded, the padlocks take hold of their things and the first
 * turn is chosen; a change of field chooses anew. A removed ball sends an icon to each active
 * padlock that wants it, and the count goes up on arrival. When the last active padlock reports
 * back, the next turn starts.
 */
#include "level/obstacles/locks/LockManagerBase.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/BentPath.h"
#include "app/flyins/FlyingIcon.h"
#include "level/balls/BallInfo.h"
#include "level/balls/BallManager.h"
#include "level/core/GameStateManager.h"
#include "level/core/Interaction.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(LockManagerBase, lockType, unLockType, LowestFirst, FlightTemplate, _activeLocks, _currentOrderIndex,
         isManagerActive, AreThereAnyActiveLocks)
DESCRIBE(NormalLockManager)
DESCRIBE(SpecialLockManager)

void LockManagerBase::OnEnabled() {
  isManagerActive = true;
  LevelObjsManager::Instance->OnLevelObjsLoaded.Add(this, &LockManagerBase::UpdateAllLocksAndUnLocks);
  LevelFieldsManager::Instance->OnCurrentFieldChange.Add(this, [this](int, int, int) { TryGetHighestOrderIndex(); });
  BallManager::Instance->OnBallRemove.Add(this, &LockManagerBase::OnBallRemoved);
}

// --- who is there
LockManagerBase::Padlocks LockManagerBase::AllPadlocks() const {
  Padlocks all;
  for (auto& type : {lockType, unLockType})
    for (auto& padlock : LevelObjsManager::Instance->GetAll<Padlock>(type)) all.push_back(padlock);
  return all;
}
LockManagerBase::Padlocks LockManagerBase::PadlocksInField() const {
  auto padlocks = AllPadlocks();
  int field = LevelFieldsManager::Instance->CurrentFieldIndex;
  std::erase_if(padlocks, [&](auto& padlock) { return padlock->FieldIndex != field; });
  return padlocks;
}

// Padlocks of all fields take hold here, not just those of the current one, and they do so before
// any is activated.
void LockManagerBase::UpdateAllLocksAndUnLocks() {
  for (auto& padlock : AllPadlocks()) padlock->TryLockAttachedObj();
  TryGetHighestOrderIndex();
}

// --- whose turn it is
void LockManagerBase::TryGetHighestOrderIndex() {
  // Lowest first makes turns negative: orders 1 and 2 become -1 and -2, and -1 wins. Starting from
  // 0 would beat both, so that search starts from the smallest int.
  _currentOrderIndex = LowestFirst ? none : 0;
  for (auto& padlock : PadlocksInField()) _currentOrderIndex = std::max(_currentOrderIndex, TurnOf(*padlock));
  ActivateCurrentOrder();
}

// Takes the highest turn strictly below the current one: orders 5, 3, 3, 1 go as 5, then both 3s,
// then 1. With none left, nothing changes.
void LockManagerBase::TryUpdateCurrentOrderIndex() {
  int next = none;
  for (auto& padlock : PadlocksInField())
    if (TurnOf(*padlock) < _currentOrderIndex) next = std::max(next, TurnOf(*padlock));
  if (next == none) return;
  _currentOrderIndex = next;
  ActivateCurrentOrder();
}

void LockManagerBase::ActivateCurrentOrder() {
  _activeLocks = PadlocksInField();
  std::erase_if(_activeLocks, [&](auto& padlock) { return TurnOf(*padlock) != _currentOrderIndex; });
  for (auto& padlock : _activeLocks) {
    padlock->ActivateLock();
    padlock->OnLockGetsUnlocked.Add(this, &LockManagerBase::OnActiveLockGetsUnlocked);
  }
}

void LockManagerBase::OnActiveLockGetsUnlocked(Ref<Padlock> padlock) {
  // A padlock raises its event after opening and again when it is disabled, so a raise counts only
  // if it takes the padlock off the list.
  bool isOneLess = std::erase(_activeLocks, padlock) > 0;
  if (isOneLess && _activeLocks.empty() && !object->IsLeaving()) TryUpdateCurrentOrderIndex();
}

// --- balls that go feed them
bool LockManagerBase::IsWanted(const BallBase& ball) const {
  // A padlock that has its last ball stays on the list until it has finished opening, hence the
  // first check.
  return std::ranges::any_of(_activeLocks, [&](auto& padlock) {
    return !padlock->IsUnlocked() && padlock->CheckTypeMatch(ball.MainType, ball.SubType);
  });
}

void LockManagerBase::OnBallRemoved(Ref<BallBase> ball) {
  if (!isManagerActive || object->IsLeaving() || GameStateManager::IsWon()) return;
  for (auto& padlock : _activeLocks)
    if (!padlock->IsUnlocked() && padlock->CheckTypeMatch(ball->MainType, ball->SubType))
      Run(FlyToLock(padlock, ball->MainType, ball->SubType, ball->object->Position()));
}

// Kind and place come by value, as the ball may be gone long before the icon lands. The padlock
// can go or fill up during the flight too, so it is checked again at the end. A ball without info
// is logged and not counted.
Routine LockManagerBase::FlyToLock(Ref<Padlock> padlock, std::string mainType, std::string subType, Vector2 from) {
  auto info = InfoOf(mainType, subType);
  if (!info) {
    Log::Error(
        "There is no scriptable object for given type of ball! Can't make a flying sprite to {0}! Ball : {1},{2}. Lock "
        ": {3}",
        padlock->LevelObjType == lockType ? "lock" : "UnLock", mainType, subType, padlock->LevelObjName);
    co_return;
  }
  Interaction flight("Lock");  // the last move waits for it
  FlyingIcon icon(FlightTemplate, info->MissionIcon, from);
  from.x += 1;
  Vector2 to = padlock->object->Position();
  icon.SetOff(from, to, {0.5f, MiddleOfBentPath(from, to, {0.1f, 0.1f})}, 0.25f);
  while (icon.IsUnderWay()) {
    icon.Step();
    co_await EndOfFrame();
  }
  icon.Destroy();
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::CollectObjectsExplosionSound);
  if (padlock && isManagerActive && !GameStateManager::IsWon()) padlock->IncreaseCurrentAmountAndCheckLock(1);
}
