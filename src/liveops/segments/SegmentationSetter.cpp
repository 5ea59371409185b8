/*
 * Counts starts and wins of levels, reports each newly won level to the service and, at a
 * checkpoint, has the player judged anew. A win leads from SendDataAndSaveResponseData to SendAll,
 * which sends the waiting reports, whose points RMPointController stores, and then to
 * ControlCheckPointLevel, which sends the average and the win rate. The quantiles that come back
 * go to the SegmentationController. Levels with a fixed segment leave this path at the start.
 */
#include "liveops/segments/SegmentationSetter.h"

#include "analytics/EventManager.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/LevelInitializer.h"
#include "level/endings/WinSteps.h"
#include "liveops/segments/ApiRequester.h"
#include "liveops/segments/RMPointController.h"
#include "liveops/segments/SegmentationController.h"

struct DataRmPoint {
  int level_no = 0, score = 0;
};
DESCRIBE(DataRmPoint, level_no, score)
struct QuanData {
  int quantile_remaining_move = 0, quantile_win_rate = 0;
};
DESCRIBE(QuanData, quantile_remaining_move, quantile_win_rate)

using Setter = SegmentationSetter;

// --- how often the player wins
static void Increase(const Stored<int>& count) { count = count + 1; }
static auto start = LevelInitializer::OnLevelStart.Always([] { Increase(Setter::TotalLevelStart); });
static auto win = TickEventLevelCompleteWin::OnLevelWin.Always([] { Increase(Setter::TotalLevelWin); });

// Four starts and one win give 0.25. The test keeps the division from meeting 0 starts.
float Setter::GetWinRate() {
  return TotalLevelStart > 0 ? float(TotalLevelWin.Get()) / float(TotalLevelStart.Get()) : 0;
}

// --- reports
static const Stored<std::string> notSentMoves{"NotSentMoves"};  // by level and revision: "34.1,5-35.1,3-"

void Setter::SendDataAndSaveResponseData(std::string levelCode, int remainingMoves) {
  int openLevel = StaticPlayerPref::CurrentLevel();
  auto controller = SegmentationController::Instance;
  if (!controller) return;
  // Where the level fixes the segment no report is sent, and those waiting from before stay
  // stored.
  if (controller->CanForceSegmentIDByLevel(openLevel)) {
    Log::Info("segment Forced returning. Level {0}", levelCode);
    return controller->ForceSegment();
  }
  auto reports = Pairs::Read(notSentMoves.Get());
  // A second report for the same level and revision replaces the first. With "34.1,5" waiting, a
  // win of 35.1 with 3 moves left makes two reports.
  reports[levelCode] = remainingMoves;
  if (InternetConnectionListener::IsOnline()) {
    // Removed before the sending starts, so that another win during the wait doesn't send the same
    // reports twice.
    notSentMoves.Delete();
    SendAll(reports, levelCode, openLevel).Forget();
  } else {
    Log::Info("segment no internet connection saving datas ");
    notSentMoves = Pairs::Write(reports);
  }
}
static auto report =
    TickUpdatePlayerPrefLevelStartFailCount::OnLastOpenedLevelUpdated.Always(&Setter::SendDataAndSaveResponseData);

// The judgement follows once, when all that it rests on has come.
Task<> Setter::SendAll(Pairs::Map reports, std::string latestLevelCode, int openLevel) {
  std::vector<Task<>> answers;
  for (auto& [levelCode, remainingMoves] : reports) answers.push_back(SendValuesToDataBase1(levelCode, remainingMoves));
  // The checkpoint reads the average from the stored points, so the answers to all reports must be
  // in first.
  for (auto& answer : answers) co_await answer;
  co_await ControlCheckPointLevel(latestLevelCode, openLevel);
}

Task<> Setter::SendValuesToDataBase1(std::string levelCode, int remainingMoves) {
  // Read once before the wait, so that the request and the event name the same segment even if it
  // changes in between.
  int segment = SegmentationController::CurrentSegmentID();
  auto point = co_await ApiRequester::GetResponse<DataRmPoint>(
      Format("dev/pellamo-tumbix/remaining_move_point?level={0}&remaining_move={1}&segment_no={2}&platform=android",
             levelCode, remainingMoves, segment));
  // Without an answer no point is stored, and the level doesn't count towards the average.
  if (!point) co_return;
  // Saved before the event is sent, because the average in the event is read from the store and
  // should include this point.
  RMPointController::ControlAndSaveRMPointPref(point->level_no, point->score);
  EventManager::SendLevelWinSegmentParameters(remainingMoves, point->score, RMPointController::GetAverageRM_Point(),
                                              StaticPlayerPref::LastOpenLevelRevisionNumber(), segment);
}

Task<> Setter::ControlCheckPointLevel(std::string levelCode, int openLevel) {
  if (!SegmentationController::IsCheckpoint(openLevel)) co_return;
  float average = RMPointController::GetAverageRM_Point(), winRate = GetWinRate();
  Log::Info("Segment checkpoint {0}: average point {1}, win rate {2}", openLevel, average, winRate);
  // 0 stands for fewer than five counted levels. It can't be a real average, as points below 1 are
  // left out and the lowest is therefore 1.
  if (average == 0) co_return;
  auto quantiles = co_await ApiRequester::GetResponse<QuanData>(
      Format("dev/pellamo-tumbix/segmentation_point?level={0}&segment_no={1}&average_remaining_move={2}&"
             "user_win_rate={3}&platform=android",
             levelCode, SegmentationController::CurrentSegmentID(), average, winRate));
  // Fetched after the wait, as the controller may be gone by then. openLevel is still the level of
  // the win, even if the player has moved on.
  auto controller = SegmentationController::Instance;
  if (quantiles && controller)
    controller->CalculateSegmentIDByQuantileData(quantiles->quantile_remaining_move, quantiles->quantile_win_rate,
                                                 openLevel);
}
