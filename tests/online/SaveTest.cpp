// Which copy of the player's progress counts, and what it may do to a device.
#include "../KilledGame.h"
#include "../foundation/NetworkTime.h"
#include "../platform/gameserver/Awaited.h"
#include "app/goods/Goods.h"
#include "engine/Given.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/endings/WinSteps.h"
#include "liveops/events/wheel/TurnedWheels.h"
#include "liveops/pass/BattlePassManager.h"
#include "map/harvest/HarvestManager.h"
#include "online/backend/NakamaInitializer.h"
#include "online/save/AccountCopies.h"
#include "online/save/NakamaPlayerDataManager.h"
#include "online/save/PlayerDataManager.h"
#include "online/save/PlayerFile.h"
#include "online/teams/NakamaTeamManager.h"
#include "store/purchase/Receipt.h"

// Checks how copies of a player's progress are compared, parsed, merged into a device and
// exchanged with a file store and a game server. The first tests build or parse a copy, merge it
// over the stored prefs and then look at Storage and the managers fed from it. The fixtures first
// sign in or load the server scene, then save while LocalBackend or GameServerLine is told which
// step has to fail. Prefs, debts and playerDataRequiresUpdate are shared by everything inside a
// test, so the order of its lines matters. The last tests restart the whole game from stored
// moments.
static PlayerDataClass At(int level, int stars = 0, int miniGame = 0) {  // the stars are all on its first level
  PlayerDataClass data;
  data.lastOpenedLevel = level;
  data.levelStars[1] = stars;
  data.lastOpenedMiniGameLevel = miniGame;
  return data;
}

// The device's own state is read first and the copy is merged into it, so the result can keep what
// the copy doesn't mention. Writing the copy straight to the prefs would skip that.
static void Take(const PlayerDataClass& file) { PlayerDataClass::LoadFromPrefs().MergedWith(file).SaveToPrefs(); }

TEST(SavedProgress, CountsIfItIsFurther) {
  const struct {
    PlayerDataClass first, second;
    // The second flag is the answer for the same pair as PlayerData. They differ in one row: level
    // 5 with 2 stars on both sides and mini game 0 against 7, where the file takes the second and
    // the record stays with the first.
    bool isSecondFurther, andAsRecord;
  } cases[] = {
      {At(5), At(6), true, true},         {At(6, 0), At(5, 3), false, false},      {At(5, 2), At(5, 3), true, true},
      {At(5, 3), At(5, 2), false, false}, {At(5, 2, 0), At(5, 2, 7), true, false}, {At(5, 2), At(5, 2), false, false},
  };
  for (auto& c : cases) {
    // Addresses are compared, not values, because the last pair is equal in everything and still
    // has to give the first. The level goes before the stars: level 6 without stars beats level 5
    // with 3.
    EXPECT_EQ(&PlayerDataClass::SelectUpToDate(c.first, c.second) == &c.second, c.isSecondFurther);
    PlayerData first(c.first), second(c.second);
    EXPECT_EQ(&PlayerData::SelectUpToDate(first, second) == &second, c.andAsRecord);
  }
}

TEST(SavedProgress, IsReadOnlyIfItMakesSense) {
  TestWorld world;
  const struct {
    const char* json;
    int level, stars;  // -1: there is nothing to be made of it
  } cases[] = {
      {R"({"lastOpenedLevel":5})", 5, 0},
      {R"({"lastOpenedLevel":5,"levelStars":{"keyData":[5,4,6,0],"valueData":[3,4,3,3]}})", 5, 3},
      {"", -1, 0},
      {R"({"lastOpenedLevel":5)", -1, 0},
      {R"({"lastOpenedLevel":2000000000})", -1, 0},
      {R"({"lastOpenedLevel":-1})", -1, 0},
  };
  for (auto& c : cases) {
    // Bad star entries are dropped without losing the file. Of the four in the second row, level 5
    // with 3 stars is left: level 6 is past the last opened one, there is no level 0, and 4 stars
    // are too many. A level of -1 or 2000000000 makes the whole file unreadable.
    auto data = PlayerDataClass::Read(c.json);
    EXPECT_EQ(data ? data->lastOpenedLevel : -1, c.level) << c.json;
    EXPECT_EQ(data ? data->TotalStars() : 0, c.stars) << c.json;
  }
  // The record is stricter than the file here: one entry that can't be read, "six", rejects all of
  // it. Without such an entry the stars are added up, 3 + 1 = 4.
  EXPECT_FALSE(PlayerData::Read(R"({"lastOpenedLevel":5,"levelData":["5_3","six"]})"));
  EXPECT_EQ(PlayerData::Read(R"({"lastOpenedLevel":5,"levelData":["5_3","4_1"]})")->TotalStars(), 4);
}

// A copy says where the pass is kept and how long it is: neither may reach anything else.
TEST(SavedProgress, ChangesOnlyWhatItMay) {
  TestWorld world;
  for (auto* key : {"coinTotal", "bombAmount", "discoAmount"}) Storage::Set(key, 7);
  Storage::Set("LastOpenedMiniGameLevel", 4);
  LevelStarController::Instance->SaveLevelStars({});
  LevelStarController::Instance->UpdateLevelStar(2, 3);
  StaticPlayerPref::SetIsTestUser(true);
  // Two kinds of debt are set up, 1 bomb and 1 disco owed with progress and 2 bombs owed apart
  // from it. The copy's balance of 9 bombs settles the first kind, so 2 of the 3 bombs stay owed.
  // Its -4 discos are no balance, so that debt stays.
  Goods::OweWithProgress("Level", {{GiftType::Bomb, 1}, {GiftType::Disco, 1}});
  Goods::Owe("Chest", {{GiftType::Bomb, 2}});

  // The copy names coinTotal as the place of the pass's level, progress and claims. If that were
  // obeyed, the 7 coins would be overwritten, which is why they are looked at below. The huge
  // number of steps must do no harm either.
  auto copy = PlayerDataClass::Read(Format(
      R"({"lastOpenedLevel":40,"removeAds":true,"levelStars":{"keyData":[3],"valueData":[1]},"boosterAmounts":{"keyData":[5,6],"valueData":[9,-4]},
          "battlePassData":{"isDataFetch":true,"Level":2,"expireTime":"{0}","claimString":"|0","steps":2000000000,
                            "levelEnum":{1},"progressEnum":{1},"claimDataEnum":{1}}})",
      (DeviceClock::UtcNow() + TimeSpan::Days(9)).UnixSeconds(), int(PlayerPrefsEnums::coinTotal)));
  ASSERT_TRUE(copy);
  Take(*copy);
  EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 40);
  // The copy has no mini game level, and a missing value must not reset the device's 4. The same
  // goes for the stars: level 2 keeps its 3 beside the 1 that the copy brings for level 3.
  EXPECT_EQ(StaticPlayerPref::LastOpenedMiniGameLevel(), 4);
  EXPECT_EQ(Storage::Get("coinTotal", 0), 7);
  EXPECT_EQ(Storage::Get("discoAmount", 0), 7);
  EXPECT_EQ(Storage::Get("bombAmount", 0), 9);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Bomb), 2) << "the balance knows those of the level";
  EXPECT_EQ(Goods::AmountOwed(GiftType::Disco), 1) << "there is no balance of these";
  EXPECT_EQ(LevelStarController::Instance->TryGetLevelStarValue(2), 3);
  EXPECT_EQ(LevelStarController::Instance->TryGetLevelStarValue(3), 1);
  EXPECT_TRUE(StaticPlayerPref::IsTestUser());
  EXPECT_TRUE(StaticPlayerPref::RemoveAdsActive());
  EXPECT_TRUE(BattlePassManager::IsPaidBattlePassBought());
  EXPECT_EQ(BattlePassManager::Instance->LastOpenedStageLevel(), 2);

  // Written and read again, the merged state has to come back whole: 3 stars from the device and 1
  // from the copy make 4.
  auto back = PlayerDataClass::Read(PlayerDataClass::LoadFromPrefs().Write());
  ASSERT_TRUE(back);
  EXPECT_EQ(back->TotalStars(), 4);
  EXPECT_EQ(*back->boosterAmounts.Find(GiftType::Bomb), 9);
  EXPECT_TRUE(back->battlePassData.IsStageClaimed(0, false)) << "so another device doesn't sell the pass again";
  // Level 50 wins over 40, but it has no pass, so the claim must come from the copy that lost.
  auto further = At(50).MergedWith(*back);
  EXPECT_TRUE(further.battlePassData.IsStageClaimed(0, false)) << "nor takes it, if it is further";
  // The pass has 9 days left, and the clock goes on by 40. The network's time has to be known
  // before that, since a pass that was paid for doesn't end without it.
  KnowNetworkTime(world);
  world.Play(1);
  DeviceClock::Pass(TimeSpan::Days(40));
  further = At(60).MergedWith(*back);
  EXPECT_FALSE(further.battlePassData.IsStageClaimed(0, false)) << "its season is over";
}

TEST(SavedProgress, HasThePassThatWasBoughtElsewhere) {
  TestWorld world;
  KnowNetworkTime(world);
  world.Play(1);
  // This copy is made before the purchase and then put ahead by its level, so it wins every merge
  // below while knowing nothing of the pass.
  auto further = PlayerDataClass::LoadFromPrefs();
  further.lastOpenedLevel = 50;
  DeviceClock::Pass(TimeSpan::Days(40));  // it was last played in the season before
  Bought(ProductFamily::SeasonPass).Raise({"tumbix_801_battlepass", "1"});
  auto& pass = *BattlePassManager::Instance;
  pass.SetLastOpenedLevel(1);
  // The claim gives the two copies different contents. After the merge the purchase has to be left
  // but not this claim, so stage 0 can be claimed again.
  pass.ClaimReward(0, true);
  auto bought = PlayerDataClass::LoadFromPrefs();
  Take(further);  // in place of what has the stage's gift
  EXPECT_TRUE(BattlePassManager::IsPaidBattlePassBought());
  EXPECT_TRUE(pass.CanClaim(0, true));
  // The device is emptied of its pass, and the check after it makes sure that a purchase seen
  // later can have come from nowhere but the copy.
  pass.FreshStart();
  ASSERT_FALSE(BattlePassManager::IsPaidBattlePassBought());
  Take(further.MergedWith(bought));  // on a new device
  EXPECT_TRUE(BattlePassManager::IsPaidBattlePassBought());
}

TEST(SavedProgress, HasNoPassThatWasBoughtForTheSeasonBefore) {
  TestWorld world;  // without the network's time, which alone ends one that was paid for
  Bought(ProductFamily::SeasonPass).Raise({"tumbix_801_battlepass", "1"});
  auto next = PlayerDataClass::LoadFromPrefs();
  DeviceClock::Pass(TimeSpan::Days(40));
  // The copy alone is moved on to the next season. The device still holds the pass it bought, and
  // one more level lets the copy win, so the old purchase must not be carried over.
  next.battlePassData.ClaimAll(false);
  next.battlePassData.Prolong();
  ++next.lastOpenedLevel;
  Take(next);
  EXPECT_FALSE(BattlePassManager::IsPaidBattlePassBought());
}

// Both devices know stages of the pass that nobody has claimed, and both owe them once the season is over.
TEST(SavedProgress, HasWhatASeasonHasLeftOnce) {
  TestWorld world;
  KnowNetworkTime(world);
  world.Play(1);
  auto& pass = *BattlePassManager::Instance;
  pass.CheckSeason();
  pass.SetTutorialShown();
  pass.SetLastOpenedLevel(2);
  Take({});
  // Taken while the season still runs: two stages are reached and nothing has been claimed or owed
  // yet.
  auto phone = PlayerDataClass::LoadFromPrefs();
  DeviceClock::Pass(TimeSpan::Days(40));
  // The season check turns what was left unclaimed into a debt. Its coins are counted before they
  // are given, for comparison with both devices later.
  pass.CheckSeason();
  int left = Goods::AmountOwed(GiftType::Coin);
  EXPECT_GT(left, 0);
  Goods::Give(BattlePassManager::PreviousRewards());
  EXPECT_EQ(Storage::Get("coinTotal", 0), left);
  auto tablet = PlayerDataClass::LoadFromPrefs();

  // One Storage plays both devices, so the coins and the list of paid goods are cleared by hand
  // before the older copy is written back. After the merge the coins must equal one payment, not
  // two, and nothing may be owed.
  Storage::Set("coinTotal", 0);
  Storage::Delete("paidGoods");
  phone.SaveToPrefs();  // it was last played before that
  Take(tablet);
  EXPECT_EQ(Storage::Get("coinTotal", 0), left);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 0);
}

TEST(SavedProgress, HoldsEachKindOfGoods) {
  TestWorld world;
  const std::string keys[]{"coinTotal",    "levelFreePlayAmount", "bombAmount", "discoAmount",
                           "rocketAmount", "pickaxeAmount",       "rakeAmount", "paintBucketAmount"};
  auto have = [&](int first) {
    // Each key gets a number of its own, 1 to 8 in the order of the list, so two kinds that are
    // mixed up show at once.
    for (auto& key : keys) Storage::Set(key, first++);
  };
  auto expectRestored = [&](const std::string& copy) {
    int amount = 1;
    for (auto& key : keys) EXPECT_EQ(Storage::Get(key, 0), amount++) << key << " by " << copy;
  };
  have(1);
  StaticPlayerPref::SetLastOpenedLevel(7);
  auto file = PlayerDataClass::LoadFromPrefs().Write(), record = ToJson(PlayerData::LoadFromPrefs());
  // Amounts of 20 to 27 are higher than those in the copies. The copy's level 7 is ahead of 3, so
  // its balances have to replace the device's, not merely raise them.
  have(20);
  StaticPlayerPref::SetLastOpenedLevel(3);
  Take(*PlayerDataClass::Read(file));
  expectRestored("the file");
  have(20);
  // The record is written without a merge, so this checks what the record itself holds.
  PlayerData::Read(record)->SaveToPrefs();
  expectRestored("the game server");
}

// What a copy's coins have come from is taken on the next device, too, and what still waits there comes on it.
TEST(SavedProgress, BringsWhatStandsBesideTheRoadOnce) {
  const struct {
    std::string taken;
    bool isHarvestWaiting, isWheelTurned;
    int chest;
  } cases[] = {
      {"", false, true, 21},
      {R"(,"taken":{"harvestedFromLevel":20,"chestClaimLevel":21,"wheels":{"LastClaim":18,"AllUpTo":18,"Levels":[]}})",
       false, true, 21},
      {R"(,"taken":{"harvestedFromLevel":10,"chestClaimLevel":14,"wheels":{"LastClaim":18,"AllUpTo":6,"Levels":[18]}})",
       true, false, 14},
  };
  for (auto& c : cases) {
    TestWorld world;
    // Without a "taken" part, everything up to level 20 counts as taken, and the chest stands at
    // 21, the level after it. The last row leaves gaps: wheels up to 6 and the one of 18 are
    // turned, so 12 still waits, as does the harvest.
    Take(*PlayerDataClass::Read(R"({"lastOpenedLevel":20)" + c.taken + "}"));
    auto again = PlayerDataClass::LoadFromPrefs().Write();
    // The step of the loop merges the state just written, so the second round shows that it
    // survives being written and that merging it again changes nothing.
    for (int device = 0; device < 2; ++device, Take(*PlayerDataClass::Read(again))) {
      EXPECT_EQ(HarvestManager::IsHarvestWaiting(), c.isHarvestWaiting) << c.taken;
      EXPECT_EQ(TurnedWheels::Has(12), c.isWheelTurned) << c.taken;
      EXPECT_TRUE(TurnedWheels::Has(18)) << c.taken;
      EXPECT_EQ(Storage::Get("chestClaimLevel", 0), c.chest) << c.taken;
    }
  }
}

// Cuts the next answer that holds this, once.
struct DamagedAnswer {
  // Takes out the one character that follows the given part. After the name of a JSON member that
  // is the colon, so the text can't be parsed any more.
  explicit DamagedAnswer(std::string part) {
    hearing = Given::Answer.Always([this, part](const std::string&, std::string& text) {
      if (hasCome || text.find(part) == text.npos) return;
      hasCome = true;
      text.erase(text.find(part) + part.size(), 1);
    });
  }
  // The handler holds a pointer to this object, so it has to be gone before the object is, and the
  // object must stay where it was made.
  ~DamagedAnswer() { Given::Answer.Remove(hearing); }
  bool hasCome = false;
  Connection hearing;
};

// --- the file
static int LevelOf(const std::optional<PlayerDataClass>& file) { return file ? file->lastOpenedLevel : -1; }

struct PlayersFile : testing::Test {
  TestWorld world;
  // Has to be declared after world, which runs while the sign-in is awaited.
  BackendSession session = Awaited(world, BackendService::Instance->LoginWithFacebook("ann"));
  PlayersFile() { playerId = session.PlayerId; }

  int Level() { return LevelOf(Awaited(world, PlayerFile::Load(session))); }
  void SaveAt(int level) {  // from any of his devices
    StaticPlayerPref::SetLastOpenedLevel(level);
    // The exchange goes both ways: the device may come out of it with a higher level than the one
    // just set.
    Awaited(world, PlayerFile::Exchange(session));
  }
};

TEST_F(PlayersFile, NeverGoesBack) {
  EXPECT_EQ(Level(), -1);
  StaticPlayerPref::SetRemoveAdsActive(true);
  SaveAt(7);
  StaticPlayerPref::SetRemoveAdsActive(false);
  SaveAt(6);
  EXPECT_EQ(Level(), 7);
  EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 7) << "the device goes on from there";
  EXPECT_TRUE(StaticPlayerPref::RemoveAdsActive()) << "which was bought on another one";

  // The damage is in the answer and not in the store. A device that took this for a missing or
  // broken file would put its level 3 over the 7.
  DamagedAnswer answer("lastOpenedLevel\"");
  SaveAt(3);
  EXPECT_TRUE(answer.hasCome);
  EXPECT_EQ(Level(), 7) << "the file itself was whole";

  WriteMember("LocalBackend.Only", "Download");
  WriteMember("LocalBackend.FailsWith", "it is gone");
  EXPECT_ANY_THROW(Level()) << "that isn't \"none\"";
  // A failed download has to stop the save as well, or the device would write without knowing what
  // is there.
  EXPECT_ANY_THROW(SaveAt(3));
  WriteMember("LocalBackend.FailsWith", "");
  EXPECT_EQ(Level(), 7);

  // This time the stored text itself is cut off, so there is nothing to go by and the device's
  // level 3 takes its place.
  world.Call(R"(LocalBackend.PutFile "facebook ann" '{"lastOpenedLevel":')");
  SaveAt(3);
  EXPECT_EQ(Level(), 3);
}

TEST_F(PlayersFile, NeverBecomesAnotherPlayersWhenItIsDamaged) {
  AccountCopies::Owner = "bob";
  // The device's progress belongs to another account than the session. With the file unreadable,
  // these 45 levels would otherwise be the only progress at hand and end up in the wrong file.
  StaticPlayerPref::SetLastOpenedLevel(45);
  world.Call(R"(LocalBackend.PutFile "facebook ann" '{"lastOpenedLevel":')");
  Awaited(world, PlayerFile::Exchange(session));
  EXPECT_EQ(Level(), 0) << "as on a new phone: her other devices have more";
}

TEST_F(PlayersFile, IsSentOnlyIfSomethingHasChanged) {
  auto uploads = [] { return std::stoi(ReadMember("LocalBackend.Uploads")); };
  SaveAt(7);
  EXPECT_EQ(uploads(), 1);
  SaveAt(7);
  EXPECT_EQ(uploads(), 1);
  Storage::Set("coinTotal", 5);
  SaveAt(7);
  EXPECT_EQ(uploads(), 2);
}

TEST_F(PlayersFile, GivesNothingBackThatWasUsed) {  // nor takes the next one
  // The amount goes down as well as up. Keeping the larger one would bring back the used rake in
  // the second round, and adding up would give 2 in the third.
  for (int rakes : {1, 0, 1, 0}) {
    Storage::Set("rakeAmount", rakes);
    SaveAt(7);
    EXPECT_EQ(Storage::Get("rakeAmount", -1), rakes);
  }
}

TEST_F(PlayersFile, HasAllOnceTheLineIsBack) {
  int coins = 100;
  SaveAt(7);
  for (auto* lost : {"IsOffline", "LosesAnswers"})
    for (auto* step : {"GetFiles", "Download", "InitiateFileUpload", "Upload", "FinalizeFileUpload"}) {
      // Narrows the fault to one step of the exchange. Two faults at five steps make ten rounds of
      // 2 coins each, so the amount goes from 100 to 120.
      WriteMember("LocalBackend.Only", step);
      WriteMember(Format("LocalBackend.{0}", lost), "true");
      Storage::Set("coinTotal", ++coins);
      // A round may throw or not, depending on the step. What counts is the state once the fault
      // is off.
      try {
        SaveAt(7);
      } catch (const std::exception&) {}
      WriteMember(Format("LocalBackend.{0}", lost), "false");
      // One more coin tells the second save from the one that was interrupted: in the first round
      // 101 may have arrived or not, but device and file must both end at 102.
      Storage::Set("coinTotal", ++coins);
      SaveAt(7);
      EXPECT_EQ(Storage::Get("coinTotal", 0), coins) << step;
      EXPECT_EQ(*Awaited(world, PlayerFile::Load(session))->boosterAmounts.Find(GiftType::Coin), coins) << step;
    }
}

TEST_F(PlayersFile, StaysIfAnotherDeviceWasFaster) {
  SaveAt(7);
  bool hasSaved = false;  // the other one, as soon as this one has read the file
  auto hearing = Given::Answer.Always([&](const std::string&, std::string&) {
    // The flag is set before the file is put, so the body runs once even if that call brings
    // answers of its own.
    if (!std::exchange(hasSaved, true)) CallOperation(R"(LocalBackend.PutFile "facebook ann" '{"lastOpenedLevel":9}')");
  });
  SaveAt(8);
  // The handler refers to a local variable and has to be removed before the test ends.
  Given::Answer.Remove(hearing);
  EXPECT_EQ(Level(), 9);
  EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 9);
}

// --- the game server's copy
struct ServersCopy : testing::Test {
  TestWorld world;
  void SetUp() override {
    world.Load(R"({ "children": [{ "name": "Internet", "InternetConnectionListener": {} },
      { "name": "Game server", "NakamaInitializer": { "requirement": "InternetConnection" } }] })");
    // The manager is reached through the initializer, so no test may begin before that is ready. A
    // failed assertion here keeps the test's body from running.
    ASSERT_TRUE(Until(world, [] { return NakamaInitializer::Instance->IsInitialized; }));
  }
  NakamaPlayerDataManager& Copies() { return *NakamaInitializer::Instance->PlayerDataManager; }
  int LevelThere() {
    auto copy = Awaited(world, Copies().LoadPlayerDataOnlineAsync());
    return copy ? copy->lastOpenedLevel : -1;
  }
};

TEST_F(ServersCopy, NeverGoesBack) {
  EXPECT_EQ(LevelThere(), -1);
  PlayerData seven(At(7)), six(At(6)), nine(At(9)), eight(At(8));
  seven.hasChangedName = true;
  EXPECT_EQ(Awaited(world, Copies().SaveOrFailAsync(seven)).lastOpenedLevel, 7);
  six.isTestUser = true;
  // The lower level loses, but the flag set beside it is still added to the copy on the server.
  EXPECT_EQ(Awaited(world, Copies().SaveOrFailAsync(six)).lastOpenedLevel, 7);
  EXPECT_TRUE(Awaited(world, Copies().LoadPlayerDataOnlineAsync())->isTestUser);

  // Both saves are started before either is awaited, so they can overlap. Whichever is written
  // last, level 9 has to stay.
  auto one = Copies().SaveOrFailAsync(nine), other = Copies().SaveOrFailAsync(eight);
  EXPECT_EQ(Awaited(world, one).lastOpenedLevel, 9);
  Awaited(world, other);
  EXPECT_EQ(LevelThere(), 9);
  EXPECT_TRUE(Awaited(world, Copies().LoadPlayerDataOnlineAsync())->hasChangedName) << "on whichever device it was";

  // The copy is JSON text inside a JSON answer, so its quotes carry a backslash. The answer itself
  // still parses, and just the copy in it is damaged.
  DamagedAnswer answer("lastOpenedLevel\\\"");
  EXPECT_EQ(Awaited(world, Copies().SaveOrFailAsync(six)).lastOpenedLevel, 9) << "the copy itself was whole";
  EXPECT_TRUE(answer.hasCome);

  WriteMember("GameServerLine.FailsWith", "no disk");
  EXPECT_ANY_THROW(Awaited(world, Copies().LoadPlayerDataOnlineAsync()));
  // Unlike SaveOrFailAsync, this one doesn't pass the failure on: it answers with the data it was
  // given, level 6, while the server keeps 9.
  EXPECT_EQ(Awaited(world, Copies().SavePlayerDataOnlineAsync(six)).lastOpenedLevel, 6);
  WriteMember("GameServerLine.FailsWith", "");
  EXPECT_EQ(LevelThere(), 9);
}

struct SlowerDevice : HttpGameServerClient {  // another one writes between its reading and writing
  SlowerDevice(GameServerAddress address, NakamaPlayerDataManager& other)
      : HttpGameServerClient(std::move(address)), other(&other) {}
  NakamaPlayerDataManager* other;
  // The strings are taken by value, so the coroutine owns them and they are still there after the
  // other device's save has been awaited.
  Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) override {
    bool isWrite = method == "PUT" && path == "/v2/storage";
    // The pointer is cleared before the wait, so the other device gets in between once. A second
    // attempt to write then meets no new rival.
    auto faster = isWrite ? std::exchange(other, nullptr) : nullptr;
    if (faster) co_await faster->SaveOrFailAsync(PlayerData(At(9)));
    co_return co_await HttpGameServerClient::Call(method, path, authorization, body);
  }
};
TEST_F(ServersCopy, StaysIfAnotherDeviceWasFaster) {
  SlowerDevice client(NakamaInitializer::Instance->Client->Address(), Copies());
  // The same address and session make this a second device of the same player.
  NakamaPlayerDataManager slower(client, *NakamaInitializer::Instance->SessionProvider);
  EXPECT_EQ(Awaited(world, slower.SaveOrFailAsync(PlayerData(At(8)))).lastOpenedLevel, 9);
  EXPECT_EQ(LevelThere(), 9);
}

// World and region have the same as the file. A phone that is far behind changes neither.
TEST_F(ServersCopy, ComesWithTheScore) {
  auto& root = *NakamaInitializer::Instance;
  EXPECT_TRUE(Awaited(world, root.SessionProvider->UpdateDisplayNameAsync("Ann Lee")));
  EXPECT_EQ(Awaited(world, root.TeamManager->CreateTeamAsync("Reds", "", 3, true, 0)), TeamCreateResult::Created);
  world.Load(R"({ "PlayerDataManager": {} })");
  auto save = [&](int level, int stars) {
    StaticPlayerPref::SetLastOpenedLevel(level);
    OrderedMap<int, int> each;
    // With level 6 and 2 stars each, seven levels get stars but the score counts 6 x 2 = 12. The
    // seventh isn't won yet.
    for (int won = 1; won <= level + 1; ++won) each[won] = stars;  // the next level's stars come before it
    LevelStarController::Instance->SaveLevelStars(each);
    // The save is owed as long as this is 1, and it is back at 0 when the save has gone through.
    // That is what the wait below looks at.
    playerDataRequiresUpdate = 1;
    PlayerDataManager::Instance->SavePlayerDataAll();
    EXPECT_TRUE(Until(world, [] { return playerDataRequiresUpdate == 0; }));
  };
  auto scores = [&] {
    std::string text;
    auto session = Awaited(world, root.SessionProvider->PrepareSessionAsync());
    for (auto& board : {std::string("GLOBAL"), root.UserRegionService->UserRegionCode()}) {
      auto list = Awaited(world, root.Client->ListLeaderboardRecordsAsync(session, board, {session.UserId}, 1));
      for (auto& record : list.OwnerRecords) text += record.Score + "/" + record.Subscore + " ";
    }
    return text;
  };
  save(6, 2);
  EXPECT_EQ(scores(), "6/12 6/12 ");
  EXPECT_EQ(NakamaTeamManager::CurrentUserTeam()->Score, 12);
  StaticPlayerPref::SetCurrentLevel(2);  // he plays an old one again
  // No save is asked for here; the new star has to bring it about. Level 2 goes from 2 stars to 3,
  // so 12 become 13.
  LevelStarController::Instance->UpdateLevelStar(2, 3);
  EXPECT_TRUE(Until(world, [] { return playerDataRequiresUpdate == 0; }));
  EXPECT_EQ(scores(), "6/13 6/13 ");
  // More stars per level don't make up for level 3 being behind 6, so the boards and the copy stay
  // as they are.
  save(3, 3);
  EXPECT_EQ(scores(), "6/13 6/13 ");
  EXPECT_EQ(LevelThere(), 6);

  WriteMember("GameServerLine.FailsWith", "no disk");
  playerDataRequiresUpdate = 1;
  PlayerDataManager::Instance->SavePlayerDataAll();
  // The flag can't tell when a failed attempt is over, since it stays at 1, so the wait is for
  // isSaving.
  EXPECT_TRUE(Until(world, [&] { return world.Read("PlayerDataManager.isSaving") == "false"; }));
  EXPECT_EQ(playerDataRequiresUpdate, 1) << "it is still owed";
}

// --- killed while the file takes the place of what the device has
TEST_F(KilledGame, HasAllOfItsFileOrNothing) {
  Do({"given level 35", "given pref coinTotal 1234", "given LocalFacebookLogin.User Killed",
      "given LocalFacebookLogin.HasLoggedIn true", "start", "until scene Map0 within 20",
      "until log \"File upload success\" within 20", "device tablet", "given level 3", "given pref coinTotal 77",
      "given LocalFacebookLogin.User Killed", "start", "until text PLAY within 20",
      "call PlayerDataManager.FacebookLogin"});
  // The level decides which full set must be there: 35 with 1234 coins and 3 stars, or else 77
  // coins and no stars on level 35. Any mixture means that a kill came halfway through the
  // writing.
  auto isWhole = [this] {
    bool isRestored = StaticPlayerPref::LastOpenedLevel() == 35;
    return Sees(isRestored ? "pref coinTotal 1234" : "pref coinTotal 77") &&
           LevelStarController::Instance->TryGetLevelStarValue(35) == (isRestored ? 3 : 0);
  };
  static constexpr auto aFrame = "wait 0.0167";
  RecordUntil("pref lastOpenedLevel 35", aFrame);
  // Goes a few frames beyond the moment the level appears, to catch values that would be written
  // after it.
  for (int frame = 0; frame < 5; ++frame) Record(aFrame);
  EXPECT_GT(moments.size(), 1u);
  for (auto& moment : moments) {
    StartAt(moment);
    EXPECT_TRUE(isWhole());
    // Each restart must also finish the job: wherever the game was killed, it ends up with the
    // file's level.
    Do({"until pref lastOpenedLevel 35 within 20", "until scene Map0 within 20"});
    EXPECT_TRUE(isWhole());
  }
}

// A new phone begins with what the old one had some days ago.
TEST_F(KilledGame, HasAllThatWasWonSinceItsBackup) {
  Do({"given level 35", "given pref coinTotal 100", "given LocalFacebookLogin.User Restored",
      "given LocalFacebookLogin.HasLoggedIn true", "start", "until scene Map0 within 20", "wait 8", "away +5s",
      "wait 3"});
  // Stored at 100 coins, before 50 more are added and sent, so the file is ahead of this backup.
  auto backup = Stored();
  Do({"call PurchaserManager.AddCoin 50", "away +5s", "wait 3",
      "expect LocalBackend.IsInFile \"facebook Restored\" 150 == true"});
  StartAt(backup);
  // The old 100 must give way to the file's 150, not be added to it. The 7 coins after that show
  // that the device goes on from there: 157 on both sides.
  Do({"until scene Map0 within 20", "expect pref coinTotal 100", "set LocalFacebookLogin.User Restored",
      "call PlayerDataManager.FacebookLogin", "until pref coinTotal 150 within 20", "call PurchaserManager.AddCoin 7",
      "away +5s", "wait 3", "expect pref coinTotal 157",
      "expect LocalBackend.IsInFile \"facebook Restored\" 157 == true"});
}
