// The open line to a game server: it brings what other players do at once, and takes what is said in a group's channel.
//
//   GameServerSocket socket(client.Address());
//   socket.ReceivedChannelMessage.Add(this, &Chat::Show);
//   co_await socket.ConnectAsync(session, true, 30, "en");
//   auto channel = co_await socket.JoinGroupChatAsync(team.Id);
//
// All events come on the main thread, in the order in which the server sent them; an own message comes before the task
// that has sent it ends. A refusal fails with an ApiResponseException whose status is 0, a lost line with another
// error. Once closed it can connect anew; channels must then be joined again.
#pragma once
#include "platform/gameserver/GameServerClient.h"

struct ApiUserPresence {  // an open socket
  std::string UserId, SessionId, Username;
};
struct ApiChannel {
  std::string Id;
  std::string GroupId, RoomName;           // one of them
  std::vector<ApiUserPresence> Presences;  // the others, as the player came
};
struct ApiChannelPresences {
  std::string ChannelId;
  std::vector<ApiUserPresence> Joins, Leaves;
};
struct ApiChannelMessageAck {
  std::string ChannelId, MessageId, CreateTime;
};

struct SocketText;  // as it came

class GameServerSocket : public Entity {
 public:
  explicit GameServerSocket(GameServerAddress address) : address(std::move(address)) {}
  ~GameServerSocket() override;

  Event<void(ApiChannelMessage)> ReceivedChannelMessage;
  Event<void(ApiNotification)> ReceivedNotification;
  Event<void(ApiChannelPresences)> ReceivedChannelPresence;
  Event<> Connected;
  Event<void(std::string why)> ReceivedError;  // then it closes
  Event<> Closed;                              // by the server or a lost line, not by CloseAsync

  bool IsConnected() const { return state == State::Open; }
  bool IsConnecting() const { return state == State::Opening; }

  // Who asks while it connects waits for the same connection.
  Task<> ConnectAsync(GameServerSession session, bool appearsOnline, float timeoutSeconds, std::string langTag);
  Task<> CloseAsync();

  Task<ApiChannel> JoinGroupChatAsync(std::string groupId);
  Task<ApiChannel> JoinRoomChatAsync(std::string name);  // whoever names it is in it; its messages aren't kept
  Task<> LeaveChatAsync(std::string channelId);
  Task<ApiChannelMessageAck> WriteChatMessageAsync(std::string channelId, std::string content);  // a JSON object
  Task<ApiChannelMessageAck> UpdateChatMessageAsync(std::string channelId, std::string messageId, std::string content);
  Task<ApiChannelMessageAck> RemoveChatMessageAsync(std::string channelId, std::string messageId);

 private:
  enum class State { Closed, Opening, Open };
  class Unanswered;
  Task<> Open(std::string target, float timeoutSeconds);
  void TakeOpening(const std::string& error);
  Task<> WatchLine(int opening);
  void Hear(const std::string& text);
  void Drop(const std::string& why);
  void End(const std::string& why);
  Task<SocketText> Ask(std::string kind, std::string json);
  Task<ApiChannelMessageAck> Say(std::string kind, std::string json);
  Task<> GiveUp(int number);

  GameServerAddress address;
  State state = State::Closed;
  int openings = 0;  // tells which one somebody has waited for
  Task<> connection, handshake;
  std::shared_ptr<class GameServerWire> wire;
  std::shared_ptr<Unanswered> unanswered;
  OrderedMap<int, Task<SocketText>> asked;
  int lastNumber = 0;
};

// For journeys, whose frames outrun the line: a text that is to come on a socket of this game.
class AwaitedText {
 public:
  explicit AwaitedText(std::string part);  // any from now on that has this in it
  AwaitedText(const AwaitedText&) = delete;
  ~AwaitedText();
  bool HasCome(double seconds);  // waits so long, in real time; the game hears it in its next frame
};
