// What the player's team mates do, each by the calls that everybody's game makes. Those wait for their answers: on a
// thread beside the game, or for a journey. So records are plain JSON here (engine/data/Description.h).
#pragma once
#include "online/teams/NakamaTeam.h"
#include "platform/gameserver/OtherPlayer.h"

// What they keep from turn to turn. Moments are Unix seconds.
struct MatesMemory {
  std::string teamId;
  TeamUserRole role = TeamUserRole::None;
  std::int64_t since = 0;           // from when the player has been that in this team
  bool hasAnswered = false;         // that he asks to join
  std::vector<std::string> came;    // to the team that he leads
  std::vector<std::int64_t> asked;  // for lives, in the last day
};

class MatesAtWork {
 public:
  using Json = nlohmann::json;
  MatesAtWork(GameServerAddress address, std::string playerId, const NakamaTeam& team, std::string region)
      : address(std::move(address)), playerId(std::move(playerId)), team(team), region(std::move(region)) {}

  // All that is due by now, also from when the game was closed. Answers when they have to look again.
  std::int64_t LiveOn(MatesMemory& memory, std::int64_t now);
  const std::string& PlayerId() const { return playerId; }

  // --- single acts; they fail if the server says no
  struct Member {
    std::string id, name;
    TeamUserRole role = TeamUserRole::None;
  };
  std::vector<Member> Members() const;  // without the player, leaders first
  OtherPlayer Play(const Member& member) const;
  OtherPlayer PlayNewcomer(const std::string& name) const;  // one who is there for this player alone
  void Join(const OtherPlayer& mate) const;
  void Answer(bool isWelcome) const;                                                       // the leader does
  bool Ask(const OtherPlayer& mate, const std::string& name, std::int64_t now) const;      // false: he can't yet
  bool Send(const OtherPlayer& mate, const std::string& ownerId, std::int64_t now) const;  // false: not taken

 private:
  bool IsDue(std::int64_t moment);  // else they come back then
  void Welcome(MatesMemory& memory);
  bool LetNextJoin(MatesMemory& memory) const;
  void Help(const Json& request, const std::vector<Member>& members);
  void AskForLives(MatesMemory& memory, const std::vector<Member>& members, const Json& requests);

  GameServerAddress address;
  std::string playerId;
  NakamaTeam team;
  std::string region;
  std::int64_t now = 0, next = 0;
};
