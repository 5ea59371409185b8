#include "platform/gameserver/local/Channels.h"

namespace gameserver {

Channels::Channels(Database& database, const Accounts::Clock& now, Accounts& accounts)
    : database(database), now(now), accounts(accounts) {
  database.Do(R"(CREATE TABLE IF NOT EXISTS message (position INTEGER PRIMARY KEY AUTOINCREMENT, message_id TEXT UNIQUE,
    group_id TEXT, code INTEGER, sender_id TEXT, username TEXT, content TEXT, create_time INTEGER, update_time INTEGER))");
  database.Do("CREATE INDEX IF NOT EXISTS message_group ON message (group_id, position)");
  database.Do(R"(CREATE TABLE IF NOT EXISTS notification (position INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT,
    user_id TEXT, subject TEXT, content TEXT, code INTEGER, sender_id TEXT, create_time INTEGER))");
}

std::string Channels::GroupOf(const std::string& channel) {
  auto group = channel.substr(std::min<std::size_t>(2, channel.size()), 36);
  if (!IsId(group) || channel != ChannelOf(group)) throw Refusal(Refusal::Malformed, "Invalid channel identifier");
  return group;
}

// --- sockets

int Channels::Open(const Player& player, bool showsStatus, Function<void(std::string)> send) {
  auto& socket = sockets.emplace(++last, Socket{player, NewId(), showsStatus, std::move(send), {}}).first->second;
  if (showsStatus) {
    accounts.online.insert(player.id);
    TellStatus(socket, "joins");
  }
  return last;
}

void Channels::Close(int number) {
  auto socket = std::move(sockets.extract(number).mapped());
  for (auto& group : socket.groups) TellPresence(socket, group, "leaves");
  if (!socket.showsStatus) return;
  accounts.online.erase(accounts.online.find(socket.player.id));
  TellStatus(socket, "leaves");
}

void Channels::Deliver() {
  for (auto& [socket, text] : std::exchange(outbox, {}))
    if (auto found = sockets.find(socket); found != sockets.end()) found->second.send(std::move(text));
}

Json Channels::StatusOf(const Socket& socket) {
  return {{"user_id", socket.player.id},
          {"session_id", socket.session},
          {"username", socket.player.username},
          {"status", ""}};
}
Json Channels::PresenceOf(const Socket& socket) {
  auto presence = StatusOf(socket);
  presence.erase("status");
  presence["persistence"] = true;
  return presence;
}
void Channels::TellStatus(const Socket& of, const char* change) {
  auto text = Json{{"status_presence_event", {{change, Json::array({StatusOf(of)})}}}}.dump();
  for (auto& [number, socket] : sockets)
    if (socket.showsStatus && socket.player.id == of.player.id) outbox.emplace_back(number, text);
}
void Channels::TellGroup(const std::string& group, const Json& message) {
  auto text = message.dump();
  for (auto& [number, socket] : sockets)
    if (socket.groups.contains(group)) outbox.emplace_back(number, text);
}
void Channels::TellPresence(const Socket& of, const std::string& group, const char* change) {
  TellGroup(group,
            {{"channel_presence_event",
              {{"channel_id", ChannelOf(group)}, {change, Json::array({PresenceOf(of)})}, {"group_id", group}}}});
}

Json Channels::Join(int number, const std::string& group) {
  auto& own = sockets.at(number);
  auto present = Json::array();
  for (auto& [other, socket] : sockets)
    if (socket.groups.contains(group)) present.push_back(PresenceOf(socket));
  if (own.groups.insert(group).second) TellPresence(own, group, "joins");
  return ForPlayers({{"id", ChannelOf(group)}, {"presences", present}, {"self", PresenceOf(own)}, {"group_id", group}});
}
void Channels::Leave(int number, const std::string& channel) {
  auto& socket = sockets.at(number);
  auto group = GroupOf(channel);
  if (socket.groups.erase(group)) TellPresence(socket, group, "leaves");
}
void Channels::Remove(const std::string& user, const std::string& group) {
  for (auto& [number, socket] : sockets)
    if (socket.player.id == user) Leave(number, ChannelOf(group));
}

// --- messages

static void NeedObject(const std::string& content) {
  if (!Json::accept(content) || !Parse(content).is_object())
    throw Refusal(Refusal::Malformed, "Message content must be a valid JSON object");
}

static Json AsMessage(Json row) {
  row["channel_id"] = Channels::ChannelOf(row["group_id"]);
  row["persistent"] = true;
  row.erase("position");
  return row;
}

// To all who are in the channel, and what the sender hears besides.
Json Channels::Spread(const Json& row) {
  auto message = ForPlayers(AsMessage(row));
  TellGroup(row["group_id"], {{"channel_message", message}});
  message.erase("content");
  message.erase("sender_id");
  return message;
}

Json Channels::Write(const std::string& group, Code code, const Player& by, const std::string& content) {
  return Spread(database.Ask(R"(INSERT INTO message (message_id, group_id, code, sender_id, username, content,
    create_time, update_time) VALUES ($1, $2, $3, $4, $5, $6, $7, $7) RETURNING *)",
                             {NewId(), group, code, by.id, by.username, content, now()})[0]);
}
void Channels::Tell(const std::string& group, Code code, const Player& about) { Write(group, code, about, "{}"); }

Json Channels::Say(int number, const std::string& channel, const std::string& content) {
  auto& socket = sockets.at(number);
  auto group = GroupOf(channel);
  if (!socket.groups.contains(group)) throw Refusal(Refusal::Malformed, "Must join channel before sending messages");
  NeedObject(content);
  return Write(group, Sent, socket.player, content);
}

Json Channels::Change(int number, const std::string& channel, const std::string& message, Code code,
                      const std::string& content) {
  auto& socket = sockets.at(number);
  auto group = GroupOf(channel);
  if (!IsId(message)) throw Refusal(Refusal::Malformed, "Invalid message identifier");
  if (!socket.groups.contains(group)) throw Refusal(Refusal::Malformed, "Must join channel before changing messages");
  NeedObject(content);
  auto rows = database.Ask(R"(UPDATE message SET content = $1, update_time = $2
    WHERE message_id = $3 AND group_id = $4 AND sender_id = $5 AND code = 0 RETURNING *)",
                           {content, now(), message, group, socket.player.id});
  if (rows.empty()) throw Refusal(Refusal::Malformed, "Could not find that message in channel history");
  if (code == Removed) database.Do("DELETE FROM message WHERE message_id = $1", {message});
  rows[0]["code"] = code;
  return Spread(rows[0]);
}

Json Channels::History(const std::string& group, bool isForward, Page& page) {
  auto rows = database.Ask(std::string("SELECT * FROM message WHERE group_id = $1 ORDER BY position") +
                               (isForward ? "" : " DESC") + " LIMIT $2 OFFSET $3",
                           {group, page.limit + 1, page.Begin()});
  page.Cut(rows);
  for (auto& row : rows) {
    row["content"] = AsData(Parse(row["content"].get<std::string>()));
    row = AsMessage(row);
  }
  return rows;
}

// --- notifications

static Json AsNotification(Json row) {
  for (auto* name : {"position", "user_id"}) row.erase(name);
  row["persistent"] = true;
  return row;
}

void Channels::Notify(const std::string& user, Notice notice, const std::string& subject, const Json& content,
                      const std::string& sender) {
  auto row = database.Ask(R"(INSERT INTO notification (id, user_id, subject, content, code, sender_id, create_time)
    VALUES ($1, $2, $3, $4, $5, $6, $7) RETURNING *)",
                          {NewId(), user, subject, content, notice, sender, now()})[0];
  auto text = Json{{"notifications", {{"notifications", Json::array({ForPlayers(AsNotification(row))})}}}}.dump();
  for (auto& [number, socket] : sockets)
    if (socket.player.id == user) outbox.emplace_back(number, text);
}

Json Channels::Notifications(const std::string& user, Page& page) {
  auto rows = database.Ask("SELECT * FROM notification WHERE user_id = $1 ORDER BY position LIMIT $2 OFFSET $3",
                           {user, page.limit + 1, page.Begin()});
  page.Cut(rows);
  for (auto& row : rows) row = AsNotification(row);
  return rows;
}

}  // namespace gameserver
