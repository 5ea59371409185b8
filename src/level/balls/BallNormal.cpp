/*
 * Keeps the state and look of a ball that ice, honey and ivy can cover. Ice and honey each pair a
 * hold on the ball with an object laid over it, and both leave through TakeOff, which shows the
 * remains and plays the sound. Ivy is counted by the callers, while its object is made once and
 * then shown or hidden. The emblem is chosen by ChangeToIcon, looked up in BallSO and rolled in by
 * FlipIcon over several frames; new ice or honey turns it back to the plain one.
 */
#include "level/balls/BallNormal.h"

#include "app/audio/AudioManager.h"
#include "engine/Animator.h"
#include "engine/View.h"
#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/NormalBallInfoSO.h"
#include "level/balls/ShowBriefly.h"
#include "level/core/GameLooperManager.h"
#include "level/files/AdditionalData.h"

DESCRIBE(BallNormalData, isHasIce, isHasHoney)
DESCRIBE(NormalBallInfoSO, BallColorSprite, BallIconSprite, RocketIconSprite, BombIconSprite, DiscoIconSprite)
DESCRIBE(BallNormal, BallSpriteSR, BallIconSR, BallTempIconSR, IceTemplate, HoneyTemplate, IceBreakTemplate,
         HoneyBreakTemplate, ObjsToStabilizeParent, HoneyParent, isHasIncomingHoney, hasIncomingDiscoParticle,
         hasIncomingColorConvertParticle, CurrentIconType, LosesIceFirst, _ivyCount, AddIce, RemoveIce, SetHoney,
         RemoveHoney, ChangeToIcon, IsHasIce, IsHasHoney, HasIncomingHoney, IvyTwine, IvyUnTwine, IncreaseIvyCount,
         DecreaseIvyCount, IceObj, CurrentHoneyObj)

int BallNormal::Worth(const ScoresEditorClass& scores) const { return scores.singleScore; }

void BallNormal::ChangeToType(std::string subType) {
  if (subType != SubType) BallBase::ChangeToType(std::move(subType));
}

// --- level files
void BallNormal::ReadOwnData(const std::string& json) {
  auto covers = ReadAdditionalData<BallNormalData>(json);
  if (covers.isHasIce) AddIce();
  if (covers.isHasHoney) SetHoney();
}
// Saved from the holds, not from the objects that show the covers. Ivy, emblem and incoming marks
// are not written.
std::string BallNormal::OwnData() const { return ToJson(BallNormalData{IsHasIce(), IsHasHoney()}); }

// --- covers
void BallNormal::AddIce() {
  // Without a template no hold is set either, so the ball is never held by ice that can't be seen.
  // A second layer is ignored.
  if (!IceTemplate || IceObj) return;
  SetIsHeld(BallHold::Ice, true);
  IceObj = IceTemplate.Create(object->Position(), ObjsToStabilizeParent);
  ChangeToIcon(NormalBallIconType::Normal);
}
void BallNormal::RemoveIce() {
  if (!IceObj) return;
  TakeOff(IceObj, IceBreakTemplate, GameAudioNames::ObstacleBallGlassExplosionSound);
  SetIsHeld(BallHold::Ice, false);
}

void BallNormal::SetHoney() {
  if (IsHasHoney()) return;
  SetIsHeld(BallHold::Honey, true);
  // The honey that was on its way has arrived, so the mark is cleared.
  isHasIncomingHoney = false;
  if (CurrentHoneyObj) return;
  CurrentHoneyObj = HoneyTemplate.Create(object->Position(), HoneyParent);
  ChangeToIcon(NormalBallIconType::Normal);
}
void BallNormal::RemoveHoney() {
  if (!IsHasHoney()) return;
  // The hold goes before HoneyRemoved is raised, so listeners already find the ball without honey.
  SetIsHeld(BallHold::Honey, false);
  isHasIncomingHoney = false;
  // TickCheckAndSpreadHoney reads this flag and lets no honey spread while it is set.
  if (auto looper = GameLooperManager::Instance) looper->LooperData.isAnyInfectedExploded = true;
  TakeOff(CurrentHoneyObj, HoneyBreakTemplate, GameAudioNames::InfectedBallSourceExp);
  HoneyRemoved.Raise(*this);
}
// The cover comes by reference: clearing it empties the caller's own field, IceObj or
// CurrentHoneyObj, which AddIce and SetHoney test before they make a new one.
void BallNormal::TakeOff(Ref<Object>& cover, Template remains, GameAudioNames sound) {
  if (!cover) return;
  ShowBriefly(remains, object->Position());
  AudioManager::Instance->PlaySoundOneShot(sound);
  cover->Destroy();
  cover = nullptr;
}

void BallNormal::TakeOneCoverOff() {
  // With both covers honey goes, or ice if LosesIceFirst is set; with honey alone the flag doesn't
  // matter. A ball without covers ends in RemoveIce, which then does nothing.
  if (IsHasHoney() && !(IsHasIce() && LosesIceFirst)) RemoveHoney();
  else RemoveIce();
}

// --- ivy
void BallNormal::SetIvyTemplate(Template ivy) {
  // The same template keeps the ivy that has grown. Another one destroys it, and the next IvyTwine
  // makes it anew.
  if (ivy == _ivyTemplate) return;
  _ivyTemplate = ivy;
  if (_currentIvy) _currentIvy->Destroy();
  _currentIvy = nullptr;
}
// Doesn't count by itself: the caller raises _ivyCount first. At 1 the ivy is shown and animated,
// at 2 it is left as it is.
void BallNormal::IvyTwine() {
  if (!_ivyTemplate) return;
  if (!_currentIvy) {
    _currentIvy = _ivyTemplate.Create(object->Position(), ObjsToStabilizeParent);
    _currentIvy->SetLocalScale(_ivyScale);
    _currentIvyAnimator = _currentIvy->GetInChildren<Animator>();
  }
  if (!_currentIvyAnimator || _ivyCount > 1) return;  // shown already, for another goal
  _currentIvy->SetActive(true);
  // Index 7 gives 1 + 7 % 3 = 2, so IvyAnimation_2; the same ball always twines the same way.
  int way = 1 + std::abs(Index) % 3;  // by no chance that play would notice
  _currentIvyAnimator->Trigger(Format("IvyAnimation_{0}", way));
}
void BallNormal::IvyUnTwine() {
  // Hidden, not destroyed, so that IvyTwine can use it again. The count must be lowered before
  // this call, or the ivy stays.
  if (_currentIvy && _ivyCount < 1) _currentIvy->SetActive(false);
}

// --- emblem
void BallNormal::ApplyInfo(Ref<NormalBallInfoSO> info) {
  BallSO = info;
  BallSpriteSR->Sprite = info->BallColorSprite;
  BallIconSR->Sprite = BallTempIconSR->Sprite = info->BallIconSprite;
}

Sprite BallNormal::GetSpriteForIconType(NormalBallIconType iconType) const {
  // Before ApplyInfo has set BallSO there are no pictures, and the result is an empty sprite.
  if (!BallSO) return {};
  switch (iconType) {
    case NormalBallIconType::Normal:
      return BallSO->BallIconSprite;
    case NormalBallIconType::Rocket:
      return BallSO->RocketIconSprite;
    case NormalBallIconType::Bomb:
      return BallSO->BombIconSprite;
    case NormalBallIconType::Disco:
      return BallSO->DiscoIconSprite;
    case NormalBallIconType::Undefined:
      break;
  }
  return {};
}

void BallNormal::ChangeToIcon(NormalBallIconType iconType) {
  if (iconType == CurrentIconType) return;
  // Set before the flip has ended, so asking again for the same emblem doesn't start it over.
  CurrentIconType = iconType;
  // Two flips would move the same two pictures. A stopped one has not yet changed BallIconSR, so
  // the next flip rolls out the last emblem that arrived fully.
  CurrentIconChangeCor.Stop();
  CurrentChangeToIconSprite = GetSpriteForIconType(iconType);
  CurrentIconChangeCor = Run(FlipIcon());
}

void BallNormal::RestartChangeToIconWithCurrentIconType() {
  CurrentChangeToIconSprite = GetSpriteForIconType(CurrentIconType);
  if (CurrentChangeToIconSprite != BallIconSR->Sprite) ChangeToIcon(NormalBallIconType::Normal);
}

// Turned edge on, the incoming emblem can't be seen: so it is switched off.
void BallNormal::ResetIconSRPositionsAndRotations() {
  BallIconSR->object->SetLocalPosition(IconMiddleAnchor);
  BallIconSR->object->SetLocalScale({1, 1});
  BallTempIconSR->object->SetLocalPosition(IconLeftAnchor);
  BallTempIconSR->object->SetActive(false);
}

// An emblem on its way over the ball: at 0 in the middle, at 1 at the rim, where it is small and seen from the side.
static void ShowOnTheWay(Ref<Object> icon, Vector2 middle, Vector2 rim, float part) {
  // Eases in and out. Half way, part 0.5 stays 0.5: the height is 0.55 and the width 0.55 * cos
  // 45°, about 0.39.
  float smooth = part * part * (3 - 2 * part);
  static constexpr float smallest = 0.1f, quarterTurn = 90 * radiansPerDegree;
  float height = Mix(1.0f, smallest, smooth);
  icon->SetLocalPosition(Mix(middle, rim, smooth));
  icon->SetLocalScale({height * std::cos(smooth * quarterTurn), height});
}

// The old emblem rolls out to the right while the new one comes from the left.
Routine BallNormal::FlipIcon() {
  ResetIconSRPositionsAndRotations();
  BallTempIconSR->Sprite = CurrentChangeToIconSprite;
  BallTempIconSR->object->SetActive(true);
  static constexpr int lastStep = 7;
  // Eight frames, with part from 0/7 to 7/7, so both ends are shown exactly.
  for (int step = 0; step <= lastStep; ++step) {
    float part = float(step) / lastStep;
    ShowOnTheWay(BallTempIconSR->object, IconMiddleAnchor, IconLeftAnchor, 1 - part);
    ShowOnTheWay(BallIconSR->object, IconMiddleAnchor, IconRightAnchor, part);
    co_await EndOfFrame();
  }
  // The main picture takes over the new emblem before the reset puts it back in the middle and
  // hides the incoming one.
  BallIconSR->Sprite = CurrentChangeToIconSprite;
  ResetIconSRPositionsAndRotations();
}
