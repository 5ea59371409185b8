// The open line to the game server as teams and life requests see it: NakamaSocketMessageHandler keeps it.
#pragma once
#include "platform/gameserver/GameServerSocket.h"

enum class NakamaMessageCode {  // what a message in a team's channel is
  ChatMessage,
  ChatUpdate,
  ChatRemove,
  JoinedGroup,  // these are the server's own
  AddedToGroup,
  LeftGroup,
  KickedFromGroup,
  PromotedInGroup,
  BannedInGroup,
  DemotedInGroup,
};
constexpr bool IsGroupMessage(NakamaMessageCode code) {
  return code >= NakamaMessageCode::JoinedGroup && code <= NakamaMessageCode::DemotedInGroup;
}

class ISocketManager {
 public:
  virtual bool IsConnected() const = 0;          // and in the team's channel
  virtual GameServerSocket* Socket() const = 0;  // nullptr if there is none
  virtual const ApiChannel* Channel() const = 0;
  virtual Task<> RetryConnectionAsync() = 0;

 protected:
  ~ISocketManager() = default;
};

class ISocketMessageListener {  // called on the main thread
 public:
  ISocketManager* SocketManager = nullptr;  // from when there is one
  virtual void OnConnected() {}             // also anew: what was missed has to be read
  virtual void OnReceivedChannelMessage(const ApiChannelMessage& message) = 0;
  virtual void OnReceivedNotification(const ApiNotification& notification) = 0;

 protected:
  ~ISocketMessageListener() = default;
};
