/*
 * Lists the fields of the event records under their names and decides whether a happening counts
 * for a collectible. The saved record's list differs from the remote one's: it adds
 * EventCurrentLevel and isUserUnlockedLeaderboard and has no killSwitch.
 */
#include "liveops/events/collectible/EventRecords.h"

DESCRIBE(CollectiblesData, BallType, NormalBallType, ObstacleBallType, SpecialBallType, MissionBallType, MiscEventType,
         eventCondition)
DESCRIBE(Collectibles, CollectiblesDataList, CollectibleStatus)
DESCRIBE(MilestonePerCollectible, MilestoneList, MilesoneStatusList)
DESCRIBE(Milestones, MilestonesPerCollectibleList)
DESCRIBE(RewardsList, EventRewards, EventRewardsAmount, isRewardGiven)
DESCRIBE(RewardsPerMilestoneList, RewardsPerMileStoneList)
DESCRIBE(RewardsByConcepts, Concepts)
DESCRIBE(EventRemoteData, EventName, EventAssetBundleName, Version, EventIndex, StartDateString, EventTimeString,
         isEventHasLeaderboard, EventMaxLevel, EventCollectibleTypesList, EventCollectibleMilestonesList,
         EventCollectibleRewardsByConcepts, EventDataLink, killSwitch, notificationKey)
DESCRIBE(EventSaveData, EventName, EventAssetBundleName, Version, EventIndex, StartDateString, EventTimeString,
         isEventHasLeaderboard, isUserUnlockedLeaderboard, EventMaxLevel, EventCurrentLevel, EventCollectibleTypesList,
         EventCollectibleMilestonesList, EventCollectibleRewardsByConcepts, EventDataLink, notificationKey)
DESCRIBE(EventSaveList, EventSaveDataList)

bool CollectiblesData::Counts(const CollectiblesData& happening) const {
  if (eventCondition != happening.eventCondition) return false;
  // The happening's BallType picks the field, and the record's own BallType isn't looked at. If a
  // red ball is destroyed, a record with NormalBallType Red and the condition Destroyed counts.
  switch (happening.BallType) {
    // The leading :: is needed, as the member BallType hides the enum of that name.
    case ::BallType::Normal:
      return NormalBallType == happening.NormalBallType;
    case ::BallType::Special:
      return SpecialBallType == happening.SpecialBallType;
    case ::BallType::Obstacle:
      return ObstacleBallType == happening.ObstacleBallType;
    case ::BallType::Mission:
      return MissionBallType == happening.MissionBallType;
    case ::BallType::Event:
      return MiscEventType == happening.MiscEventType;
    // Nothing was recognised, so it counts for no record, not even for one with Blank in its
    // fields.
    case ::BallType::Blank:
      break;
  }
  return false;
}
