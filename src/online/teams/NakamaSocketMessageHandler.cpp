/*
 * Keeps one socket to the game server, joins the team's channel on it and hands what arrives to
 * the listeners. Team changes, a regained connection, a closed socket and retries all go through
 * Follow, which lets one round run at a time. A round compares socket and channel with the current
 * team and role, then opens, joins or closes. Members get socket and channel, candidates the
 * socket alone. Once a line is up, TellConnected lets the listeners read what they missed.
 */
#include "online/teams/NakamaSocketMessageHandler.h"

#include "engine/Time.h"
#include "foundation/common/InternetConnectionListener.h"
#include "online/teams/NakamaTeamManager.h"

DESCRIBE(NakamaSocketMessageHandler, IsConnected, RetryConnectionAsync, DisconnectTeamChannelAsync)

NakamaSocketMessageHandler::NakamaSocketMessageHandler(GameServerClient& client, ISessionProvider& sessions,
                                                       std::vector<ISocketMessageListener*> listeners)
    : _client(client), _sessionProvider(sessions), _listeners(std::move(listeners)) {
  for (auto* listener : _listeners) listener->SocketManager = this;
  NakamaTeamManager::TeamChanged.Add(this, [this] { Follow().Forget(); });
  if (auto internet = InternetConnectionListener::Instance)
    internet->CanConnectChanged.Add(this, [this](bool can) {
      if (can) Follow().Forget();
    });
}
NakamaSocketMessageHandler::~NakamaSocketMessageHandler() {
  // The listeners have to outlive this object, as it still writes to them here. They see nullptr
  // from then on.
  for (auto* listener : _listeners) listener->SocketManager = nullptr;
}

bool NakamaSocketMessageHandler::IsOpen() const { return _socket && _socket->IsConnected(); }
// A candidate's open socket has no channel and so doesn't count as connected.
bool NakamaSocketMessageHandler::IsConnected() const { return IsOpen() && _channel; }
void NakamaSocketMessageHandler::TellConnected() {
  for (auto* listener : _listeners) listener->OnConnected();
}

// One after the other, and always for the team as it is now: what was asked for meanwhile leads to another round, for
// whose end everybody waits.
Task<> NakamaSocketMessageHandler::Follow() {
  // Set before looking at isAtWork, so that a round under way sees it and is followed by another.
  isOutdated = true;
  if (isAtWork) {
    co_await Until([this] { return !isAtWork; });
    co_return;
  }
  isAtWork = true;
  // The mark is cleared before the work, not after it: a team that changes during the round sets
  // it again and isn't missed.
  while (std::exchange(isOutdated, false)) {
    try {
      co_await UpdateSocketConnectionAsync();
    } catch (const std::exception& error) {
      Log::Warning("The line to the game server can't be opened: {0}", error.what());
      // Both are dropped, so that the next Follow starts from nothing. A failure alone doesn't
      // lead to another try.
      _channel.reset();
      _socket.reset();
    }
  }
  isAtWork = false;
}

Task<> NakamaSocketMessageHandler::UpdateSocketConnectionAsync() {
  auto team = NakamaTeamManager::CurrentUserTeam();
  auto role = NakamaTeamManager::CurrentUserRole();
  bool isInOtherTeam = _channel && team && _channel->GroupId != team->Id;
  // Closes the whole socket, not just the channel, so a member who has changed teams gets a new
  // one in the next step.
  if (isInOtherTeam || IsNotInTeam(role)) co_await DisconnectTeamChannelAsync();
  if (IsTeamMember(role)) co_await ConnectToTeamChannelAsync(team->Id);
  else if (IsTeamCandidate(role) && !IsOpen()) {
    // Reached only while the socket isn't open, so the listeners aren't told anew at every Follow.
    co_await SocketConnectAsync();
    TellConnected();
  }
}

Task<> NakamaSocketMessageHandler::SocketConnectAsync() {
  if (IsOpen()) co_return;
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  // A channel joined on the former socket means nothing on the new one.
  _channel.reset();
  _socket = std::make_unique<GameServerSocket>(_client.Address());
  // The handlers are added before connecting, so that nothing which arrives right after it is
  // lost.
  _socket->ReceivedChannelMessage.Add(this, [this](ApiChannelMessage message) {
    for (auto* listener : _listeners) listener->OnReceivedChannelMessage(message);
  });
  _socket->ReceivedNotification.Add(this, [this](ApiNotification notification) {
    for (auto* listener : _listeners) listener->OnReceivedNotification(notification);
  });
  _socket->Closed.Add(this, &NakamaSocketMessageHandler::OnClosed);
  constexpr float timeout = 30;
  co_await _socket->ConnectAsync(session, true, timeout, "en");
  Log::Info("Socket connection is established.");
}

Task<> NakamaSocketMessageHandler::ConnectToTeamChannelAsync(std::string teamId) {
  if (IsConnected()) co_return;
  co_await SocketConnectAsync();
  _channel = co_await _socket->JoinGroupChatAsync(teamId);
  Log::Info("Team channel connection is established.");
  // Told last, when IsConnected is true already and listeners can use the channel.
  TellConnected();
}

// The server closes it when the game has been away for half a minute. One that won't stay open is left alone.
void NakamaSocketMessageHandler::OnClosed() {
  constexpr double pause = 5;
  _channel.reset();
  // If it closes at second 100, it is reopened; closing again at 103 is ignored, at 106 it is
  // reopened, since the pause counts from the last reopening. After an ignored one the next Follow
  // still opens it.
  if (reopenedAt && Time::Real() - *reopenedAt < pause) return;
  reopenedAt = Time::Real();
  Follow().Forget();
}

Task<> NakamaSocketMessageHandler::DisconnectTeamChannelAsync() {
  // Both members are emptied before the first wait, so IsConnected is false at once, while the
  // local pointer keeps the socket alive until it is closed.
  auto channel = std::exchange(_channel, std::nullopt);
  std::shared_ptr<GameServerSocket> socket = std::move(_socket);
  if (!socket) co_return;
  // A channel that can't be left mustn't keep the socket from being closed.
  try {
    if (channel && socket->IsConnected()) co_await socket->LeaveChatAsync(channel->Id);
  } catch (const std::exception& error) {
    Log::Warning("The team's channel can't be left: {0}", error.what());
  }
  co_await socket->CloseAsync();
  Log::Info("Socket connection is closed.");
}

Task<> NakamaSocketMessageHandler::RetryConnectionAsync() {
  if (!NakamaTeamManager::CurrentUserTeam()) {
    Log::Warning("Current team is null, cannot retry socket connection.");
    co_return;
  }
  // A line that seems to work is torn down as well and built anew. Follow only logs its failures,
  // so the caller has to ask IsConnected afterwards.
  if (IsConnected()) co_await DisconnectTeamChannelAsync();
  co_await Follow();
}
