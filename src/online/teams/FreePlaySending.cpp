// Lives that the player sends to others, and the coins for each.
#include "analytics/EventManager.h"
#include "app/goods/Goods.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Log.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/Clock.h"
#include "online/teams/AccountNote.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaFreePlayManager.h"

using Rpc = NakamaClientRpcExtensions;

// The amount follows the level opened last, so it can differ from one life to the next. nearbyint
// rounds halves to the even number by default: a multiplier of 0.25 and a playOn1 of 90 make 22.5,
// which gives 22 coins.
int NakamaFreePlayManager::HelpRewardAmount() {
  auto& economy = *EditorClassInitializer::Instance;
  int playOn = economy.GetCurrentConceptEconomySink(StaticPlayerPref::LastOpenedLevel_DefaultOne()).playOn1;
  return int(std::nearbyint(economy.Economy().freePlayHelpPlayOn1Multiplier * float(playOn)));
}

bool NakamaFreePlayManager::IsSendingTo(const std::string& ownerId) const {
  return std::ranges::find(sending, ownerId) != sending.end();
}

// Only notes the coins as owed under CoinsOwedFor. Handing them out is a separate step, which
// SendOnceMore takes on the map.
void NakamaFreePlayManager::Pay() {
  int coins = HelpRewardAmount();
  Goods::Owe(CoinsOwedFor, {{GiftType::Coin, coins}});
  EventManager::EarnVirtualCurrency("SendLives", "Coin", coins);
}

// Whoever is to get a life from an account, until the server's answer is heard.
class LivesOnTheirWay {
 public:
  // Reads the account's note once, so an object is a snapshot. That is why a new one is made for
  // each access instead of keeping one across a co_await, during which another send may change the
  // note.
  explicit LivesOnTheirWay(const std::string& from) : note("livesOnTheirWay", from) {
    if (auto text = note.Get(); !text.empty()) To = FromJson<std::vector<std::string>>(text);
  }
  bool Has(const std::string& to) const { return std::ranges::count(To, to) > 0; }
  bool Add(const std::string& to) {  // false: one is on its way already
    if (Has(to)) return false;
    To.push_back(to);
    note.Set(ToJson(To));
    return true;
  }
  void Remove(const std::string& to) {
    std::erase(To, to);
    if (To.empty()) note.Delete();
    else note.Set(ToJson(To));
  }
  std::vector<std::string> To;

 private:
  AccountNote note;
};

Task<FreePlaySendResult> NakamaFreePlayManager::SendFreePlayAsync(FreePlayRequest request) {
  if (request.IsFull() || request.HasHelped(_sessionProvider.CurrentUserId())) co_return FreePlaySendResult::Refused;
  co_return co_await SendTo(request.ownerId);
}

// Goes through every send, first or repeated. The owner stands in `sending` from before the first
// wait until the result is known, so a second call for him in that time is refused.
Task<FreePlaySendResult> NakamaFreePlayManager::SendTo(std::string ownerId) {
  if (IsSendingTo(ownerId)) co_return FreePlaySendResult::Refused;
  sending.push_back(ownerId);
  auto result = FreePlaySendResult::Failed;
  try {
    // What Send throws ends here, so that the owner is taken out of `sending` below. Otherwise
    // each later life for him would be refused.
    result = co_await Send(ownerId);
  } catch (const std::exception& error) {
    Log::Warning("The life isn't sent: {0}", error.what());
  }
  std::erase(sending, ownerId);
  // The note decides between the two: if it still names the owner, an earlier try may have reached
  // the server, so the life is delayed and not failed. Two lost answers in Send end here as
  // Delayed.
  if (result == FreePlaySendResult::Failed && LivesOnTheirWay(_sessionProvider.CurrentUserId()).Has(ownerId))
    result = FreePlaySendResult::Delayed;
  if (result == FreePlaySendResult::Delayed) SendAgainSoon().Forget();
  if (result == FreePlaySendResult::Sent) {
    // Looked up only now, since the list may have been replaced during the wait.
    if (auto* shown = Find(ownerId)) shown->AddHelper(_sessionProvider.CurrentUserId());
    TellOfHelp(ownerId).Forget();
  }
  // Makes a read that is under way drop its answer, which may not know of this life yet.
  ++news;
  FreePlayRequestsChanged.Raise();
  if (result == FreePlaySendResult::Refused) GetTeamFreePlayRequestsAsync().Forget();
  co_return result;
}

// One whose answer was lost is sent again until there is one, also by the next start: the server takes each once, and
// says if it has.
Task<FreePlaySendResult> NakamaFreePlayManager::Send(std::string ownerId) {
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  // Noted before the server is asked, so that a game closed during the wait still knows of the
  // life. isFirst is false if an earlier try is still without an answer.
  bool isFirst = LivesOnTheirWay(session.UserId).Add(ownerId);
  for (int tries = 2; tries > 0; --tries) {
    try {
      auto answer = co_await Rpc::RpcSendFreePlay(_client, session, ownerId);
      // "Taken before" is good news only after a lost answer: try one is lost, isFirst turns
      // false, try two hears TakenBefore and is paid. Heard on a first try, it means that the life
      // was settled earlier, and nothing is paid.
      bool isSent = answer == Rpc::SentLife::Taken || (answer == Rpc::SentLife::TakenBefore && !isFirst);
      // Comes before the note is removed: the other way round, a game that stopped in between
      // would have neither the note nor the coins.
      if (isSent) Pay();
      LivesOnTheirWay(session.UserId).Remove(ownerId);
      co_return isSent ? FreePlaySendResult::Sent : FreePlaySendResult::Refused;
    } catch (const ApiResponseException& refusal) {
      // A final refusal settles only a first try. After a lost answer the life may have been taken
      // all the same, so the note stays and SendTo makes it Delayed.
      if (isFirst && refusal.IsFinal()) LivesOnTheirWay(session.UserId).Remove(ownerId);
      throw;
    } catch (const std::exception& error) {
      Log::Warning("Nobody knows whether the life is sent: {0}", error.what());
    }
    isFirst = false;
  }
  co_return FreePlaySendResult::Failed;
}

Task<> NakamaFreePlayManager::SendAgainSoon() {
  constexpr float pause = 30;  // seconds
  // One pause serves all: whoever comes during it leaves at once, since SendAgain goes through the
  // whole note.
  if (std::exchange(isSendingSoon, true)) co_return;
  co_await Seconds(pause);
  // Cleared before sending, so that a life which is delayed again can start the next pause.
  isSendingSoon = false;
  SendAgain();
}
void NakamaFreePlayManager::SendAgain() {
  // The loop has its own copy of the list, so sends that change the note don't disturb it. Owners
  // who are being sent to already are refused by SendTo.
  for (auto& ownerId : LivesOnTheirWay(_sessionProvider.CurrentUserId()).To) SendOnceMore(ownerId).Forget();
}
Task<> NakamaFreePlayManager::SendOnceMore(std::string ownerId) {
  auto result = co_await SendTo(std::move(ownerId));
  bool isAtHome = SceneManagement::IsCurrentSceneMap();  // otherwise the map gives them when it opens
  if (result == FreePlaySendResult::Sent && isAtHome) Goods::Give(CoinsOwedFor);
}

// The mate would hear of it later all the same: he looks whenever he comes.
Task<> NakamaFreePlayManager::TellOfHelp(std::string recipientId) {
  try {
    if (!SocketManager) co_return;
    if (!SocketManager->IsConnected()) co_await SocketManager->RetryConnectionAsync();
    // Asked again because a retry can end without a connection and without an exception.
    if (!SocketManager->IsConnected()) co_return;
    FreePlayHelp help;
    help.time = Clock::NetworkUtcNow();
    help.helperId = _sessionProvider.CurrentUserId();
    help.recipientId = recipientId;
    co_await SocketManager->Socket()->WriteChatMessageAsync(SocketManager->Channel()->Id, ToJson(help));
  } catch (const std::exception& error) {
    Log::Warning("The team doesn't hear of the life: {0}", error.what());
  }
}
