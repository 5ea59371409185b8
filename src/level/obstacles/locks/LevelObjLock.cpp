#include "level/obstacles/locks/LevelObjLock.h"

#include "app/audio/AudioManager.h"
#include "engine/Animator.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(LevelObjLock, IsSolidOnChain, isConnectedToAnyChain)

// --- what it holds
void LevelObjLock::Begin() {
  LockedObjLockable->SetInteractableLock(this);
  auto& held = dynamic_cast<Component&>(*LockedObjLockable);
  if (auto body = held.Get<Body>()) LockHingeJoint->ConnectedBody = body;  // so the two don't push each other away
  auto levelObj = held.Get<BaseLevelObject>();
  if (levelObj && levelObj->LevelObjType.find("Chain") != std::string::npos) LockCollider->SetActive(IsSolidOnChain);
  Hold();
}

void LevelObjLock::OnChainConnect(const ChainConnectionData&) {
  isConnectedToAnyChain = true;
  if (!IsSolidOnChain) LockCollider->SetActive(false);
}

// --- how it goes
void LevelObjLock::Act() {
  LockedObjLockable->SetInteractableLock(this);  // of several the last one: there a chain breaks
  TryUnlockAttachedObj();
}

void LevelObjLock::LeaveField() {
  static constexpr float hop = 3, spin = 5, secondsOfFall = 3;
  LockHingeJoint->SetEnabled(false);
  LockCollider->SetActive(false);
  LockRB->Type = BodyType::Dynamic;
  LockRB->Push({0, hop * LockRB->Mass});
  LockRB->Twist(Random::Range(-spin, spin));
  object->Destroy(isConnectedToAnyChain ? 0 : secondsOfFall);
}

// It doesn't go along with the ball that it hung on, nor stand in anybody's way.
void LevelObjLock::StayAlone() {
  LockHingeJoint->SetEnabled(false);
  LockCollider->SetActive(false);
  LockRB->Type = BodyType::Static;
}

// --- until its turn
void LevelObjLock::OnStart() {
  Padlock::OnStart();
  if (!IsActive()) Run(RattleUntilItsTurn());
}

Routine LevelObjLock::RattleUntilItsTurn() {
  static constexpr float untilItMoves = 1;  // in the animation
  co_await Seconds(0.5f);
  for (float volume = 0.6f; !IsActive(); volume = 1) {
    float pause = 2 * float(Random::Range(8, 15));
    if (LevelFieldsManager::Instance->CurrentFieldIndex == FieldIndex) {
      LockAnimator->Trigger("Deactive_Lock");
      co_await Seconds(untilItMoves);
      if (IsActive()) co_return;
      AudioManager::Instance->PlaySoundOneShot(GameAudioNames::DeactiveLockAnimation, {.volume = volume});
      pause -= untilItMoves;
    }
    co_await Seconds(pause);
  }
}
