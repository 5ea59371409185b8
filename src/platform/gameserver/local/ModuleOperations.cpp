/*
 * Lists the operations that modules can call, each a name with a function. The function reads its
 * arguments from Given by their place, counted from 1, lets the server's parts do the work and
 * returns any number of answers. Bad arguments are thrown as runtime_error. In the group
 * operations the acting user is an argument that may be left out, and then the server itself acts.
 */
#include "platform/gameserver/local/ModuleOperations.h"

#include "engine/Log.h"

namespace gameserver {

void Given::Need(std::size_t place, bool isSound, const char* wanted) {
  if (!isSound) throw std::runtime_error(Format("bad argument #{0} (expects {1})", place, wanted));
}

using Answers = std::vector<Json>;

// Modules know a user by `user_id` and get his metadata as a table, not as text.
static Json AsModuleUser(Json user) {
  user["user_id"] = user["id"];
  user.erase("id");
  user["metadata"] = Parse(user["metadata"].get<std::string>());
  return user;
}
// Two answers: the rows and the cursor of the next page, which is null if there is none.
static Answers PageOf(Json rows, const Page& page) {
  return {std::move(rows), page.cursor.empty() ? Json() : Json(page.cursor)};
}

// From a place on: name, creator, lang, description, avatar, open, metadata, max.
static Json GroupValues(const Given& given, std::size_t from) {
  Json values;
  // With `from` at 2 these take places 2 to 6. After the loop `from` is 7, so open is at 7,
  // metadata at 8 and the maximum at 9.
  for (auto* name : {"name", "creator_id", "lang_tag", "description", "avatar_url"}) values[name] = given.At(from++);
  // Left out if not given, so that an update keeps the state and a new group stays closed, as the
  // table has it by default.
  if (given.Has(from)) values["state"] = given.At(from) == true ? 0 : 1;
  values["metadata"] = given.At(from + 1);
  // 0 counts as not given and leaves the maximum alone.
  if (int count = int(given.Count(from + 2))) values["max_count"] = count;
  return values;
}

// A function for each act, since the table below holds one function per name. Place 3 is whoever
// does it.
template <Groups::Act act> static Answers DoToUsers(Parts& parts, const Given& given) {
  parts.groups.Do(act, given.Id(1), given.Ids(2), given.IdIfAny(3));
  return {};
}

static const ModuleOperation operations[] = {
    {"group_create",
     [](Parts& parts, const Given& given) -> Answers {
       // Change would skip an empty name and leave a group without any, so it is refused before
       // anything is stored.
       if (given.Text(2).empty()) throw std::runtime_error("a group needs a name");
       return {parts.groups.Create(given.Id(1), GroupValues(given, 2))};
     }},
    {"group_update",
     [](Parts& parts, const Given& given) -> Answers {
       parts.groups.Change(given.Id(1), given.IdIfAny(2), GroupValues(given, 3));
       return {};
     }},
    {"group_delete",
     [](Parts& parts, const Given& given) -> Answers {
       parts.groups.Delete(given.Id(1));
       return {};
     }},
    {"groups_get_id", [](Parts& parts, const Given& given) -> Answers { return {parts.groups.Get(given.Ids(1))}; }},
    {"group_users_list",
     [](Parts& parts, const Given& given) -> Answers {
       // The page is described at places 2 and 4, around the state at 3. MembersOf updates it, so
       // PageOf must come afterwards.
       auto page = given.Part(2, 4);
       auto members = parts.groups.MembersOf(given.Id(1), given.State(3), page);
       for (auto& member : members) member["user"] = AsModuleUser(member["user"]);
       return PageOf(members, page);
     }},
    {"user_groups_list",
     [](Parts& parts, const Given& given) -> Answers {
       auto page = given.Part(2, 4);
       return PageOf(parts.groups.GroupsOf(given.Id(1), given.State(3), page), page);
     }},
    {"group_user_leave",
     [](Parts& parts, const Given& given) -> Answers {
       parts.groups.Leave({given.Id(2), given.Text(3)}, given.Id(1));
       return {};
     }},
    {"group_users_add", &DoToUsers<Groups::Act::Add>},
    {"group_users_kick", &DoToUsers<Groups::Act::Kick>},
    {"group_users_ban", &DoToUsers<Groups::Act::Ban>},
    {"group_users_promote", &DoToUsers<Groups::Act::Promote>},
    {"group_users_demote", &DoToUsers<Groups::Act::Demote>},

    {"storage_read",
     [](Parts& parts, const Given& given) -> Answers { return {parts.objects.Read(given.List(1), {})}; }},
    {"storage_write",
     [](Parts& parts, const Given& given) -> Answers {
       auto objects = given.List(1);
       for (auto& object : objects) {
         // A Lua list arrives as an array and is refused, while an empty table arrives as {} and
         // passes.
         if (!object["value"].is_object()) throw std::runtime_error("a value must be a table");
         // Stored as text, so it is written out here.
         object["value"] = object["value"].dump();
       }
       return {parts.objects.Write(objects, {})};
     }},
    {"storage_delete",
     [](Parts& parts, const Given& given) -> Answers {
       parts.objects.Delete(given.List(1), {});
       return {};
     }},

    {"leaderboard_create",
     [](Parts& parts, const Given& given) -> Answers {
       // Only boards with true at place 2, "desc" and "set" and nothing at place 6 are supported.
       // Others are refused at once, rather than created with a different behaviour.
       if (given.At(2) != true || given.At(3) != "desc" || given.At(4) != "set" || given.Has(6))
         throw std::runtime_error("this server has no such boards");
       parts.boards.Create(given.Text(1), given.Has(5) ? given.Text(5) : "");
       return {};
     }},
    {"leaderboards_get_id",
     [](Parts& parts, const Given& given) -> Answers { return {parts.boards.Get(given.List(1))}; }},
    {"leaderboard_record_write",
     [](Parts& parts, const Given& given) -> Answers {
       return {
           parts.boards.Write(given.Text(1), given.Id(2), given.At(3), given.Count(4), given.Count(5), given.At(6))};
     }},
    {"leaderboard_records_list",
     [](Parts& parts, const Given& given) -> Answers {
       Page page{int(given.Count(3)), given.Has(4) ? given.Text(4) : ""};
       auto board = given.Text(1);
       // Asked for here because with a limit of 0 Top isn't called, and an unknown board should
       // still be noticed.
       parts.boards.Need(board);
       auto top = page.limit ? parts.boards.Top(board, given.Count(5), page) : Json::array();
       // Three answers: the top records, those of the given users, and the cursor. With a limit of
       // 0 the first is an empty list and only the users' own records matter.
       return {top, parts.boards.Of(given.Ids(2), board, given.Count(5)), PageOf({}, page)[1]};
     }},
    {"leaderboard_record_delete",
     [](Parts& parts, const Given& given) -> Answers {
       parts.boards.Delete(given.Text(1), given.Id(2));
       return {};
     }},

    {"users_get_id",
     [](Parts& parts, const Given& given) -> Answers {
       auto users = parts.accounts.Users(given.Ids(1));
       for (auto& user : users) user = AsModuleUser(user);
       return {users};
     }},
    {"sql_query",
     [](Parts& parts, const Given& given) -> Answers {
       // Place 2 is a list with the values for $1, $2 and so on.
       return {parts.database.Ask(given.Text(1), given.List(2).get<Answers>())};
     }},
    {"sql_exec",
     [](Parts& parts, const Given& given) -> Answers {
       return {parts.database.Do(given.Text(1), given.List(2).get<Answers>())};
     }},
    {"time", [](Parts& parts, const Given&) -> Answers { return {parts.now() * 1000}; }},
    {"json_encode",
     [](Parts&, const Given& given) -> Answers {
       // Lua strings may hold any bytes. What isn't valid UTF-8 is replaced, where dump would
       // otherwise throw.
       return {given.At(1).dump(-1, ' ', false, Json::error_handler_t::replace)};
     }},
    {"json_decode", [](Parts&, const Given& given) -> Answers { return {Parse(given.Text(1))}; }},
    {"localcache_get", [](Parts& parts, const Given& given) -> Answers { return {parts.noted[given.Text(1)]}; }},
    {"localcache_put",
     [](Parts& parts, const Given& given) -> Answers {
       parts.noted[given.Text(1)] = given.At(2);
       return {};
     }},
    {"logger_info",
     [](Parts& parts, const Given& given) -> Answers {
       parts.log('I', given.Text(1));
       return {given.Text(1)};
     }},
};

// The span points into the static table, so it stays valid as long as the program runs.
std::span<const ModuleOperation> ModuleOperations() { return operations; }

}  // namespace gameserver
