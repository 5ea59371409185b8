#include "online/league/board/ChampionPrize.h"

#include <nlohmann/json.hpp>

#include "app/goods/Goods.h"
#include "app/scenes/SceneManagement.h"
#include "engine/DateTime.h"
#include "engine/ReadNumber.h"
#include "engine/Storage.h"
#include "engine/Time.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/backend/ServerValue.h"
#include "online/league/NakamaChampionsLeagueManager.h"
#include "online/save/AccountCopies.h"

using Json = nlohmann::json;
DESCRIBE(ChampionPrize)

struct PrizeClaim {
  PrizeClaim() {}
  std::string Mark;   // names this claim on the server
  std::string Prize;  // as the server had it
  GiftAmount Gift;
};
DESCRIBE(PrizeClaim, Mark, Prize, Gift)

// Each account has its own: another player's waits until he is back.
static std::string KeyFor(const std::string& player) { return "championPrizeClaim " + player; }
static bool IsUnsettled(const std::string& player) {  // and he plays: while he lends the phone, it waits
  return Storage::Exists(KeyFor(player)) && !AccountCopies::IsAnothersPlayer(player);
}
static void Store(const std::string& key, const PrizeClaim& claim) { Storage::Set(key, ToJson(claim)); }

// --- the prize on the server. Whose it is also stands in an object of its own, which stays when the prize has gone.
static constexpr const char* collection = "champions_league_rewards";

static GameServerClient& Server() { return *NakamaInitializer::Instance->Client; }
static Task<GameServerSession> Session() { return NakamaInitializer::Instance->SessionProvider->PrepareSessionAsync(); }

static std::int64_t RoundOf(const std::string& prize) { return Json::parse(prize).value("round", std::int64_t()); }
static std::string MarkOf(const ServerText& value) { return value ? Json::parse(*value).value("claim", "") : ""; }

// Another device is claiming it. One that hasn't come to an end within a day has lost it.
static bool IsTaken(const std::string& mark) {
  auto since = ReadNumber<std::int64_t>(std::string_view(mark).substr(0, mark.find('-')));
  return since && std::abs((DeviceClock::UtcNow() - DateTime::FromTicks(*since)).TotalDays()) < 1;
}
// If another device has claimed what the board shows, the next one isn't to be paid by that place.
static bool IsShown(const std::string& prize) {
  return NakamaInitializer::Instance->ChampionsLeagueManager->IsOfLastResult(prize);
}

static std::string Marked(const PrizeClaim& claim) {
  auto prize = Json::parse(claim.Prize);
  prize["claim"] = claim.Mark;
  return prize.dump();
}
static ApiStorageObject Owner(const PrizeClaim& claim) {
  ApiStorageObject owner;
  owner.Collection = collection;
  owner.Key = Format("claim {0}", RoundOf(claim.Prize));
  owner.Value = Json{{"claim", claim.Mark}}.dump();
  return owner;
}

// --- the claim
static constexpr std::string_view beginning = "ChampionPrize ";
bool ChampionPrize::IsFor(const std::string& what) { return what.starts_with(beginning); }

Task<std::string> ChampionPrize::Claim(GiftAmount gift) {
  auto session = co_await Session();
  auto key = KeyFor(session.UserId);
  if (!Storage::Exists(key)) {
    ServerValue reward(Server(), collection, "reward");
    auto prize = (co_await reward.Read(session)).Text;
    if (!prize || IsTaken(MarkOf(prize)) || !IsShown(*prize)) co_return "";
    PrizeClaim claim;
    claim.Mark = Format("{0}-{1}", DeviceClock::UtcNow().Ticks(), Random::Range(0, 1 << 30));
    claim.Prize = *prize;
    claim.Gift = gift;
    if (!Storage::Exists(key)) Store(key, claim);  // else another press was faster
  }
  try {
    co_return co_await Settle();
  } catch (const std::exception&) {
    GoOn();
    throw;
  }
}

Task<std::string> ChampionPrize::Settle() {
  if (!settling || settling->IsDone()) settling = SettleNow();
  auto mine = *settling;
  co_return co_await mine;
}
Task<std::string> ChampionPrize::SettleNow() {
  auto session = co_await Session();
  auto key = KeyFor(session.UserId);
  if (!IsUnsettled(session.UserId)) co_return "";
  auto claim = FromJson<PrizeClaim>(Storage::Get(key, ""));
  auto owner = Owner(claim);
  ServerValue prize(Server(), collection, "reward"), kept(Server(), collection, owner.Key);
  auto note = prize.Change(
      session, [claim](const ServerText& there) { return there == claim.Prize ? Marked(claim) : there; }, {owner});
  co_await note;
  auto removal = prize.Change(
      session, [claim](const ServerText& there) { return MarkOf(there) == claim.Mark ? ServerText() : there; });
  bool isOwn = co_await removal;  // earlier games have noted it on the prize only
  if (!isOwn) isOwn = MarkOf((co_await kept.Read(session)).Text) == claim.Mark;
  if (!IsUnsettled(session.UserId)) co_return "";  // he has lent it meanwhile
  Storage::Delete(key);
  if (!isOwn) co_return "";
  auto what = Format("{0}{1}", beginning, claim.Mark);
  Goods::Owe(what, {claim.Gift});
  co_return what;
}

// --- later
void ChampionPrize::GoOn() {
  if (!std::exchange(isGoingOn, true)) SettleSoon().Forget();
}
Task<> ChampionPrize::SettleSoon() {
  // Only then it is known who plays.
  for (auto root = NakamaInitializer::Instance; root && !root->IsDecided();) co_await Seconds(1);
  while (IsUnsettled(NakamaSessionProvider::UserId())) {
    co_await Seconds(5);
    auto root = NakamaInitializer::Instance;
    if (!root || !root->IsPlayerOnline()) continue;
    try {
      auto what = co_await Settle();
      Goods::Give(what);
    } catch (const std::exception& error) {
      Log::Warning("The league's prize has to wait: {0}", error.what());
    }
  }
  isGoingOn = false;
}
static auto goOn = SceneManagement::SceneFocused.Always([](SceneType) { ChampionPrize::Instance->GoOn(); });
static auto isBack = NakamaSessionProvider::AccountChanged.Always([] { ChampionPrize::Instance->GoOn(); });
