// Reports to the segmentation service how the player does in new levels, and at checkpoints asks it to judge.
#pragma once
#include "engine/Storage.h"
#include "engine/Task.h"
#include "foundation/prefs/Pairs.h"

class SegmentationSetter {
 public:
  // Of levels, since the player's segment was last decided.
  static inline const Stored<int> TotalLevelStart{"TotalLevelStart"}, TotalLevelWin{"TotalLevelWin"};
  static float GetWinRate();  // 0 before the first start

  // A new level was won. Without a network its report waits for the next one that has it.
  static void SendDataAndSaveResponseData(std::string levelCode, int remainingMoves);

 private:
  static Task<> SendAll(Pairs::Map reports, std::string latestLevelCode, int openLevel);
  static Task<> SendValuesToDataBase1(std::string levelCode, int remainingMoves);
  static Task<> ControlCheckPointLevel(std::string levelCode, int openLevel);
};
