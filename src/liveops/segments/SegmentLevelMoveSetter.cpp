/*
 * Asks the service for the move modifiers of levels and keeps them by level, so that a starting
 * level gets its answer without waiting. Requests for several levels run one after another.
 * Clearing the dictionary also raises a counter, by which a request under way notices that its
 * answer is out of date.
 */
#include "liveops/segments/SegmentLevelMoveSetter.h"

#include "foundation/common/VersionChangeDetector.h"
#include "level/files/CustomUrlEvaluator.h"
#include "level/files/LevelDataHelper.h"
#include "level/files/LevelDataStore.h"
#include "liveops/segments/ApiRequester.h"
#include "liveops/segments/SegmentationController.h"

using Setter = SegmentLevelMoveSetter;

static int GetRevisionNumber(int level) {  // nobody waits for a file that still has to come
  bool isOnDevice =
      LevelDataStore::GetAssetAvailability(Format("ScriptableLevel{0}", level)) == AssetAvailability::LocallyAvailable;
  auto file = isOnDevice ? LevelDataHelper::LoadScriptableLevel(level) : nullptr;
  // A missing file and a revision of 0 both count as revision 1.
  return file && file->levelInfo.RevisionNumber != 0 ? file->levelInfo.RevisionNumber : 1;
}
// Reads the segment at the moment of asking, so a repeated request carries the new one. Level 12
// at revision 3 is sent as 12.3.
static std::string Question(int level) {
  return Format(
      "leveldesign/additive_move?game_name=pellamo-tumbix&app_version={0}&level={1}.{2}&segment_no={3}&"
      "platform={4}",
      VersionChangeDetector::CurrentVersion(), level, GetRevisionNumber(level),
      SegmentationController::CurrentSegmentID(), CustomUrlEvaluator::Platform());
}

// An answer that was meant for the segment before is of no use: it is asked for once more.
Task<> Setter::SendDataRequestAsync(int level) {
  while (!LevelMoveModifierDict.Has(level)) {
    int asked = changes;
    auto modifier = co_await ApiRequester::GetResponse<LevelMoveModifierData>(Question(level));
    // If the counter was 4 before the wait and is 5 now, the dictionary was cleared meanwhile, and
    // the loop asks again.
    if (asked != changes) continue;
    // Another request for this level may have finished during the wait; its entry stays. After a
    // failure nothing is stored, so a later call can try again.
    if (modifier && !LevelMoveModifierDict.Has(level)) LevelMoveModifierDict[level] = *modifier;
    co_return;
  }
}
Task<> Setter::FillMoveModifierDictionaryByLevelNo(int level, int count) {
  for (int next = level; next < level + count; ++next) co_await SendDataRequestAsync(next);
}
static auto fetch = LevelAnalytics::FetchLevelModifierData.Always(
    [](int level, int count) { Setter::Instance->FillMoveModifierDictionaryByLevelNo(level, count).Forget(); });

LevelMoveModifierData Setter::GetLevelModifierData(int level) {
  // Doesn't wait for the request. Once the dictionary holds some level, one that is missing gets
  // the default without a request.
  if (LevelMoveModifierDict.IsEmpty()) SendDataRequestAsync(level).Forget();
  auto* modifier = LevelMoveModifierDict.Find(level);
  return modifier ? *modifier : LevelMoveModifierData();
}
static auto answer = LevelAnalytics::GetLevelModifierData.Always(
    [](int level) { return Setter::Instance->GetLevelModifierData(level); });

void Setter::ClearModifierDictionary() {
  LevelMoveModifierDict.Clear();
  ++changes;
}
