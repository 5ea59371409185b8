/*
 * Holds the steps by which a projectile swaps a coloured ball for a special one. FindTarget
 * reserves a ball for the flight, Create builds the new ball on landing, and Explode sets it off,
 * either from within Create or later by whoever kept the ball. The data must be filled in before,
 * for which ByLight and MakeRocket help.
 */
#include "level/balls/projectiles/BallReplacement.h"

#include "level/balls/BallManager.h"
#include "level/balls/BallNormal.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/balls/special/OnExplodeBombBall.h"
#include "level/balls/special/OnExplodeRocketBall.h"

BallReplacement BallReplacement::ByLight(int number, float pause, std::string colour, const MainAndSubType& kind) {
  static constexpr float secondsToTheFirst = 0.5f;
  BallReplacement replacement;
  replacement.normalBallSubTypesToChange = std::move(colour);
  replacement.mainTypeToChangeTo = kind.MainType;
  replacement.subTypeToChangeTo = kind.SubType;
  replacement.isFromUserInput = true;
  // Each light waits one pause longer than the one before. With a pause of 0.1, light 0 gives 0.5
  // + 0.1 = 0.6 seconds and light 4 gives 1.0.
  replacement.waitTime = secondsToTheFirst + pause * float(number + 1);
  return replacement;
}
void BallReplacement::MakeRocket(const RocketBallExplosionAreaProperties& area, float verticalChance) {
  rocketBallExplosionAreaProperties = area;
  // Drawn once, here, so the direction is settled before the projectile lands.
  zRotation = Random::Chance(verticalChance) ? 0 : 90;
}

Ref<BallBase> BallReplacement::FindTarget() const {
  for (auto& ball : BallManager::Instance->GetBallsByMainAndSubType("Normal", normalBallSubTypesToChange)) {
    auto normal = ball->Get<BallNormal>();
    // Balls that already have a projectile coming are passed over; without this, two flights could
    // choose the same ball.
    if (!normal || !normal->isVisible || normal->GetHasIncomingColorConvertParticle()) continue;
    normal->SetHasIncomingColorConvertParticle(true);
    return ball;
  }
  return nullptr;
}

Ref<BallBase> BallReplacement::Create(Vector2 position) const {
  Template made;
  if (!BallTypesDataManager::Instance->TryGetBallTemplateByType(mainTypeToChangeTo, made)) return nullptr;
  auto ball = made.Create<BallBase>(position, BallManager::Instance->object);
  ball->object->SetRotation(zRotation);
  // An area is set only if the new ball has the matching component and an area was given;
  // otherwise the template's own values stay.
  if (auto rocket = ball->Get<OnExplodeRocketBall>(); rocket && rocketBallExplosionAreaProperties)
    rocket->SetExplosionAreaProperties(*rocketBallExplosionAreaProperties);
  if (auto bomb = ball->Get<OnExplodeBombBall>(); bomb && bombBallExplosionAreaProperties)
    bomb->SetExplosionAreaProperties(*bombBallExplosionAreaProperties);
  ball->ChangeToType(subTypeToChangeTo);
  // Comes last, so that rotation, area and subtype are in place when the ball goes off at once.
  if (explodeBall) Explode(*ball);
  return ball;
}

void BallReplacement::Explode(BallBase& created) const {
  BallActionData data;
  data.LastInteractedBallMainType = "Disco";
  data.isFromUserInput = isFromUserInput;
  data.waitTime = waitTime;
  created.Explode(data);
}
