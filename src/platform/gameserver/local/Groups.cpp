/*
 * Keeps groups and their members in two tables and tells the channels what happens to them. What
 * somebody does for himself goes through Join and Leave; what he or the server does to others goes
 * through Do, which checks who acts and then calls DoTo for each user. Membership is written by
 * Set, which also brings the group's count up to date. Where rights are asked, somebody without a
 * row counts as banned; where he is to be added, he counts as one who asks. What isn't allowed is
 * thrown as a Refusal or quietly passed over.
 */
#include "platform/gameserver/local/Groups.h"

namespace gameserver {

static constexpr std::string_view columns[] = {"name",     "creator_id", "lang_tag", "description", "avatar_url",
                                               "metadata", "max_count",  "state"};  // that can be changed

// One row of `group_edge` for each pair of group and user, which the upsert in Set relies on.
// `position` grows with each new row, so members of the same state are listed in the order they
// came. A group is closed unless told otherwise.
Groups::Groups(Database& database, const Accounts::Clock& now, Accounts& accounts, Channels& channels)
    : database(database), now(now), accounts(accounts), channels(channels) {
  // `state`: 0 open, 1 closed. Modules read this table.
  database.Do(R"(CREATE TABLE IF NOT EXISTS groups (id TEXT PRIMARY KEY, creator_id TEXT, name TEXT UNIQUE,
    description TEXT DEFAULT '', avatar_url TEXT DEFAULT '', lang_tag TEXT DEFAULT 'en', metadata TEXT DEFAULT '{}',
    state INTEGER DEFAULT 1, edge_count INTEGER DEFAULT 0, max_count INTEGER DEFAULT 100, create_time INTEGER,
    update_time INTEGER, disable_time INTEGER DEFAULT 0))");
  database.Do(R"(CREATE TABLE IF NOT EXISTS group_edge (position INTEGER PRIMARY KEY AUTOINCREMENT, group_id TEXT,
    user_id TEXT, state INTEGER, UNIQUE (group_id, user_id)))");
  database.Do("CREATE INDEX IF NOT EXISTS group_edge_user ON group_edge (user_id)");
}

// --- reading

static Json AsGroup(Json row) {
  // The number in `state` goes out only as the boolean `open`: 0 becomes true, 1 false. Metadata
  // is stored as text and leaves as data.
  row["open"] = row["state"] == 0;
  row["metadata"] = Parse(row["metadata"].get<std::string>());
  for (auto* name : {"state", "disable_time"}) row.erase(name);
  return row;
}
static Json AsGroups(Json rows) {
  for (auto& row : rows) row = AsGroup(row);
  return rows;
}

Json Groups::List(std::string name, Page& page) {
  if (name.starts_with('%')) name.erase(0, 1);
  // One row more than the page holds is asked for, so that Cut can tell whether another page
  // follows. The id settles the order of names that differ only in case, which keeps the pages
  // apart.
  auto rows = database.Ask(R"(SELECT * FROM groups WHERE $1 = '' OR lower(name) LIKE lower($1)
    ORDER BY lower(name), id LIMIT $2 OFFSET $3)",
                           {name, page.limit + 1, page.Begin()});
  page.Cut(rows);
  return AsGroups(rows);
}

// The ids travel as one JSON array in one parameter, so any number of them fits the same
// statement. Unknown ids are simply missing from the result, and the order is not that of `ids`.
Json Groups::Get(const Json& ids) {
  return AsGroups(database.Ask("SELECT * FROM groups WHERE id IN (SELECT value FROM json_each($1))", {ids}));
}
Json Groups::Find(const std::string& group) {
  auto found = Get(Json::array({group}));
  return found.empty() ? Json() : found[0];
}

// No state is fine and means no filter.
static void NeedState(std::optional<int> state) {
  if (state && (*state < Groups::Superadmin || *state > Groups::Banned))
    throw Refusal(Refusal::Malformed, "Invalid state - state must be between 0 and 4.");
}

// With state 2 the range is 2 to 2, members only. Without one it is 0 to 3, so banned users are
// listed only when state 4 is asked for.
Json Groups::MembersOf(const std::string& group, std::optional<int> state, Page& page) {
  NeedState(state);
  auto rows = database.Ask(R"(SELECT user_id, state FROM group_edge WHERE group_id = $1 AND state BETWEEN $2 AND $3
    ORDER BY state, position LIMIT $4 OFFSET $5)",
                           {group, state.value_or(Superadmin), state.value_or(Asking), page.limit + 1, page.Begin()});
  page.Cut(rows);
  for (auto& row : rows) row = {{"user", accounts.Users(Json::array({row["user_id"]}))[0]}, {"state", row["state"]}};
  return rows;
}

// Unlike in MembersOf, asking for state 4 gives an empty list: nobody learns here where he is
// banned.
Json Groups::GroupsOf(const std::string& user, std::optional<int> state, Page& page) {
  NeedState(state);
  auto rows = database.Ask(R"(SELECT group_id, state FROM group_edge WHERE user_id = $1 AND state BETWEEN $2 AND $3
    AND state < 4 ORDER BY state, position LIMIT $4 OFFSET $5)",
                           {user, state.value_or(Superadmin), state.value_or(Asking), page.limit + 1, page.Begin()});
  page.Cut(rows);
  for (auto& row : rows) row = {{"group", Find(row["group_id"])}, {"state", row["state"]}};
  return rows;
}

// Nothing means that he has no row, which differs from Banned; callers choose with value_or what
// it counts as.
std::optional<int> Groups::StateOf(const std::string& user, const std::string& group) {
  auto rows = database.Ask("SELECT state FROM group_edge WHERE user_id = $1 AND group_id = $2", {user, group});
  if (rows.empty()) return {};
  return rows[0]["state"].get<int>();
}

// --- groups

Json Groups::Create(const std::string& user, Json values) {
  auto id = NewId();
  database.Do("INSERT INTO groups (id, creator_id, create_time, update_time) VALUES ($1, $2, $3, $3)",
              {id, user, now()});
  // The row exists before its values are set, because Change only updates. It gets no `by`, as the
  // creator has no rights in the group until Set makes him superadmin.
  Change(id, {}, values);
  Set(user, id, Superadmin);
  return Find(id);
}

void Groups::Change(const std::string& group, const std::optional<std::string>& by, const Json& values) {
  // A stranger counts as Banned, 4, which is above Admin, 1, and is refused. Without `by` nothing
  // is checked.
  if (by && StateOf(*by, group).value_or(Banned) > Admin) throw Refusal(Refusal::NotFound, "group permission denied");
  bool hasChanged = false;
  for (auto& [name, value] : values.items()) {
    // The name of a column becomes part of the SQL text below, where it can't be a parameter, so
    // only names from `columns` may get that far.
    if (std::ranges::find(columns, name) == std::end(columns) || value.is_null() || value == "") continue;
    // The group itself is left out of the search, so sending its present name again is no
    // conflict.
    if (name == "name" && !database.Ask("SELECT 1 FROM groups WHERE name = $1 AND id != $2", {value, group}).empty())
      throw Refusal(Refusal::Taken, "group name in use");
    hasChanged |=
        database.Do("UPDATE groups SET update_time = $1, " + name + " = $2 WHERE id = $3", {now(), value, group}) > 0;
  }
  // Also reached if the group doesn't exist, since the updates then touch no row.
  if (!hasChanged) throw Refusal(Refusal::Failed, "no group updates");
}

// Deletes the members' rows along with the group. No rights are checked and no channel is told
// here; an unknown id changes nothing.
void Groups::Delete(const std::string& group) {
  for (auto* sql : {"DELETE FROM group_edge WHERE group_id = $1", "DELETE FROM groups WHERE id = $1"})
    database.Do(sql, {group});
}

// --- members

void Groups::Set(const std::string& user, const std::string& group, std::optional<int> state) {
  // A row that exists keeps its `position` and only changes its state.
  if (state)
    database.Do(R"(INSERT INTO group_edge (group_id, user_id, state) VALUES ($1, $2, $3)
      ON CONFLICT DO UPDATE SET state = $3)",
                {group, user, *state});
  else database.Do("DELETE FROM group_edge WHERE group_id = $1 AND user_id = $2", {group, user});
  // Counted anew from the rows instead of adding or subtracting one, so setting the same state
  // twice does no harm. Only states 0 to 2 count: those who ask or are banned take no place.
  database.Do(R"(UPDATE groups SET edge_count = (SELECT count(*) FROM group_edge WHERE group_id = $1 AND state <= 2)
    WHERE id = $1)",
              {group});
}

// With 98 of 100 places taken, 2 more pass, as 100 isn't above 100, and 3 are refused.
void Groups::NeedPlace(const Json& group, std::size_t count) {
  if (group["edge_count"].get<std::size_t>() + count > group["max_count"].get<std::size_t>())
    throw Refusal(Refusal::Malformed, "Group is full.");
}

// An open group takes the player at once and its channel is told. In a closed one he only asks,
// and every admin and superadmin is notified. A full group refuses even the asking.
void Groups::Join(const Player& player, const std::string& id) {
  auto group = Find(id);
  if (group.is_null()) throw Refusal(Refusal::NotFound, "Group not found.");
  NeedPlace(group, 1);
  if (StateOf(player.id, id)) return;  // whatever it is
  Set(player.id, id, group["open"] ? Member : Asking);
  if (group["open"]) return channels.Tell(id, Channels::JoinedGroup, player);
  for (auto& leader : database.Ask("SELECT user_id FROM group_edge WHERE group_id = $1 AND state <= 1", {id}))
    channels.Notify(leader["user_id"], Channels::AsksToJoin, "User " + player.username + " wants to join your group",
                    {{"group_id", id}, {"username", player.username}}, player.id);
}

// False for anybody who isn't superadmin himself, even if the group has no other.
bool Groups::IsLastSuperadmin(const std::string& user, const std::string& group) {
  auto others =
      database.Ask("SELECT 1 FROM group_edge WHERE group_id = $1 AND state = 0 AND user_id != $2", {group, user});
  return StateOf(user, group) == Superadmin && others.empty();
}

void Groups::Leave(const Player& player, const std::string& group) {
  // A banned player can't shed his ban by leaving: his row stays.
  if (StateOf(player.id, group).value_or(Banned) == Banned) return;
  if (IsLastSuperadmin(player.id, group))
    throw Refusal(Refusal::Malformed, "Cannot leave group when you are the last superadmin.");
  Set(player.id, group, {});
  channels.Tell(group, Channels::LeftGroup, player);
  channels.Remove(player.id, group);
}

void Groups::Do(Act act, const std::string& id, const Json& ids, const std::optional<std::string>& by) {
  // The server acts with the rights of a superadmin.
  int byState = by ? StateOf(*by, id).value_or(Banned) : Superadmin;
  auto group = Find(id);
  if (group.is_null() || byState > Admin) throw Refusal(Refusal::NotFound, "Group not found or permission denied.");
  auto users = accounts.Users(ids);
  if (act == Act::Add) {
    if (users.size() < ids.size()) throw Refusal(Refusal::Malformed, "One or more users not found.");
    // Counts only those who would take a new place, by the same test as in DoTo: no row, or still
    // asking. Members and banned users are skipped there and need none.
    NeedPlace(group, std::size_t(std::ranges::count_if(
                         users, [&](const Json& user) { return StateOf(user["id"], id).value_or(Asking) == Asking; })));
  }
  for (auto& user : users)
    if (user["id"] != by.value_or("")) DoTo(act, group, {user["id"], user["username"]}, byState, by.value_or(""));
}

void Groups::DoTo(Act act, const Json& group, const Player& player, int byState, const std::string& by) {
  std::string id = group["id"];
  auto state = StateOf(player.id, id);
  // `state` is the one from before the change. Turning down or banning somebody who only asked
  // isn't told in the channel, for he was never in the group; adding him is.
  auto change = [&](std::optional<int> to, Channels::Code code) {
    Set(player.id, id, to);
    if (state != Asking || act == Act::Add) channels.Tell(id, code, player);
  };
  if (act == Act::Add) {
    if (state.value_or(Asking) != Asking) return;
    change(Member, Channels::AddedToGroup);
    channels.Notify(player.id, Channels::Accepted, "You've been added to group " + group["name"].get<std::string>(),
                    {{"group_id", id}, {"name", group["name"]}}, by);
    return;
  }
  // An admin is nothing to a superadmin, and only demotes other admins.
  bool isAbove = byState == Superadmin || state > Admin || (state == Admin && act == Act::Demote);
  // The last superadmin can't be demoted, kicked or banned, not even by the server, so the group
  // keeps one.
  if (!state || !isAbove || (act != Act::Promote && IsLastSuperadmin(player.id, id))) return;
  // One step at a time, and lower numbers rank higher: a member, 2, becomes admin, 1, and an admin
  // superadmin, 0. Somebody who asks or is banned isn't promoted.
  if (act == Act::Promote && (state == Admin || state == Member)) return change(*state - 1, Channels::Promoted);
  if (act == Act::Demote && *state < Member) return change(*state + 1, Channels::Demoted);
  // Kicking a banned user deletes his row without a message, which lifts the ban, so he can join
  // again. Otherwise a kick takes him out and is told.
  if (act == Act::Ban && *state != Banned) change(Banned, Channels::Banned);
  else if (act == Act::Kick && *state == Banned) Set(player.id, id, {});
  else if (act == Act::Kick) change({}, Channels::Kicked);
  else return;
  // Reached only after a ban or a kick; the other acts have returned.
  channels.Remove(player.id, id);
}

}  // namespace gameserver
