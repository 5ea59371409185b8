/*
 * Loads the segment tables, keeps the player's segment in the prefs and holds the play data that
 * belongs to it. Decisions by level or by quantiles pass through SetSegmentID, which stores the
 * segment and then lets SetSegmentData choose the data; a purchase goes straight to
 * BecomePurchaser. Both ways end by raising OnPlayerGotNewSegment. Reports are sent before the new
 * segment is stored, as they read the old one from the prefs.
 */
#include "liveops/segments/SegmentationController.h"

#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/VersionedData.h"
#include "liveops/segments/RMPointController.h"
#include "liveops/segments/SegmentLevelMoveSetter.h"
#include "liveops/segments/SegmentationSetter.h"
#include "platform/analytics/Analytics.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(SegmentationController, Parameter, CurrentSegmentData, IsDataReady, CurrentSegmentID, LastSegmentLevel,
         SetSegmentID, CalculateSegmentIDByQuantileData)

using Controller = SegmentationController;
using Key = PlayerPrefsEnums;

int Controller::CurrentSegmentID() { return PlayerPrefsManager::GetPrefValue<int>(Key::SegmentID); }
int Controller::LastSegmentLevel() { return PlayerPrefsManager::GetPrefValue<int>(Key::SegmentLevel); }
// The pref and the analytics property are written together so that they stay equal.
static void StoreSegment(int segment) {
  PlayerPrefsManager::SetPrefValue(Key::SegmentID, segment);
  Analytics::Instance->SetUserProperty("User_Segment", std::to_string(segment));
}

// --- the tables
void Controller::OnAwake() {
  Analytics::Instance->SetUserProperty("User_Segment", std::to_string(CurrentSegmentID()));
  auto remote = FireEventAndRemoteManager::Instance;
  remote->FetchCompleted.Add(this, &Controller::Load);
  // The fetch may have ended before this component awoke, so its result is taken here as well as
  // from the event.
  if (remote->IsFetchCompleted()) Load(remote->Status());
  PurchaserManager::OnPurchaseSuccess.Add(this, [this](const Receipt&, bool) { SetSegmentToPurchaser(); });
  Log::Info("Segment ID: {0}, Segment Level: {1}", CurrentSegmentID(), LastSegmentLevel());
}

// Without a successful fetch the file is used, and without a file an empty table, so the caller
// has a value in each case.
template <class T> static T Latest(const char* key, FetchStatus status) {
  if (status == FetchStatus::Success) return VersionedData<T>::LoadFromRemoteConfigIfNewer(key);
  auto local = VersionedData<T>::LoadFromFile(key);
  return local ? local->data : T{};
}
void Controller::Load(FetchStatus status) {
  Parameter = Latest<Segmentation>("SegmentationKey", status);
  dataSet = Latest<SegmentDataSetByLevelAndID>("SegmentationData", status);
  // From here on a purchase can change the segment at once.
  IsDataReady = true;
  SetSegmentData();
}

bool Controller::IsCheckpoint(int level) {
  return Instance && std::ranges::count(Instance->Parameter.CheckPointLevels, level) > 0;
}
int Controller::GetPreviousCheckPointLevel(int level) {
  return Instance ? Instance->Parameter.GetPreviousCheckPointLevel(level) : 0;
}

// --- what the segment changes
void Controller::SetSegmentData() {
  bool isBuyer = PlayerPrefsManager::GetPrefValue<int>(Key::buyer) > 0;
  // Comes before the tables by level. Even if SetSegmentID has just stored another segment, a
  // buyer goes back to the buyers' one here.
  if (isBuyer && Parameter.PurchaserDataController.purchaserCanApplicable) return BecomePurchaser();
  if (CurrentSegmentID() == dataSet.PurchaserData.SegmentID) {
    _isAlreadyPurchaser = true;
    return BecomePurchaser();
  }
  int level = StaticPlayerPref::LastOpenedLevel();
  // The check also fills segmentSetLevel, which is why it can be read right after.
  if (CanForceSegmentIDByLevel(level)) StoreSegment(segmentSetLevel.SegmentID);
  int segment = CurrentSegmentID();
  // Segment 0 goes back to the defaults. For a segment that the tables lack, the data in use stays
  // as it was.
  if (segment == 0) CurrentSegmentData = {};
  else if (auto* data = dataSet.Find(segment, level)) CurrentSegmentData = *data;
  else Log::Warning("Segment data not found... Current segment ID: {0}. Last opened level {1}", segment, level);
  // Raised after each load too, even if the segment is the same as before.
  LevelAnalytics::OnPlayerGotNewSegment.Raise();
}

// --- what decides
bool Controller::CanForceSegmentIDByLevel(int level) {
  auto* found = Parameter.FindStatic(level);
  // Kept as a copy, since Load replaces the tables that the pointer leads into.
  if (found) segmentSetLevel = *found;
  return found;
}
// Relies on CanForceSegmentIDByLevel having returned true just before; otherwise segmentSetLevel
// is an older find or still empty.
void Controller::ForceSegment() {
  Report("ByStatic", segmentSetLevel.SegmentID);
  // Passes the level of the table's entry, not the player's. If an entry puts players into segment
  // 7 from level 50 on, levels 50, 51 and 52 all pass 7 and 50, and after the first SetSegmentID
  // returns early, without resetting the win counts.
  SetSegmentID(segmentSetLevel.SegmentID, segmentSetLevel.LevelID);
}

void Controller::CalculateSegmentIDByQuantileData(int remainingMoveQuantile, int winRateQuantile, int openLevel) try {
  // Kept for Report, so later reports of other kinds carry these quantiles too.
  _rmQuantile = remainingMoveQuantile;
  _winRateQuan = winRateQuantile;
  int segment =
      Parameter.GetSegmentIDByQuantileData(remainingMoveQuantile, winRateQuantile, openLevel, CurrentSegmentID());
  Report("ByPoint", segment);
  SetSegmentID(segment, openLevel);
} catch (const std::exception& e) {
  // The lookup throws before anything is reported or stored, so the player keeps the present
  // segment.
  Log::Warning("Segment is null {0}", e.what());
}

// Before the tables are there nobody knows: they look by themselves who has bought something.
void Controller::SetSegmentToPurchaser() {
  bool isApplicable = Parameter.PurchaserDataController.purchaserCanApplicable;
  Log::Info("Purchaser data can applicable  :{0}", isApplicable);
  // A purchase before the tables have come isn't lost: Load leads to SetSegmentData, which looks
  // at the buyer pref.
  if (IsDataReady && (isApplicable || _isAlreadyPurchaser)) BecomePurchaser();
}
void Controller::BecomePurchaser() {
  Log::Info("Segment set to purchaser");
  auto& purchaser = dataSet.PurchaserData;
  // Must come before StoreSegment, or the previous segment in the report would already be the new
  // one.
  Report("ByPurchaser", purchaser.SegmentID);
  StoreSegment(purchaser.SegmentID);
  CurrentSegmentData = purchaser.SegmentData;
  LevelAnalytics::OnPlayerGotNewSegment.Raise();
}

void Controller::SetSegmentID(int segment, int level) {
  auto remote = FireEventAndRemoteManager::Instance;
  if (!remote || !remote->IsSegmentationApplicable())
    return Log::Info("Segment ID couldn't set, IsSegmentationApplicable False");
  // The same decision again must not reset the win counts or throw away modifiers already fetched.
  if (level == LastSegmentLevel() && segment == CurrentSegmentID()) return;
  PlayerPrefsManager::SetPrefValue(Key::SegmentLevel, level);
  StoreSegment(segment);
  Analytics::Instance->SetUserProperty(Format("Level{0}_Segment", level), std::to_string(segment));
  // The win rate starts anew with the segment. Callers report before this point, while the old
  // counts are still there.
  SegmentationSetter::TotalLevelWin = 0;
  SegmentationSetter::TotalLevelStart = 0;
  SetSegmentData();
  auto& modifiers = *SegmentLevelMoveSetter::Instance;
  // Follows the storing of the segment, because the requests read it from the prefs. Clearing has
  // to come before filling: a level that is still in the dictionary wouldn't be asked for.
  modifiers.ClearModifierDictionary();
  modifiers.FillMoveModifierDictionaryByLevelNo(StaticPlayerPref::CurrentLevel(), 1).Forget();
  Log::Info("Segment set  level {0} segment ID {1}", level, segment);
}

void Controller::Report(const char* type, int segment) const {
  EventManager::SegmentChange change;
  change.Segment = segment;
  change.PreviousSegment = CurrentSegmentID();
  change.SegmentationType = type;
  change.RemoteConfigVersionNumber = Parameter.VersionNumber;
  change.RemainingQuantile = _rmQuantile;
  change.WinRateQuantile = _winRateQuan;
  change.AvgRemainingPoint = RMPointController::GetAverageRM_Point();
  change.WinRate = SegmentationSetter::GetWinRate();
  EventManager::SendSegmentationCheckPointsEvent(change);
}
