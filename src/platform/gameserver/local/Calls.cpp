/*
 * Turns one HTTP question into one answer. AnswerCall is the way in and makes an answer of a
 * Refusal or standard exception, too. AnswerOrRefuse splits the address and looks for a route,
 * first among those for signing in, which want the server's key, then among the others, which want
 * a player's token; modules judge some of these before they run. A Call carries what one question
 * brought, and its methods check values as the routes ask for them. Calls to a module's own
 * function go past the tables, through CallModule.
 */
#include "platform/gameserver/local/Calls.h"

#include <charconv>

#include "engine/Base64.h"
#include "platform/gameserver/local/Address.h"

namespace gameserver {

// Holds references to the question's parts, so it must not outlive AnswerOrRefuse. Matches fills
// `names`; `player` is set only after the token was found good, so a route that signs in sees an
// empty one.
struct Call {
  Parts& parts;
  Modules& modules;
  const Address& address;
  const std::string& body;
  Player player;                   // nobody while signing in
  std::vector<std::string> names;  // what stands for each * in the path

  Json Sent() const {
    if (body.empty()) return Json::object();
    return AsObject(body);
  }
  std::optional<std::int64_t> Number(const char* name) const {
    if (!address.values.contains(name)) return {};
    auto text = address.Value(name);
    std::int64_t number = 0;
    // The number has to reach the end of the text: "12a" stops at the a and is refused. An empty
    // text ends where it begins and would pass as 0, so it is asked for apart.
    if (std::from_chars(text.data(), text.data() + text.size(), number).ptr != text.data() + text.size() ||
        text.empty())
      throw Refusal(Refusal::Malformed, std::string("invalid number for ") + name);
    return number;
  }
  bool Switch(const char* name, bool otherwise) const {
    auto text = address.Value(name);
    // Value gives "" for a missing switch, so "sync=" counts as missing as well.
    if (text.empty()) return otherwise;
    if (text != "true" && text != "false") throw Refusal(Refusal::Malformed, std::string("invalid switch ") + name);
    return text == "true";
  }
  // Refuses a limit out of range instead of trimming it. The defaults differ by route: boards
  // begin with 1, and friends may be asked for by 1000.
  Page Part(int otherwise = 100, int most = 100) const {
    auto limit = Number("limit").value_or(otherwise);
    if (limit < 1 || limit > most) throw Refusal(Refusal::Malformed, "Invalid limit.");
    return {int(limit), address.Value("cursor")};
  }
  std::optional<int> State() const {
    auto state = Number("state");
    return state ? std::optional(int(*state)) : std::nullopt;
  }
  Json UserIds() const {  // a real server takes them from a form, too
    auto ids = address.All("user_ids");
    // With "?" before it the body is read as a query: "user_ids=U1&user_ids=U2" adds two after
    // those of the address.
    for (auto& id : Address("?" + body).All("user_ids")) ids.push_back(id);
    return ids;
  }
  std::string Id(std::size_t place) const {
    if (!IsId(names[place])) throw Refusal(Refusal::Malformed, "That must be a valid ID.");
    return names[place];
  }
  Accounts::Wish Wish() const { return {Switch("create", true), Switch("sync", true), address.Value("username")}; }
};

// `page` has to be a reference. Callers fill it in the same argument list that passes it here, and
// the cursor is read only in the body, when the rows are there; a copy could be made before that.
static Json PageOf(const char* name, Json rows, const Page& page, const char* cursor = "cursor") {
  return {{name, std::move(rows)}, {cursor, page.cursor}};
}

// Makes one function for each act, so that the table can hold plain pointers. The null it returns
// goes out as "{}".
template <Groups::Act act> static Json DoToUsers(Call& call) {
  call.parts.groups.Do(act, call.Id(0), call.UserIds(), call.player.id);
  return {};
}

static Json ListBoard(Call& call) {
  auto& boards = call.parts.boards;
  auto& board = call.names[0];
  auto owners = call.address.All("owner_ids");
  auto page = call.Part(1);
  // Owners without a limit get their own records alone. With a limit, or without owners, the
  // answer has the top and the owners' records side by side.
  bool isForOwners = !owners.empty() && !call.Number("limit");
  auto expiry = call.Number("expiry").value_or(0);
  for (auto& owner : owners)
    if (!IsId(owner.get<std::string>())) throw Refusal(Refusal::Malformed, "One or more owner IDs are invalid.");
  boards.Need(board);
  if (isForOwners) return {{"owner_records", boards.Of(owners, board, expiry)}};
  auto answer = PageOf("records", boards.Top(board, expiry, page), page, "next_cursor");
  answer["owner_records"] = boards.Of(owners, board, expiry);
  return answer;
}

static Json ListHistory(Call& call) {
  if (Channels::IsRoom(call.names[0])) return {};  // nothing is kept there
  auto group = Channels::GroupOf(call.names[0]);
  auto page = call.Part();
  // Who has no state in the group counts as banned. Any state above Member is refused, with the
  // words for a group that isn't there.
  if (call.parts.groups.StateOf(call.player.id, group).value_or(Groups::Banned) > Groups::Member)
    throw Refusal(Refusal::Malformed, "Group not found.");
  auto messages = call.parts.channels.History(group, call.Switch("forward", true), page);
  return PageOf("messages", std::move(messages), page, "next_cursor");
}

// `path` leaves out the "v2" in front, and a * stands for one place. `answer` is a plain function
// pointer, so the lambdas in the tables can't capture anything. Without `judged` a route runs
// without asking the modules.
struct Route {
  const char *method, *path;
  Json (*answer)(Call& call);
  const char* judged = nullptr;  // by this name modules judge it before
};
// With the server's key.
static const Route signingIn[] = {
    {"POST", "account/authenticate/device",
     [](Call& call) { return call.parts.accounts.SignInWithDevice(call.Sent(), call.Wish()); }},
    {"POST", "account/authenticate/facebook",
     [](Call& call) { return call.parts.accounts.SignInWithFacebook(call.Sent(), call.Wish()); }},
    {"POST", "account/authenticate/email",
     [](Call& call) { return call.parts.accounts.SignInWithEmail(call.Sent(), call.Wish()); }},
    {"POST", "account/session/refresh", [](Call& call) { return call.parts.accounts.Refresh(call.Sent()); }},
};
// With a player's token.
static const Route routes[] = {
    {"GET", "account", [](Call& call) { return call.parts.accounts.Account(call.player); }},
    {"PUT", "account",
     [](Call& call) {
       call.parts.accounts.Update(call.player, call.Sent());
       return Json();
     },
     "UpdateAccount"},
    {"DELETE", "account",
     [](Call& call) {
       call.parts.accounts.Delete(call.player);
       return Json();
     },
     "DeleteAccount"},
    {"POST", "account/link/facebook",
     [](Call& call) {
       call.parts.accounts.LinkFacebook(call.player, call.Sent(), call.Switch("sync", true));
       return Json();
     }},
    {"GET", "user",
     [](Call& call) {
       return Json{{"users", call.parts.accounts.Users(call.address.All("ids"))}};
     }},
    {"GET", "friend",
     [](Call& call) {
       auto page = call.Part(100, 1000);
       return PageOf("friends", call.parts.accounts.Friends(call.player, page), page);
     }},

    {"GET", "group",
     [](Call& call) {
       auto page = call.Part();
       return PageOf("groups", call.parts.groups.List(call.address.Value("name"), page), page);
     }},
    {"DELETE", "group/*",
     [](Call& call) {
       auto group = call.Id(0);
       // For a player without a state the empty optional is unequal to Superadmin, too, so he is
       // refused.
       if (call.parts.groups.StateOf(call.player.id, group) != Groups::Superadmin)
         throw Refusal(Refusal::Malformed, "Group not found or permission denied.");
       call.parts.groups.Delete(group);
       return Json();
     },
     "DeleteGroup"},
    {"GET", "user/*/group",
     [](Call& call) {
       auto page = call.Part();
       return PageOf("user_groups", call.parts.groups.GroupsOf(call.Id(0), call.State(), page), page);
     }},
    {"GET", "group/*/user",
     [](Call& call) {
       auto page = call.Part();
       return PageOf("group_users", call.parts.groups.MembersOf(call.Id(0), call.State(), page), page);
     }},
    {"POST", "group/*/join",
     [](Call& call) {
       call.parts.groups.Join(call.player, call.Id(0));
       return Json();
     },
     "JoinGroup"},
    {"POST", "group/*/leave",
     [](Call& call) {
       call.parts.groups.Leave(call.player, call.Id(0));
       return Json();
     }},
    {"POST", "group/*/add", &DoToUsers<Groups::Act::Add>, "AddGroupUsers"},
    {"POST", "group/*/kick", &DoToUsers<Groups::Act::Kick>, "KickGroupUsers"},
    {"POST", "group/*/ban", &DoToUsers<Groups::Act::Ban>, "BanGroupUsers"},
    {"POST", "group/*/promote", &DoToUsers<Groups::Act::Promote>, "PromoteGroupUsers"},
    {"POST", "group/*/demote", &DoToUsers<Groups::Act::Demote>},

    {"POST", "storage",
     [](Call& call) {
       return Json{{"objects", call.parts.objects.Read(call.Sent()["object_ids"], call.player)}};
     },
     "ReadStorageObjects"},
    {"PUT", "storage",
     [](Call& call) {
       return Json{{"acks", call.parts.objects.Write(call.Sent()["objects"], call.player)}};
     },
     "WriteStorageObjects"},
    {"PUT", "storage/delete",
     [](Call& call) {
       call.parts.objects.Delete(call.Sent()["object_ids"], call.player);
       return Json();
     }},

    {"GET", "leaderboard/*", &ListBoard},
    {"POST", "leaderboard/*",
     [](Call& call) -> Json {
       // Comes first, so that an unknown board is answered with NotFound and not with Forbidden.
       call.parts.boards.Need(call.names[0]);
       throw Refusal(Refusal::Forbidden, "Leaderboard only allows authoritative score submissions.");
     }},
    {"GET", "leaderboard/*/owner/*",
     [](Call& call) {
       auto owner = call.Id(1);
       auto page = call.Part(1);
       call.parts.boards.Need(call.names[0]);
       auto expiry = call.Number("expiry").value_or(0);
       return Json{{"records", call.parts.boards.Around(owner, call.names[0], expiry, page.limit)}};
     }},

    {"GET", "notification",
     [](Call& call) {
       auto page = call.Part();
       return PageOf("notifications", call.parts.channels.Notifications(call.player.id, page), page, "next_cursor");
     }},
    {"GET", "channel/*", &ListHistory},
};

static bool Matches(const Route& route, const Question& question, const Address& address,
                    std::vector<std::string>& names) {
  if (question.method != route.method) return false;
  std::string_view rest = route.path;
  names.clear();
  for (std::size_t i = 1; i < address.path.size(); ++i) {
    if (rest.empty()) return false;
    auto part = Cut(rest, '/');
    if (part == "*") names.push_back(address.path[i]);
    else if (part != address.path[i]) return false;
  }
  return rest.empty() && address.path.size() > 1;
}

// A payload is one JSON text in a JSON text, or bare with ?unwrap.
static std::string CallModule(Call& call, const std::string& method) {
  bool isBare = call.address.values.contains("unwrap");
  std::string payload;
  if (method == "POST" && isBare) payload = call.body;
  else if (method == "POST") {
    // Asks accept first, so that a body that isn't JSON is refused as malformed, like JSON that is
    // no string. A GET keeps the empty payload.
    auto sent = Json::accept(call.body) ? Parse(call.body) : Json();
    if (!sent.is_string()) throw Refusal(Refusal::Malformed, "the payload must be a JSON text");
    payload = sent;
  }
  auto answer = call.modules.Call(call.address.path[2], call.player, payload);
  return isBare ? answer : Json{{"payload", answer}}.dump(-1, ' ', false, Json::error_handler_t::replace);
}

// Only the route's own work and ForPlayers run inside parts.Do; Judge and CallModule are called
// outside it.
static Json Run(Parts& parts, const Route& route, Call& call) {
  return parts.Do([&] { return ForPlayers(route.answer(call)); });
}

static Answer AnswerOrRefuse(Parts& parts, Modules& modules, const std::string& key, const Question& question) {
  Address address(question.address);
  if (address.path == std::vector<std::string>{"healthcheck"}) return {200, "{}"};
  Call call{parts, modules, address, question.body, {}, {}};
  auto text = [](const Json& answer) { return answer.is_null() ? "{}" : answer.dump(); };
  bool isOurs = !address.path.empty() && address.path[0] == "v2";
  auto find = [&](auto& all) {
    auto found = std::ranges::find_if(all, [&](auto& one) { return Matches(one, question, address, call.names); });
    return isOurs && found != std::end(all) ? &*found : nullptr;
  };
  if (auto* route = find(signingIn)) {
    // This is HTTP's Basic scheme with the key as the user and an empty password, hence the colon.
    if (question.authorization != "Basic " + ToBase64(key + ":"))
      throw Refusal(Refusal::Unauthenticated, "Server key invalid");
    return {200, text(Run(parts, *route, call))};
  }
  auto* route = find(routes);
  bool isForModule = isOurs && address.path.size() == 3 && address.path[1] == "rpc" &&
                     (question.method == "GET" || question.method == "POST");
  // Stands before the check of the token, so an unknown address is NotFound with or without one.
  if (!route && !isForModule) throw Refusal(Refusal::NotFound, "Not Found");
  static constexpr std::string_view bearer = "Bearer ";
  auto player = question.authorization.starts_with(bearer)
                    ? parts.accounts.Find(std::string_view(question.authorization).substr(bearer.size()))
                    : std::nullopt;
  if (!player) throw Refusal(Refusal::Unauthenticated, "Auth token invalid");
  call.player = *player;
  if (isForModule) return {200, CallModule(call, question.method)};
  if (route->judged) {
    // Modules judge the body or, for a path with a star, the group's id, so a judged route must
    // have the group as its first star. Ids of users are added to either. If Judge throws, the
    // route doesn't run. The route reads the call anew, so changes to `sent` wouldn't reach it.
    auto sent = call.names.empty() ? call.Sent() : Json{{"group_id", call.names[0]}};
    if (auto ids = call.UserIds(); !ids.empty()) sent["user_ids"] = ids;
    modules.Judge(route->judged, call.player, sent);
  }
  return {200, text(Run(parts, *route, call))};
}

static int StatusOf(int code) {
  switch (code) {
    case 3:
    case 9:
    case 11:
      return 400;
    case 5:
      return 404;
    case 6:
    case 10:
      return 409;
    case 7:
      return 403;
    case 8:
      return 429;
    case 12:
      return 501;
    case 14:
      return 503;
    case 16:
      return 401;
    default:
      return 500;
  }
}
// A code that StatusOf doesn't list becomes 500 and Failed, so that body and status agree: 5 stays
// 5 with 404, while 42 turns into Failed with 500.
static Answer AsAnswer(const Refusal& refusal) {
  int status = StatusOf(refusal.code);
  int code = status == 500 ? int(Refusal::Failed) : refusal.code;
  return {status,
          Json{{"code", code}, {"message", refusal.what()}}.dump(-1, ' ', false, Json::error_handler_t::replace)};
}

Answer AnswerCall(Parts& parts, Modules& modules, const std::string& key, const Question& question) {
  try {
    return AnswerOrRefuse(parts, modules, key, question);
  } catch (const Refusal& refusal) {
    return AsAnswer(refusal);
  } catch (const std::exception& e) {
    // Refusals are ordinary answers and aren't logged; this is, with the address up to its query.
    // Without a '?' find gives npos, and substr takes the whole address.
    parts.log('E', question.method + " " + question.address.substr(0, question.address.find('?')) + ": " + e.what());
    return AsAnswer({Refusal::Failed, e.what()});
  }
}

}  // namespace gameserver
