/*
 * Tries requests for lives and the help that answers them: through the manager, as JSON, and as a
 * chat message. The JSON trials send nothing, but need the player's team when they make up a
 * request of their own. HandleHelpTest writes to the socket and channel that the socket trials
 * have set up, so it fails unless those ran first.
 */
#include "devtools/server/NakamaTester.h"
#include "devtools/server/TestGroup.h"
#include "engine/data/JsonNode.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaFreePlayManager.h"

Trial NakamaTester::RequestKeys() {
  Log::Info("The request for lives: {0}", co_await Root().FreePlayManager->RequestFreePlayAsync());
}
Trial NakamaTester::TeamRequestsTest() {
  co_await Root().FreePlayManager->GetTeamFreePlayRequestsAsync();
  auto& requests = Root().FreePlayManager->RequestsInTeam();
  Log::Info("Requests for lives in the team: {0}", requests.size());
  for (auto& request : requests) Log::Info("{0}", ToJson(request));
}
Trial NakamaTester::EventTest() {
  NakamaFreePlayManager::FreePlayRequestsChanged.Raise();
  Log::Info("Whoever shows requests for lives has shown them anew.");
  co_return;
}

// --- how they are written
struct WrittenTime {
  std::string timestamp;
};
DESCRIBE(WrittenTime, timestamp)

static FreePlayRequest ReadRequest(const std::string& text) {  // fails on what testers have written wrong
  // Isn't passed to the parsers, so it has to exist before they run; the first mistake that it
  // holds becomes the error.
  MistakeCollector collector;
  DateTimeSerializer::DateAndTime::ParseDateTimeUtc(FromJson<WrittenTime>(text).timestamp);
  auto request = FromJson<FreePlayRequest>(text);
  if (!collector.mistakes.empty()) throw std::runtime_error(collector.mistakes[0]);
  return request;
}

Trial NakamaTester::DateTest(std::string text) {
  FreePlayRequest request;
  if (!text.empty()) {
    request = ReadRequest(text);
  } else {
    request.time = Clock::Now() + TimeSpan::Hours(4);
    request.ownerId = NakamaSessionProvider::UserId();
    request.teamId = Team().Id;
  }
  Log::Info("{0}{1}", text.empty() ? "Serialized: " : "Re-Serialized: ", ToJson(request));
  co_return;
}
Trial NakamaTester::JsonTest() {
  FreePlayRequest request;
  request.time = Clock::UtcNow();
  request.ownerId = NakamaSessionProvider::UserId();
  request.ownerDisplayName = NakamaSessionProvider::DisplayName();
  request.teamId = Team().Id;
  // Written, read and written again: a field that gets lost or altered in reading makes the two
  // texts differ.
  auto first = ToJson(request), second = ToJson(FromJson<FreePlayRequest>(first));
  Log::Info("Request: {0}", first);
  Log::Info("Request (2): {0}", second);
  Log::Info("JSON data match? {0}", first == second);
  co_return;
}

Trial NakamaTester::HandleHelpTest() {
  // Taken before the first await, so a missing socket or channel ends the trial before the server
  // is asked for anything, and a later change of either doesn't touch this run.
  auto socket = Socket();
  auto channel = Channel().Id;
  auto session = co_await Session();
  auto users = co_await TestGroup::FindUsers(Client(), session);
  FreePlayHelp help;
  help.time = Clock::UtcNow();
  // FindUsers throws below two ids, so both places exist.
  help.helperId = users[0];
  help.recipientId = users[1];
  auto said = ToJson(help);
  co_await socket->WriteChatMessageAsync(channel, said);
  Log::Info("Sent help: {0}", said);
}
