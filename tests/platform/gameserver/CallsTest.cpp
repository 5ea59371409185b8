// The same calls, right and wrong ones, to the game server on this machine and to a real one. The files in calls/ have
// them, each with the answer of a real one:
//
//   reds = ann rpc GroupCreationWithValues {"name":"Reds<run>"}   names the first new id in the answer
//     200 {"payload*":{"id":"<reds>"}}                            * marks JSON that is a text within JSON
//   bob POST /v2/group/<reds>/join                                whoever is named has an account
//   key POST /v2/account/authenticate/device {"id":"short"}       with the server's key; "nobody" has no authorization
//   ann lua return nk.time()                                      in a module
//   ann opens                                                     a socket; then "sends" and "hears"
//
// With TUMBIX_GAME_SERVER=http://127.0.0.1:7350 that server is asked. It must run server/modules/ and modules/ of this
// folder. With TUMBIX_RECORD=1 its answers are written into the files, and git shows what is new.
#include <filesystem>
#include <fstream>
#include <future>
#include <nlohmann/json.hpp>
#include <random>

#include "Visitor.h"
#include "engine/Base64.h"
#include "engine/Test.h"
#include "engine/data/Folders.h"
#include "platform/gameserver/local/LocalGameServer.h"

using Json = nlohmann::json;
namespace fs = std::filesystem;

// The path is resolved first, so where the built folder has a symbolic link named server, the
// parent is that of the link's target in the source tree. If nothing is there, canonical throws.
static fs::path Sources() { return fs::canonical(BuiltFolder() / "server").parent_path(); }
static fs::path CallsFolder() { return Sources() / "tests/platform/gameserver"; }

// --- answers that can be compared

class Names {  // of what is different each time
 public:
  // The run number has nine digits, from 100000000 to 999999999. Accounts and teams carry it in
  // their names, so that a server which keeps its data does not mix this run with an earlier one.
  Names() { Add(std::to_string(std::random_device()() % 900'000'000 + 100'000'000), "run"); }
  void Add(std::string value, const std::string& name) { values.emplace_back(std::move(value), "<" + name + ">"); }

  // If a name was added twice, the value added first is put in, because after that no placeholder
  // is left for the second.
  std::string PutIn(std::string text) const {
    for (auto& [value, name] : values) text = Replace(std::move(text), name, value);
    return text;
  }
  // Known values go first: an id that belongs to ann must become <ann> before the general form
  // turns whatever ids are left into <id>. Both loops end because the text put in does not fit the
  // form again.
  std::string TakeOut(std::string text) const {
    for (auto& [value, name] : values) text = Replace(std::move(text), value, name);
    for (std::size_t at; (at = Find(text, id)) != text.npos;) text.replace(at, id.size(), "<id>");
    for (std::size_t at; (at = Find(text, time)) != text.npos;) text.replace(at, time.size(), "<time>");
    return text;
  }
  // Gives the first id in the text that has no name yet. In the answer to a team's founding, the
  // founder's id is passed over because it is known, and the team's own is found. Without a new id
  // the result is "none".
  std::string NewId(const std::string& text) const {
    for (std::size_t at = 0; (at = Find(text, id, at)) != text.npos; ++at) {
      auto found = text.substr(at, id.size());
      if (std::ranges::none_of(values, [&](auto& known) { return known.first == found; })) return found;
    }
    return "none";
  }

 private:
  static constexpr std::string_view id = "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx", time = "xxxx-xx-xxTxx:xx:xxZ";
  // Compares a window of the form's length at each place. The sum in the condition, instead of a
  // difference of sizes, keeps a text shorter than the form from wrapping around below zero; it
  // just gives npos.
  static std::size_t Find(std::string_view text, std::string_view form, std::size_t from = 0) {  // x is a hex digit
    auto fits = [](char c, char f) { return f == 'x' ? std::isxdigit(static_cast<unsigned char>(c)) != 0 : c == f; };
    for (auto at = from; at + form.size() <= text.size(); ++at)
      if (std::ranges::equal(text.substr(at, form.size()), form, fits)) return at;
    return text.npos;
  }
  static std::string Replace(std::string text, const std::string& from, const std::string& to) {
    // The search goes on behind what was put in, so a replacement that contains the searched text
    // is not replaced again. The searched text must not be empty, as that is found everywhere.
    for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
      text.replace(at, from.size(), to);
    return text;
  }
  // Pairs of the server's value and its placeholder in brackets, in the order they were added;
  // both directions of replacing go through them in this order.
  std::vector<std::pair<std::string, std::string>> values;
};

static bool IsOneOf(std::string_view name, std::initializer_list<std::string_view> names) {
  return std::ranges::find(names, name) != names.end();
}

// Ids, times, texts for people and the order of most lists may differ between servers.
static Json Comparable(const Json& value, const Names& names) {
  // A list is not sorted here but by the object that holds it. So a list that is the whole answer,
  // or lies directly in another list, is compared in the order the server gave.
  if (value.is_string()) return names.TakeOut(value);
  if (value.is_array()) {
    auto list = Json::array();
    for (auto& item : value) list.push_back(Comparable(item, names));
    return list;
  }
  if (!value.is_object()) return value;
  auto shown = Json::object();
  for (auto& [name, item] : value.items()) {
    // Only an error has a code beside its text. {"code":3,"message":"too many"} becomes
    // {"code":3}, while a message field elsewhere is still compared.
    if (IsOneOf(name, {"message", "error"}) && value.contains("code")) continue;
    if (name == "cacheable_cursor") continue;
    if (item.is_string() && IsOneOf(name, {"token", "refresh_token", "cursor", "next_cursor"}) && item != "") {
      // An empty token or cursor does not get here and is shown as it is, so the files still tell
      // whether there is a next page.
      shown[name] = "<" + name + ">";
    } else if (IsOneOf(name, {"Expiry", "BucketIds"}) && !item.empty()) {
      // Null and empty lists do not come here, so a round that is missing still differs from one
      // that runs.
      shown[name] = "<of this round>";
    } else if (item.is_number() && name.ends_with("_time") && item != 0) {
      // A time of 0 stays 0, since it is the same on each server.
      shown[name] = "<seconds>";
    } else if (item.is_string() && Json::accept(item.get<std::string>()) &&
               IsOneOf(name, {"payload", "metadata", "value", "content"})) {
      // The text is parsed and compared by content, so spaces and the order of fields within it do
      // not matter: "payload":"[3,1]" becomes "payload*":[1,3]. The list has to be sorted here
      // because Comparable leaves the outermost one alone.
      auto& data = shown[name + "*"] = Comparable(Json::parse(item.get<std::string>()), names);
      if (data.is_array()) std::sort(data.begin(), data.end());
    } else {
      shown[name] = Comparable(item, names);
      // In these lists the order is part of the answer, so a wrong ranking shows up as a
      // difference.
      bool hasOrder = IsOneOf(name, {"records", "group_users", "user_groups"});
      if (item.is_array() && !hasOrder) std::sort(shown[name].begin(), shown[name].end());
    }
  }
  return shown;
}

// --- a file of calls

class Calls {
 public:
  Calls(std::string server, bool isRecording) : server(std::move(server)), isRecording(isRecording) {}

  // Lines that begin with two spaces are the answers to the call above them. A call is therefore
  // made only when the next other line, or the end of the file, shows that its answers are
  // complete; their number tells a socket how many messages to wait for.
  void Play(const fs::path& file) {
    std::ifstream in(file);
    std::string recorded, line;
    std::vector<std::string> expected;
    std::string call;
    int number = 0, callNumber = 0;
    // Does nothing before the first call and after blank lines or remarks, where no call is
    // pending.
    auto finish = [&] {
      if (call.empty()) return;
      auto heard = Do(call, expected.size());
      if (isRecording) {
        for (auto& answer : heard) recorded += "  " + answer + "\n";
      } else {
        EXPECT_EQ(heard, expected) << file.filename().string() << ":" << callNumber << ": " << call;
      }
      call.clear();
      expected.clear();
    };
    while (std::getline(in, line)) {
      ++number;
      if (line.starts_with("  ")) {
        // The old answers are not added to the recorded text, so a recording replaces them.
        expected.push_back(line.substr(2));
        continue;
      }
      // The pending call has to be finished before this line is recorded, or its answers would end
      // up below the wrong call.
      finish();
      recorded += line + "\n";
      if (line.empty() || line[0] == '#') continue;
      call = line;
      callNumber = number;
    }
    finish();
    // Messages beyond the expected ones do not fail the call that caused them if they come late;
    // here they do.
    for (auto& [who, socket] : sockets) EXPECT_EQ(socket->Hear(0.05), std::nullopt) << who << " hears more";
    // The file is overwritten as a whole, after its last line has been read and its last call
    // made.
    if (isRecording) std::ofstream(file) << recorded;
  }

  // What is heard then. Several threads may do so, with players and names that are known.
  std::vector<std::string> Do(std::string call, std::size_t expected = 1) {
    std::string name, who = TakeWord(call), verb = TakeWord(call);
    // In "reds = ann rpc X" the first two words are reds and =, so the player and the verb are the
    // next two, and reds will name the new id.
    if (verb == "=") {
      name = who;
      who = TakeWord(call);
      verb = TakeWord(call);
    }
    // Must come before the placeholders are filled: a player's first call signs them in and makes
    // their id known, so even that call may contain <ann>.
    auto authorization = AuthorizationOf(who);
    call = names.PutIn(call);
    std::vector<std::string> heard;
    if (IsOneOf(verb, {"opens", "sends", "hears"})) {
      heard = UseSocket(who, verb, call, expected, name);
    } else {
      // For rpc the next word is the function and the rest its argument; for lua the whole rest is
      // code for the function probe; otherwise the verb is the HTTP method and the next word the
      // path.
      std::string path, body = call;
      if (verb == "rpc") path = "/v2/rpc/" + TakeWord(body);
      else if (verb == "lua") path = "/v2/rpc/probe";
      else path = TakeWord(body);
      bool isModule = IsOneOf(verb, {"rpc", "lua"});
      // The functions take their argument as a JSON text, so {"score":1} is sent as
      // "{\"score\":1}".
      if (isModule) body = Json(body).dump();
      auto reply = Ask(server, isModule ? "POST" : verb, path, authorization, body);
      // The id gets its name before the answer is shown, so that this very answer already has
      // <reds> in it.
      if (!name.empty()) names.Add(names.NewId(reply.body), name);
      heard = {std::to_string(reply.status) + " " + Shown(reply.body)};
    }
    return heard;
  }

 private:
  // Cuts off the word and the space behind it. For the last word find gives npos, so the whole
  // text is taken and an empty one is left.
  static std::string TakeWord(std::string& text) {
    auto word = text.substr(0, text.find(' '));
    text.erase(0, word.size() + 1);
    return word;
  }

  std::string Shown(const std::string& text) const {
    return Json::accept(text) ? Comparable(Json::parse(text), names).dump() : names.TakeOut(text);
  }

  std::string AuthorizationOf(const std::string& who) {
    if (who == "nobody") return "";
    // The server's key is the user name of a basic authorization with an empty password, hence the
    // colon at the end.
    auto key = "Basic " + ToBase64("defaultkey:");
    if (who == "key") return key;
    // Signing in changes tokens and names without a lock. That is why each player needs a first
    // call before several threads use them.
    if (!tokens.contains(who)) {
      auto reply = Ask(server, "POST", names.PutIn("/v2/account/authenticate/device?username=" + who + "<run>"), key,
                       names.PutIn(R"({"id":"device-of-)" + who + R"(-<run>"})"));
      std::string token = Json::parse(reply.body)["token"];
      // A token has three parts with dots between them; the middle one is JSON in Base64 and holds
      // the player's id as uid. From "aa.bb.cc" this takes "bb".
      auto middle = token.substr(token.find('.') + 1);
      names.Add(Json::parse(FromBase64Url(middle.substr(0, middle.find('.'))))["uid"], who);
      tokens[who] = token;
    }
    return "Bearer " + tokens[who];
  }

  std::vector<std::string> UseSocket(const std::string& who, const std::string& verb, const std::string& text,
                                     std::size_t expected, const std::string& name) {
    // A player must open a socket before sending or hearing, as the entry made here is null until
    // then. Opening again replaces the earlier socket, whose leaving may then be reported to the
    // new one.
    auto& socket = sockets[who];
    if (verb == "opens") {
      // The port is what follows the last colon, so the server's address must end with it, without
      // a path or slash.
      int port = std::stoi(server.substr(server.rfind(':') + 1));
      socket = std::make_unique<VisitorSocket>(port, "/ws?lang=en&status=true&token=" + tokens[who]);
    }
    if (verb == "sends") socket->Send(text);
    std::vector<std::string> heard;
    // In a comparison it stops at the expected number and can afford a long wait for each message.
    // A recording does not know the number and listens until there is a pause.
    while (isRecording || heard.size() < expected) {
      auto next = socket->Hear(isRecording ? 0.4 : 5);
      if (!next) break;
      if (next->starts_with(R"({"status_presence_event":{"leaves")")) continue;  // of the socket before, maybe late
      if (!name.empty()) names.Add(names.NewId(*next), name);
      heard.push_back(Shown(*next));
      if (*next == "closed") {
        // This destroys the socket and the reference to it, so the loop must be left at once.
        sockets.erase(who);
        break;
      }
    }
    // Messages to one socket may come in varying order. They are sorted as shown texts, so the
    // file must list them sorted, too, as a recording does.
    std::ranges::sort(heard);
    return heard;
  }

  const std::string server;
  const bool isRecording;
  Names names;
  std::map<std::string, std::string> tokens;
  std::map<std::string, std::unique_ptr<VisitorSocket>> sockets;
};

static std::string Wish(const char* name) {
  auto* value = std::getenv(name);
  return value ? value : "";
}

struct GameServerCalls : testing::Test {
  // With an address given, no server is started and local stays null, which the tests below use to
  // choose their numbers. Both folders of modules are copied into one; a file name that is in both
  // would make the second copy throw.
  GameServerCalls() {
    if (!server.empty()) return;
    fs::copy(Sources() / "server/modules", modules.path);
    fs::copy(CallsFolder() / "modules", modules.path);
    // Port 0 leaves the choice of a free port to the system, so the address is known only after
    // the start.
    local =
        std::make_unique<LocalGameServer>(folder.path, "defaultkey", LocalGameServer::Clock::World, 0, modules.path);
    server = Format("http://127.0.0.1:{0}", local->Port());
  }
  // Members are destroyed from the last to the first: the server stops before its folders and the
  // world go away.
  TestWorld world;
  TemporaryFolder folder, modules;
  std::unique_ptr<LocalGameServer> local;
  std::string server = Wish("TUMBIX_GAME_SERVER");
};

TEST_F(GameServerCalls, AreAnsweredAlike) {
  for (auto& entry : fs::directory_iterator(CallsFolder() / "calls")) {
    // Each file gets a run number, players and sockets of its own, so the order in which the
    // folder lists the files does not matter.
    Calls calls(server, !Wish("TUMBIX_RECORD").empty());
    calls.Play(entry.path());
  }
}

// Only a real server answers several at the same moment, and not each time so that it matters.
static std::ptrdiff_t CountAtOnce(Calls& calls, const std::vector<std::string>& asked, const char* answer) {
  std::vector<std::future<std::vector<std::string>>> answers;
  // Each call has a thread of its own. The lambda refers to the text in the caller's list, which
  // lives until get has waited for every answer.
  for (auto& call : asked) answers.push_back(std::async(std::launch::async, [&] { return calls.Do(call); }));
  return std::ranges::count_if(answers, [&](auto& heard) { return heard.get()[0].starts_with(answer); });
}

TEST_F(GameServerCalls, LetInAsManyAsThereIsRoomFor) {
  Calls calls(server, false);
  std::vector<std::string> players;
  // Twelve players, a to l, have a first call here so that the threads later find them signed in.
  for (char name = 'a'; name < 'm'; ++name) {
    players.emplace_back(1, name);
    calls.Do(players.back() + " GET /v2/account");
  }
  for (int i = 0; i < (local ? 1 : 20); ++i) {
    auto team = Format("team{0}", i);
    calls.Do(team +
             R"( = leader lua return nk.group_create("<leader>", "<run>", "<leader>", "en", "", "", true, {}, 6))");
    std::vector<std::string> joins;
    for (auto& player : players) joins.push_back(player + " POST /v2/group/<" + team + ">/join");
    // The team has room for 6 and its leader takes one place, so 5 of the 12 get in, however their
    // requests overlap.
    EXPECT_EQ(CountAtOnce(calls, joins, "200"), 5);
    // The next round founds a team with the same name, so this one has to go first.
    calls.Do("leader lua nk.group_delete('<" + team + ">') return 1");
  }
}

TEST_F(GameServerCalls, LeaveOneTeamToWhoFoundsManyAtOnce) {
  Calls calls(server, false);
  calls.Do("ann GET /v2/account");
  std::vector<std::string> foundings;
  for (char name = 'a'; name <= 'z'; ++name)
    foundings.push_back(Format(
        R"(ann rpc GroupCreationWithValues {"metadata":{"min_level":0},"lang":"BASQUE","name":"<run>{0}"})", name));
  // How many foundings are answered with 200 is left open; the query below decides, which must
  // find a single team among the 26 names that begin with the run number.
  EXPECT_GT(CountAtOnce(calls, foundings, "200"), 0);
  EXPECT_EQ(calls.Do(R"(ann lua return #nk.sql_query("SELECT 1 FROM groups WHERE name LIKE $1", {"<run>%"}))")[0],
            R"(200 {"payload*":1})");
}

TEST_F(GameServerCalls, HaveAPlaceInTheLeagueForAllWhoComeAtOnce) {
  Calls calls(server, false);
  std::vector<std::string> wins;
  const int count = local ? 20 : 70;
  for (int i = 0; i < count; ++i) {
    calls.Do(Format("player{0} GET /v2/account", i));
    // The run number is the score, so all have the same one, and each of them must still get a
    // place.
    wins.push_back(Format(R"(player{0} rpc rpc_write_record_cl {"score":<run>})", i));
  }
  EXPECT_EQ(CountAtOnce(calls, wins, "200"), count);
}

TEST_F(GameServerCalls, AreKeptBusyByNobody) {
  Calls calls(server, false);
  calls.Do(R"(team = ann lua return nk.group_create("<ann>", "<run>", "<ann>", "en", "", "", true, {}, 6))");
  std::string crowd;
  // The same id 101 times: the length of the list alone has to bring the refusal.
  for (int i = 0; i < 101; ++i) crowd += "user_ids=<ann>&";
  for (auto* change : {"add", "kick", "ban", "promote"})
    EXPECT_EQ(calls.Do(Format("ann POST /v2/group/<team>/{0}?{1}", change, crowd))[0], R"(400 {"code":3})") << change;

  // Gives the number of calls before the first error, or 300 if none came. A result below 300 thus
  // proves a limit.
  auto countDone = [&](const char* call) {  // until one is refused
    int done = 0;
    while (done < 300 && calls.Do(call)[0].find("error") == std::string::npos) ++done;
    return done;
  };
  calls.Do("ann opens");
  // Two messages are awaited, so that neither is left to be taken for the answer to the first
  // thing said.
  calls.Do(R"(ann sends {"cid":"1","channel_join":{"target":"<team>","type":3}})", 2);
  int said = countDone(R"(ann sends {"cid":"2","channel_message_send":{"channel_id":"3.<team>..","content":"{}"}})");
  EXPECT_GT(said, 20);
  EXPECT_LT(said, 300);

  calls.Do("bob opens");
  auto* join = R"(bob sends {"cid":"2","channel_join":{"target":"Room<run>","type":1}})";
  calls.Do(join, 2);
  EXPECT_LT(countDone(join), 300);

  calls.Do("eve opens");
  // An error and the text "closed" both pass, as only a payload would show that the function had
  // run.
  auto answer = calls.Do(R"(eve sends {"cid":"1","rpc":{"id":"rpc_get_iteration_cl"}})")[0];  // or the line is closed
  EXPECT_EQ(answer.find("payload"), std::string::npos) << "modules answer where no proxy counts the calls: " << answer;
}
