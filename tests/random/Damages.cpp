/*
 * Feeds the game damaged files and answers and checks that it still starts, plays and keeps the
 * player's goods. The constructor listens to the answers and collects their kinds; while
 * `damagedKind` names one, answers of that kind are altered on their way. Play must prepare a
 * player and a whole copy of his files first, as both rounds of damage start from that copy, and
 * the second uses the kinds heard until then. Try counts a failure and lets the rest go on.
 */
#include "random/Damages.h"

#include <nlohmann/json.hpp>
#include <regex>

#include "engine/Content.h"
#include "engine/Given.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/data/Folders.h"
#include "foundation/prefs/EncryptionTool.h"

namespace fs = std::filesystem;
using Json = nlohmann::json;

static std::string ReadAll(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// --- kinds of answers: "remote dailyEventData", "/v2/rpc/teams_search", "socket channel"
static std::string KindOf(const std::string& from, const std::string& text) {
  if (from == "socket") {
    // A message is told by its field names, without the values: one with cid and channel becomes
    // "socket channel".
    std::string kind = from;
    auto json = Json::parse(text, nullptr, false);
    for (auto& [name, value] : json.items())
      if (name != "cid") kind += " " + name;
    return kind;
  }
  if (from == "127.0.0.1") return "time";
  // Stand-ins have a word of this run before the path, then their status and delay.
  static const std::regex around("^https?://[^/]*(/[A-Za-z0-9_-]{22}(?=/))?(/[0-9]+/[0-9.]+(?=/))?|\\?.*"),
      ids("[0-9A-Fa-f-]{16,}");
  // Of a host followed by /200/0.05/v2/rpc/teams_search?x=1 there remains /v2/rpc/teams_search.
  // Long ids become a star, so calls that differ only in an id are one kind.
  return std::regex_replace(std::regex_replace(from, around, ""), ids, "*");
}

Damages::Damages(RandomPlayer& player) : player(player) {
  hearing = Given::Answer.Always([this](const std::string& from, std::string& text) {
    auto kind = KindOf(from, text);
    kinds.insert(kind);
    if (kind != damagedKind) return;
    bool isFile = from.starts_with("remote") && text.ends_with(".json");  // of content/, in place of what is in it
    text = Damaged(isFile ? ReadContent(text) : text);
  });
}

Damages::~Damages() { Given::Answer.Remove(hearing); }

// --- how
std::string Damages::Damaged(const std::string& text) {
  // There is no byte to cut at or change, so something is put where nothing was.
  if (text.empty()) return "?";
  auto at = std::size_t(player.dice.Range(0, int(text.size())));
  // Of six draws one empties the text, one cuts it off, one changes a byte, and three go for its
  // JSON. The xor is never zero, so the byte does change: 'a' becomes 't'.
  switch (player.dice.Range(0, 6)) {
    case 0:
      return "";
    case 1:
      return text.substr(0, at);
    case 2:
      return std::string(text).replace(at, 1, 1, char(text[at] ^ 0x15));
    default:
      return DamagedJson(text);
  }
}

std::string Damages::DamagedJson(const std::string& text) {  // well-formed, but not what is expected
  auto json = Json::parse(text, nullptr, false, true);
  static const Json others[] = {nullptr, -1, 1e30, "?", "", true, Json::array(), Json::object(), {nullptr, 7}};
  const auto& other = others[player.dice.Range(0, int(std::size(others)))];
  // What isn't JSON is replaced as a whole.
  if (json.is_discarded()) return other.dump();
  // Flattening names each leaf by its path: {"a":{"b":[1,2]}} has /a/b/0 and /a/b/1. One of them
  // is drawn.
  auto leaves = json.flatten();
  if (leaves.empty()) return other.dump();
  auto place = Json::json_pointer(std::next(leaves.begin(), player.dice.Range(0, int(leaves.size()))).key());
  auto& leaf = json[place];
  // A string may hold JSON of its own. Two times in three it is damaged inside and stays a string
  // that can be parsed, so the damage gets past the outer reader.
  bool holdsMore = leaf.is_string() && Json::accept(leaf.get<std::string>()) && player.dice.Range(0, 3) > 0;
  if (holdsMore) leaf = DamagedJson(leaf.get<std::string>());
  else {
    while (!place.empty() && player.dice.Range(0, 3) == 0) place = place.parent_pointer();
    // The climb above goes on with one chance in three each time, so instead of /a/b/0 it may be
    // /a/b, /a or the whole document that is replaced.
    json[place] = other;
  }
  return json.dump();
}

// --- what must be there
Damages::Goods Damages::GoodsNow() {
  Goods goods;
  for (auto& key : Storage::Keys())
    if (key.starts_with("levelStar_")) goods[key] = Storage::Get(key, 0);
  for (auto* key : {"coinTotal", "lastOpenedLevel", "pickaxeAmount", "paintBucketAmount", "rakeAmount", "rocketAmount",
                    "bombAmount", "discoAmount"})
    goods[key] = Storage::Get(key, 0);
  return goods;
}
void Damages::ExpectAll(const Goods& wanted) const {
  // Only a shortfall counts, as play may add goods. A key that has gone reads as 0.
  auto there = GoodsNow();
  std::string lost;
  for (auto& [key, amount] : wanted)
    if (there[key] < amount) lost += Format(" {0}: {1} of {2}", key, there[key], amount);
  if (!lost.empty()) throw std::runtime_error("lost:" + lost);
}

void Damages::Try(const std::string& what, Function<void()> steps) {
  player.Do("# " + what);
  try {
    steps();
  } catch (const std::exception& problem) {
    std::printf("%s: %s\n", what.c_str(), problem.what());
    player.TakePicture(Format("damage-{0}.png", ++problems));
  }
  std::fflush(stdout);
}

// --- days
void Damages::StartFrom(const fs::path& folder) {
  player.Do(Format("given folder \"{0}\"", folder.string()));
  player.Do("start");
}

void Damages::SpendDay() {
  player.ComeToRest();
  for (int page : {1, 4, 3, 2}) {
    player.Do(Format("call ScrollMenu.LerpToPage {0}", page));
    player.Do("wait 2");
  }
  player.WinLevel();
  player.ComeToRest();
}

void Damages::Prepare() {
  player.Do("given level 60");
  for (auto* file : {"gameEconomyFile", "championsLeagueConfigFile", "LifeShop"})
    player.Do(Format(R"(given call LocalRemoteConfig.Change {0} '{"url": "/{0}.json", "version": 9}')", file));
  player.Do("given LocalFacebookLogin.User \"ann+bob+eve\"");
  player.Do("given LocalFacebookLogin.HasLoggedIn true");
  auto journeys = BuiltFolder() / "../../tests/scenarios", served = fs::path(damaged.path) / "files/stand-ins/files";
  fs::copy(journeys / "older-player", damaged.path, fs::copy_options::recursive);
  fs::create_directories(served);
  // The names under which the files are put here match the urls given above.
  fs::copy(ContentFolder() / "platform/files/economy_v3.json", served / "gameEconomyFile.json");
  fs::copy(journeys / "steps/league-levels/files/stand-ins/files/league_25.json",
           served / "championsLeagueConfigFile.json");
  std::ofstream(served / "LifeShop.json") << R"({"price": 45})";
  StartFrom(damaged.path);
  player.ComeToRest();
  player.Do("call ScrollMenu.LerpToPage 3");
  player.Do("until text \"JOIN\" within 10");
  player.Do("tap \"JOIN\"");
  player.Do("until object \"Inside/Chat\" active within 10");
  SpendDay();
  auto folder = fs::path(Files::Folder()).parent_path();
  player.Do("kill");
  // Copied after the kill, so that the copy is of a game that has ended. Both rounds start from it
  // and it must stay whole.
  fs::copy(folder, stored.path, fs::copy_options::recursive);
}

void Damages::DamageFiles() {
  player.ComeToRest();
  auto goods = GoodsNow();
  std::set<fs::path> files;  // a folder has them in an order of its own
  for (auto& entry : fs::recursive_directory_iterator(stored.path))
    if (entry.is_regular_file()) files.insert(entry.path());
  for (auto& file : files) {
    auto name = fs::relative(file, stored.path);
    Try(name, [&] {
      // Each try begins with a fresh copy, so just one file is damaged at a time and nothing is
      // left of the try before.
      fs::remove_all(damaged.path);
      fs::copy(stored.path, damaged.path, fs::copy_options::recursive);
      auto bytes = ReadAll(file);
      try {
        // Damage to the encrypted bytes would mostly end at the decryption. Damaging the plain
        // text and encrypting it again brings it to the code that reads the values. A file that
        // can't be decrypted is damaged as it is.
        bytes = EncryptionTool::EncryptString(Damaged(EncryptionTool::DecryptString(bytes)));
      } catch (const std::exception&) {
        bytes = Damaged(bytes);
      }
      std::ofstream(damaged.path / name, std::ios::binary) << bytes;
      StartFrom(damaged.path);
      player.ComeToRest();
      ExpectAll(goods);
    });
  }
}

void Damages::DamageAnswers() {
  // Goes over a copy, because the listener may add kinds during the loop.
  for (auto& kind : std::set(kinds)) {
    Try(kind, [&] {
      StartFrom(stored.path);
      // Noted before the damage begins; the second start below, with whole answers, must show at
      // least as much.
      auto goods = GoodsNow();
      damagedKind = kind;
      SpendDay();
      damagedKind = "";
      player.Do("kill");
      player.Do("start");
      player.ComeToRest();
      ExpectAll(goods);
    });
    // Steps that throw don't reach their own reset, and the next try would then start with this
    // kind still damaged.
    damagedKind = "";
  }
}

void Damages::Play() {
  Prepare();
  StartFrom(stored.path);
  player.MayLog("Failed to parse timestamp");  // of a team mate's request
  DamageFiles();
  DamageAnswers();
  if (problems) throw std::runtime_error(Format("{0} of these", problems));
}
