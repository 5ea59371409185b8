/*
 * Keeps the player's place in a chain of reward packages and the time at which that chain begins
 * anew. The packages are read from the economy into memory, while the place, the rounds and the
 * week's end lie in the preferences and outlast the run. Here the place moves through
 * SetCurrentPackage, which raises OnDataChanged for the window and the map button; only the
 * constructor writes it silently. CheckWeek puts place and rounds back to 0 once the stored end is
 * over. That end has to be stored before the place is set, since the note in toSkip is compared
 * with both.
 */
#include "liveops/treasure/EndlessTreasureManager.h"

#include "app/flyins/GiftStock.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Content.h"
#include "engine/ReadNumber.h"
#include "engine/Storage.h"
#include "engine/Text.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/Dates.h"
#include "foundation/time/TimeUtilities.h"
#include "liveops/notifications/NotificationManager.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(EndlessTreasurePlayerData, currentPackageId, lastDayOpened, rounds)
DESCRIBE(EndlessTreasurePart, what, package, chest)
DESCRIBE(EndlessTreasureManager, Data, ToReveal, CurrentEndlessPackageId, GetFirstChestPackageId, PriceOfPackage,
         ClaimEndlessReward, CheckWeek, IsEndlessTreasureAvailable, HasPackage, IsToOpenByItself, CreateCopyFromPrefs,
         WriteToPrefs, OpenPopup, CompleteEndlessTestFunc, ResetEndlessTestFunc)

using Key = PlayerPrefsEnums;
using Prefs = PlayerPrefsManager;

static const Stored<int> rounds{"EndlessTreasureRounds"};

EndlessTreasureManager::EndlessTreasureManager() : levelAtStart(StaticPlayerPref::LastOpenedLevel()) {
  ReadPackages();
  // A stored place on the last package, 9 of 10 for example, is moved to LoopStart when the run
  // begins, and that counts as a round. An empty list returns here, because the place is at least
  // 0 and 0 + 1 isn't 0.
  if (CurrentEndlessPackageId() + 1 != int(packages.size())) return;
  rounds = rounds + 1;
  Prefs::SetPrefValue(Key::CurrentEndlessPackageId, LoopStart());
}
static auto onMap = SceneManagement::SceneLoaded.Always([](SceneType scene) {
  if (scene == SceneType::Map) EndlessTreasureManager::Instance->CheckWeek();
});
static auto fetched = FireEventAndRemoteManager::OnFetchCompletedStatic.Always([](bool) {
  // The packages come first, so that listeners which CheckWeek wakes already see the new ones. The
  // event follows in any case, as CheckWeek raises it only when the chain begins anew.
  EndlessTreasureManager::Instance->ReadPackages();
  EndlessTreasureManager::Instance->CheckWeek();
  EndlessTreasureManager::OnDataChanged.Raise();
});

// --- the chain

// What is sold, in the order of the paid packages. With more of them than products each keeps the economy's own.
static const Table<std::vector<std::string>> products{"liveops/treasure/Products.json"};

static void SetProducts(std::vector<EndlessTreasureData>& packages) {
  auto paid = std::size_t(std::ranges::count(packages, false, &EndlessTreasureData::IsFree));
  // With more paid packages than products nothing is assigned at all, so that there is never a mix
  // of both kinds of id.
  if (paid > products->size())
    return Log::Warning("The treasure sells {0} packages, but there are {1} products", paid, products->size());
  auto next = products->begin();
  for (auto& package : packages)
    if (!package.IsFree) package.PackageId = *next++;
}

void EndlessTreasureManager::ReadPackages() {
  int level = StaticPlayerPref::LastOpenedLevel();
  packages = EditorClassInitializer::Instance->GetCurrentConceptEconomySource(level).endlessTreasure;
  // Products are handed out before anything is dropped. If the second of three paid packages is
  // dropped below, the third still has the third product.
  SetProducts(packages);
  for (auto& package : packages)
    std::erase_if(package.Rewards, [](auto& gift) { return gift.amount < 1 || !GiftStock::CanHold(gift.type); });
  // This has to follow the cleaning of the rewards: a package that lost all of them there is empty
  // only now and leaves the chain, which moves the later ones forward by one place.
  std::erase_if(packages, [](auto& package) { return !EndlessTreasurePackageInfo::CanHold(package); });
}

int EndlessTreasureManager::GetFirstChestPackageId() const {
  auto first = std::ranges::find_if(packages, &EndlessTreasurePackageInfo::HasPackageChest);
  return first == packages.end() ? 0 : int(first - packages.begin());
}
std::string EndlessTreasureManager::PriceOfPackage(int package) const {
  auto& data = packages.at(std::size_t(package));
  return data.IsFree ? "" : PurchaserManager::GetPackagePrice(data.PackageId);
}

int EndlessTreasureManager::CurrentEndlessPackageId() const {
  return std::max(0, Prefs::GetPrefValue<int>(Key::CurrentEndlessPackageId));
}

static const Stored<std::string> toSkip{"EndlessPackageToSkip"};
// Joins the stored end of the week and the place: end 1000 and package 5 give "1000 5". A note
// from an earlier week therefore no longer matches.
static std::string InThisWeek(int package) {
  return Format("{0} {1}", Prefs::GetPrefValue<std::string>(Key::LastDayOpenedEndlessTreasure), package);
}
void EndlessTreasureManager::SkipLater(int package) { toSkip = InThisWeek(package); }

void EndlessTreasureManager::SetCurrentPackage(int package) {
  Prefs::SetPrefValue(Key::CurrentEndlessPackageId, package);
  // Without a matching note the change is told and that is all. With one the chain moves a package
  // further, and the nested call raises the event, so listeners don't hear of the skipped place.
  if (toSkip.Get() != InThisWeek(package)) return OnDataChanged.Raise();
  // The note counts once. If it stayed, the same package would be skipped again when the chain
  // comes round within the week.
  toSkip.Delete();
  IncreaseCurrentPackageId();
}

// The second paid package from the end.
int EndlessTreasureManager::LoopStart() const {
  // Counts paid packages from the back. With paid ones at 0, 2 and 5 of seven, 5 is the first
  // found and 2 the second, so the chain goes on at 2. With fewer than two it starts at 0.
  int paid = 0;
  for (int package = int(packages.size()); package-- > 0;)
    if (!packages[std::size_t(package)].IsFree && ++paid == 2) return package;
  return 0;
}
void EndlessTreasureManager::IncreaseCurrentPackageId() {
  int next = CurrentEndlessPackageId() + 1;
  // With 8 packages, place 6 leads to 7, but 7 leads to 8, which is the size: then a round is
  // added and the place goes back to LoopStart.
  if (next != int(packages.size())) return SetCurrentPackage(next);
  rounds = rounds + 1;
  toSkip.Delete();  // what was paid for once has to be bought anew
  SetCurrentPackage(LoopStart());
}

// --- the week
static std::string SecondsText(DateTime utc) { return Format("{0}", utc.UnixSeconds()); }

// The Monday is looked for in local time and only then turned into UTC; in UTC alone the week
// would end at another hour than the device's midnight.
static DateTime MondayAfter(DateTime utc) { return NextMonday(utc.ToLocal()).ToUtc(); }
DateTime EndlessTreasureManager::GetNextMonday() const { return MondayAfter(Dates::Now()); }
DateTime EndlessTreasureManager::EndOfWeek() const {
  auto stored = Prefs::GetPrefValue<std::string>(Key::LastDayOpenedEndlessTreasure);
  return DateTimeSerializer::Timestamp::FromText(stored, GetNextMonday());
}
TimeSpan EndlessTreasureManager::RemainingTime() const { return Dates::TimeLeft(EndOfWeek()); }

void EndlessTreasureManager::CheckWeek() {
  if (!IsEndlessTreasureAvailable()) return;
  // Both are taken before anything is written, as EndOfWeek reads the very preference that is
  // replaced below. When nothing is stored yet, the end is next Monday, so a first call stores
  // that without a reset.
  auto end = EndOfWeek(), monday = GetNextMonday();
  bool isOver = Dates::IsOver(end);
  if (!isOver && Dates::TimeLeft(end) <= TimeSpan()) return;                    // it goes on until the clock is right
  if (!isOver) monday = std::max(monday, Dates::Corrected(end, &MondayAfter));  // who travels west has more of the week
  auto next = SecondsText(monday);
  // Written only when it differs, because this runs again and again while the map is open.
  if (Prefs::GetPrefValue<std::string>(Key::LastDayOpenedEndlessTreasure) != next)
    Prefs::SetPrefValue(Key::LastDayOpenedEndlessTreasure, next);
  if (!isOver) return;
  Log::Info("Reset Endless System");
  rounds = 0;
  SetCurrentPackage(0);
  NotificationManager::SetPellamoTreasureNotification();
}

// --- on the map
bool EndlessTreasureManager::IsEndlessTreasureAvailable() const {
  auto remote = FireEventAndRemoteManager::Instance;
  return StaticPlayerPref::LastOpenedLevel() >= StaticGameVariables::EndlessOpeningLevel() &&
         InternetConnectionListener::IsOnline() && remote && remote->IsFetchCompleted() &&
         FireEventAndRemoteManager::RemoteConfigGetValue("IsEndlessAvailable") == "true";
}

static std::string TodayText() { return SecondsText(Clock::Today().ToUtc()); }

// After an update the first-time and daily marks don't count: a level has to be passed, and it
// happens once in the run. Otherwise the very first time needs no level. A level is passed if the
// run began at 20 and the last opened one is now 21.
bool EndlessTreasureManager::IsToOpenByItself() const {
  if (!IsEndlessTreasureAvailable() || !HasPackage()) return false;
  bool isLevelPassed = StaticPlayerPref::LastOpenedLevel() > levelAtStart;
  if (VersionChangeDetector::IsVersionChanged()) return isLevelPassed && !hasOpenedAfterUpdate;
  if (Prefs::GetPrefValue<int>(Key::DisplayedEndlessTreasurePopupOnce) != 1) return true;
  return isLevelPassed && Prefs::GetPrefValue<std::string>(Key::DisplayedEndlessTreasurePopupAt) != TodayText();
}
void EndlessTreasureManager::OpenByItself() {
  // All marks are set before the window opens, so that IsToOpenByItself is false from here on.
  // OpenPopup alone sets none, so a tap on the map button doesn't use up the day's opening.
  Prefs::SetPrefValue(Key::DisplayedEndlessTreasurePopupOnce, 1);
  Prefs::SetPrefValue(Key::DisplayedEndlessTreasurePopupAt, TodayText());
  hasOpenedAfterUpdate = true;
  OpenPopup();
}
void EndlessTreasureManager::OpenPopup() {
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.EndlessTreasurePopup, WindowOpenOrders::NormalPriority, false, true);
}

// --- for the cloud save
void EndlessTreasurePlayerData::MergeWith(const EndlessTreasurePlayerData& elsewhere) {
  constexpr std::int64_t aWhile = 2 * 86400;  // seconds: Monday begins at another time where the other device is
  auto end = [](auto& data) { return ReadNumber<std::int64_t>(data.lastDayOpened).value_or(0); };
  auto place = [](auto& data) { return std::pair(data.rounds, data.currentPackageId); };
  // Ends of two weeks lie about 604800 seconds apart, so a gap below 172800 means the same week.
  // Then rounds are compared before places: round 1 at place 4 beats round 0 at place 7. Text
  // without a number counts as 0 and loses to a real end.
  auto later = end(elsewhere) - end(*this);
  if (later > aWhile || (later > -aWhile && place(elsewhere) > place(*this))) *this = elsewhere;
}
void EndlessTreasurePlayerData::CorrectEnd() {
  auto end = ReadNumber<std::int64_t>(lastDayOpened);
  if (end) lastDayOpened = SecondsText(Dates::Corrected(DateTime::FromUnixSeconds(*end), &MondayAfter));
}

EndlessTreasurePlayerData EndlessTreasureManager::CreateCopyFromPrefs() {
  return {Prefs::GetPrefValue<int>(Key::CurrentEndlessPackageId),
          Prefs::GetPrefValue<std::string>(Key::LastDayOpenedEndlessTreasure), rounds};
}
void EndlessTreasureManager::WriteToPrefs(const EndlessTreasurePlayerData& restored) {
  bool hasDay = !restored.lastDayOpened.empty();
  // Without a day "0" is stored, an end long past, so that the next CheckWeek with the treasure
  // available begins the chain anew.
  Prefs::SetPrefValue<std::string>(Key::LastDayOpenedEndlessTreasure, hasDay ? restored.lastDayOpened : "0");
  rounds = restored.rounds;
  // The place goes last: SetCurrentPackage reads the day just written, and its listeners find the
  // rounds in order too.
  Instance->SetCurrentPackage(restored.currentPackageId);
}
void EndlessTreasureManager::FollowRestoredLevel() {
  // Otherwise a restore from level 5 to 80 would look like a passed level to IsToOpenByItself. The
  // packages are read again because they depend on the level.
  levelAtStart = StaticPlayerPref::LastOpenedLevel();
  ReadPackages();
}

// --- for testers and journeys
void EndlessTreasureManager::CompleteEndlessTestFunc() { SetCurrentPackage(int(packages.size())); }
void EndlessTreasureManager::ResetEndlessTestFunc() {
  // Clears only the marks of the opening by itself and the place; the rounds and the end of the
  // week stay as they are.
  Prefs::SetPrefValue(Key::DisplayedEndlessTreasurePopupOnce, 0);
  Prefs::SetPrefValue<std::string>(Key::DisplayedEndlessTreasurePopupAt, "");
  SetCurrentPackage(0);
}
