// What others ask of the player's segment.
#include "analytics/LevelAnalytics.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/Clock.h"
#include "liveops/segments/SegmentationController.h"

using Controller = SegmentationController;

// Before the controller exists the defaults of GamePlayData answer, the same as for a player
// without a segment.
GamePlayData Controller::CurrentGamePlayData() {
  return Instance ? Instance->CurrentSegmentData.GamePlayData : GamePlayData();
}

static auto segment = LevelAnalytics::CurrentSegmentID.Always(&Controller::CurrentSegmentID);

// Makes a function that looks the field up at each question, so a change of segment shows without
// registering the answer again.
template <class T> static Function<T()> Answer(T GamePlayData::*member) {
  return [member] { return Controller::CurrentGamePlayData().*member; };
}
static auto moves = LevelAnalytics::PlayOnMovesCount.Always(Answer(&GamePlayData::PlayOnMovesCount));
static auto times = LevelAnalytics::EndOfLevelXPointsRewarded.Always(Answer(&GamePlayData::EndOfLevelXPointsRewarded));
static auto wheel = LevelAnalytics::LuckyWheel2X.Always(Answer(&GamePlayData::LuckyWheel2X));
static auto harvest = LevelAnalytics::Harvest2X.Always(Answer(&GamePlayData::Harvest2X));
static auto gifts = LevelAnalytics::MapRewardedCount.Always(Answer(&GamePlayData::MapRewardedCount));
static auto life = LevelAnalytics::FreeLevelAtMenuPlay.Always(Answer(&GamePlayData::FreeLevelAtMenuPlay));
static auto colour = LevelAnalytics::GamePlayFirstWindowButton.Always(Answer(&GamePlayData::GamePlayFirstWindowButton));
// The question is whether the lottery is off, the data says whether it is on, hence the negation.
// The default of true answers false.
static auto lottery =
    LevelAnalytics::IsPlayOnLotteryOff.Always([] { return !Controller::CurrentGamePlayData().PlayOnLotteryIsActive; });

// Lost levels that a video still continues today.
static auto playOns = LevelAnalytics::GetRewardedVideoCount.Always([] {
  static constexpr int withoutSegment = 1;
  bool isNewDay = StaticPlayerPref::PlayOnRewardedUseDate() != Clock::Today();
  // The count is filled up again while the stored date of use isn't today's. The date isn't
  // written here: it is the use of a video that has to move it on. A player in segment 0 gets 1,
  // one in segment 2 gets what that segment's data says.
  if (isNewDay)
    playOnRemainingCount =
        Controller::CurrentSegmentID() < 1 ? withoutSegment : Controller::CurrentGamePlayData().PlayOnRewardedCount;
  return playOnRemainingCount.Get();
});
