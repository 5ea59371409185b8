/*
 * Keeps an offer's state in the player prefs, turns it into JSON fields and back, and merges it
 * with a copy. Each class adds its own values and calls the one below it for the rest. Fetch,
 * ClearData and GetExpireDateTime are written once in PlayerData and reach the derived values
 * through the virtual Read, Clear, Save and EndOf. In the derived classes isDataFetch must be set,
 * by Read or TakeFrom, before Save writes anything.
 */
#include "liveops/records/PlayerData.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/Dates.h"
#include "foundation/time/TimeUtilities.h"

using namespace RewardingSystems;
DESCRIBE(RewardingSystems::PlayerData, Level, expireTime, IsTutorialShown, levelEnum, expireTimeEnum,
         isTutorialShownEnum, BeforeWriting, AfterReading)
DESCRIBE(RewardingSystems::PlayerDataWithProgress, isDataFetch, Progress, progressEnum)
DESCRIBE(RewardingSystems::PlayerDataWithProgressAndClaim, claimString, steps, claimDataEnum)

using Prefs = PlayerPrefsManager;

// --- the end
static DateTime ReadEnd(const std::string& text) {
  // Text that can't be read gives the epoch, which IsExpired takes as having no end.
  return DateTimeSerializer::Timestamp::FromText(text, DateTime::FromUnixSeconds(0));
}
static std::string EndText(DateTime end) { return Format("{0}", std::max<std::int64_t>(0, end.UnixSeconds())); }

static DateTime NextMonth(DateTime day) {
  bool isDecember = day.Month() == 12;
  // The bool counts as 1 in the year: 17 December 2024 gives 1 January 2025. The day is the first,
  // so 31 January gives 1 February without any overflow.
  return DateTime(day.Year() + isDecember, isDecember ? 1 : day.Month() + 1, 1, 0, 0, 0, DateTime::Kind::Utc);
}
DateTime PlayerData::EndOf(DateTime begin) const { return NextMonday(begin); }
DateTime PlayerDataWithProgressAndClaim::EndOf(DateTime begin) const { return NextMonth(begin); }
DateTime PlayerData::GetExpireDateTime() const { return EndOf(Dates::Now()); }

bool PlayerData::IsExpired(bool isPaidFor) const {
  bool hasEnd = ExpireTime > DateTime::FromUnixSeconds(0);
  return !hasEnd || Dates::IsOver(ExpireTime, isPaidFor);
}
TimeSpan PlayerData::RemainingTime() const { return Dates::TimeLeft(ExpireTime); }

bool PlayerData::CorrectEnd() {
  auto end = Dates::Corrected(
      ExpireTime, [this](DateTime begin) { return EndOf(begin); }, ClockTolerance());
  // exchange returns the old end, so this compares old with new. The new one isn't stored here;
  // that is left to the caller.
  return std::exchange(ExpireTime, end) != end;
}
// Taking the later of the two means that an end is never brought forward. This doesn't save
// either.
void PlayerData::Prolong() { ExpireTime = std::max(ExpireTime, GetExpireDateTime()); }

// --- what is stored
void PlayerData::Save() {
  Prefs::SetPrefValue(levelEnum, Level);
  Prefs::SetPrefValue(isTutorialShownEnum, IsTutorialShown);
  Prefs::SetPrefValue(expireTimeEnum, EndText(ExpireTime));
}
void PlayerDataWithProgress::Save() {
  // Before a fetch the fields hold defaults, and saving them would wipe out what is stored.
  if (!isDataFetch) return;
  PlayerData::Save();
  Prefs::SetPrefValue(progressEnum, Progress);
}
void PlayerDataWithProgressAndClaim::Save() {
  // The base's check ends only the base's Save, so without this one an empty list of claims would
  // still be written.
  if (!isDataFetch) return;
  PlayerDataWithProgress::Save();
  Prefs::SetPrefValue(claimDataEnum, SerializeClaimData(claimDatas));
}

void PlayerData::Read() {
  Level = Prefs::GetPrefValue<int>(levelEnum);
  IsTutorialShown = Prefs::GetPrefValue<bool>(isTutorialShownEnum);
  ExpireTime = ReadEnd(Prefs::GetPrefValue<std::string>(expireTimeEnum));
}
void PlayerDataWithProgress::Read() {
  PlayerData::Read();
  Progress = Prefs::GetPrefValue<int>(progressEnum);
  // This has to be set before Fetch calls ClearData, whose Save would otherwise do nothing.
  isDataFetch = true;
}
void PlayerData::Fetch() {
  Read();
  if (IsExpired()) ClearData();
}
void PlayerDataWithProgressAndClaim::Fetch(int stages) {
  Read();
  // The stored text doesn't tell how many stages there are, so the claims are read here and not in
  // Read.
  claimDatas = ParseClaimData(Prefs::GetPrefValue<std::string>(claimDataEnum), stages);
}

void PlayerDataWithProgress::TakeFrom(const PlayerDataWithProgress& copy) {
  Level = copy.Level;
  Progress = copy.Progress;
  ExpireTime = copy.ExpireTime;
  IsTutorialShown = copy.IsTutorialShown;
  isDataFetch = true;
}
void PlayerDataWithProgressAndClaim::TakeFrom(const PlayerDataWithProgressAndClaim& copy) {
  PlayerDataWithProgress::TakeFrom(copy);
  claimDatas = copy.claimDatas;
}

void PlayerDataWithProgress::MergeWith(const PlayerDataWithProgress& copy) {
  if (!copy.isDataFetch) return;
  // Tuples compare from the left: a later end wins, then the higher level, then the progress. With
  // equal ends, level 2 with 10 coins beats level 1 with 90.
  auto place = [](auto& data) { return std::tuple(data.ExpireTime, data.Level, data.Progress); };
  // This is worked out first, as TakeFrom overwrites the flag with the copy's.
  bool isShown = IsTutorialShown || copy.IsTutorialShown;
  if (place(copy) > place(*this)) TakeFrom(copy);
  IsTutorialShown = isShown;
}
void PlayerDataWithProgressAndClaim::MergeWith(const PlayerDataWithProgressAndClaim& copy) {
  if (!copy.isDataFetch) return;
  // The claims come before the base's merge, which may take over the copy's end and so make the
  // two ends look equal. The TakeFrom called there is the base's and leaves claimDatas alone, so
  // the claims joined here survive.
  if (copy.ExpireTime > ExpireTime) claimDatas = copy.claimDatas;
  if (copy.ExpireTime == ExpireTime)
    for (int stage = 0; stage < int(copy.claimDatas.size()); ++stage)
      for (bool isFree : {true, false})
        if (copy.IsStageClaimed(stage, isFree)) UpdateClaimData(stage, isFree, true);
  PlayerDataWithProgress::MergeWith(copy);
}

// --- anew
void PlayerDataWithProgress::Clear() {
  PlayerData::Clear();
  Progress = 0;
}
void PlayerDataWithProgressAndClaim::Clear() {
  PlayerDataWithProgress::Clear();
  ClaimAll(false);
}
void PlayerData::ClearData() {
  Clear();
  ExpireTime = GetExpireDateTime();
  Save();
}
void PlayerData::FreshStart() {
  // ClearData saves, so the flag must be reset before it.
  IsTutorialShown = false;
  ClearData();
}

// --- claims
bool PlayerDataWithProgressAndClaim::IsStageClaimed(int stage, bool isFree) const {
  if (stage < 0 || stage >= int(claimDatas.size())) return false;
  auto& claim = claimDatas[std::size_t(stage)];
  return isFree ? claim.isFree : claim.isPaid;
}
void PlayerDataWithProgressAndClaim::UpdateClaimData(int stage, bool isFree, bool isClaimed) {
  // Claiming stage 5 in a list of 4 makes it 6 long, with stage 4 unclaimed. A negative stage gets
  // past this line, and at throws.
  if (stage >= int(claimDatas.size())) claimDatas.resize(std::size_t(stage) + 1);  // other levels have more stages
  auto& claim = claimDatas.at(std::size_t(stage));
  (isFree ? claim.isFree : claim.isPaid) = isClaimed;
}
void PlayerDataWithProgressAndClaim::ClaimAll(bool areClaimed) {
  std::ranges::fill(claimDatas, Claim{areClaimed, areClaimed});
}

static void ReadSide(std::string_view numbers, std::vector<PlayerDataWithProgressAndClaim::Claim>& claims,
                     bool PlayerDataWithProgressAndClaim::Claim::*side) {
  while (!numbers.empty()) {
    auto number = numbers.substr(0, numbers.find('-'));
    // One more is removed for the hyphen, but no more than is left: "1-3" becomes "3", then empty,
    // which ends the loop.
    numbers.remove_prefix(std::min(numbers.size(), number.size() + 1));
    auto stage = ReadNumber<std::size_t>(number);
    if (stage && *stage < claims.size()) claims[*stage].*side = true;
    else if (!number.empty()) Log::Warning("PlayerData | There is no stage {0} to be claimed", number);
  }
}

std::vector<PlayerDataWithProgressAndClaim::Claim> PlayerDataWithProgressAndClaim::ParseClaimData(
    const std::string& text, int stages) {
  std::vector<Claim> claims(std::size_t(std::max(0, stages)));
  auto bar = text.find('|');
  if (bar == std::string::npos) return claims;
  // Whatever follows a second bar is dropped.
  std::string_view paid = std::string_view(text).substr(bar + 1);
  ReadSide(std::string_view(text).substr(0, bar), claims, &Claim::isFree);
  ReadSide(paid.substr(0, paid.find('|')), claims, &Claim::isPaid);
  return claims;
}

static std::string SideText(const std::vector<PlayerDataWithProgressAndClaim::Claim>& claims,
                            bool PlayerDataWithProgressAndClaim::Claim::*side) {
  std::string text;
  for (std::size_t stage = 0; stage < claims.size(); ++stage)
    if (claims[stage].*side) text += Format(text.empty() ? "{0}" : "-{0}", stage);
  return text;
}
std::string PlayerDataWithProgressAndClaim::SerializeClaimData(const std::vector<Claim>& claims) {
  return SideText(claims, &Claim::isFree) + "|" + SideText(claims, &Claim::isPaid);
}

// --- JSON
void PlayerData::BeforeWriting() { expireTime = EndText(ExpireTime); }
void PlayerData::AfterReading() { ExpireTime = ReadEnd(expireTime); }
void PlayerDataWithProgressAndClaim::BeforeWriting() {
  PlayerData::BeforeWriting();
  // claimString names just the claimed stages, so the length of the list has to travel separately.
  steps = int(claimDatas.size());
  claimString = SerializeClaimData(claimDatas);
}
void PlayerDataWithProgressAndClaim::AfterReading() {
  PlayerData::AfterReading();
  constexpr int most = 1000;  // a copy can say anything
  claimDatas = ParseClaimData(claimString, std::min(steps, most));
}
