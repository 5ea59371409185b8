// What a segment of players changes in play.
#pragma once
#include <vector>

struct GamePlayData {                 // who is in no segment has these
  int PlayOnRewardedCount = 1;        // lost levels a day that a video continues
  int EndOfLevelXPointsRewarded = 3;  // how many times the coins of a win a video brings
  int GamePlayFirstWindowButton = 0;  // the button for a video before a level: 0 in green, else in blue
  int MapRewardedCount = 3;           // videos a day that bring gifts on the map
  bool LuckyWheel2X = false;          // a video turns the map's wheel once more
  bool FreeLevelAtMenuPlay = false;   // a video brings a life when there is none
  bool Harvest2X = false;             // a video brings a harvest, or doubles it
  int PlayOnMovesCount = 3;           // moves that a video brings after the last one
  bool PlayOnLotteryIsActive = true;  // a wheel is offered after the last move
};
struct SegmentData {
  ::GamePlayData GamePlayData;
};

struct DataBySegmentID {
  int SegmentID = 0;
  ::SegmentData SegmentData;
};
struct SegmentDataByLevel {
  int MinimumLevel = 0;  // that was won, for these to hold
  std::vector<::DataBySegmentID> DataBySegmentID;
};
struct PurchaserData {  // the segment of those who have bought something
  int SegmentID = 0;
  ::SegmentData SegmentData;
};
struct SegmentDataSetByLevelAndID {
  std::vector<::SegmentDataByLevel> SegmentDataByLevel;
  ::PurchaserData PurchaserData;
  int VersionNumber = 0;

  const SegmentData* Find(int segment, int lastOpenedLevel) const;  // of the highest band that the player has reached
};
