/*
 * Plays won levels through a test world and checks which segment the player gets and what
 * LevelAnalytics then answers. The services answer on another thread, so a test raises its events
 * first and calls Play before it looks at the result. Progress sits in Storage and in static
 * counters, which is why a test with several cases clears them itself. Some tests skip the wins
 * and set the segment or the stored points directly.
 */
#include "analytics/LevelAnalytics.h"
#include "analytics/RemainingMoves.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/world/World.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/endings/WinSteps.h"
#include "liveops/segments/RMPointController.h"
#include "liveops/segments/SegmentationController.h"
#include "liveops/segments/SegmentationSetter.h"

struct Segments : testing::Test {
  TestWorld world;
  void Start() {
    world.Load(R"({ "children": [{ "FireEventAndRemoteManager": {} }, { "InternetConnectionListener": {} },
                                 { "SegmentationController": {} }] })");
    Play(2);
  }
  void Play(float seconds) {  // answers come from a thread of their own
    for (float played = 0; played < seconds; played += 0.02f) {
      EXPECT_TRUE(World::WaitBeside(20));
      world.Frames();
    }
  }
  // Stands in for a whole played level. The start is counted by hand as no level really starts:
  // five calls make 5 starts and 5 wins, a rate of 1. The second event takes the level as text, so
  // 33 becomes "33.1", as waiting reports are stored.
  void Win(int level, int movesLeft) {
    StaticPlayerPref::SetCurrentLevel(level);
    StaticPlayerPref::SetLastOpenedLevel(level);
    SegmentationSetter::TotalLevelStart = SegmentationSetter::TotalLevelStart + 1;
    TickEventLevelCompleteWin::OnLevelWin.Raise();
    TickUpdatePlayerPrefLevelStartFailCount::OnLastOpenedLevelUpdated.Raise(Format("{0}.1", level), movesLeft);
  }
  void SetOffline(bool isOffline) {
    WriteMember("LocalConnectivity.IsOffline", isOffline ? "true" : "false");
    Play(3);
  }
  static int Current() { return SegmentationController::CurrentSegmentID(); }
  static int Count(const std::string& text, std::string_view part) {
    int count = 0;
    for (auto at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
    return count;
  }
};

TEST_F(Segments, FollowFromQuantiles) {
  auto tables = FromJson<Segmentation>(R"({
    "CheckPointLevels": [5, 35, 70],
    "QuantileCalculation": [{ "CheckPointLevel": 5, "Ranges": [
      { "AVG_RM_QUAN": 5, "WinR_QUAN": 5, "SegmentID": 2 }, { "AVG_RM_QUAN": 10, "WinR_QUAN": 10, "SegmentID": 3 }] }],
    "QuantileCalculationWithPreSegment": [{ "CheckPointLevel": 35, "RangesWithPreSegment": [
      { "PreSegmentID": 2, "Ranges": [{ "AVG_RM_QUAN": 10, "WinR_QUAN": 10, "SegmentID": 4 }] }] }],
    "SegmentIDSetByLevelCheckpoint": [{ "LevelID": 50, "SegmentID": 8 }, { "LevelID": 10, "SegmentID": 7 }] })");
  // The first range with neither value above its limits is taken: 5 and 5 give segment 2, while 6
  // moves or 7 wins go on to the 10/10 range and give 3. With 11 moves none fits and the result is
  // 0, as at level 6, which is no checkpoint.
  const struct {
    int moves, wins, level, before, segment;
  } cases[]{{5, 5, 5, 0, 2}, {6, 5, 5, 0, 3}, {3, 7, 5, 0, 3}, {11, 1, 5, 0, 0}, {1, 1, 6, 0, 0}, {1, 1, 35, 2, 4}};
  for (auto& c : cases) EXPECT_EQ(tables.GetSegmentIDByQuantileData(c.moves, c.wins, c.level, c.before), c.segment);
  // Where the earlier segment matters, one without a row is an error, not a 0.
  EXPECT_ANY_THROW(tables.GetSegmentIDByQuantileData(1, 1, 35, 9));
  // The highest LevelID not above the level counts, whatever the order of the rows: 49 still gets
  // the row of 10, though that of 50 stands before it.
  for (auto [level, segment] : {std::pair{9, 0}, {10, 7}, {49, 7}, {50, 8}}) {
    auto* found = tables.FindStatic(level);
    EXPECT_EQ(found ? found->SegmentID : 0, segment) << level;
  }
  for (auto [level, previous] : {std::pair{70, 35}, {35, 5}, {5, 0}, {40, 0}})
    EXPECT_EQ(tables.GetPreviousCheckPointLevel(level), previous) << level;
}

TEST_F(Segments, FollowFromTheFirstLevels) {
  const struct { int movesLeft, segment, gifts, movesForVideo; } cases[]{{2, 1, 5, 5}, {8, 2, 3, 3}};
  for (auto& c : cases) {
    // Without this the second case would begin with the segment and points of the first.
    Storage::DeleteAll();
    world.Restart();
    Start();
    for (int level = 1; level <= 5; ++level) {
      // Checked before each win, so the segment is still 0 after four levels and comes with the
      // fifth.
      EXPECT_EQ(Current(), 0);
      Win(level, c.movesLeft);
      Play(1);
    }
    EXPECT_EQ(Current(), c.segment);
    EXPECT_EQ(LevelAnalytics::MapRewardedCount.Ask(), c.gifts);
    EXPECT_EQ(LevelAnalytics::PlayOnMovesCount.Ask(), c.movesForVideo);
    EXPECT_EQ(world.Read("LocalAnalytics.Latest.Segmentation.WinRate"), "1") << "the last win counts, too";
    EXPECT_EQ(SegmentationSetter::TotalLevelWin, 0);
    EXPECT_EQ(SegmentationSetter::TotalLevelStart, 0);
  }
}

TEST_F(Segments, JudgeOnceWhenReportsHadToWait) {
  Start();
  Storage::Set("StoredLevelAndRM_Point", "30,4-31,4-32,4-33,4");
  SetOffline(true);
  Win(33, 5);
  Win(34, 3);
  EXPECT_EQ(Storage::Get("NotSentMoves", ""), "33.1,5-34.1,3-");
  SetOffline(false);
  // Being online again doesn't send the waiting reports; the next win does. Taking the news here
  // leaves that win's requests to count: 33, 34 and 35 make three, but lead to one judgement.
  world.News();
  Win(35, 6);
  EXPECT_FALSE(Storage::Exists("NotSentMoves"));
  Play(1);
  auto news = world.News();
  EXPECT_EQ(Count(news, "remaining_move_point?"), 3);
  EXPECT_EQ(Count(news, "segmentation_point?"), 1);
  EXPECT_EQ(Current(), 2);
}

TEST_F(Segments, AreNotMadeUpWhenTheServiceFails) {
  Start();
  WriteMember("LocalSegmentationService.Status", "500");
  // Five wins are enough for a judgement in FollowFromTheFirstLevels; here no point gets stored,
  // so none is made.
  for (int level = 1; level <= 5; ++level) Win(level, 2);
  Play(1);
  EXPECT_FALSE(Storage::Exists("StoredLevelAndRM_Point"));
  EXPECT_EQ(Current(), 0);
  EXPECT_EQ(LevelAnalytics::GetLevelModifierData.Ask(5).additive_move, 0);
}

TEST_F(Segments, TakeTheirDataWithThem) {
  Start();
  auto& controller = *SegmentationController::Instance;
  controller.SetSegmentID(1, 5);
  EXPECT_TRUE(LevelAnalytics::Harvest2X.Ask());
  controller.SetSegmentID(0, 35);
  EXPECT_FALSE(LevelAnalytics::Harvest2X.Ask());
  EXPECT_EQ(LevelAnalytics::MapRewardedCount.Ask(), 3);
}

TEST_F(Segments, StayWhenSomethingIsBought) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::SegmentID, 1);
  // No time passes after loading, so the first call meets a controller without its tables.
  world.Load(R"({ "children": [{ "FireEventAndRemoteManager": {} }, { "SegmentationController": {} }] })");
  SegmentationController::Instance->SetSegmentToPurchaser();
  EXPECT_EQ(Current(), 1) << "before the tables are there";
  Play(1);
  SegmentationController::Instance->SetSegmentToPurchaser();
  EXPECT_EQ(Current(), 1);
}

TEST_F(Segments, CanBeTheSameForAllFromSomeLevelOnAndForBuyers) {
  Start();
  WriteMember("SegmentationController.Parameter.SegmentIDSetByLevelCheckpoint",
              R"([{ "LevelID": 10, "SegmentID": 2 }])");
  world.News();
  Win(10, 2);
  EXPECT_EQ(Current(), 2);
  EXPECT_EQ(Count(world.News(), "remaining_move_point?"), 0);
  // The fixed row from level 10 on beats the segment asked for, so 1 becomes 2. For a buyer,
  // segment 5 comes before that row.
  SegmentationController::Instance->SetSegmentID(1, 35);
  EXPECT_EQ(Current(), 2);
  WriteMember("SegmentationController.Parameter.PurchaserDataController.purchaserCanApplicable", "true");
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::buyer, 1);
  SegmentationController::Instance->SetSegmentID(1, 70);
  EXPECT_EQ(Current(), 5);
}

TEST_F(Segments, SayHowManyLostLevelsADayAVideoContinues) {
  Start();
  SegmentationController::Instance->SetSegmentID(1, 5);
  // Written after SetSegmentID, which brings the segment's own data and would replace it.
  WriteMember("SegmentationController.CurrentSegmentData.GamePlayData.PlayOnRewardedCount", "2");
  EXPECT_EQ(LevelAnalytics::GetRewardedVideoCount.Ask(), 2);
  // The remaining count holds on the day of its use date; on another day the full 2 are back.
  playOnRemainingCount = 1;
  StaticPlayerPref::SetPlayOnRewardedUseDate(DeviceClock::Now());
  EXPECT_EQ(LevelAnalytics::GetRewardedVideoCount.Ask(), 1);
  world.Call("DefaultDateTimeNowProvider.Mock 2030-05-01T12:00:00Z");
  EXPECT_EQ(LevelAnalytics::GetRewardedVideoCount.Ask(), 2) << "a tester has gone to another day";
  world.Call("DefaultDateTimeNowProvider.Unmock");
  StaticPlayerPref::SetPlayOnRewardedUseDate(DeviceClock::Now() - TimeSpan::Days(1));
  EXPECT_EQ(LevelAnalytics::GetRewardedVideoCount.Ask(), 2);
}

TEST_F(Segments, BringMovesOnlyToThoseTheyWereMeantFor) {
  Start();
  SegmentationController::Instance->SetSegmentID(1, 5);
  LevelAnalytics::FetchLevelModifierData.Raise(12, 1);
  SegmentationController::Instance->SetSegmentID(2, 35);  // before the answer comes
  // The request went out while the segment was 1; its answer comes now and must not give moves to
  // segment 2.
  Play(1);
  EXPECT_EQ(LevelAnalytics::GetLevelModifierData.Ask(12).segment_no, 2);
  EXPECT_EQ(LevelAnalytics::GetLevelModifierData.Ask(12).additive_move, 0);
}

TEST_F(Segments, RestOnFiveLevelsAtLeast) {
  Start();
  // In the first row level 3 has 0 points and doesn't count, so four levels are too few. In the
  // second the later entry of level 5 replaces 60: 40+50+10+30+20 is 150, by five 30. In the third
  // level 5 lies before the stretch and "11" has no points, which leaves five times 20.
  const struct {
    const char* points;
    int level;
    float average;
  } cases[]{{"1,40-2,50-3,0-4,30-5,60", 5, 0},
            {"1,40-2,50-3,10-4,30-5,60-5,20", 5, 30},
            {"5,90-6,20-7,20-8,20-9,20-10,20-11", 35, 20}};
  for (auto& c : cases) {
    Storage::Set("StoredLevelAndRM_Point", c.points);
    StaticPlayerPref::SetLastOpenedLevel(c.level);
    EXPECT_EQ(RMPointController::GetAverageRM_Point(), c.average) << c.points;
  }
}

// MovesSaved takes level, moves left and total. Level 3 keeps its place with the later value, and
// 0 moves left are stored like others. Levels 3 to 5 total 20 + 25, as level 4 adds nothing, yet
// that gap makes the range incomplete.
TEST_F(Segments, KeepTheMovesOfWonLevels) {
  LevelAnalytics::MovesSaved.Raise(3, 5, 20);
  LevelAnalytics::MovesSaved.Raise(5, 0, 25);
  LevelAnalytics::MovesSaved.Raise(3, 2, 20);
  EXPECT_EQ(Storage::Get("StoredRemainingMoves", ""), "3,2-5,0-");
  EXPECT_EQ(RemainingMoves.GetRemainingMovesForALevel(3), 2);
  EXPECT_EQ(RemainingMoves.GetTotalMovesForRangeOfLevels(3, 5), 45);
  EXPECT_FALSE(RemainingMoves.IsRemainingAndTotalMovesAreStored(3, 5));
  EXPECT_TRUE(RemainingMoves.IsRemainingAndTotalMovesAreStored(5, 5));
  EXPECT_FALSE(RemainingMovesForChampions.IsRemainingAndTotalMovesAreStored(5, 5));
}
