// The player's progress as the game server keeps it. Nothing is restored from there by itself: that is what the file is
// for (PlayerDataClass.h).
#pragma once
#include "foundation/prefs/LevelStar.h"
#include "online/save/PlayerDataClass.h"

class PlayerData {
 public:
  PlayerData() = default;
  explicit PlayerData(const PlayerDataClass& file);  // without hasChangedName, which files don't know

  int coinAmount = 0, freePlayAmount = 0;
  int rocketAmount = 0, bombAmount = 0, discoAmount = 0, pickaxeAmount = 0, paintBucketAmount = 0, rakeAmount = 0;
  int lastOpenedLevel = 0;
  bool isTestUser = false;
  bool hasChangedName = false;  // which a player may do once
  bool removeAds = false;
  std::vector<LevelStar> levelStars;  // by level
  EndlessTreasurePlayerData endlessTreasureData;
  RewardingSystems::PlayerDataWithProgress piggyData;
  RewardingSystems::PlayerDataWithProgressAndClaim battlePassData;

  static PlayerData LoadFromPrefs();  // what this device has now
  void SaveToPrefs() const;           // as PlayerDataClass does

  static std::optional<PlayerData> Read(std::string_view json);  // none if it is damaged or makes no sense

  int TotalStars() const;
  // The one of the two that is further: by levels, then stars. If they are equal, the first.
  static const PlayerData& SelectUpToDate(const PlayerData& first, const PlayerData& second);
  void UpdateFlags(const PlayerData& other);  // sets those that are set there
  bool HasFlagsOf(const PlayerData& other) const {
    return isTestUser == other.isTestUser && hasChangedName == other.hasChangedName;
  }

  // --- for JSON
  void BeforeWriting();
  void AfterReading();
  std::vector<std::string> levelData;  // "12_3": three stars on level 12

 private:
  PlayerDataClass ToFile() const;
};
