// What the balls have in common that levels ask for. How a kind looks and what hits do to it are behaviours beside the
// ball, as ever.
#pragma once
#include "level/core/AdditionalData.h"
#include "level/core/BallTypesDataManager.h"
#include "level/core/OnActionBase.h"

template <class T> Ref<T> InfoOf(const BallBase& ball) {  // none without a catalogue, or if it doesn't know the ball
  Ref<BaseBallInfoAsset> info;
  auto types = BallTypesDataManager::Instance;
  if (types) types->TryGetBallInfoAssetByType(ball.MainType, ball.SubType, info);
  return dynamic_cast<T*>(info.Get());
}

inline void ShowBriefly(Template effect, Vector2 position) {
  if (effect) effect.Create(position)->Destroy(1);
}
