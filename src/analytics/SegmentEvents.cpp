// How the player is judged, and the moves that follow from it.
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "platform/analytics/Analytics.h"

void EventManager::SendSegmentationCheckPointsEvent(const SegmentChange& change) {
  // The segment data joins the default integers, while the average and the win rate travel apart
  // as reals, so that their fractions are kept.
  SendEvent("Segmentation", {{"SegmentationType", change.SegmentationType}},
            DefaultParametersIntStringCopy({{"Segment", change.Segment},
                                            {"RemoteConfig_version_Number", change.RemoteConfigVersionNumber},
                                            {"PreviousSegment", change.PreviousSegment},
                                            {"RemainingQuantile", change.RemainingQuantile},
                                            {"Winrate_Quantile", change.WinRateQuantile}}),
            {{"AVGRemainingPoint", change.AvgRemainingPoint}, {"WinRate", change.WinRate}});
}

void EventManager::SendLevelWinSegmentParameters(int remainingMove, int remainingPoint, double avgRemainingPoint,
                                                 int revisionNumber, int segmentId) {
  auto integers = DefaultParametersIntStringCopy(
      {{"RemainingMove", remainingMove}, {"RemainingPoint", remainingPoint}, {"Segment", segmentId}});
  // The defaults bring a RevisionNumber of their own, which is replaced in place through the
  // reference. Nothing is added here: if the defaults had no such entry, the revision would be
  // missing from the event.
  for (auto& [name, value] : integers)
    if (name == "RevisionNumber") value = revisionNumber;  // of the level that was won
  SendEvent("RemainingPoint", {}, integers, {{"AVGRemainingPoint", avgRemainingPoint}});
}

// Goes straight to Analytics instead of through SendEvent, so it asks IsReady itself. Without the
// default parameters, the level and the revision have to come from the modifier, which names the
// level whose moves were changed. Both TotalMove and CalculatedMove are sent, so that the two can
// be compared.
static auto moves = LevelAnalytics::MovesModified.Always([](MoveModifierData moves) {
  if (!EventManager::IsReady()) return;
  auto& modifier = moves.LevelMoveModifier;
  Analytics::Instance->Send("Segmented_Moves", {{"level", modifier.level_no},
                                                {"RevisionNumber", modifier.revision_no},
                                                {"Segment", modifier.segment_no},
                                                {"TotalMove", moves.TotalMove},
                                                {"CalculatedTotalMove", moves.CalculatedMove},
                                                {"MoveRevisionNumber", modifier.move_revision_no}});
});
