// Also "given level 20" in a journey: the player has then seen what is explained on the map, too, and has taken what
// waits there. The window of level 21 comes next.
#include "devtools/ReachedLevel.h"

#include "app/scenes/SceneManagement.h"
#include "engine/DateTime.h"
#include "engine/Given.h"
#include "engine/Storage.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/gifts/WelcomeBackClaim.h"
#include "liveops/records/TakenBesideRoad.h"

using Key = PlayerPrefsEnums;
static void Mark(Key key, int value = 1) { PlayerPrefsManager::SetPrefValue(key, value); }

static void Win(int level) {
  StaticPlayerPref::SetLastOpenedLevel(level);
  StaticPlayerPref::SetCurrentLevel(level);
  OrderedMap<int, int> stars;
  for (int won = 1; won <= level; ++won) stars[won] = 3;
  LevelStarController::Instance->SaveLevelStars(stars);
}

void ReachLevel(int level) {
  Win(level);
  TakenBesideRoad taken;
  taken.chestClaimLevel = level;  // the one after it is still to come
  taken.SaveToPrefs(level);
  StaticPlayerPref::SetLastOpenedMiniGameLevel(level);
}

// --- for journeys
static void TakeWhatStandsBefore(int level) {
  Mark(Key::chestClaimLevel, level);
  StaticPlayerPref::SetLastOpenedMiniGameLevel(level);
}

static void TakeGifts() {  // those of days to come, too
  static constexpr auto never = "9999-01-01T00:00:00Z";
  Mark(Key::IsFirstSessionGiftGiven);
  PlayerPrefsManager::SetPrefValue(Key::lastDailyRewardTimestamp,
                                   std::to_string(DateTime::FromText(never).UnixSeconds()));
  welcomeBackClaim = never;
}

static void SeeWhatComesOnce() {
  loadFirstLevel = 1;
  for (auto key : {Key::firstSession, Key::CrownInfoFirstOpen, Key::IsBattlePassTutorialShown,
                   Key::IsPiggyTutorialShown, Key::DisplayedEndlessTreasurePopupOnce, Key::rateUs})
    Mark(key);
  Storage::Set("AutopOpenCampaignPopupBySessionCount", 1);
  auto event = &*NewDailyEventController::Instance;  // that of today, once the server has told its plan
  FireEventAndRemoteManager::OnFetchCompletedStatic.Add(event, [event](bool) { event->SetPopupViewed(); });
}

static auto reach = Given::Level.Always([](int level) {
  ReachLevel(level);
  TakeWhatStandsBefore(level + 1);
  TakeGifts();
  SeeWhatComesOnce();
});
