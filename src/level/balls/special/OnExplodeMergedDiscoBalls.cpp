// Disco balls that have merged with another special ball: their lights put balls of its kind in the place of those of
// their colour. These then go off one after another.
#include "foundation/common/Objects.h"
#include "level/balls/projectiles/FlyToTargetBallAndReplaceBall.h"
#include "level/balls/special/DiscoExplosion.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"
#include "level/balls/special/SpecialBall.h"

DESCRIBE(MainAndSubType, MainType, SubType)

class MergedDiscoExplosion : public DiscoExplosion, public ISpecialMergeMainAndSubTypes {
 public:
  float ExplosionWaitTime = 0.1f;      // seconds from one of the new balls to the next
  MainAndSubType firstMainAndSubType;  // of the new balls; a merge decides on it

 protected:
  explicit MergedDiscoExplosion(std::string group) : DiscoExplosion(std::move(group), "FlyToTargetAndReplace") {}
  virtual void Adjust(BallReplacement& replacement) const = 0;

 private:
  void SetFirstAndSecondMergedSpecialBallsMainAndSubTypes(MainAndSubType first, MainAndSubType second) override {
    firstMainAndSubType = std::move(first);
    AttachedBall()->ChangeToType(second.SubType);
  }

  Ref<FlyStraightToTargetBall> SendLight(int number) override {
    auto ball = Get<SpecialBall>();
    auto replacement = BallReplacement::ByLight(number, ExplosionWaitTime, ball->SubType, firstMainAndSubType);
    Adjust(replacement);
    return SendReplacingLight(ball->DiscoFlyParticleTemplate, object->Position(), replacement);
  }

  Routine Finish() override {
    static constexpr float secondsUntilGone = 1;
    co_await PlayClip(Get<SpecialBall>()->GetAnimator(), "ExplodeEnd");
    Release();
    EndInteraction("BoosterExplosion");
    AttachedBall()->Collider->SetEnabled(false);  // there is nothing more to be seen of it
    co_await Seconds(secondsUntilGone);
  }
};
DESCRIBE(MergedDiscoExplosion, ExplosionWaitTime, firstMainAndSubType)

class OnExplodeDiscoBombBall : public MergedDiscoExplosion {
 public:
  OnExplodeDiscoBombBall() : MergedDiscoExplosion("DiscoBombExplosion") {}
  BombBallExplosionAreaProperties ExplosionAreaProperties;  // of each bomb

 private:
  void Adjust(BallReplacement& replacement) const override {
    replacement.bombBallExplosionAreaProperties = ExplosionAreaProperties;
  }
};
DESCRIBE(OnExplodeDiscoBombBall, ExplosionAreaProperties)

class OnExplodeDiscoRocketBall : public MergedDiscoExplosion {
 public:
  OnExplodeDiscoRocketBall() : MergedDiscoExplosion("DiscoRocketBallExplosion") {}
  RocketBallExplosionAreaProperties ExplosionAreaProperties;  // of each rocket
  float verticalChance = 0.5f;                                // that a rocket flies up and down

 private:
  void Adjust(BallReplacement& replacement) const override {
    replacement.MakeRocket(ExplosionAreaProperties, verticalChance);
  }
};
DESCRIBE(OnExplodeDiscoRocketBall, ExplosionAreaProperties, verticalChance)
