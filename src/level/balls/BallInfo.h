// What the catalogue knows of a kind of ball: for the behaviours that dress a ball, and for whoever shows its icon.
#pragma once
#include "level/balls/BallBase.h"
#include "level/balls/BallTypesDataManager.h"

// None without a catalogue, or if it doesn't know the kind. Rocks and others of which there is one kind only have its
// looks, whatever a level file calls their sub type.
inline Ref<BaseBallInfoAsset> InfoOf(const std::string& mainType, const std::string& subType) {
  Ref<BaseBallInfoAsset> info;
  auto types = BallTypesDataManager::Instance;
  if (!types || types->TryGetBallInfoAssetByType(mainType, subType, info)) return info;
  auto* kinds = types->BallSubTypeDataByMainType.Find(mainType);
  if (kinds && kinds->Dictonary.Count() == 1) info = (*kinds->Dictonary.begin()).second;
  return info;
}
template <class T> Ref<T> InfoOf(const BallBase& ball) {
  return dynamic_cast<T*>(InfoOf(ball.MainType, ball.SubType).Get());
}
