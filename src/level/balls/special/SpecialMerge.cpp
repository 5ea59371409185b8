#include "level/balls/special/SpecialMerge.h"

#include "app/audio/AudioManager.h"
#include "level/balls/BallManager.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/core/Interaction.h"

DESCRIBE(SpecialMerge, MainTypeToSpawn, group, mergeSound)

Routine SpecialMerge::Merge(MainAndSubType first, MainAndSubType second) {
  Interaction explosion("ExplodeGivenBalls"), merging(group);
  AudioManager::Instance->PlaySoundOneShot(mergeSound);
  Template merged = BallTypesDataManager::Instance->GetBallTemplateByType(MainTypeToSpawn);
  auto ball = merged.Create<BallBase>(object->Position(), BallManager::Instance->object);
  ball->ChangeToType(ball->SubType);
  if (auto kinds = ball->Get<ISpecialMergeMainAndSubTypes>())
    kinds->SetFirstAndSecondMergedSpecialBallsMainAndSubTypes(first, second);

  ball->Explode(BallActionData::ByPlayer());
  while (ball) co_await NextFrame();
  object->Destroy();
}
