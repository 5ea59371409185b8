// What was paid for is the player's on all his devices, whenever one of them is killed.
#include "../KilledGame.h"
#include "app/goods/Goods.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/data/Templates.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "online/save/AccountCopies.h"
#include "online/save/PlayerDataManager.h"
#include "platform/social/FacebookLogin.h"
#include "store/purchase/PurchaserManager.h"

static constexpr int coinsAtFirst = 70000, coinsOfPack = 60000, price = 60;

// Two devices with a game that only saves and sells. One of them is killed after one of its writes. Then the player
// goes on there, or on the other one.
class PlayedDevices {
 public:
  PlayedDevices(int killAt, bool isLeft) : killAt(killAt), isLeft(isLeft) {
    DefineTemplate("scenes/Savings", R"({ "InternetConnectionListener": {}, "PlayerDataManager": {} })");
  }
  ~PlayedDevices() { ForgetDefinedTemplates(); }

  // Does the acts one by one. Once the game was killed and left, acts are skipped until one names
  // a device, as nobody is there to do them.
  void Play(const std::string& acts) {
    std::istringstream words(acts);
    for (std::string act; words >> act;) {
      if (hasLeft && !IsDevice(act)) continue;
      hasLeft = false;
      try {
        Do(act);
      } catch (const Left&) {
        hasLeft = true;
      }
    }
    // No device was named after the kill, so the last one is started again after all.
    if (std::exchange(hasLeft, false)) Start(), Rest();
  }
  // The writes are counted across all calls of Play(), so a later call can still reach killAt.
  bool WasKilled() const { return writes >= killAt; }
  void ExpectAllThatWasPaidFor() {
    int all = coinsAtFirst + coinsOfPack * std::stoi(ReadMember("LocalAppStore.Sold"));
    // With two packs sold and one price spent, 189940 is expected exactly. After PutFile() `spent`
    // is only the most that may be missing, so then just the range is checked.
    EXPECT_LE(Coins(), all);
    EXPECT_GE(Coins(), all - spent);
    if (!isReplaced) {
      EXPECT_EQ(Coins(), all - spent);
    }
  }

 private:
  struct Left {};
  static bool IsDevice(const std::string& act) { return act.starts_with("phone") || act.starts_with("tablet"); }

  void Do(const std::string& act) {
    if (IsDevice(act)) return GoOnWith(act);
    if (act == "ann" || act == "bob") return SignIn(act);
    if (act == "delete") AccountCopies::Owner = "", CallOperation("PlayerDataManager.FacebookLogOut");
    else if (act == "out") PlayerDataManager::Instance->FacebookLogOut().Forget();
    else if (act == "buy") CallOperation("LocalAppStore.Sell tumbix_106_extra"), VisitStore();
    else if (act == "claim") return Claim();
    else if (act == "win") StaticPlayerPref::SetLastOpenedLevel(StaticPlayerPref::LastOpenedLevel() + 1);
    else if (act == "spend") spent += Goods::Pay(price) ? price : 0;
    else if (act == "save") PlayerDataManager::Instance->SavePlayerDataAll();
    else if (act.find('=') != act.npos) PutFile(act);
    else if (!WasKilled()) {
      // The numbers hold for the undisturbed story. After a kill, acts may have been left out.
      EXPECT_EQ(Coins(), std::stoi(act));
    }
    Rest();
  }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); }

  // "phone-alone": the player's file can't be reached from there.
  void GoOnWith(const std::string& act) {
    // The part before the hyphen; without one, find gives npos and substr takes the whole act.
    auto device = act.substr(0, act.find('-'));
    if (!seen.empty()) game.Do("device " + device);
    // Only a device's first visit gives it progress. The phone starts at level 20 and the tablet
    // at 3, with the same coins.
    if (seen.insert(device).second) {
      game.Do(device == "phone" ? "given pref lastOpenedLevel 20" : "given pref lastOpenedLevel 3");
      game.Do(Format("given pref coinTotal {0}", coinsAtFirst));
    }
    game.Do(act == device ? "given LocalBackend.IsOffline false" : "given LocalBackend.IsOffline true");
    game.Do("given LocalBackend.Delay 0");
    Start();
    Rest();
  }
  void Start() {
    game.Do("start");
    game.Do("wait 0.05");
    VisitStore();
    // Taken last, so that what the start itself writes isn't counted as a write to kill after.
    before = KilledGame::Stored();
  }
  static void VisitStore() { PurchaserManager::Instance->AskAgain(); }  // which hands out what is open

  void SignIn(const std::string& name) {
    if (PlayerDataManager::FacebookLoggedIn() && ReadMember("LocalFacebookLogin.User") != name) Do("out");
    WriteMember("LocalFacebookLogin.User", name);
    // A kill during Rest() restarts the game and may undo the sign-in, so it is tried until it has
    // worked.
    while (!PlayerDataManager::FacebookLoggedIn()) {
      PlayerDataManager::Instance->FacebookLogin().Forget();
      Rest();
    }
  }
  // "bob=60100": he has played elsewhere, and has so many coins there. Ann has come a level further.
  void PutFile(const std::string& act) {
    isReplaced = true;
    auto end = act.find('=');
    auto player = act.substr(0, end), coins = act.substr(end + 1);
    // With bob=60100 up to 9900 of the first 70000 may be gone; with ann=70000 nothing.
    spent += std::max(0, coinsAtFirst - std::stoi(coins));  // a further copy takes the place of what was won
    CallOperation(Format(
        R"(LocalBackend.PutFile "facebook {0}" '{"lastOpenedLevel":{2},"boosterAmounts":{"keyData":[7],"valueData":[{1}]}}')",
        player, coins, player == "ann" ? 41 : 40));
  }
  void Claim() {
    auto waiting = [] { return Receipt::Waiting({ProductFamily::NormalPack}); };
    // Asked again after each one, since the game may have been restarted in Rest() and the earlier
    // list may be out of date.
    for (auto next = waiting(); !next.empty(); next = waiting()) {
      Goods::Give(next[0].What());
      Rest();
    }
  }

  void Rest() {
    auto isBusy = [](const char* what) { return ReadMember(what) == "true"; };
    // A busy frame starts the count anew, so seven more frames in a row have to pass without
    // saving or use of the file.
    for (int quiet = 0; quiet < 8; ++quiet) {
      Frame();
      if (isBusy("PlayerDataManager.isSaving") || isBusy("PlayerDataManager.isFileInUse")) quiet = 0;
    }
  }
  void Frame() {
    game.Do("wait 0.0167");
    auto now = KilledGame::Stored();
    // All that is stored within one frame counts as one write. The exchange keeps the new state
    // for the next frame, whether or not it differs.
    if (std::exchange(before, now) == now) return;
    // Equal only once, so a game that has been killed isn't killed again.
    if (++writes != killAt) return;
    game.Do("kill");
    // Goes up through Rest() and Do() to Play(), which skips the remaining acts on this device.
    if (isLeft) throw Left();
    Start();
  }

  Scenario game{"Savings"};
  std::set<std::string> seen;
  KilledGame::Files before;
  int killAt, writes = 0, spent = 0;
  bool isLeft, hasLeft = false, isReplaced = false;
};

static void ExpectAllThatWasPaidFor(bool isLeft) {
  const struct {
    const char *what, *acts;
  } cases[] = {
      {"one device buys, the other one wins",
       "phone ann tablet ann phone buy claim save 130000 tablet-alone win tablet 130000"},
      {"both buy", "phone ann tablet ann phone buy claim tablet-alone buy claim win 130000 tablet 190000"},
      {"coins are spent",
       "phone ann tablet ann 70000 phone buy claim spend save tablet 129940 spend save phone 129880 spend tablet-alone "
       "win"},
      {"signed out and in again", "phone ann buy claim out win spend ann 129940"},
      {"another account and back", "phone ann buy claim bob=100 bob phone 100 buy claim 60100 ann 130000"},
      {"his account is deleted", "phone ann buy claim delete bob=70000 bob 130000"},
      {"an account beside his is deleted", "phone ann buy bob delete ann claim 130000"},
      {"a guest buys", "phone buy claim ann=100 ann 60100"},
      {"another account before his file has it",
       "phone ann phone-alone buy claim out phone bob=100 bob 100 ann=70000 ann 130000"},
  };
  for (auto& [what, acts] : cases) {
    bool isOver = false;
    // Kills after write 1, 2, 3 and so on, each time with new devices, until the acts end before
    // that write is reached.
    for (int killAt = 1; !isOver; ++killAt) {
      SCOPED_TRACE(Format("{0}, killed after write {1}", what, killAt));
      PlayedDevices devices(killAt, isLeft);
      devices.Play(acts);
      // Asked before the closing acts below, which write too and could reach killAt themselves.
      isOver = !devices.WasKilled();
      devices.Play("tablet ann claim save phone ann claim save");
      devices.ExpectAllThatWasPaidFor();
      // Back to the tablet, to see that it also has what the phone saved last.
      devices.Play("tablet");
      devices.ExpectAllThatWasPaidFor();
      isOver |= testing::Test::HasFailure();
    }
  }
}
TEST(PaidGoods, AreThereOnceTheKilledDeviceIsStartedAgain) { ExpectAllThatWasPaidFor(false); }
TEST(PaidGoods, AreThereOnceTheOtherDeviceIsTaken) { ExpectAllThatWasPaidFor(true); }

// Each device's bank holds what it holds, and both are broken for the same receipt.
TEST(PaidGoods, AreWhatTheFullerBankHeld) {
  TestWorld world;
  Receipt receipt{"tumbix_402_piggy", "1"};
  receipt.Owe({{GiftType::Coin, 500}});
  Goods::Give(receipt.What());
  auto other = PlayerDataClass::LoadFromPrefs();
  Goods::Settle(receipt.What());
  receipt.Owe({{GiftType::Coin, 800}});
  // The receipt had given 500 already, so the second amount adds only 300.
  EXPECT_EQ(Storage::Get("coinTotal", 0), 800);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 0);
  // The copy with the 500 comes to 800 and not to 1300, as both amounts are of one receipt.
  other = other.MergedWith(PlayerDataClass::LoadFromPrefs());
  EXPECT_EQ(*other.boosterAmounts.Find(GiftType::Coin), 800);
}

// It was paid for on another device, which hasn't given it yet. This one keeps its own progress.
TEST(PaidGoods, AreWhatTheBankHeldElsewhere) {
  TestWorld world;
  auto elsewhere = PlayerDataClass::LoadFromPrefs();
  elsewhere.banksAskedFor["tumbix_402_piggy"].Coins = 5000;
  PlayerDataClass::LoadFromPrefs().MergedWith(elsewhere).SaveToPrefs();
  Bought(ProductFamily::PiggyBank).Raise({"tumbix_402_piggy", "1"});
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 5000);
}

// The server gives it once, so another copy mustn't take it away.
TEST(PaidGoods, HoldTheLeaguesPrize) {
  TestWorld world;
  auto elsewhere = PlayerDataClass::LoadFromPrefs();
  // The copy above was made before this, so it learns of the prize only by merging.
  Goods::Owe("ChampionPrize 5-7", {{GiftType::Coin, 300}});
  Goods::Give("ChampionPrize 5-7");
  elsewhere = elsewhere.MergedWith(PlayerDataClass::LoadFromPrefs());
  EXPECT_EQ(*elsewhere.boosterAmounts.Find(GiftType::Coin), 300);
}
