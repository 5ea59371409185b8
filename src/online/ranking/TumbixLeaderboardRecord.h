// A place on a board: of a player in the world, in his region, among friends or in his team, or of a whole team. Beside
// the score stands which team the player is in.
#pragma once
#include "online/teams/NakamaTeam.h"

// What the server keeps with a player's score.
struct TumbixLeaderboardRecordMetadata {
  TumbixLeaderboardRecordMetadata() {}
  explicit TumbixLeaderboardRecordMetadata(const NakamaTeam& team);
  static TumbixLeaderboardRecordMetadata FromText(const std::string& json);  // without a team if it makes no sense
  // Of the same team, whatever the player is in it.
  friend bool operator==(const TumbixLeaderboardRecordMetadata& a, const TumbixLeaderboardRecordMetadata& b) {
    return a.TeamId == b.TeamId;
  }

  std::string TeamId, TeamName;  // "" without one
  int TeamAvatarIndex = 0;       // in TeamAvatarStorage
  ::TeamUserRole TeamUserRole = ::TeamUserRole::None;
};

class TumbixLeaderboardRecord {
 public:
  TumbixLeaderboardRecord() {}
  TumbixLeaderboardRecord(int level, int stars, std::string userName, std::string userId,
                          const TumbixLeaderboardRecordMetadata& team);
  explicit TumbixLeaderboardRecord(const ApiLeaderboardRecord& record);  // with the team that its metadata names

  // As the server gave them.
  std::string CreateTime, ExpiryTime, LeaderboardId;
  int MaxNumScore = 0, NumScore = 0;
  std::string Metadata;  // the inside of a JSON object, of records that ApplySelfMetadata is for
  std::string OwnerId;   // a player, on boards of teams a team
  std::string Rank;
  std::string Score, Subscore;  // a player's level and stars, a team's stars; whole numbers, "" is 0
  std::string UpdateTime;       // "" for one that comes from this device
  std::string Username;         // as players read it

  TeamUserRole Role = TeamUserRole::None;
  int TeamAvatarIndex = 0;  // in TeamAvatarStorage
  std::string TeamId, TeamName;

  int Level() const;
  int Stars() const;
  void SetLevel(int level);
  void SetStars(int stars);

  void ApplyMetadata(const TumbixLeaderboardRecordMetadata& metadata);
  void ApplySelfMetadata();

  // Below zero if this one stands above the other: by level, by stars, then who was there first.
  int CompareTo(const TumbixLeaderboardRecord& other) const;
  static void Sort(std::vector<TumbixLeaderboardRecord>& records);

  // Lists as they lie in files and come from modules. Reading fails on anything else.
  static std::string ListToJson(const std::vector<TumbixLeaderboardRecord>& records);
  static std::vector<TumbixLeaderboardRecord> ListFromJson(std::string_view json);
};
using LeaderboardRecords = std::vector<TumbixLeaderboardRecord>;
