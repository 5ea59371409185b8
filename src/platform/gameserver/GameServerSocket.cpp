/*
 * Keeps one WebSocket line to the game server and turns its texts into events and answers on the
 * main thread. Open starts a wire whose callbacks run on another thread; they post jobs, and a job
 * does its work only if its opening is still the current one. Ask numbers a question, files a task
 * under the number and sends it; Hear finishes that task when a text with the number comes. Unless
 * the socket is destroyed, a line's end goes through End, which raises openings and fails what is
 * still waited for.
 */
#include "platform/gameserver/GameServerSocket.h"

#include <condition_variable>
#include <map>
#include <mutex>

#include "engine/ReadNumber.h"
#include "engine/world/World.h"
#include "platform/gameserver/GameServerLine.h"
#include "platform/gameserver/GameServerWire.h"

struct SocketRefusal {
  int Code = 0;
  std::string Message;
};
struct NotificationList {
  std::vector<ApiNotification> Notifications;
};
struct SocketText {  // an answer has the number of its question; one of the others is filled
  SocketText() {}
  std::string Cid;
  SocketRefusal Error;
  ApiChannel Channel;
  ApiChannelMessageAck ChannelMessageAck;
  ApiChannelMessage ChannelMessage;
  ApiChannelPresences ChannelPresenceEvent;
  NotificationList Notifications;
};
DESCRIBE(SocketRefusal, Code, Message)
DESCRIBE(NotificationList, Notifications)
DESCRIBE(ApiUserPresence, UserId, SessionId, Username)
DESCRIBE(ApiChannel, Id, GroupId, RoomName, Presences)
DESCRIBE(ApiChannelPresences, ChannelId, Joins, Leaves)
DESCRIBE(ApiChannelMessageAck, ChannelId, MessageId, CreateTime)
DESCRIBE(SocketText, Cid, Error, Channel, ChannelMessageAck, ChannelMessage, ChannelPresenceEvent, Notifications)

// Questions whose answers the next frame waits for. The wire's thread tells of these.
class GameServerSocket::Unanswered {
 public:
  // Each count stands for one BeginBeside that has to be matched by one EndBeside. After EndAll
  // nothing is counted, since no answer would come to match it.
  void Begin() {
    std::lock_guard lock(mutex);
    if (isOver) return;
    ++count;
    World::BeginBeside();
  }
  void End(Function<void()> after) {
    std::lock_guard lock(mutex);
    Tell(std::move(after));
  }
  // With two questions open, the first Tell hands over `after` and the loop ends the other with an
  // empty job. With none open, `after` is just posted.
  void EndAll(Function<void()> after) {
    std::lock_guard lock(mutex);
    isOver = true;
    Tell(std::move(after));
    while (count) Tell([] {});
  }

 private:
  // The caller holds the mutex. A text for which no question is counted is posted without an
  // EndBeside, so count can't fall below zero.
  void Tell(Function<void()> after) {
    if (!count) return World::Post(std::move(after));
    --count;
    World::EndBeside(std::move(after));
  }
  std::mutex mutex;
  int count = 0;
  bool isOver = false;
};

// --- what journeys wait for
struct AwaitedTexts {
  std::mutex mutex;
  std::condition_variable changed;
  std::map<const AwaitedText*, std::string> parts;  // "" once it has come
  // A part is cleared once it is found and stays so, which makes later calls of HasCome return at
  // once.
  void Tell(const std::string& text) {
    std::lock_guard lock(mutex);
    for (auto& [who, part] : parts)
      if (text.find(part) != text.npos) part.clear();
    changed.notify_all();
  }
};
static AwaitedTexts& AllAwaited() {  // wires may outlive main
  static auto* texts = new AwaitedTexts;
  return *texts;
}
AwaitedText::AwaitedText(std::string part) {
  std::lock_guard lock(AllAwaited().mutex);
  AllAwaited().parts[this] = std::move(part);
}
AwaitedText::~AwaitedText() {
  std::lock_guard lock(AllAwaited().mutex);
  AllAwaited().parts.erase(this);
}
// Blocks the calling thread until the part is cleared or the time is up; the result tells which. A
// text that came before the call counts too.
bool AwaitedText::HasCome(double seconds) {
  std::unique_lock lock(AllAwaited().mutex);
  return AllAwaited().changed.wait_for(lock, std::chrono::duration<double>(seconds),
                                       [this] { return AllAwaited().parts[this].empty(); });
}

GameServerSocket::~GameServerSocket() {
  if (wire) wire->Close();
  handshake.Drop();
  for (auto& [number, answer] : asked) answer.Drop();
}

// --- the connection
Task<> GameServerSocket::ConnectAsync(GameServerSession session, bool appearsOnline, float timeoutSeconds,
                                      std::string langTag) {
  if (state != State::Closed) return connection;
  state = State::Opening;
  auto target =
      Format("/ws?token={0}&lang={1}&status={2}", session.AuthToken, langTag, appearsOnline ? "true" : "false");
  return connection = Open(std::move(target), timeoutSeconds);
}

Task<> GameServerSocket::Open(std::string target, float timeoutSeconds) {
  // Open and End both raise openings, so a number kept across a wait shows whether this is still
  // the same connection. If CloseAsync ran during Reach, the numbers differ and this call stops
  // without touching the state.
  const int opening = ++openings;
  auto refusal = co_await GameServerLine::Instance->Reach();
  if (opening != openings) throw std::runtime_error("the socket was closed");
  if (refusal || !address.IsSafe()) {
    state = State::Closed;
    throw std::runtime_error(refusal ? "the socket can't be opened: " + refusal->error
                                     : "the game server's address isn't safe");
  }

  // Tasks belong to the main thread: the wire only says which opening it is.
  auto waits = std::make_shared<Unanswered>();
  // The numbers are compared when the job runs, so one that was posted before the socket closed or
  // connected anew does nothing.
  auto tell = [self = Ref<GameServerSocket>(this), opening](auto job) {
    return [self, opening, job = std::move(job)] {
      if (self && self->openings == opening) job(*self);
    };
  };
  GameServerWire::Ends ends;
  ends.opened = [=](std::string error) {
    waits->End(tell([error = std::move(error)](GameServerSocket& socket) { socket.TakeOpening(error); }));
  };
  ends.received = [=](std::string text) {
    // A message's content comes as a JSON text whose inner quotes have backslashes, so a "cid":
    // written in it isn't taken for an answer's.
    bool isAnswer = text.find(R"("cid":)") != std::string::npos;
    auto hear = tell([text](GameServerSocket& socket) { socket.Hear(text); });
    if (isAnswer) waits->End(std::move(hear));
    else World::Post(std::move(hear));
    // Comes after the posting, so that the job is already on its way when HasCome returns true.
    AllAwaited().Tell(text);
  };
  ends.closed = [=] { waits->EndAll(tell([](GameServerSocket& socket) { socket.Drop("the line was lost"); })); };
  // Counted before the wire exists, because its thread may call opened at once. The wire's ends
  // hold this counter too, so an old wire still settles its own count after a new opening has
  // replaced `unanswered`.
  waits->Begin();
  unanswered = waits;
  handshake = {};
  wire = GameServerWire::Open(address, std::move(target), timeoutSeconds, std::move(ends));
  co_await handshake;
  WatchLine(opening).Forget();
}
void GameServerSocket::TakeOpening(const std::string& error) {
  // state is Open before anyone is told, so whoever goes on from here can ask at once. A failed
  // opening raises no event; those who wait for the connection get the error.
  if (error.empty()) {
    state = State::Open;
    handshake.Finish();
    Connected.Raise();
  } else {
    End("the socket can't be opened: " + error);
  }
}

// A real line is lost by itself.
Task<> GameServerSocket::WatchLine(int opening) {
  while (opening == openings && GameServerLine::Instance->IsOpen()) co_await Seconds(0.2f);
  if (opening == openings) Drop("there is no network");
}

Task<> GameServerSocket::CloseAsync() {
  End("the socket was closed");
  co_return;
}
// The state is Closed and the waiting tasks have failed before the events are raised. CloseAsync
// calls End alone and so raises none.
void GameServerSocket::Drop(const std::string& why) {
  End(why);
  ReceivedError.Raise(why);
  Closed.Raise();
}
void GameServerSocket::End(const std::string& why) {  // whoever waits for something fails
  ++openings;
  state = State::Closed;
  // wire is empty while Open still waits for Reach. There is no handshake to fail then; Open sees
  // the changed openings and throws by itself.
  if (auto old = std::exchange(wire, nullptr)) {
    old->Close();
    if (!handshake.IsDone()) handshake.Fail(why);
  }
  // asked is emptied first, so code that runs on from a failure finds no old questions in it.
  for (auto& [number, answer] : std::exchange(asked, {})) answer.Fail(why);
}

// --- what comes
void GameServerSocket::Hear(const std::string& json) {
  // The whole text is lost, events as well, so a question stays open until GiveUp drops the line.
  if (GameServerLine::Instance->LosesAnswers) return;
  SocketText text;
  try {
    text = FromServerJson<SocketText>(json);
  } catch (const std::exception& error) {
    Log::Warning("The game server's message can't be read: {0}", error.what());
    return;
  }
  if (!text.ChannelMessage.ChannelId.empty()) ReceivedChannelMessage.Raise(text.ChannelMessage);
  if (!text.ChannelPresenceEvent.ChannelId.empty()) ReceivedChannelPresence.Raise(text.ChannelPresenceEvent);
  for (auto& notification : text.Notifications.Notifications) ReceivedNotification.Raise(notification);
  auto number = ReadNumber<int>(text.Cid);
  if (!number || !asked.Has(*number)) return;
  // The events above have been raised before the asker goes on. Taking the task out of asked also
  // tells GiveUp that the answer came.
  auto answer = asked[*number];
  asked.Remove(*number);
  answer.Finish(std::move(text));
}

// --- what is said
Task<SocketText> GameServerSocket::Ask(std::string kind, std::string json) {
  if (!IsConnected()) throw std::runtime_error("the socket isn't open");
  const int number = ++lastNumber;
  Task<SocketText> answer;
  // The task and the count are in place before Send, since the answer arrives on another thread.
  // Question 7 goes out as {"cid":"7","channel_leave":{...}}, so json must already be valid JSON.
  asked[number] = answer;
  unanswered->Begin();
  wire->Send(Format(R"({"cid":"{0}","{1}":{2}})", number, kind, json));
  GiveUp(number).Forget();
  auto text = co_await answer;
  // A refusal may have a message with code 0, so either one counts.
  if (text.Error.Code || !text.Error.Message.empty())
    throw ApiResponseException(0, text.Error.Code, text.Error.Message);
  co_return text;
}
Task<> GameServerSocket::GiveUp(int number) {  // who doesn't answer isn't there any more
  constexpr float patience = 15;
  co_await Seconds(patience);
  // lastNumber isn't set back by a new opening, so an old timer can't meet a newer question under
  // its number.
  if (asked.Has(number)) Drop("the game server doesn't answer");
}

Task<ApiChannel> GameServerSocket::JoinGroupChatAsync(std::string groupId) {
  constexpr int group = 3;
  auto answer = co_await Ask(
      "channel_join", Format(R"({"target":{0},"type":{1},"persistence":true,"hidden":false})", ToJson(groupId), group));
  co_return answer.Channel;
}
Task<ApiChannel> GameServerSocket::JoinRoomChatAsync(std::string name) {
  constexpr int room = 1;
  auto answer = co_await Ask(
      "channel_join", Format(R"({"target":{0},"type":{1},"persistence":false,"hidden":false})", ToJson(name), room));
  co_return answer.Channel;
}
Task<> GameServerSocket::LeaveChatAsync(std::string channelId) {
  co_await Ask("channel_leave", Format(R"({"channel_id":{0}})", ToJson(channelId)));
}
Task<ApiChannelMessageAck> GameServerSocket::Say(std::string kind, std::string json) {
  auto answer = co_await Ask(kind, json);
  co_return answer.ChannelMessageAck;
}
Task<ApiChannelMessageAck> GameServerSocket::WriteChatMessageAsync(std::string channelId, std::string content) {
  // The content is JSON sent as a text within JSON: ToJson quotes it, and {"a":1} goes out as
  // "{\"a\":1}".
  return Say("channel_message_send", Format(R"({"channel_id":{0},"content":{1}})", ToJson(channelId), ToJson(content)));
}
Task<ApiChannelMessageAck> GameServerSocket::UpdateChatMessageAsync(std::string channelId, std::string messageId,
                                                                    std::string content) {
  return Say("channel_message_update", Format(R"({"channel_id":{0},"message_id":{1},"content":{2}})", ToJson(channelId),
                                              ToJson(messageId), ToJson(content)));
}
Task<ApiChannelMessageAck> GameServerSocket::RemoveChatMessageAsync(std::string channelId, std::string messageId) {
  return Say("channel_message_remove",
             Format(R"({"channel_id":{0},"message_id":{1}})", ToJson(channelId), ToJson(messageId)));
}
