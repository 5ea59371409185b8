#include "level/balls/special/SpecialMerge.h"

#include "app/audio/AudioManager.h"
#include "level/balls/BallManager.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/core/Interaction.h"

DESCRIBE(SpecialMerge, MainTypeToSpawn, group, mergeSound)

Ref<BallBase> CreateMergedBall(Template merged, Vector2 position, MainAndSubType first, MainAndSubType second) {
  auto ball = merged.Create<BallBase>(position, BallManager::Instance->object);
  ball->ChangeToType(ball->SubType);
  if (auto kinds = ball->Get<ISpecialMergeMainAndSubTypes>())
    kinds->SetFirstAndSecondMergedSpecialBallsMainAndSubTypes(std::move(first), std::move(second));
  return ball;
}

Routine SpecialMerge::Merge(MainAndSubType first, MainAndSubType second) {
  Interaction explosion("ExplodeGivenBalls"), merging(group);
  AudioManager::Instance->PlaySoundOneShot(mergeSound);
  Template merged = BallTypesDataManager::Instance->GetBallTemplateByType(MainTypeToSpawn);
  auto ball = CreateMergedBall(merged, object->Position(), std::move(first), std::move(second));
  ball->Explode(BallActionData::ByPlayer());
  while (ball) co_await NextFrame();
  object->Destroy();
}
