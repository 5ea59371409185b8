// A ball of one of the six colours: what the player taps. Ice and honey can cover it; a hit takes one cover off, honey
// first, and only a ball without covers pops.
#pragma once
#include "level/balls/BallBase.h"
#include "level/balls/IHoneyable.h"
#include "level/balls/IIceable.h"
#include "level/balls/IIvyAnim.h"

class NormalBallInfoSO;
enum class GameAudioNames;

enum class NormalBallIconType { Undefined = -1, Normal, Rocket, Bomb, Disco };

struct BallNormalData {  // in the level file
  bool isHasIce = false, isHasHoney = false;
};

class BallNormal : public BallBase, public IIceable, public IHoneyable, public IIvyAnim {
 public:
  void ChangeToType(std::string subType) override;  // to the colour that it has: nothing happens

  void AddIce() override;
  void RemoveIce() override;
  bool IsHasIce() const override { return IsHeldBy(BallHold::Ice); }

  void SetHoney() override;
  void RemoveHoney() override;
  static inline Event<void(const BallNormal&)> HoneyRemoved;
  void TakeOneCoverOff();  // honey first
  bool IsHasHoney() const override { return IsHeldBy(BallHold::Honey); }
  bool HasIncomingHoney() const override { return isHasIncomingHoney; }
  void SetIncomingHoney(bool isIncoming) override { isHasIncomingHoney = isIncoming; }

  // Projectiles mark the ball that they have chosen, so that no other of their kind flies there.
  bool GetHasIncomingDiscoParticle() const { return hasIncomingDiscoParticle; }
  void SetHasIncomingDiscoParticle(bool hasIncoming) { hasIncomingDiscoParticle = hasIncoming; }
  bool GetHasIncomingColorConvertParticle() const { return hasIncomingColorConvertParticle; }
  void SetHasIncomingColorConvertParticle(bool hasIncoming) { hasIncomingColorConvertParticle = hasIncoming; }

  void IvyTwine() override;
  void IvyUnTwine() override;
  void SetIvyTemplate(Template ivy) override;
  Template GetIvyTemplate() const override { return _ivyTemplate; }
  void IncreaseIvyCount(int amount) override { _ivyCount += amount; }
  void DecreaseIvyCount(int amount) override { _ivyCount -= amount; }

  // The emblem on the ball turns into another one.
  void ChangeToIcon(NormalBallIconType iconType);
  Sprite GetSpriteForIconType(NormalBallIconType iconType) const;
  void RestartChangeToIconWithCurrentIconType();
  void ResetIconSRPositionsAndRotations();

  void ApplyInfo(Ref<NormalBallInfoSO> info);  // shows the colour's pictures, with its plain emblem

  bool LosesIceFirst = false;  // not honey, if it has both
  Ref<NormalBallInfoSO> BallSO;
  NormalBallIconType CurrentIconType = NormalBallIconType::Normal;

 private:
  int Worth(const ScoresEditorClass& scores) const override;
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void TakeOff(Ref<Object>& cover, Template remains, GameAudioNames sound);
  Routine FlipIcon();

  Ref<Picture> BallSpriteSR, BallIconSR, BallTempIconSR;
  Template IceTemplate, HoneyTemplate;
  Template IceBreakTemplate, HoneyBreakTemplate;   // what they leave in the air
  Ref<Object> ObjsToStabilizeParent, HoneyParent;  // where ice and ivy, and honey go
  Ref<Object> IceObj, CurrentHoneyObj;
  bool isHasIncomingHoney = false, hasIncomingDiscoParticle = false, hasIncomingColorConvertParticle = false;

  Sprite CurrentChangeToIconSprite;
  Running CurrentIconChangeCor;
  Vector2 IconRightAnchor{0.75f, 0}, IconLeftAnchor{-0.75f, 0}, IconMiddleAnchor;

  Vector2 _ivyScale{1.5f, 1.5f};
  int _ivyCount = 0;
  Template _ivyTemplate;
  Ref<Object> _currentIvy;
  Ref<Animator> _currentIvyAnimator;
};
