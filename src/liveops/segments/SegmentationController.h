// Puts the player into a segment, a small number, and knows what that changes in play. The level that was won, how well
// the last ones went, or a purchase decide.
#pragma once
#include "engine/Component.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "liveops/segments/SegmentData.h"
#include "liveops/segments/Segmentation.h"

class SegmentationController : public LastingSingleton<SegmentationController> {
 public:
  static int CurrentSegmentID();  // 0: none
  static int LastSegmentLevel();  // at which it was decided
  static GamePlayData CurrentGamePlayData();

  static bool IsCheckpoint(int level);
  static int GetPreviousCheckPointLevel(int level);  // 0 if the level is no checkpoint, or the first

  // --- what decides
  bool CanForceSegmentIDByLevel(int level);  // all players of this level are in one segment
  void ForceSegment();                       // into the one that was just found
  void CalculateSegmentIDByQuantileData(int remainingMoveQuantile, int winRateQuantile, int openLevel);
  void SetSegmentToPurchaser();  // if buyers have a segment of their own

  void SetSegmentID(int segment, int level);  // only while the server allows it

 private:
  void OnAwake() override;
  void Load(FetchStatus status);
  void SetSegmentData();
  void BecomePurchaser();
  void Report(const char* type, int segment) const;

  Segmentation Parameter;
  SegmentDataSetByLevelAndID dataSet;
  SegmentData CurrentSegmentData;
  SegmentIDSetByLevelCheckpoint segmentSetLevel;
  bool IsDataReady = false;  // the tables are there
  bool _isAlreadyPurchaser = false;
  int _rmQuantile = 0, _winRateQuan = 0;  // the last ones
};
