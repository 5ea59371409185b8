// Components that take their part of a level file and can give it back. Every template that a content loader creates
// has one.
#pragma once
#include "level/files/SaveData.h"

template <class T> class ISaveLoad {
 public:
  virtual ~ISaveLoad() = default;
  virtual void LoadData(const T& data) = 0;
  virtual T SaveData() = 0;
};
using ISaveLoadBall = ISaveLoad<BallSaveData>;
using ISaveLoadLevelObj = ISaveLoad<LevelObjSaveData>;
using ISaveLoadSpawnPoint = ISaveLoad<SpawnPointSaveData>;
