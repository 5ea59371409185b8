// What players hear at once: the chat of each group, whose history stays, rooms, in which whoever names one is, and
// notifications. A socket is in the channels that it has joined.
#pragma once
#include "engine/Function.h"
#include "platform/gameserver/local/Accounts.h"

namespace gameserver {

class Channels {
 public:
  // Codes of messages. Those from JoinedGroup on are written by the server itself.
  enum Code { Sent, Edited, Removed, JoinedGroup, AddedToGroup, LeftGroup, Kicked, Promoted, Banned, Demoted };
  enum Notice { Accepted = -4, AsksToJoin = -5 };

  Channels(Database& database, const Accounts::Clock& now, Accounts& accounts);

  // --- sockets, by number
  int Open(const Player& player, bool showsStatus, Function<void(std::string text)> send);
  void Close(int socket);
  void Send(int socket, const Json& message) { sockets.at(socket).send(message.dump()); }
  const Player& PlayerOf(int socket) const { return sockets.at(socket).player; }
  void Deliver();  // what the others do is heard only when it is stored
  void Forget() { outbox.clear(); }

  // --- what they ask for
  Json Join(int socket, const std::string& channel);
  void Leave(int socket, const std::string& channel);
  Json Say(int socket, const std::string& channel, const std::string& content);
  Json Edit(int socket, const std::string& channel, const std::string& message, const std::string& content) {
    return Change(socket, channel, message, Edited, content);
  }
  Json Remove(int socket, const std::string& channel, const std::string& message) {
    return Change(socket, channel, message, Removed, "{}");
  }

  // --- what the server tells them
  void Tell(const std::string& group, Code code, const Player& about);
  void Remove(const std::string& user, const std::string& group);  // all of his sockets, from the channel
  void Notify(const std::string& user, Notice notice, const std::string& subject, const Json& content,
              const std::string& sender);

  Json History(const std::string& group, bool isForward, Page& page);
  Json Notifications(const std::string& user, Page& page);

  static std::string ChannelOf(const std::string& group) { return "3." + group + ".."; }
  static std::string ChannelOfRoom(const std::string& name);
  static bool IsRoom(const std::string& channel) { return channel.starts_with("2..."); }
  static std::string GroupOf(const std::string& channel);

 private:
  struct Socket {
    Player player;
    std::string session;
    bool showsStatus;
    Function<void(std::string text)> send;
    std::set<std::string> channels;
  };
  static Json PresenceOf(const Socket& socket, const std::string& channel);
  static Json StatusOf(const Socket& socket);
  void TellStatus(const Socket& of, const char* change);
  void TellPresence(const Socket& of, const std::string& channel, const char* change);
  void TellChannel(const std::string& channel, const Json& message);
  const Socket& Member(int socket, const std::string& channel) const;  // or it is refused
  Json Spread(const std::string& channel, const Json& row);
  Json WriteInRoom(const std::string& room, const std::string& message, Code code, const Player& by,
                   const std::string& content);
  Json Write(const std::string& group, Code code, const Player& by, const std::string& content);
  Json Change(int socket, const std::string& channel, const std::string& message, Code code,
              const std::string& content);

  Database& database;
  const Accounts::Clock& now;
  Accounts& accounts;
  std::map<int, Socket> sockets;
  int last = 0;
  std::vector<std::pair<int, std::string>> outbox;
};

}  // namespace gameserver
