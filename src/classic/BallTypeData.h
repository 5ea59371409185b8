// What the kinds of older levels are called today: main and sub type, as the catalogue of balls has them.
#pragma once
#include <string>

#include "classic/SpawnRecords.h"

struct BallTypeData {
  bool IsKnown() const { return !MainType.empty(); }
  std::string MainType, SubType;  // both empty for what today's levels don't have
};

BallTypeData GetNormalBallTypeData(NormalBallType type);
BallTypeData GetSpecialBallTypeData(SpecialBallType type, NormalBallType color);
BallTypeData GetObstacleBallTypeData(ObstacleBallType type, NormalBallType color);
BallTypeData GetMissionBallTypeData(MissionBallType type, int variant, NormalBallType color);  // from 1

BallTypeData GetBallTypeData(const NormalBallSpawnListInfo& row);
BallTypeData GetBallTypeData(const SpecialBallSpawnListInfo& row);
BallTypeData GetBallTypeData(const ObstacleSpawnListInfo& row);
BallTypeData GetBallTypeData(const MissionBallSpawnListInfo& row);
