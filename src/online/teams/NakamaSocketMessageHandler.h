// Keeps the player's open line to the game server as the role in the team asks for it: none without a team, a socket
// for who has asked to join, the team's channel for members. What comes goes to all listeners, in their order.
#pragma once
#include "online/backend/ISessionProvider.h"
#include "online/teams/ISocketManager.h"

class NakamaSocketMessageHandler : public Entity, public ISocketManager {
 public:
  NakamaSocketMessageHandler(GameServerClient& client, ISessionProvider& sessions,
                             std::vector<ISocketMessageListener*> listeners);
  ~NakamaSocketMessageHandler() override;

  bool IsConnected() const override;
  GameServerSocket* Socket() const override { return _socket.get(); }
  const ApiChannel* Channel() const override { return _channel ? &*_channel : nullptr; }
  Task<> RetryConnectionAsync() override;
  Task<> DisconnectTeamChannelAsync();  // the socket, too

 private:
  Task<> Follow();
  Task<> UpdateSocketConnectionAsync();
  Task<> SocketConnectAsync();
  Task<> ConnectToTeamChannelAsync(std::string teamId);
  void OnClosed();
  bool IsOpen() const;  // maybe without a channel
  void TellConnected();

  GameServerClient& _client;
  ISessionProvider& _sessionProvider;
  std::vector<ISocketMessageListener*> _listeners;
  std::unique_ptr<GameServerSocket> _socket;
  std::optional<ApiChannel> _channel;
  bool isAtWork = false, isOutdated = false;
  std::optional<double> reopenedAt;  // because it had closed by itself
};
