/*
 * Counts the balls a padlock is given and, when it has enough, opens it step by step.
 * TryLockAttachedObj finds the thing by name and calls Begin, where the kinds of padlock differ;
 * ActivateLock then only changes the looks, while the manager decides who is fed. The last ball
 * sets isUnlocked and starts Open, which sets hasOpened later, calls Act and reports to the
 * manager. isHolding tells whether this padlock keeps its thing locked at the moment.
 */
#include "level/obstacles/locks/Padlock.h"

#include "app/audio/AudioManager.h"
#include "engine/Animator.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallInfo.h"
#include "level/balls/BallManager.h"
#include "level/core/Interaction.h"
#include "level/core/ScoreManager.h"
#include "level/files/AdditionalData.h"
#include "level/obstacles/LevelObjsManager.h"

DESCRIBE(LevelObjLockData, MainMatchType, SubMatchType, NeededCollectionAmount, LockedObjName)
DESCRIBE(PadlockSprites, Off, On, Opened)
DESCRIBE(Padlock, LockData, IsUnlocked, CurrentCollectedAmount, LockedObjLockable, LockRB, LockHingeJoint, LockCollider,
         LockAnimator, LockSprites, LockSpriteRenderer, TargetSprite, LockMetalParent, LockAmountText, isActive,
         isUnlocked, isHolding, AmountLeft, IncreaseCurrentAmountAndCheckLock)

static constexpr float shake = 0.5f;  // a random push to either side
static constexpr Color grey{0.72f, 0.72f, 0.76f, 1};

// --- level files
void Padlock::ReadOwnData(const std::string& json) {
  LockData = ReadAdditionalData<LevelObjLockData>(json);
  RefreshLock();
}
std::string Padlock::OwnData() const { return ToJson(LockData); }

LevelObjSaveData Padlock::SaveData() {  // however it sways at the moment
  // Read before the base class saves and put back into both the data and the member, so that
  // saving doesn't turn the padlock.
  float turn = Rotation;
  auto data = BaseLevelObject::SaveData();
  data.Rotation.z = Rotation = turn;
  return data;
}

// --- looks
void Padlock::ApplyRotation() {
  LockMetalParent->SetLocalRotation(Rotation);
  LockCollider->SetLocalRotation(Rotation);
}

void Padlock::RefreshLock() {
  // A kind without sprites of its own falls back to "Any"; without that either, the present
  // picture stays.
  auto* sprites = LockSprites.Find(LockData.SubMatchType);
  if (!sprites) sprites = LockSprites.Find("Any");
  if (sprites) LockSpriteRenderer->Sprite = hasOpened ? sprites->Opened : isActive ? sprites->On : sprites->Off;
  if (TargetSprite) ShowWantedKind();
  LockAmountText->Color = isActive ? White : grey;
  UpdateLockText();
}
void Padlock::UpdateLockText() { LockAmountText->Text = Format("{0}", AmountLeft()); }

void Padlock::ShowWantedKind() {
  if (LockData.SubMatchType == "_Blank") return;
  if (auto info = InfoOf(LockData.MainMatchType, LockData.SubMatchType)) TargetSprite->Sprite = info->MissionIcon;
  else
    Log::Error("Can't load given target SO! Won't load mission Image... Faulty Type : {0}-{1}", LockData.MainMatchType,
               LockData.SubMatchType);
}

// --- what it hangs on
static Ref<IGameLockable> FindLockable(const std::string& name) {
  // An obstacle of that name which isn't lockable doesn't end the search: a ball of the same name
  // can still be found.
  if (name.empty()) return nullptr;
  if (auto levelObj = LevelObjsManager::Instance->GetLevelObjByName(name))
    if (auto lockable = levelObj->Get<IGameLockable>()) return lockable;
  return BallManager::Instance->GetBallByName(name);
}

bool Padlock::TryLockAttachedObj() {
  // A second call must not run Begin again, which would lock or free the thing once more.
  if (LockedObjLockable) return true;
  LockedObjLockable = FindLockable(LockData.LockedObjName);
  if (!LockedObjLockable) {  // then it stays where it is
    LockHingeJoint->SetEnabled(false);
    LockRB->Type = BodyType::Static;
    return false;
  }
  Begin();
  return true;
}

void Padlock::Hold() {
  isHolding = true;
  LockedObjLockable->Lock();
}
// Ignores things that this padlock doesn't hold. The reference is cleared after the unlocking,
// which needs it; from then on Open skips Act.
void Padlock::Lose(const IGameLockable& held) {
  if (!isHolding || LockedObjLockable.Get() != &held) return;
  TryUnlockAttachedObj();
  LockedObjLockable = nullptr;
  StayAlone();
}
bool Padlock::TryUnlockAttachedObj() {
  // Cleared before the call, so that a Lose that comes back out of Unlock returns at once.
  isHolding = false;
  if (LockedObjLockable) LockedObjLockable->Unlock();
  return bool(LockedObjLockable);
}

// --- its turn
void Padlock::OnStart() { LockRB->Twist(Random::Range(-shake, shake)); }

void Padlock::ActivateLock() {
  isActive = true;
  RefreshLock();
}

bool Padlock::CheckTypeMatch(const std::string& mainType, const std::string& subType) const {
  return LockData.MainMatchType == mainType && LockData.SubMatchType == subType;
}

void Padlock::IncreaseCurrentAmountAndCheckLock(int amount) {
  if (isUnlocked) return;
  // No more is added than is still wanted: with 1 left, an amount of 3 adds 1.
  CurrentCollectedAmount += std::min(amount, AmountLeft());
  UpdateLockText();
  LockRB->Twist(Random::Range(-shake, shake));
  LockAnimator->Trigger("Count");
  if (AmountLeft() > 0) return;
  // Set before the routine runs, so that icons still in flight add nothing and Open can't start
  // twice.
  isUnlocked = true;
  Run(Open());
}

Routine Padlock::Open() {
  Interaction opening("Lock");
  LockAmountText->object->SetActive(false);
  co_await Seconds(0.5f);
  LockAnimator->Trigger("Unlock");
  if (auto score = ScoreManager::Instance)
    score->AddScore(EditorClassInitializer::Instance->Scores().lockScore, object->Position());
  AudioManager::Instance->PlaySound(GameAudioNames::UnlockCrackSound);
  co_await Seconds(0.5f);

  hasOpened = true;
  RefreshLock();
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::UnlockSound, {.volume = 0.5f});
  co_await Seconds(0.4f);

  // The thing may have been lost during the waits above. Act comes before the event, so the next
  // turn starts after this padlock has done its work, and LeaveField comes last because it may
  // destroy the object.
  if (LockedObjLockable) Act();
  OnLockGetsUnlocked.Raise(this);
  TrySetSpawnerData();
  LeaveField();
}

// Nothing stays locked for ever by one that goes with its chain or its field.
void Padlock::OnDisabled() {
  // Nothing held counts as going too. A thing that leaves as well is not unlocked, since that
  // would set off what follows a real opening, such as the break of a chain.
  auto* held = dynamic_cast<Component*>(LockedObjLockable.Get());
  bool isGoingToo = !held || held->object->IsLeaving() || !held->object->IsActiveInTree();
  if (isHolding && !isGoingToo) TryUnlockAttachedObj();
  BaseLevelObject::OnDisabled();
  // Lets the manager pass the turn on even if this padlock goes without having opened.
  OnLockGetsUnlocked.Raise(this);
}
