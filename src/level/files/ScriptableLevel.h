// A level file: its header, and everything that is placed in the level. Those of the game lie in
// content/level/levels/. The lists are those of which content loaders make objects, in this order each.
#pragma once
#include "classic/LevelJsonDataClass.h"
#include "level/files/LevelInfo.h"
#include "level/files/LevelObjectTransform.h"
#include "level/files/SaveData.h"
#include "level/files/SimplifiedTerrainSaveData.h"

enum class UnderCollectSubTypeEnum { _Blank, GrassBlue, GrassGreen, GrassPurple, GrassPink, GrassOrange, GrassNeutral };

struct UnderCollectPlacementHelperSaveData : ILevelObject {  // for the editor; play doesn't read it
  std::vector<std::string> UnderCollectNameList;
  UnderCollectSubTypeEnum UnderCollectSubType = UnderCollectSubTypeEnum::_Blank;
  float UnderCollectSizeOffsetMultiplier = 0;
  Vector2 AreaSize;
  int Index = 0;
};

// Boosters that are chosen before the level never begin in here.
struct MenuPlayBoosterSpawnRestrictedAreaSaveData : ILevelObject {
  float sizeX = 0, sizeY = 0;
};

class ScriptableLevel {
 public:
  bool IsHardLevel() const { return levelInfo.IsHardLevel; }
  int LevelNumber() const { return levelInfo.LevelNumber; }
  LevelSegmentation LevelSegment() const { return levelInfo.LevelSegment; }
  std::string Unknown() const;  // "Normal Pinkk", "Frm": what it names and the game doesn't have. For checks

  LevelInfo levelInfo;
  LevelJsonDataClass classicLevel;  // only levels of the older kind have one; much of their header is taken from it
  std::vector<SimplifiedTerrainSaveData> simplifiedTerrains;
  std::vector<LevelObjSaveData> levelObjects;
  std::vector<BallSaveData> levelBalls;
  std::vector<SpawnPointSaveData> spawnPoints;
  std::vector<DecorationSaveData> DecorationSaveDatas;
  std::vector<UnderCollectPlacementHelperSaveData> UnderCollectPlacementHelperSaveDatas;
  std::vector<MenuPlayBoosterSpawnRestrictedAreaSaveData> MenuPlayBoosterSpawnRestrictedAreaSaveDatas;

 private:
  void AfterReading();                             // fails if there is more of something than can be played
  static void CheckName(const std::string& name);  // fails on a wrong number, and on what is unknown
};
