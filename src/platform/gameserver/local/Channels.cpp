/*
 * Keeps the open sockets with the channels each has joined, and turns what happens into JSON texts
 * for them. News of channels, statuses and notifications isn't sent at once: it is queued in
 * `outbox` with a socket's number, until Deliver hands it over or Forget drops it, so a caller can
 * store its change first. Messages to groups and notifications are written to the database and
 * then queued, while messages in rooms are only queued.
 */
#include "platform/gameserver/local/Channels.h"

namespace gameserver {

Channels::Channels(Database& database, const Accounts::Clock& now, Accounts& accounts)
    : database(database), now(now), accounts(accounts) {
  // AUTOINCREMENT never gives a position twice, even after the newest message is deleted, so the
  // order of positions is the order of writing. Times couldn't serve for that, since two messages
  // may share a second.
  database.Do(R"(CREATE TABLE IF NOT EXISTS message (position INTEGER PRIMARY KEY AUTOINCREMENT, message_id TEXT UNIQUE,
    group_id TEXT, code INTEGER, sender_id TEXT, username TEXT, content TEXT, create_time INTEGER, update_time INTEGER))");
  database.Do("CREATE INDEX IF NOT EXISTS message_group ON message (group_id, position)");
  database.Do(R"(CREATE TABLE IF NOT EXISTS notification (position INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT,
    user_id TEXT, subject TEXT, content TEXT, code INTEGER, sender_id TEXT, create_time INTEGER))");
}

std::string Channels::GroupOf(const std::string& channel) {
  // The bound on the start keeps substr from throwing on a text shorter than 2. Building the
  // channel again from the 36 characters and comparing also checks what surrounds them: "3."
  // before and ".." after, 40 characters in all.
  auto group = channel.substr(std::min<std::size_t>(2, channel.size()), 36);
  if (!IsId(group) || channel != ChannelOf(group)) throw Refusal(Refusal::Malformed, "Invalid channel identifier");
  return group;
}
std::string Channels::ChannelOfRoom(const std::string& name) {
  constexpr std::size_t longest = 64;
  if (name.empty() || name.size() > longest) throw Refusal(Refusal::Malformed, "Invalid channel target");
  return "2..." + name;
}
static Json AddressOf(const std::string& channel) {
  // Cutting off "2..." makes "2...lobby" the room "lobby". Anything else must be a group's
  // channel, or GroupOf refuses it.
  if (Channels::IsRoom(channel)) return {{"channel_id", channel}, {"room_name", channel.substr(4)}};
  return {{"channel_id", channel}, {"group_id", Channels::GroupOf(channel)}};
}
static Json With(Json record, const Json& more) {
  record.update(more);
  return record;
}

// --- sockets

int Channels::Open(const Player& player, bool showsStatus, Function<void(std::string)> send) {
  // Numbers start at 1 and aren't used again, so a text still queued for a closed socket can't
  // reach a later one.
  auto& socket = sockets.emplace(++last, Socket{player, NewId(), showsStatus, std::move(send), {}}).first->second;
  if (showsStatus) {
    accounts.online.insert(player.id);
    TellStatus(socket, "joins");
  }
  return last;
}

void Channels::Close(int number) {
  // Taken out of the map first, the socket isn't told of its own leaving; only the others are. The
  // number must belong to an open socket.
  auto socket = std::move(sockets.extract(number).mapped());
  for (auto& channel : socket.channels) TellPresence(socket, channel, "leaves");
  if (!socket.showsStatus) return;
  // By iterator, this takes out one entry; by id it would take out all equal ones.
  accounts.online.erase(accounts.online.find(socket.player.id));
  TellStatus(socket, "leaves");
}

void Channels::Deliver() {
  // The outbox is emptied before the first send, so what is queued during the loop waits for the
  // next Deliver. A socket may have been closed since its text was queued, hence the search.
  for (auto& [socket, text] : std::exchange(outbox, {}))
    if (auto found = sockets.find(socket); found != sockets.end()) found->second.send(std::move(text));
}

Json Channels::StatusOf(const Socket& socket) {
  return {{"user_id", socket.player.id},
          {"session_id", socket.session},
          {"username", socket.player.username},
          {"status", ""}};
}
Json Channels::PresenceOf(const Socket& socket, const std::string& channel) {
  auto presence = StatusOf(socket);
  presence.erase("status");
  if (!IsRoom(channel)) presence["persistence"] = true;
  return presence;
}
void Channels::TellStatus(const Socket& of, const char* change) {
  auto text = Json{{"status_presence_event", {{change, Json::array({StatusOf(of)})}}}}.dump();
  for (auto& [number, socket] : sockets)
    if (socket.showsStatus && socket.player.id == of.player.id) outbox.emplace_back(number, text);
}
void Channels::TellChannel(const std::string& channel, const Json& message) {
  auto text = message.dump();
  for (auto& [number, socket] : sockets)
    if (socket.channels.contains(channel)) outbox.emplace_back(number, text);
}
void Channels::TellPresence(const Socket& of, const std::string& channel, const char* change) {
  TellChannel(channel, {{"channel_presence_event",
                         With(AddressOf(channel), {{change, Json::array({PresenceOf(of, channel)})}})}});
}

Json Channels::Join(int number, const std::string& channel) {
  auto& own = sockets.at(number);
  // Listed before the socket itself is added: a first join gets those who were there already, and
  // ForPlayers leaves out `presences` if there were none. Joining again tells nobody, but then the
  // list has the socket itself.
  auto present = Json::array();
  for (auto& [other, socket] : sockets)
    if (socket.channels.contains(channel)) present.push_back(PresenceOf(socket, channel));
  if (own.channels.insert(channel).second) TellPresence(own, channel, "joins");
  auto joined = AddressOf(channel);
  joined.erase("channel_id");
  return ForPlayers(With(joined, {{"id", channel}, {"presences", present}, {"self", PresenceOf(own, channel)}}));
}
void Channels::Leave(int number, const std::string& channel) {
  auto& socket = sockets.at(number);
  // Called only to refuse a malformed channel. Leaving one that wasn't joined does nothing.
  if (!IsRoom(channel)) GroupOf(channel);
  if (socket.channels.erase(channel)) TellPresence(socket, channel, "leaves");
}
void Channels::Remove(const std::string& user, const std::string& group) {
  // Leave alters a socket's channels but not the map that this loop walks.
  for (auto& [number, socket] : sockets)
    if (socket.player.id == user) Leave(number, ChannelOf(group));
}

// --- messages

static void NeedObject(const std::string& content) {
  // `accept` comes first because Parse throws the library's own error on broken JSON, not a
  // Refusal.
  if (!Json::accept(content) || !Parse(content).is_object())
    throw Refusal(Refusal::Malformed, "Message content must be a valid JSON object");
}

static Json AsMessage(Json row, const std::string& channel) {
  row["persistent"] = !Channels::IsRoom(channel);
  row.erase("position");
  return With(std::move(row), AddressOf(channel));
}

// To all who are in the channel, and what the sender hears besides.
Json Channels::Spread(const std::string& channel, const Json& row) {
  // ForPlayers drops empty members, but keeps `code` when it is 0, as it is for Sent.
  auto message = ForPlayers(AsMessage(row, channel));
  TellChannel(channel, {{"channel_message", message}});
  message.erase("content");
  message.erase("sender_id");
  return message;
}

// Nothing is kept there: a message is changed by who says so.
Json Channels::WriteInRoom(const std::string& room, const std::string& message, Code code, const Player& by,
                           const std::string& content) {
  // Has the same members as a stored row, apart from `position` and `group_id`, so Spread can
  // treat both alike.
  return Spread(room, {{"message_id", message},
                       {"code", code},
                       {"sender_id", by.id},
                       {"username", by.username},
                       {"content", content},
                       {"create_time", now()},
                       {"update_time", now()}});
}
Json Channels::Write(const std::string& group, Code code, const Player& by, const std::string& content) {
  return Spread(ChannelOf(group),
                database.Ask(R"(INSERT INTO message (message_id, group_id, code, sender_id, username, content,
    create_time, update_time) VALUES ($1, $2, $3, $4, $5, $6, $7, $7) RETURNING *)",
                             {NewId(), group, code, by.id, by.username, content, now()})[0]);
}
void Channels::Tell(const std::string& group, Code code, const Player& about) { Write(group, code, about, "{}"); }

const Channels::Socket& Channels::Member(int number, const std::string& channel) const {
  auto& socket = sockets.at(number);
  if (!socket.channels.contains(channel)) throw Refusal(Refusal::Malformed, "Must join channel before using it");
  return socket;
}

Json Channels::Say(int number, const std::string& channel, const std::string& content) {
  auto& player = Member(number, channel).player;
  NeedObject(content);
  if (IsRoom(channel)) return WriteInRoom(channel, NewId(), Sent, player, content);
  return Write(GroupOf(channel), Sent, player, content);
}

Json Channels::Change(int number, const std::string& channel, const std::string& message, Code code,
                      const std::string& content) {
  if (!IsId(message)) throw Refusal(Refusal::Malformed, "Invalid message identifier");
  auto& player = Member(number, channel).player;
  NeedObject(content);
  if (IsRoom(channel)) return WriteInRoom(channel, message, code, player, content);
  // Players change only their own messages, and `code = 0` keeps out those that the server wrote
  // about them under other codes. For a removal, the UPDATE still serves as the check and returns
  // the row that the channel is to hear of.
  auto rows = database.Ask(R"(UPDATE message SET content = $1, update_time = $2
    WHERE message_id = $3 AND group_id = $4 AND sender_id = $5 AND code = 0 RETURNING *)",
                           {content, now(), message, GroupOf(channel), player.id});
  if (rows.empty()) throw Refusal(Refusal::Malformed, "Could not find that message in channel history");
  if (code == Removed) database.Do("DELETE FROM message WHERE message_id = $1", {message});
  // Set in the outgoing row alone. The stored code stays 0, which is why an edited message can be
  // edited again and shows as Sent in the history.
  rows[0]["code"] = code;
  return Spread(channel, rows[0]);
}

Json Channels::History(const std::string& group, bool isForward, Page& page) {
  // Asks for one row more than the limit, by which Cut sees whether another part follows: with
  // limit 100 and cursor "200" it is LIMIT 101 OFFSET 200.
  auto rows = database.Ask(std::string("SELECT * FROM message WHERE group_id = $1 ORDER BY position") +
                               (isForward ? "" : " DESC") + " LIMIT $2 OFFSET $3",
                           {group, page.limit + 1, page.Begin()});
  page.Cut(rows);
  for (auto& row : rows) {
    row["content"] = AsData(Parse(row["content"].get<std::string>()));
    row = AsMessage(row, ChannelOf(group));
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
  // Stored whether or not the player has a socket open, so that Notifications can list it later.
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
