/*
 * Gives single stored values a name, a type and a default; the functions are static and read the
 * store anew at each call. Many go through PlayerPrefsManager, whose ordinary writes tell its
 * listeners, while a few use Storage directly under a text key and so pass that event by. Switches
 * are kept as 1 or 0, moments as Unix seconds in a text and days as a date text. Some of the
 * readers accept older forms too, so that progress from earlier versions stays readable.
 */
#include "foundation/prefs/StaticPlayerPref.h"

#include "engine/Describe.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeManager.h"
#include "foundation/time/DateTimeSerializer.h"

DESCRIBE(StaticPlayerPref, LastOpenedLevel, LastOpenedLevel_DefaultOne, SetLastOpenedLevel, CurrentLevel,
         SetCurrentLevel, CurrentMiniGameLevel, LastOpenedMiniGameLevel, HasLastOpenedMiniGameWon,
         ChampionLevelOrCurrentLevel, RemoveAdsActive, SetRemoveAdsActive, IsRemoveAdsShown, InterstitialAdCount,
         SetInterstitialAdCount, IsMusicOn, SetIsMusicOn, TargetFrameRate, IsTestUser, SetIsTestUser,
         HasChangedNameOnce, SetHasChangedNameOnce, OpenLevelRevisionNumber, LastOpenLevelRevisionNumber,
         HarvestBoostDateTime, ExitDateTime, PlayOnRewardedUseDate, RewardedVideoDay)

using Key = PlayerPrefsEnums;

static int Get(Key key, int fallback = 0) { return PlayerPrefsManager::GetPrefValue<int>(key, fallback); }
// Truth values passed here become 1 or 0, which the getters below rely on.
static void Set(Key key, int value) { PlayerPrefsManager::SetPrefValue<int>(key, value); }

int StaticPlayerPref::LastOpenedLevel() { return Get(Key::lastOpenedLevel); }
// With nothing stored the level is 0, and this gives 1; a stored 7 stays 7.
int StaticPlayerPref::LastOpenedLevel_DefaultOne() { return std::max(1, LastOpenedLevel()); }
void StaticPlayerPref::SetLastOpenedLevel(int level) { Set(Key::lastOpenedLevel, level); }
int StaticPlayerPref::CurrentLevel() { return Get(Key::currentLevel, 1); }
void StaticPlayerPref::SetCurrentLevel(int level) { Set(Key::currentLevel, level); }
int StaticPlayerPref::CurrentMiniGameLevel() { return Get(Key::CurrentMiniGameLevel); }
void StaticPlayerPref::SetCurrentMiniGameLevel(int level) { Set(Key::CurrentMiniGameLevel, level); }
int StaticPlayerPref::LastOpenedMiniGameLevel() { return Get(Key::LastOpenedMiniGameLevel); }
void StaticPlayerPref::SetLastOpenedMiniGameLevel(int level) { Set(Key::LastOpenedMiniGameLevel, level); }
bool StaticPlayerPref::HasLastOpenedMiniGameWon() { return Get(Key::hasLastOpenedMiniGameWon) == 1; }
void StaticPlayerPref::SetHasLastOpenedMiniGameWon(bool hasWon) { Set(Key::hasLastOpenedMiniGameWon, hasWon); }

int StaticPlayerPref::ChampionLevelOrCurrentLevel() {
  // The answer itself is tested, not its number, so a league level of 0 would still win over the
  // current level.
  auto championLevel = RunningChampionLevel.Ask();
  return championLevel ? *championLevel : CurrentLevel();
}

// Any number but 0 counts as active here, whereas IsRemoveAdsShown accepts only 1.
bool StaticPlayerPref::RemoveAdsActive() { return Get(Key::removeAds) != 0; }
void StaticPlayerPref::SetRemoveAdsActive(bool isActive) { Set(Key::removeAds, isActive); }
bool StaticPlayerPref::IsRemoveAdsShown() { return Get(Key::isRemoveAdsShown) == 1; }
void StaticPlayerPref::SetIsRemoveAdsShown(bool isShown) { Set(Key::isRemoveAdsShown, isShown); }
int StaticPlayerPref::InterstitialAdCount() { return Get(Key::InterstitialAdCount); }
void StaticPlayerPref::SetInterstitialAdCount(int count) { Set(Key::InterstitialAdCount, count); }

bool StaticPlayerPref::IsMusicOn() { return Get(Key::musicStatus, 1) > 0; }
void StaticPlayerPref::SetIsMusicOn(bool isOn) { Set(Key::musicStatus, isOn); }
// Stored without PlayerPrefsManager, so PlayerPrefsSetActions isn't raised when it changes.
int StaticPlayerPref::TargetFrameRate() { return Storage::Get("targetFrameRate", 60); }
void StaticPlayerPref::SetTargetFrameRate(int framesPerSecond) { Storage::Set("targetFrameRate", framesPerSecond); }
bool StaticPlayerPref::IsTestUser() { return Storage::Get("testButtons", 0) == 1; }
void StaticPlayerPref::SetIsTestUser(bool isTestUser) { Storage::Set("testButtons", int(isTestUser)); }
bool StaticPlayerPref::HasChangedNameOnce() { return Storage::Get("HasChangedNameOnce", 0) == 1; }
void StaticPlayerPref::SetHasChangedNameOnce(bool hasChanged) {
  // Once 1 is stored, a later call writes nothing, even with false.
  if (!HasChangedNameOnce()) Storage::Set("HasChangedNameOnce", int(hasChanged));
}

int StaticPlayerPref::OpenLevelRevisionNumber() { return Get(Key::openLevelRevisionNumber, -2); }
void StaticPlayerPref::SetOpenLevelRevisionNumber(int revision) { Set(Key::openLevelRevisionNumber, revision); }
int StaticPlayerPref::LastOpenLevelRevisionNumber() { return Get(Key::lastOpenedLevelRevisionNumber, -2); }
void StaticPlayerPref::SetLastOpenLevelRevisionNumber(int revision) {
  Set(Key::lastOpenedLevelRevisionNumber, revision);
}

// Older versions stored dates where there are Unix seconds now.
static DateTime GetMoment(Key key, DateTime now) {
  // Without a stored text the caller's `now` comes back, so the caller decides which clock
  // supplies it.
  auto text = PlayerPrefsManager::GetPrefValue<std::string>(key);
  return DateTimeSerializer::Legacy::ParseTimestampOrDateTime(text, now, false);
}
static void SetMoment(Key key, DateTime moment) {
  PlayerPrefsManager::SetPrefValue(key, std::to_string(DateTimeSerializer::Timestamp::ToUnixTimeSeconds(moment)));
}

// One that would last longer than was won began while the clock was ahead, and is over.
static constexpr Stored<int> harvestBoostMinutes{"harvestBoostMinutes", 7 * 24 * 60};
// Say 30 minutes were won at 12:00, so the end is 12:30. If the clock is then set back to 11:50,
// 40 minutes seem to be left, which is more than 30, and `now` is returned: the boost is over.
// `now` is read once, so that the comparison and the result agree.
DateTime StaticPlayerPref::HarvestBoostDateTime() {
  auto now = Clock::UtcNow(), end = GetMoment(Key::harvestBoostDateTime, now);
  return end - now > TimeSpan::Minutes(harvestBoostMinutes) ? now : end;
}
void StaticPlayerPref::SetHarvestBoostDateTime(DateTime end) {
  // Rounded up, for the limit must not be shorter than the boost: 29.5 minutes become 30, while 29
  // would make the getter end it at once. It is stored before the end because SetMoment tells
  // listeners, and one that reads the boost then must be judged by the new length.
  harvestBoostMinutes = int(std::ceil((end - Clock::UtcNow()).TotalMinutes()));
  SetMoment(Key::harvestBoostDateTime, end);
}
DateTime StaticPlayerPref::ExitDateTime() {
  auto clock = DateTimeManager::Instance;  // there is none before the first scene
  return GetMoment(Key::exitDateTime, clock ? clock->UtcNow() : Clock::UtcNow());
}
void StaticPlayerPref::SetExitDateTime(DateTime exit) { SetMoment(Key::exitDateTime, exit); }

static DateTime DayIn(const std::string& text) {
  // An empty text gives yesterday, so a caller who compares the result with today finds that
  // nothing has been used yet.
  return DateTimeSerializer::Date::FromDateString(text, Clock::Today() - TimeSpan::Days(1));
}
DateTime StaticPlayerPref::PlayOnRewardedUseDate() {
  return DayIn(PlayerPrefsManager::GetPrefValue<std::string>(Key::PlayOnRewardedUseDate));
}
void StaticPlayerPref::SetPlayOnRewardedUseDate(DateTime day) {
  PlayerPrefsManager::SetPrefValue(Key::PlayOnRewardedUseDate, DateTimeSerializer::Date::ToDateString(day));
}
// A date, or the Unix seconds at which a day began in UTC.
DateTime StaticPlayerPref::RewardedVideoDay() {
  auto text = Storage::Get("RewardedVideoDay", "");
  // Digits alone are taken as seconds. An empty text or one with any other character goes to the
  // date reader, which supplies the default.
  bool isNumber = !text.empty() && text.find_first_not_of("0123456789") == text.npos;
  if (!isNumber) return DayIn(text);
  auto day = DateTimeSerializer::Legacy::ParseTimestampOrDateTime(text, DateTime(), false).Date();
  // Keeps the calendar day and changes only its kind: midnight of 5 March in UTC becomes midnight
  // of 5 March local time. Converting between the zones would give 4 March to players west of
  // Greenwich.
  return DateTime::FromTicks(day.Ticks(), DateTime::Kind::Local);
}
void StaticPlayerPref::SetRewardedVideoDay(DateTime day) {
  Storage::Set("RewardedVideoDay", DateTimeSerializer::Date::ToDateString(day));
}
