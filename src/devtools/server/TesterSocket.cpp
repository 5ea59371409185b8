/*
 * Keeps one socket of the tester's own and chats over it. NewSocket puts a socket into _socket and
 * drops the one before; Connect opens it, joins a group's chat and stores the result in _channel,
 * which Say and GetChatHistory then use. So the order is SocketInit, SocketConnect, then the chat,
 * with SocketInitAndConnect in place of the first two. SocketSample goes through it all by itself
 * in a room, with its own session and a SampleRun that its handlers share.
 */
#include "devtools/server/NakamaTester.h"
#include "devtools/server/TestGroup.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaTeamManager.h"

static constexpr float timeout = 30;
static constexpr const char* language = "en";

// --- what all of its sockets have
void NakamaTester::Drop() {  // whoever waits for something from it still hears why it doesn't come
  // The member is emptied before the closing starts, so Socket() no longer hands out the old one.
  // Without a socket this does nothing, so it needs no check by its callers.
  if (auto old = std::exchange(_socket, nullptr)) old->CloseAsync().Forget();
}
std::shared_ptr<GameServerSocket> NakamaTester::NewSocket(GameServerAddress address) {
  Drop();
  _socket = std::make_shared<GameServerSocket>(std::move(address));
  // Removed first, so that there is one subscription however many sockets have been made.
  NakamaSessionProvider::AccountChanged.Remove(this);
  NakamaSessionProvider::AccountChanged.Add(this, &NakamaTester::Drop);  // it may be on another server
  _socket->Connected.Add(this, [] { Log::Info("Socket connected."); });
  _socket->Closed.Add(this, [] { Log::Info("Socket closed."); });
  _socket->ReceivedError.Add(this, [](std::string why) { Log::Warning("Socket error: {0}", why); });
  return _socket;
}
std::shared_ptr<GameServerSocket> NakamaTester::Socket() {
  if (!_socket) throw std::runtime_error("Socket is null. (test)");
  return _socket;
}
const ApiChannel& NakamaTester::Channel() {
  if (!_channel) throw std::runtime_error("Channel is null. (test)");
  return *_channel;
}

Trial NakamaTester::SocketInit() {
  auto socket = NewSocket(Client().Address());
  socket->ReceivedChannelMessage.Add(this, [](ApiChannelMessage message) {
    Log::Info("Received message: {0}", ToJson(message));
    Log::Info("Message content: {0}", message.Content);
  });
  Log::Info("Socket initialized.");
  co_return;
}

Task<> NakamaTester::Connect() {
  auto socket = Socket();  // stays until this is over, also if another one takes its place
  auto session = co_await Session();
  co_await socket->ConnectAsync(session, false, timeout, language);
  std::string group;
  if (auto team = NakamaTeamManager::CurrentUserTeam()) group = team->Id;
  else group = co_await TestGroup::FindGroup(Client(), session);
  // Set only when the join has succeeded; until the first join, Channel() throws.
  _channel = co_await socket->JoinGroupChatAsync(group);
  Log::Info("{0}", _channel->Id);
}
Trial NakamaTester::SocketConnect() { co_await Connect(); }
Trial NakamaTester::SocketInitAndConnect() {
  if (!_socket) SocketInit();
  auto socket = Socket();
  // One that is still connecting counts too, so a second call doesn't start a second connection.
  if (socket->IsConnected() || socket->IsConnecting()) Log::Info("The socket is there already.");
  else co_await Connect();
}
Trial NakamaTester::SocketClose() {
  auto socket = Socket();
  co_await socket->CloseAsync();
  Log::Info("Socket closed.");
}

// --- the chat
Task<> NakamaTester::Say(std::string content) {
  auto socket = Socket();
  auto ack = co_await socket->WriteChatMessageAsync(Channel().Id, content);
  Log::Info("Sent message. Ack: {0}", ToJson(ack));
}
// ToJson adds the quotes and escapes what is inside: the text say "hi" is sent as {"message":"say
// \"hi\""}.
Trial NakamaTester::SocketSendMessage(std::string text) { co_await Say(Format(R"({"message":{0}})", ToJson(text))); }
Trial NakamaTester::SocketSendCommand(std::string text) { co_await Say(Format(R"({"command":{0}})", ToJson(text))); }
Trial NakamaTester::GetChatHistory() {
  constexpr int most = 100;
  // A copy, because Connect may replace the channel while this waits.
  auto channel = Channel().Id;
  auto session = co_await Session();
  auto messages = co_await Client().ListChannelMessagesAsync(session, channel, most, false);
  Log::Info("Printing messages:");
  for (auto& message : messages) Log::Info("{0}", ToJson(message));
}

// --- the sample: a room that whoever tries it is in
static std::string Listed(const auto& records) {
  std::string text;
  for (auto& record : records) text += (text.empty() ? "" : ",\n  ") + ToJson(record);
  return text;
}
void NakamaTester::AddListSorted(std::vector<ApiChannelMessage>& messages, ApiChannelMessage message) {
  messages.push_back(std::move(message));
  // The id settles equal times, so the order doesn't depend on arrival: time 2 id a, time 1 id c
  // and time 1 id b end up as b, c, a.
  std::ranges::sort(messages, {}, [](auto& one) { return std::tie(one.CreateTime, one.MessageId); });
}

struct SampleRun {
  std::vector<ApiUserPresence> roomUsers;
  std::vector<ApiChannelMessage> messages;
  void Follow(const ApiChannelPresences& change) {
    // Leaves go first: a session listed in both stays in the room, while the other order would
    // remove it. Sessions are compared, not users, so someone with two connections stays while one
    // is left.
    for (auto& gone : change.Leaves)
      std::erase_if(roomUsers, [&](auto& user) { return user.SessionId == gone.SessionId; });
    roomUsers.insert(roomUsers.end(), change.Joins.begin(), change.Joins.end());
    Log::Info("Room users: [{0}]", Listed(roomUsers));
  }
};

Trial NakamaTester::SocketSample() {
  constexpr int count = 6;
  auto& server = Client().Client();  // this one, also if the tester leaves it meanwhile
  auto session = co_await server.AuthenticateDeviceAsync(Root().SessionProvider->DeviceId(), true);
  Log::Info("Session user id: '{0}'", session.UserId);
  auto socket = NewSocket(server.Address());
  // Shared with both handlers, which may still be called after this method has ended. They are
  // added before the connection is made, so that they miss nothing that comes with it.
  auto run = std::make_shared<SampleRun>();
  socket->ReceivedChannelPresence.Add(this, [run](ApiChannelPresences change) { run->Follow(change); });
  socket->ReceivedChannelMessage.Add(this, [run](ApiChannelMessage message) {
    Log::Info("Received message: '{0}'", ToJson(message));
    AddListSorted(run->messages, message);
    Log::Info("Message list: {0}", Listed(run->messages));
  });
  co_await socket->ConnectAsync(session, false, timeout, language);
  Log::Info("After socket connected.");
  auto channel = co_await socket->JoinRoomChatAsync("RoomName");
  run->roomUsers.insert(run->roomUsers.end(), channel.Presences.begin(), channel.Presences.end());
  Log::Info("Joined chat channel: {0}", ToJson(channel));
  // The messages go out without waiting for the acks in between, which are then awaited together.
  std::vector<Task<ApiChannelMessageAck>> sent;
  for (int i = 0; i < count; ++i) sent.push_back(socket->WriteChatMessageAsync(channel.Id, R"({"hello":"world"})"));
  co_await WaitForAll(std::move(sent));
}
