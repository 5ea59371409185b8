// What the server says of collectible events, and what is kept of them on the device. All are JSON under these names,
// with their spelling; enumerations are numbers there.
#pragma once
#include "classic/BallKinds.h"
#include "engine/Describe.h"

enum class MiscEventType { Blank, Moves, ThreeStar, FirstTry };
enum class EventCondition { Destroyed, Created };

struct Mark {  // a bool, of which lists can be described
  bool isSet = false;
};
template <> struct TypeOf<Mark> : TypeOf<bool> {};

// What counts. Of the kinds, the one that belongs to the BallType decides; BallType::Event has the misc type.
struct CollectiblesData {
  ::BallType BallType = ::BallType::Blank;
  ::NormalBallType NormalBallType = ::NormalBallType::Blank;
  ::ObstacleBallType ObstacleBallType = ::ObstacleBallType::Blank;
  ::SpecialBallType SpecialBallType = ::SpecialBallType::Blank;
  ::MissionBallType MissionBallType = ::MissionBallType::Blank;
  ::MiscEventType MiscEventType = ::MiscEventType::Blank;
  EventCondition eventCondition = EventCondition::Destroyed;
  bool Counts(const CollectiblesData& happening) const;
};
struct Collectibles {
  std::vector<CollectiblesData> CollectiblesDataList{{}};
  std::vector<Mark> CollectibleStatus{{}};
};

struct MilestonePerCollectible {
  std::vector<int> MilestoneList{10, 20};   // the counts at which gifts come
  std::vector<Mark> MilesoneStatusList{2};  // whether they were given
};
struct Milestones {
  std::vector<MilestonePerCollectible> MilestonesPerCollectibleList{{}};
};

struct RewardsList {
  std::vector<::EventRewards> EventRewards;
  std::vector<int> EventRewardsAmount;
  bool isRewardGiven = false;
};
struct RewardsPerMilestoneList {
  std::vector<RewardsList> RewardsPerMileStoneList;  // by the milestone's number, whatever is collected
};
struct RewardsByConcepts {
  std::vector<RewardsPerMilestoneList> Concepts;  // by how far the player has come
};

struct EventRules {
  std::string EventName = "Debug", EventAssetBundleName = "DebugAssetBundle";  // the second is an EventContent
  int Version = 0, EventIndex = 0;
  std::string StartDateString, EventTimeString;  // Unix seconds, and how many it lasts
  bool isEventHasLeaderboard = false;
  std::vector<int> EventMaxLevel{100};  // the most that counts, for each collectible
  Collectibles EventCollectibleTypesList;
  Milestones EventCollectibleMilestonesList;
  RewardsByConcepts EventCollectibleRewardsByConcepts;
  std::string EventDataLink, notificationKey;
};
struct EventRemoteData : EventRules {
  bool killSwitch = false;
};
struct EventSaveData : EventRules {
  bool isUserUnlockedLeaderboard = false;
  std::vector<int> EventCurrentLevel;  // the count so far, for each collectible
};
struct EventSaveList {
  std::vector<EventSaveData> EventSaveDataList;
};
