// A board as this device knows it: the last list that came from the game server, or from the file that keeps it.
// Whatever fails leaves it as it was.
#pragma once
#include "online/ranking/TumbixLeaderboardRecord.h"
#include "platform/gameserver/GameServerClient.h"

class NakamaLeaderboardBase : public Entity {
 public:
  using Session = GameServerSession;
  NakamaLeaderboardBase(std::string id, int entryLimit, std::string fileName);

  const std::string Id;  // the game server's name for it
  const int LeaderboardEntryLimit;
  LeaderboardRecords Records;  // from the first place on

  Task<bool> FetchAsync(Session session, GameServerClient& client);  // false if it can't be read
  void Load();
  void Save() const;

  // On boards of players: puts the player where he belongs by what he has reached on this device. The server knows it
  // later, or not at all without a network.
  virtual void RenewOwnRecord() {}

 protected:
  virtual Task<LeaderboardRecords> FetchInternalAsync(Session session, GameServerClient& client) = 0;

 private:
  std::string _path;
};

// Of players.
class NakamaLeaderboardPlayer : public NakamaLeaderboardBase {
 public:
  using NakamaLeaderboardBase::NakamaLeaderboardBase;
  LeaderboardRecords TryAddPlayerScore(LeaderboardRecords records) const;
  void RenewOwnRecord() override {
    if (!Records.empty()) Records = TryAddPlayerScore(std::move(Records));
  }

 protected:
  Task<LeaderboardRecords> FetchInternalAsync(Session session, GameServerClient& client) override;
  Task<LeaderboardRecords> GetRecordsWithDisplayNamesAsync(Session session, GameServerClient& client,
                                                           std::vector<ApiLeaderboardRecord> records);
};

// Of those whom the player knows from his social network.
class NakamaLeaderboardFriend : public NakamaLeaderboardPlayer {
 public:
  using NakamaLeaderboardPlayer::NakamaLeaderboardPlayer;

 private:
  Task<LeaderboardRecords> FetchInternalAsync(Session session, GameServerClient& client) override;
};

class NakamaLeaderboardTeam : public NakamaLeaderboardBase {
 public:
  using NakamaLeaderboardBase::NakamaLeaderboardBase;

 private:
  Task<LeaderboardRecords> FetchInternalAsync(Session session, GameServerClient& client) override;
};
