// What the catalogue knows of a kind of ball: for the behaviours that dress a ball, and for whoever shows its icon.
#pragma once
#include "level/balls/BallBase.h"
#include "level/balls/BallTypesDataManager.h"

// None without a catalogue, or if it doesn't know the kind.
inline Ref<BaseBallInfoAsset> InfoOf(const std::string& mainType, const std::string& subType) {
  Ref<BaseBallInfoAsset> info;
  if (auto types = BallTypesDataManager::Instance) types->TryGetBallInfoAssetByType(mainType, subType, info);
  return info;
}
template <class T> Ref<T> InfoOf(const BallBase& ball) {
  return dynamic_cast<T*>(InfoOf(ball.MainType, ball.SubType).Get());
}
