/*
 * Claims the stored prize of the champions' league against a game server and checks that its 300
 * coins arrive exactly once, whichever storage call is lost, whenever the game is killed and
 * whichever device came first. Apart from the last fixture, the tests start the game, put a reward
 * into the account's storage with Win(), claim it through ChampionPrize and compare Coins().
 * LoseCall() swaps the root's client for one that drops a chosen storage call, and the client it
 * returns has to be put back afterwards. The last fixture plays whole rounds on a server whose
 * rounds last a minute.
 */
#include "../platform/gameserver/Awaited.h"
#include "app/goods/Goods.h"
#include "engine/Storage.h"
#include "online/backend/ISessionProvider.h"
#include "online/backend/NakamaInitializer.h"
#include "online/league/NakamaChampionsLeagueManager.h"
#include "online/league/board/ChampionPrize.h"

// Loses one of the calls about stored objects: on its way there, or its answer.
struct UnreliableLine : GameServerClient {
  UnreliableLine(GameServerClient& reliable, int lost, bool isHeard) : line(reliable), left(lost), isHeard(isHeard) {}
  GameServerAddress Address() const override { return line.Address(); }
  Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) override {
    // The count goes down only for storage calls, as && stops before left-- for other paths. With
    // lost = 2 the third such call is lost; then left is negative and later ones pass.
    bool isLost = path.find("storage") != path.npos && left-- == 0;
    // Thrown before the server is asked, so nothing has changed there. Further down the server has
    // done its work and only the answer is gone.
    if (isLost && !isHeard) throw std::runtime_error("lost");
    auto answer = co_await line.Call(method, path, authorization, body);
    if (isLost) throw std::runtime_error("nobody hears the answer");
    co_return answer;
  }
  GameServerClient& line;
  int left;
  bool isHeard;
};

struct ChampionPrizeTest : testing::Test {
  TestWorld world;
  GiftAmount prize{GiftType::Coin, 300};

  void Start() {
    world.Load(R"({ "children": [{ "name": "Internet", "InternetConnectionListener": {} },
      { "name": "Game server", "NakamaInitializer": { "requirement": "InternetConnection" } }] })");
    ASSERT_TRUE(Until(world, [] { return NakamaInitializer::Instance->IsInitialized; }));
  }
  NakamaInitializer& Root() { return *NakamaInitializer::Instance; }
  GameServerSession Session() { return Awaited(world, Root().SessionProvider->PrepareSessionAsync()); }
  void Write(const char* key, const char* json) {
    ApiStorageObject object;
    object.Collection = "champions_league_rewards";
    object.Key = key;
    object.Value = json;
    Awaited(world, Root().Client->WriteStorageObjectsAsync(Session(), {object}));
  }
  void Win(const char* json) { Write("reward", json); }  // the server's module would
  bool IsThere() {
    ApiStorageObjectId id;
    id.Collection = "champions_league_rewards";
    id.Key = "reward";
    id.UserId = Session().UserId;
    return !Awaited(world, Root().Client->ReadStorageObjectsAsync(Session(), {id})).empty();
  }
  // The lines keep references into the client that is returned, so the caller must hold it while
  // they are in use and then move it back into Root().Client, which destroys them. Each of the two
  // lines has its own count.
  std::unique_ptr<NakamaClientPair> LoseCall(int number, bool isHeard) {  // returns the reliable line
    auto reliable = std::move(Root().Client);
    auto line = [&] { return std::make_unique<UnreliableLine>(*reliable, number, isHeard); };
    Root().Client = std::make_unique<NakamaClientPair>(line(), line(), [] { return false; });
    return reliable;
  }
  // Coins that are owed but not yet handed out count too, so a second payment shows even before it
  // is given.
  int Coins() { return Storage::Get("coinTotal", 0) + Goods::AmountOwed(GiftType::Coin); }
  bool Claims() {
    auto claim = ChampionPrize::Instance->Claim(prize);
    Until(world, [&] { return claim.IsDone(); });
    return !claim.HasFailed() && !claim.Result().empty();
  }
};

TEST_F(ChampionPrizeTest, IsPaidOnceWhateverIsLost) {
  Start();
  EXPECT_FALSE(Claims()) << "there is none";
  int paid = 0;
  for (int lost = 0; lost < 6; ++lost) {
    for (bool isHeard : {false, true}) {
      Win(R"({"round": 7})");
      auto reliable = LoseCall(lost, isHeard);
      auto first = ChampionPrize::Instance->Claim(prize);
      Claims();  // the player is impatient
      Until(world, [&] { return first.IsDone(); });
      if (first.HasFailed()) Claims();
      Until(world, [&] { return Coins() > paid; });
      world.Play(6);
      EXPECT_EQ(Coins(), paid += 300) << lost << isHeard;
      // IsThere() reads the storage itself, so it needs the reliable client, or its own call might
      // be the lost one.
      Root().Client = std::move(reliable);
      EXPECT_FALSE(IsThere());
    }
  }
}

TEST_F(ChampionPrizeTest, IsPaidOnceIfTheGameIsKilled) {
  Start();
  int paid = 0;
  for (int frames = 0; frames < 12; ++frames) {
    Win(R"({"round": 7})");
    ChampionPrize::Instance->Claim(prize).Forget();
    // Each round of the outer loop lets the claim get one frame further: with 0 it is cut off at
    // once, with 11 after eleven frames.
    for (int frame = 0; frame < frames; ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      world.Frames();
    }
    world.Restart();
    Start();
    ChampionPrize::Instance->GoOn();
    world.Play(1);
    Claims();
    Until(world, [&] { return Coins() > paid; });
    EXPECT_EQ(Coins(), paid += 300) << frames;
    EXPECT_FALSE(IsThere());
  }
}

TEST_F(ChampionPrizeTest, BelongsToTheDeviceThatClaimsItFirst) {
  Start();
  auto mark = [](TimeSpan ago) {
    return Format(R"({"round": 7, "claim": "{0}-5"})", (DeviceClock::UtcNow() - ago).Ticks());
  };
  // The mark begins with the time of the claim. Five minutes old, it still keeps others out; two
  // days old, it may be taken over.
  Win(mark(TimeSpan::Minutes(5)).c_str());
  EXPECT_FALSE(Claims());
  EXPECT_EQ(Coins(), 0);
  Win(mark(TimeSpan::Days(2)).c_str());
  EXPECT_TRUE(Claims()) << "that device has been lost";
  EXPECT_EQ(Coins(), 300);

  // The other device is faster while this one has no line.
  Win(R"({"round": 8})");
  // The third storage call of this claim never arrives, so it ends without a payment. By the next
  // try the reward bears a fresh mark of the other device, and the coins stay at 300.
  auto reliable = LoseCall(2, false);
  EXPECT_FALSE(Claims());
  Root().Client = std::move(reliable);
  Win(mark(TimeSpan::Minutes(5)).c_str());
  EXPECT_FALSE(Claims());
  EXPECT_EQ(Coins(), 300);

  // This one has had it noted, and comes back after days. Then nothing is left but whose it was.
  Win(R"({"round": 9})");
  reliable = LoseCall(4, false);
  EXPECT_FALSE(Claims());
  Root().Client = std::move(reliable);
  Write("claim 9", R"({"claim": "5-5"})");
  Awaited(world, Root().ChampionsLeagueManager->DeleteStoredRewardAsync());
  EXPECT_FALSE(Claims());
  EXPECT_EQ(Coins(), 300);
}

TEST_F(ChampionPrizeTest, IsPaidIfAnEarlierGameHadItNoted) {  // on the prize only
  Start();
  Win(R"({"claim":"5-5","round":7})");
  Storage::Set("championPrizeClaim " + Session().UserId,
               R"({"Mark":"5-5","Prize":"{\"round\":7}","Gift":{"type":7,"amount":300},"IsNoted":true})");
  EXPECT_TRUE(Claims());
  EXPECT_EQ(Coins(), 300);
}

// Another device has had the prize of round 7 meanwhile, or has seen that there is none.
TEST_F(ChampionPrizeTest, StaysWhileTheRoundBeforeIsShown) {
  Start();
  auto& league = *Root().ChampionsLeagueManager;
  // The bucket's name starts with the round. While 7 is shown, the prize of round 8 can be neither
  // claimed nor deleted; with 8 it can be claimed.
  league.LastResult.emplace().BucketId = "7-0-1";
  Win(R"({"round": 8})");
  EXPECT_FALSE(Claims());
  EXPECT_FALSE(Awaited(world, league.DeleteStoredRewardAsync()));
  EXPECT_TRUE(IsThere());
  league.LastResult->BucketId = "8-0-1";
  EXPECT_TRUE(Claims());
}

// A real server whose rounds last a minute: TUMBIX_MINUTE_SERVER has its address. .ci/run starts one.
struct PrizesOfAMinute : ChampionPrizeTest {
  static void WaitForRound() {
    while (std::time(nullptr) % 60 != 2) std::this_thread::sleep_for(std::chrono::milliseconds(200));
  }
  bool IsOneLeft() {
    return Awaited(world, Root().ChampionsLeagueManager->GetCurrentPlayerRewardRankAsync()).has_value();
  }
};
TEST_F(PrizesOfAMinute, ArePaidOneAfterTheOther) {
  auto* url = std::getenv("TUMBIX_MINUTE_SERVER");
  if (!url) GTEST_SKIP();
  setenv("TUMBIX_GAME_SERVER", url, 1);
  Start();
  for (int stage : {901, 902, 903}) {
    WaitForRound();
    Awaited(world, NakamaClientRpcExtensionsChampionsLeague::RpcWriteRecordChampionsLeagueAsync(
                       *Root().Client, Session(), "Ann", stage, {}));
    // Without this the next WaitForRound() could return within the same second, and two stages
    // would go into one round.
    std::this_thread::sleep_for(std::chrono::seconds(2));
  }
  WaitForRound();
  for (int paid : {300, 600, 900}) {
    EXPECT_TRUE(IsOneLeft());
    EXPECT_TRUE(Claims());
    EXPECT_EQ(Coins(), paid);
  }
  EXPECT_FALSE(IsOneLeft());
  EXPECT_FALSE(Claims());
  EXPECT_EQ(Coins(), 900);
  unsetenv("TUMBIX_GAME_SERVER");
}
