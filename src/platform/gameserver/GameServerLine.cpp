/*
 * Decides what becomes of a call to the game server. Reach waits first, then lets a lost network
 * win over a failure and a failure over a refusal. Bring looks at the network again, because it
 * may have gone while the server was answering.
 */
#include "platform/gameserver/GameServerLine.h"

#include "platform/connectivity/Connectivity.h"

DESCRIBE(GameServerLine, LosesAnswers)

GameServerLine::GameServerLine() : StandIn("gameserver") {
  Delay = 0;  // the way to a real server takes its own time
  Recall(this);
}
GameServerLine::~GameServerLine() { Remember(this); }

static HttpReply Lost(std::string error) {
  HttpReply reply;
  reply.error = std::move(error);
  return reply;
}
static HttpReply Refusal(int status, int code, const std::string& message) {
  HttpReply reply;
  reply.status = status;
  reply.body = Format(R"({"code":{0},"message":{1}})", code, ToJson(message));
  return reply;
}

bool GameServerLine::IsOpen() const { return !IsOffline && Connectivity::Instance->IsReachable(); }

Task<std::optional<HttpReply>> GameServerLine::Reach() {
  // Taken from a fresh request, so that this timeout follows the real one.
  static const float patience = HttpRequest("").timeoutSeconds;
  // With a patience of 30, a Delay of 40 waits 30 seconds and ends as lost.
  if (Delay > 0) co_await Seconds(std::min(Delay, patience));
  if (Delay >= patience) co_return Lost("there is no answer in time");
  if (!IsOpen()) co_return Lost("there is no network");
  if (!FailsWith.empty()) co_return Refusal(500, 13, FailsWith);
  if (Refuses) co_return Refusal(403, 7, "Permission denied.");
  Leaving.Raise();
  co_return std::nullopt;
}

HttpReply GameServerLine::Bring(HttpReply answer) const {
  if (!IsOpen() || LosesAnswers) return Lost("the answer was lost");
  return answer;
}
