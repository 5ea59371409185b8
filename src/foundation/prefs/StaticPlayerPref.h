// The player's progress and switches: the most used stored values, by name, each with its type and default.
#pragma once
#include "engine/DateTime.h"
#include "engine/Event.h"

class StaticPlayerPref {
 public:
  static int LastOpenedLevel();  // the highest one that was won; 0 at first
  static int LastOpenedLevel_DefaultOne();
  static void SetLastOpenedLevel(int level);
  static int CurrentLevel();  // being played, or last chosen; 1 at first
  static void SetCurrentLevel(int level);
  static int CurrentMiniGameLevel();
  static void SetCurrentMiniGameLevel(int level);
  static int LastOpenedMiniGameLevel();
  static void SetLastOpenedMiniGameLevel(int level);
  static bool HasLastOpenedMiniGameWon();
  static void SetHasLastOpenedMiniGameWon(bool hasWon);

  static int ChampionLevelOrCurrentLevel();
  // The champions league answers with its level, while one of its levels is played.
  static inline Event<std::optional<int>()> RunningChampionLevel;

  static bool RemoveAdsActive();
  static void SetRemoveAdsActive(bool isActive);
  static bool IsRemoveAdsShown();
  static void SetIsRemoveAdsShown(bool isShown);
  static int InterstitialAdCount();
  static void SetInterstitialAdCount(int count);

  static bool IsMusicOn();  // at first too
  static void SetIsMusicOn(bool isOn);
  static int TargetFrameRate();  // 60 at first
  static void SetTargetFrameRate(int framesPerSecond);
  static bool IsTestUser();
  static void SetIsTestUser(bool isTestUser);
  static bool HasChangedNameOnce();
  static void SetHasChangedNameOnce(bool hasChanged);  // once true it stays true

  static int OpenLevelRevisionNumber();  // -2 if unknown
  static void SetOpenLevelRevisionNumber(int revision);
  static int LastOpenLevelRevisionNumber();  // -2 if unknown
  static void SetLastOpenLevelRevisionNumber(int revision);

  static DateTime HarvestBoostDateTime();  // end of the half harvest time, UTC; now if there was none
  static void SetHarvestBoostDateTime(DateTime end);
  static DateTime ExitDateTime();  // when the game was last left, UTC; now if it never was
  static void SetExitDateTime(DateTime exit);

  static DateTime PlayOnRewardedUseDate();  // a local day; yesterday if there was none
  static void SetPlayOnRewardedUseDate(DateTime day);
  static DateTime RewardedVideoDay();  // a local day; yesterday if there was none
  static void SetRewardedVideoDay(DateTime day);
};
