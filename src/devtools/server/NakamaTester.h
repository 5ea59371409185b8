// Calls the game server and the managers that speak to it, one operation at a time, and writes what comes back to the
// log. The game knows nothing of it. The server's tab of the testers' panel lists the operations; in a journey or the
// console it is
//
//   call NakamaTester.CreateTeam Reds 0
//
// Each ends with an answer in the log, or with a warning: of what is missing, or of what the server has refused.
#pragma once
#include "devtools/server/Trial.h"
#include "engine/Component.h"
#include "online/backend/NakamaInitializer.h"
#include "online/ranking/TumbixLeaderboardRecord.h"
#include "platform/gameserver/GameServerSocket.h"

class NakamaTeamTournamentManager;

class NakamaTester : public Component {
 public:
  Ref<NakamaInitializer> nakama;  // the one beside it, or else the game's

  // --- the test server's certificate, if it has one of its own. No other program and no other client trusts it.
  std::string certificatePath = "Assets/Resources/ssl_cert.pem";  // from the folder in which the game was started
  Trial InstallCertificate();
  Trial RemoveCertificate();

  // --- a socket beside the game's, in the chat of the player's team or of the test group: TesterSocket.cpp
  Trial SocketSample();  // all in one go, in a room
  static void AddListSorted(std::vector<ApiChannelMessage>& messages, ApiChannelMessage message);  // by their times
  Trial SocketInit();
  Trial SocketConnect();
  Trial SocketInitAndConnect();  // unless it is
  Trial SocketSendMessage(std::string text);
  Trial SocketSendCommand(std::string text);
  Trial GetChatHistory();
  Trial SocketClose();

  // --- who the player is
  Trial ListNotifications();
  Trial ClearSession();
  Trial PrintDeviceId();  // its end: whoever knows all of it has the account
  Trial TestDisplayName(std::string name);
  Trial LogUserData();

  // --- teams: TesterTeams.cpp
  Trial LogTeam();
  Trial CreateTeam(std::string name, int minLevel);
  Trial UpdateTeam(int minLevel);
  Trial GetTeams();
  Trial DeleteTeam(std::string groupId);
  Trial SearchTeam(std::string text);
  Trial GetTeamDetails(std::string name);  // "": the player's own
  Trial GetJoinRequests(std::string groupId);
  Trial AcceptJoinRequest(std::string userId);
  Trial RejectJoinRequest(std::string userId);
  Trial CancelJoinRequest();
  Trial UpdateTeamScoreAsync(std::string teamId);  // "": the player's own
  Trial TeamMetadataAsJson();
  Trial LogDisplayNameCache();

  // --- lives for team mates: TesterLives.cpp
  Trial RequestKeys();
  Trial TeamRequestsTest();
  Trial EventTest();
  Trial DateTest(std::string request);  // as JSON; "": a new one
  Trial JsonTest();
  Trial HandleHelpTest();  // sends a life in another's name, which nobody may believe

  // --- boards: TesterBoards.cpp. Made-up players come to the test server only.
  Trial SendInvalidScore();
  Trial SendDummyDataSingle(std::string username);
  Trial SendDummyData(int count);
  Trial SendDummyDataUsernames(int count);
  Trial LoadLb();
  Trial LoadLbAsync() { return LoadLb(); }
  Trial GetUserStars(std::string userId);   // by his saved progress
  Trial GetUserStars2(std::string userId);  // by his record
  Trial TestComparison();

  // --- the team tournament: TesterTournament.cpp
  Trial SendTournamentScore(int stars);
  Trial GetTournamentData();
  Trial GetTournamentRecords();
  Trial UseMockData(bool isMock);  // makes the tournament's manager, which the others need
  Trial GetUnclaimedReward();
  Trial LogFakeData();
  Trial GetRewards();
  Trial SetRewardClaimed();

  // --- the champions league: TesterLeague.cpp
  Trial SendScore(int score);
  Trial GetScores();
  Trial GetChampionsLeagueRank();
  Trial GetChampionsLeagueRewardRecords();
  Trial GetChampionsLeagueRewardRank();
  Trial DeleteChampionsLeagueReward();
  Trial ResetChampionsLeagueData();
  Trial PrintNextExpiry();

  // --- saved progress and the social network: TesterPlayerData.cpp
  Trial SavePlayerData();
  Trial LoadPlayerData();
  Trial IsFacebookLoggedIn();
  Trial FacebookLogIn();
  Trial CheckFbAsync() { return FacebookLogIn(); }
  Trial FacebookLogOut();
  static void EndLogin();  // one that began here: the players' server would link it with the own account
  Trial ListFriends();

 private:
  void OnAwake() override;
  NakamaInitializer& Root();  // these fail if there is none
  NakamaClientPair& Client() { return *Root().Client; }
  Task<GameServerSession> Session();
  static NakamaTeam& Team();

  std::shared_ptr<GameServerSocket> NewSocket(GameServerAddress address);
  void Drop();
  std::shared_ptr<GameServerSocket> Socket();
  const ApiChannel& Channel();
  Task<> Connect();
  Task<> Say(std::string content);

  Task<> SendDummy(std::string username);
  Task<> SendDummies(std::vector<std::string> usernames);
  NakamaTeamTournamentManager& Tournament();

  std::shared_ptr<GameServerSocket> _socket;
  std::optional<ApiChannel> _channel;
};
