// Lives that team mates send each other. A player asks once in four hours; each mate can send him one life and gets
// coins for it.
//
//   auto result = co_await NakamaInitializer::Instance->FreePlayManager->SendFreePlayAsync(request);
//   if (result == FreePlaySendResult::Sent) Goods::Give(NakamaFreePlayManager::CoinsOwedFor, ...);
//
// The player's own request lies on the server, which notes there who has sent a life. Such lives stay there until they
// are in the life bank, each once, whenever the game is closed.
#pragma once
#include "online/backend/ISessionProvider.h"
#include "online/backend/ServerValue.h"
#include "online/backend/Turns.h"
#include "online/teams/FreePlayRequest.h"
#include "online/teams/ISocketManager.h"
#include "online/teams/PacedReader.h"

enum class FreePlayRequestValidation { UnknownError, IsValid, IsNotInTeam, HasTooManyKeys, IsInCooldown };
enum class FreePlaySendResult {
  Failed,
  Refused,  // the player has sent one, or others were faster
  Delayed,  // nobody has answered: it is sent again, and paid for then
  Sent,
};

class NakamaFreePlayManager : public Entity, public ISocketMessageListener {
 public:
  NakamaFreePlayManager(GameServerClient& client, ISessionProvider& sessions);

  static constexpr int MaxAmountBeforeRequest = 10;  // lives in the bank with which one may still ask
  static constexpr TimeSpan DefaultCooldown = TimeSpan::Hours(4);

  // --- asking
  Task<FreePlayRequestValidation> RequestFreePlayAsync();
  const std::optional<FreePlayRequest>& CurrentRequest() const { return _currentRequest; }  // the player's own
  bool IsCooldownInProgress() { return _currentRequest && Cooldown() >= TimeSpan(); }
  TimeSpan Cooldown();  // until he can ask again; below 0 once he can, and 0 if he never has

  // --- helping
  const std::vector<FreePlayRequest>& RequestsInTeam() const { return _requestsInTeam; }  // his own, too
  static inline Event<> FreePlayRequestsChanged;                                          // those, or his own
  Task<FreePlaySendResult> SendFreePlayAsync(FreePlayRequest request);
  bool IsSendingTo(const std::string& ownerId) const;  // the server hasn't answered yet
  static int HelpRewardAmount();                       // coins for a life
  static constexpr auto CoinsOwedFor = "SendLives";    // under this they are owed (app/goods/Goods.h)
  static bool IsInTeam(const std::string& teamId);     // the player is one of its members

  Task<> GetTeamFreePlayRequestsAsync();  // as the server has them now
  Task<> ProcessReceivedFreePlayAsync();  // brings what mates have sent into the life bank

  void OnConnected() override;
  void OnReceivedChannelMessage(const ApiChannelMessage& message) override;
  void OnReceivedNotification(const ApiNotification&) override {}

 private:
  using Session = GameServerSession;

  void OnCanConnectChanged(bool canConnect);
  void OnAccountChanged();
  void Follow();  // whatever may have changed

  // --- the team's requests
  Task<> ReadRequestsInTeam();
  void Take(std::vector<FreePlayRequest> requests);
  void Show(FreePlayRequest request);
  FreePlayRequest* Find(const std::string& ownerId);
  Task<FreePlaySendResult> SendTo(std::string ownerId);
  Task<FreePlaySendResult> Send(std::string ownerId);
  void SendAgain();  // lives whose answer nobody has heard
  Task<> SendAgainSoon();
  Task<> SendOnceMore(std::string ownerId);
  Task<> TellOfHelp(std::string recipientId);
  static void Pay();

  // --- the player's request as it is stored, for whoever has the turn. These fail.
  void NeedAccount(const std::string& userId) const;  // that it is still in use
  Task<Session> Read();
  Task<bool> Store(Session session, FreePlayRequest request);  // false: it has changed meanwhile, read again
  Task<Session> Claim();
  void SettleClaim(const std::string& userId);
  Task<> LeaveBehind(Session session);
  Task<bool> TryDelete(Session session);
  Task<> Post(Session session);
  Task<> RemoveMessage(std::string channel, std::string message);
  FreePlayRequestValidation Validate();
  Task<FreePlayRequestValidation> Ask();

  GameServerClient& _client;
  ISessionProvider& _sessionProvider;
  std::vector<FreePlayRequest> _requestsInTeam;
  int news = 0;                   // counts what may have changed them
  std::optional<Task<>> reading;  // the last one
  PacedReader messages{[this] { return GetTeamFreePlayRequestsAsync(); }};
  std::vector<std::string> sending;
  bool isSendingSoon = false;
  std::optional<FreePlayRequest> _currentRequest;
  ServerValue stored;
  std::string version;        // that _currentRequest has there
  bool isMessageOld = false;  // the team's channel shows it as it was
  std::string messageBefore;  // of the request that it has replaced
  Turns turns;                // to change the player's request
  bool isDue = false;         // somebody waits for his turn to process what has come
};
