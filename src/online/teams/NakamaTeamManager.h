// The player's team, and all that can be done with teams. It is the server's that counts: whatever may have changed it
// leads to a refresh.
//
//   auto result = co_await NakamaInitializer::Instance->TeamManager->TryJoinTeamAsync(team.Id);
//
// No operation fails: each answers whether it has been done, and the log says why not. What the server has done counts
// as done, even if its answer was lost.
#pragma once
#include "engine/Storage.h"
#include "online/backend/ISessionProvider.h"
#include "online/backend/Turns.h"
#include "online/teams/ISocketManager.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaTeamRecords.h"
#include "online/teams/PacedReader.h"
#include "online/teams/TeamCandidate.h"

class IUserRegionService;
class NakamaLeaderboardManager;

enum class TeamJoinResult { Failed, Pending, Joined, Refused };  // Pending: has asked to; Refused: can't at all
enum class TeamCreateResult { Failed, NameTaken, Created };
enum class TeamUpdateResult { Failed, LevelTooHigh, Updated };  // LevelTooHigh: a member hasn't come so far
enum class TeamMemberResult {
  Failed,
  Gone,        // isn't in the team any more
  OutOfReach,  // ranks have changed meanwhile
  Done,        // whoever has done it
};

class NakamaTeamManager : public Entity, public ISocketMessageListener {
 public:
  using Team = std::shared_ptr<NakamaTeam>;
  using Teams = std::vector<Team>;
  using TeamChange = NakamaClientRpcExtensions::TeamChange;

  NakamaTeamManager(GameServerClient& client, int teamCapacity, ISessionProvider& sessions, IUserRegionService& regions,
                    NakamaLeaderboardManager& boards);
  ~NakamaTeamManager() override;

  // --- the player's own
  static Team CurrentUserTeam() { return _currentUserTeam; }  // also one that he has asked to join; none without one
  static TeamUserRole CurrentUserRole() {
    return _currentUserTeam ? _currentUserTeam->CurrentUserRole : TeamUserRole::None;
  }
  static inline Event<> TeamChanged;                  // another team, none any more, or another role in it
  static inline Event<> TeamInfoChanged;              // the same team has other members, or they have other roles
  static bool IsFeatureEnabled();                     // the player has come far enough
  static bool IsTeamKnown() { return _isTeamKnown; }  // whether he has one: the server has said so in this run

  Task<> RefreshCurrentUserTeamAsync();  // what can't be read stays as it was

  // --- what the boards say of it
  static TumbixLeaderboardRecordMetadata GetMetadata(const Team& team) {
    return team ? TumbixLeaderboardRecordMetadata(*team) : TumbixLeaderboardRecordMetadata();
  }
  static std::optional<TumbixLeaderboardRecordMetadata> GetMetadataOrNull(const Team& team) {
    return team ? std::optional(GetMetadata(team)) : std::nullopt;
  }
  Task<> UpdatePlayerLeaderboardRecordMetadataAsync();  // tells them which team the player is in now

  // --- founding. It costs coins, which are taken when the server has done it: what is there, if some are gone by then.
  static int CreationCost();
  static int DetermineHighestMinLevelFor(int level);
  static int HighestMinLevelForPlayer();  // that he can ask of others
  static bool IsTeamNameValid(std::string_view name);
  static bool IsTeamDescriptionValid(std::string_view description);
  Task<TeamCreateResult> CreateTeamAsync(std::string name, std::string description, int emblem, bool isOpen,
                                         int minLevel);

  // --- changing. What isn't set stays; without any change it fails. The highest lowest level for a team follows from
  // its members.
  Task<TeamUpdateResult> UpdateTeamAsync(TeamChange change);

  // --- finding. There is no answer if they can't be read.
  Task<std::optional<Teams>> SearchTeamsCaseInsensitiveAsync(std::string text);  // that have it anywhere in their names
  Task<std::optional<Teams>> SearchTeamsAsync(std::string text);                 // whose names begin with it
  Task<std::optional<Teams>> GetRecommendedTeamsAsync();
  Task<Team> GetTeamAsync(std::string teamId);  // none if it is gone, or can't be read

  // --- with the records of all members, always as they are now; none if they can't be read
  using Details = std::optional<NakamaTeamRecords>;
  Task<Details> GetTeamDetailsAsync();  // of the player's own
  Task<Details> GetTeamDetailsAsync(std::string teamId);
  Task<Details> GetTeamDetailsAsync(Team team);

  // --- coming and going
  Task<TeamJoinResult> TryJoinTeamAsync(std::string teamId);
  Task<bool> LeaveTeamAsync();  // also takes back that he has asked to join

  // --- who asks to join the player's team: empty unless he leads it
  const std::vector<TeamCandidate>& JoinRequests() const { return _joinRequests; }
  static inline Event<> JoinRequestsChanged;  // or a name has come
  Task<> RefreshJoinRequestsAsync();
  Task<bool> AcceptJoinRequestAsync(std::string candidateId);
  Task<bool> RejectJoinRequestAsync(std::string candidateId);
  bool IsAnswering(const std::string& candidateId) const;  // the server hasn't confirmed it yet
  Task<bool> RejectAllJoinRequestsAsync();

  // --- members, by their user ids
  Task<TeamMemberResult> PromoteMemberAsync(std::string id);  // helps to lead
  Task<TeamMemberResult> DemoteMemberAsync(std::string id);   // doesn't any more
  Task<TeamMemberResult> BanMemberAsync(std::string id);      // is out for good
  Task<TeamMemberResult> KickMemberAsync(std::string id);     // can join again

  // --- what players are called, by their user ids
  static inline OrderedMap<std::string, std::string> DisplayNameCache;
  Task<std::string> GetDisplayNameAsync(std::string userId);  // "" if it can't be read, or there is none

  void OnConnected() override;
  void OnReceivedChannelMessage(const ApiChannelMessage& message) override;
  void OnReceivedNotification(const ApiNotification& notification) override;

 private:
  using Rpc = NakamaClientRpcExtensions;
  using Session = GameServerSession;
  enum class Act { Accept, Reject, Promote, Demote, Ban, Kick };

  void SetCurrentUserTeam(Team team);
  void Choose(Team team);            // by what the player has done: answers under way don't count any more
  Task<bool> ReadCurrentUserTeam();  // whether it is known now
  void OnAccountChanged();
  Task<> LearnMemberNames(Team team);
  Task<> HearOfMembers();
  Task<> HearOfCandidates();

  Task<TeamCreateResult> Found(std::string name, std::string description, int emblem, bool isOpen, int minLevel);
  void SettleFounding();  // takes the coins, once the team is there
  Task<> CancelPreviousJoinRequestsAsync(Session session);
  Task<> UpdateScore(Session session, std::string teamId);
  Task<TeamJoinResult> Join(Session session, Team team);  // as it will be then

  void SetJoinRequests(std::vector<TeamCandidate> requests);
  Task<bool> Answer(std::string candidateId, Act answer);
  Task<TeamMemberResult> Change(std::string memberId, Act act);
  Task<TeamMemberResult> Do(Act act, std::string userId);
  static bool Concerns(Act act, TeamUserRole role);
  static bool IsDone(Act act, TeamUserRole role);
  Task<> Send(Act act, Session session, std::string teamId, std::string userId);
  Task<TeamUserRole> RoleOf(Session session, std::string userId, std::string teamId);

  GameServerClient& _client;
  int _teamCapacity;  // of new teams
  ISessionProvider& _sessionProvider;
  IUserRegionService& _userRegionService;
  NakamaLeaderboardManager& _leaderboardManager;
  static inline Team _currentUserTeam;
  static inline bool _isTeamKnown = false;
  bool isFounding = false;
  Turns entering;  // to found or join a team: the player can be in one only
  int refreshes = 0, latestAnswer = 0;
  bool haveMembersChanged = false;  // also if they are as many: others, or in other roles
  PacedReader members{[this] { return HearOfMembers(); }}, candidates{[this] { return HearOfCandidates(); }};
  std::vector<TeamCandidate> _joinRequests;
  int joinRequestNews = 0;  // counts what may have changed them
  std::vector<std::string> answering;
  Turns changing;  // to promote a member and the like
};
