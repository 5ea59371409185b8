// Several accounts on several phones, in histories of chance: each account has what it would have on phones of its own.
#include <nlohmann/json.hpp>
#include <random>

#include "../KilledGame.h"
#include "app/goods/OwedBook.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/data/Templates.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "liveops/pass/BattlePassManager.h"
#include "online/save/AccountCopies.h"
#include "online/save/PlayerDataManager.h"
#include "platform/social/FacebookLogin.h"
#include "store/purchase/PurchaserManager.h"

// More than chance can spend: a game has 40 acts of at most 100 coins each, 4000 in all, so no
// balance falls below zero.
static constexpr int coinsAtFirst = 10'000;
static constexpr const char *phones[]{"phone", "tablet", "third"}, *names[]{"ann", "bob", "cid"};
static constexpr auto pass = "tumbix_801_battlepass";
static constexpr const char* products[]{"tumbix_106_extra", "tumbix_402_piggy", "tumbix_7021_endless", pass};
static constexpr const char* operations[]{"LoginWithFacebook",  "GetFiles", "Download",
                                          "InitiateFileUpload", "Upload",   "FinalizeFileUpload"};

static constexpr Stored<std::string> merged{"sharesOfGoods"};

// Sums the coins still owed for a receipt. The space added on both sides makes the match end at a
// whole word: for "A 1" the debts "A 1" and "A 1 b" count, but "A 12" doesn't.
static int CoinsOwedFor(const Receipt& receipt) {  // and for its parts
  int coins = 0;
  for (auto& debt : OwedBook().Debts)
    if ((debt.For + " ").starts_with(receipt.What() + " "))
      for (auto& gift : debt.Gifts) coins += gift.type == GiftType::Coin ? gift.amount : 0;
  return coins;
}

// Plays the game on two or three phones and keeps books of its own beside it. Acts chosen by dice
// go to the game; won and receipts note what each account ought to have after them. ExpectOwnGoods
// lets everything settle and compares the two.
class LentPhones {
 public:
  explicit LentPhones(unsigned seed) : dice(seed), phoneCount(2 + Roll(2)), nameCount(2 + Roll(2)) {
    DefineTemplate("scenes/Savings",
                   R"({ "InternetConnectionListener": {}, "PlayerDataManager": {}, "AppleSignAuthorization": {} })");
    // Books a purchase when the game announces it. While playerId and the owner differ, a sign-in
    // isn't complete and the receipt counts for the phone's guest.
    hearing[0] = PurchaserManager::OnPurchaseSuccess.Always([this](const Receipt& receipt, bool) {
      EXPECT_TRUE(delivered.insert({phone, receipt.number}).second) << "to another account of this phone";
      auto& coins = receipts[playerId.Get() == AccountCopies::Owner.Get() ? Owner() : phone][receipt.What()];
      // The larger amount is kept, not the sum: a receipt can be announced on another phone as
      // well, and part of its goods may have been taken by then.
      coins = std::max(coins, CoinsOwedFor(receipt));
    });
    // Moves the guest's receipts to the account and leaves him none, so that the next one to sign
    // in on this phone doesn't get them too.
    hearing[1] = merged.Changed().Always([this](const std::string&) {  // what a guest has bought goes to who signs in
      if (!playerId.Get().empty()) receipts[Owner()].merge(std::exchange(receipts[phone], {}));
    });
    GoOnWith(0);
    // Each account begins with a file on the server: level 20 to 22 and 10,000 coins, all of them
    // entered as the share of a phone that isn't in the game.
    for (int name = 0; name < nameCount; ++name)
      CallOperation(Format(
          R"(LocalBackend.PutFile "{3} {0}" '{"lastOpenedLevel":{1},"boosterAmounts":{2},"shares":{"former phone":{2}}}')",
          names[name], 20 + Roll(3), Format(R"({"keyData":[7],"valueData":[{0}]})", coinsAtFirst),
          IsPhones(name) ? "apple" : "facebook"));
  }
  // Both signals outlive this object and their handlers hold this, so they are removed before the
  // next seed makes another one.
  ~LentPhones() {
    PurchaserManager::OnPurchaseSuccess.Remove(hearing[0]);
    merged.Changed().Remove(hearing[1]);
    ForgetDefinedTemplates();
  }

  // Half of the acts are followed by a rest until all is saved. After the others 1 to 12 frames
  // pass, so that the next act falls into the middle of a sign-in or a transfer.
  void PlayOn() {
    Act();
    if (Roll(2)) return Rest();
    for (int frames = 1 + Roll(12); frames > 0; --frames) Frame();
  }

  // In the end each signs in on each phone. Twice, for a later one may have something to send.
  void ExpectOwnGoods() {
    // From here on answers arrive again, or the accounts might not settle.
    Lose("");
    for (int visit = 0; visit < 3 * phoneCount; ++visit) {
      GoOnWith(visit % phoneCount);
      for (int name = 0; name < nameCount; ++name) {
        Rest();
        SignIn(name);
        Rest();
        // ExpectOwn counts all coins of a receipt as owned, so none may still be waiting to be
        // claimed.
        Claim(true);
        Rest();
        game.Do("away +2m");
        Rest();
        // Checked in the third round only. With two phones, visits 0 to 3 bring everything
        // together, and visits 4 and 5 compare.
        if (visit >= 2 * phoneCount) ExpectOwn();
      }
    }
  }
  // What was done, in short words, for the message of a failed seed.
  std::string history;

 private:
  static bool IsPhones(int name) { return name == 1; }  // Bob signs in with the phone's own login
  // Gives 0 to sides - 1. The numbers of mt19937 are fixed by the standard, so a seed leads to the
  // same acts with any library.
  int Roll(int sides) { return int(dice() % unsigned(sides)); }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); }
  // Compares the game with the books: first coins, plus what was won, plus all receipts. With -40
  // won and one receipt of 500 that is 10,460. The pass has to be there exactly if one of the
  // receipts is for it.
  void ExpectOwn() {
    int coins = coinsAtFirst + won[Owner()];
    bool hasPass = false;
    for (auto& [what, ofReceipt] : receipts[Owner()]) {
      coins += ofReceipt;
      hasPass |= what.find(pass) != what.npos;
    }
    auto who = Format("{0} on the {1}", Owner(), phone);
    EXPECT_EQ(Coins(), coins) << who;
    EXPECT_EQ(BattlePassManager::IsPaidBattlePassBought(), hasPass) << who;
  }
  // The key for the books: the account that owns what is on the phone or, for a guest, the name of
  // the phone.
  std::string Owner() const {
    std::string owner = AccountCopies::Owner;
    return owner.empty() ? phone : owner;
  }

  // One act out of 14 equal chances. Signing in has two of them and Win, the default, has three:
  // 11, 12 and 13.
  void Act() {
    switch (Roll(14)) {
      case 0:
        return GoOnWith(Roll(phoneCount));
      case 1:
      case 2:
        return SignIn(Roll(nameCount));
      case 3:
        return SignOut();
      case 4:
        return Lose(Roll(2) ? "" : operations[Roll(int(std::size(operations)))]);
      case 5:
        // Ends the game at whatever point it has reached, with no rest before it; the next start
        // has to cope with what was saved.
        game.Do("kill");
        return Start();
      case 6:
        return Buy(products[Roll(int(std::size(products)))]);
      case 7:
        return Claim();
      case 8:
        game.Do("away +2m");
        return;
      case 9:
        history += "ends ";
        return FacebookLogin::Instance->LogOut();
      case 10:
        history += "ends, ";
        game.Do("given LocalFacebookLogin.HasLoggedIn false");
        // Start waits 0.05 seconds, so with a delay of 0.3 the acts that follow come before the
        // login has answered.
        return Start(0.3f);
      default:
        return Win(Roll(200) - 100);
    }
  }

  void GoOnWith(int next) {
    history += Format("\n{0}: ", phones[next]);
    // The first call comes from the constructor, when there is no phone to change from.
    if (!phone.empty()) game.Do(Format("device {0}", phones[next]));
    phone = phones[next];
    Start();
  }
  // The settings are given before "start", so they hold from the first frame. The lost answers are
  // among them because Lose sets them for the running game.
  void Start(float networkDelay = 0.05f) {
    history += "start ";
    game.Do(Format("given LocalFacebookLogin.Delay {0}", networkDelay));
    game.Do(Format("given LocalBackend.LosesAnswers {0}", lost.empty() ? "false" : "true"));
    game.Do(Format("given LocalBackend.Only \"{0}\"", lost));
    game.Do("start");
    game.Do("wait 0.05");
  }
  // An empty name means that nothing is lost.
  void Lose(const char* operation) {  // its answers
    history += Format("lose:{0} ", operation);
    lost = operation;
    WriteMember("LocalBackend.LosesAnswers", lost.empty() ? "false" : "true");
    WriteMember("LocalBackend.Only", lost);
  }
  void SignIn(int name) {
    auto* login = IsPhones(name) ? "LocalAppleLogin.User" : "LocalFacebookLogin.User";
    bool isIn = IsPhones(name) ? PlayerDataManager::AppleLoggedIn() : PlayerDataManager::FacebookLoggedIn();
    // Already signed in by this login and under this name: signing out and in again would only
    // repeat it.
    if (isIn && ReadMember(login) == names[name]) return;
    SignOut();
    history += Format("{0} ", names[name]);
    WriteMember(login, names[name]);
    // The answer isn't awaited. The frames that follow bring it, so another act can overtake it.
    auto& manager = *PlayerDataManager::Instance;
    (IsPhones(name) ? manager.SignInWithApple() : manager.FacebookLogin()).Forget();
  }
  void SignOut() {
    history += "out ";
    PlayerDataManager::Instance->FacebookLogOut().Forget();
    if (PlayerDataManager::AppleLoggedIn()) PlayerDataManager::Instance->SignOutWithApple();
  }
  // The books and the game change together, by -100 to 99 coins.
  void Win(int coins) {            // or spend them
    if (Owner() == phone) return;  // a guest's count as long as he is further
    history += Format("{0} ", coins);
    won[Owner()] += coins;
    PurchaserManager::AddCoin(coins);
  }
  // Sells the product in the local store and has the manager ask for it. The coins are booked by
  // the handler of OnPurchaseSuccess, as only there is it known whose they are.
  void Buy(const char* product) {
    if (product == pass && BattlePassManager::IsPaidBattlePassBought()) return;  // it isn't sold twice
    history += "buy ";
    CallOperation(Format("LocalAppStore.Sell {0}", product));
    PurchaserManager::Instance->AskAgain();
  }
  void Claim(bool isAll = false) {
    history += "claim ";
    for (auto& debt : OwedBook().Debts)
      if (Receipt::IsFor(debt.For) && (isAll || Roll(3))) Goods::Give(debt.For);
  }

  // Runs frames until nothing is being saved. A busy frame sets quiet to 0 and the loop makes it
  // 1, so seven more quiet frames have to follow the last busy one; without any, eight pass. There
  // is no upper limit.
  void Rest() {
    auto isBusy = [](const char* what) { return ReadMember(what) == "true"; };
    for (int quiet = 0; quiet < 8; ++quiet) {
      Frame();
      if (isBusy("PlayerDataManager.isSaving") || isBusy("PlayerDataManager.isFileInUse")) quiet = 0;
    }
  }
  void Frame() { game.Do("wait 0.0167"); }

  Scenario game{"Savings"};
  // Has to stand before the two counts: members are initialized in this order, and both counts are
  // rolled with it.
  std::mt19937 dice;
  int phoneCount, nameCount;
  // The phone in use, empty until the first GoOnWith, and the operation whose answers get lost,
  // empty for none.
  std::string phone, lost;
  Connection hearing[2];
  std::set<std::pair<std::string, std::string>> delivered;  // receipts, by phone
  std::map<std::string, int> won;                           // by account, less what it has spent
  // The coins of the receipts that have come to it; a guest's by his phone.
  std::map<std::string, std::map<std::string, int>> receipts;
};

TEST(Accounts, NeverTouchEachOther) {
  // Thirty histories of 40 acts. The first that fails ends the test and prints its seed and acts,
  // which is enough to play it again.
  for (unsigned seed = 0; seed < 30; ++seed) {
    LentPhones players(seed);
    for (int act = 0; act < 40; ++act) players.PlayOn();
    players.ExpectOwnGoods();
    if (testing::Test::HasFailure()) FAIL() << "seed " << seed << players.history;
  }
}

// --- what an account has
static void SignIn(const char* account, const PlayerDataClass& file) {
  // The owner changes first, so that the line below merges the file into this account's values and
  // not into those of the one before.
  AccountCopies::SignIn(account, file);
  PlayerDataClass::LoadFromPrefs().MergedWith(file).SaveToPrefs();
}

// All that the phone keeps, but for copies that are put away.
using Values = std::map<std::string, std::string>;
static Values StoredValues() {
  Values values;
  auto device = PlayerDataClass::LoadFromPrefs().device;  // has another name on each
  for (auto& key : Storage::Keys()) {
    // A space in the key marks a copy that is put away, such as "ann playerOnServer".
    if (key.find(' ') != key.npos) continue;
    // Read both as text and as number and joined, so that a change in either is noticed whatever
    // kind the value has.
    auto text = Format("{0}{1}", Storage::Get(key, ""), Storage::Get(key, 0));
    // An empty name is found at position 0 again and again, so without the check for it the loop
    // would not end.
    for (std::size_t at; !device.empty() && (at = text.find(device)) != text.npos;) text.erase(at, device.size());
    values[key] = text;
  }
  return values;
}
// Names the keys of the first that the second lacks or has with another value; keys that only the
// second has aren't named. The map is sorted, capitals before small letters, so the result can be
// compared with a fixed text.
static std::string Differences(const Values& one, const Values& other) {
  std::string keys;
  for (auto& [key, value] : one)
    if (auto at = other.find(key); at == other.end() || at->second != value) keys += key + " ";
  return keys;
}

// A file with something in each member, so that a member which doesn't follow its account shows
// up. It needs a running world, since the piggy bank's and the pass's data start from copies that
// their managers give.
static PlayerDataClass AllThatThereIs() {
  auto file = *PlayerDataClass::Read(
      R"({"lastOpenedLevel":45,"lastOpenedMiniGameLevel":20,"levelStars":{"keyData":[3,40],"valueData":[1,2]},)"
      R"("removeAds":true,"isTestUser":true,"boosterAmounts":{"keyData":[1,2,3,4,5,6,7,8],"valueData":[1,2,3,4,5,6,7,8]},)"
      R"("taken":{"harvestedFromLevel":20,"chestClaimLevel":31,"wheels":{"LastClaim":18,"AllUpTo":6,"Levels":[18]}},)"
      R"("endlessTreasureData":{"currentPackageId":3,"lastDayOpened":"1798416000","rounds":2},)"
      R"("paid":[{"receipt":"Purchase tumbix_106_extra 1","kind":7,"amount":5}],)"
      R"("ofEndedSeasons":[{"For":"BattlePassEnded 5","Gifts":[{"type":7,"amount":9}],"IsUntilSettled":true}],)"
      R"("shares":{"tablet":{"keyData":[7],"valueData":[2]}},"banksAskedFor":{"tumbix_402_piggy":{"Coins":5}}})");
  file.piggyData = PiggyBankManager::Instance->PlayerDataCopy();
  file.piggyData.Level = 1, file.piggyData.Progress = 77, file.piggyData.IsTutorialShown = true;
  file.battlePassData = BattlePassManager::Instance->PlayerDataCopy();
  file.battlePassData.Prolong();
  file.battlePassData.Level = 4, file.battlePassData.Progress = 2, file.battlePassData.IsTutorialShown = true;
  file.battlePassData.UpdateClaimData(0, false, true);
  return file;
}

// Ann's phone is lent to Bob. What a copy has of the player has to follow its account there, too.
TEST(Accounts, HaveOnlyWhatBelongsToThePhoneInCommon) {
  auto signInBob = [] {
    SignIn("bob", *PlayerDataClass::Read(
                      R"({"lastOpenedLevel":7,"boosterAmounts":{"keyData":[7],"valueData":[1]},"shares":{"tv":{}}})"));
  };
  // What Bob has on a phone that nobody else has used is the measure for Ann's phone. The inner
  // scope ends that world before the next one begins.
  Values onHisOwn;
  {
    TestWorld world;
    signInBob();
    onHisOwn = StoredValues();
  }
  TestWorld world;
  auto anns = AllThatThereIs();
  auto full = nlohmann::json::parse(anns.Write()), empty = nlohmann::json::parse(PlayerDataClass().Write());
  // Fails as soon as a new member of the file is missing in AllThatThereIs, which would otherwise
  // leave it untested.
  for (auto& [member, value] : full.items()) EXPECT_NE(value, empty[member]) << "Ann has nothing of " << member;

  SignIn("ann", anns);
  // Raised for all products, so that whatever the game notes on a purchase is among the values
  // compared.
  for (auto& product : Products::All()) Bought(product.Family()).Raise({product.id, "1"});
  for (auto* toolIsGiven : {"HammerBoosterGiftPopup", "ColorBallBoosterGiftPopup", "TornadoBoosterGiftPopup"})
    Storage::Set(toolIsGiven, 1);
  auto before = StoredValues();
  signInBob();
  // These keys alone may differ from Bob's own phone: they stay with the phone whoever signs in.
  EXPECT_EQ(Differences(StoredValues(), onHisOwn), "Life LifeBank LifeSpendTime removeAds testButtons testLevels ");
  // Her file is empty this time, so all that comes back has to come from the copy put away on the
  // phone.
  AccountCopies::SignIn("ann", PlayerDataClass());
  EXPECT_EQ(Differences(StoredValues(), before), "");
}

// --- an account that is deleted
static PlayerDataClass FileWith(int level, int coins, const char* device = "tv") {
  // The same coins stand in the total and as the share of the one device, so the two agree: level
  // 45 with 100 coins has 100 under key 7 and 100 for "tv".
  return *PlayerDataClass::Read(Format(R"({"lastOpenedLevel":{0},"boosterAmounts":{2},"shares":{"{1}":{2}}})", level,
                                       device, Format(R"({"keyData":[7],"valueData":[{0}]})", coins)));
}
static void BuyPack() {
  // Owed first, then given under the same name, so that the coins are known to come from a
  // purchase.
  Goods::Owe("Purchase tumbix_106_extra 1", {{GiftType::Coin, 60000}});
  Goods::Give("Purchase tumbix_106_extra 1");
}

// Bob has deleted his account on Ann's phone, and she signs in again.
TEST(Accounts, GetOnlyPurchasesOfADeletedOne) {
  TestWorld world;
  SignIn("ann", FileWith(45, 100));
  SignIn("bob", FileWith(7, 5));
  BuyPack();
  // Bob has 5 + 60,000 coins. Paying 1005 takes his own 5 and 1000 of the bought ones, which
  // leaves 59,000 to pass on.
  Goods::Pay(1005);
  Bought(ProductFamily::SeasonPass).Raise({pass, "2"});
  // This is how the deletion looks from here: the goods are still on the phone but belong to no
  // account.
  AccountCopies::Owner = "";
  AccountCopies::SignIn("ann", PlayerDataClass());
  // Ann keeps her level 45 and her 100 coins and gains what is left of the purchases, coins and
  // pass.
  EXPECT_EQ(Storage::Get("lastOpenedLevel", 0), 45);
  EXPECT_EQ(Storage::Get("coinTotal", 0), 100 + 59000);
  EXPECT_TRUE(BattlePassManager::IsPaidBattlePassBought());
}

// Bob's was at level 40, with 4800 coins.
TEST(Accounts, GoOnWithTheFurtherOneAfterADeletion) {
  // The higher level decides, and its coins are taken whole, not added up: 12 against 40 gives
  // 4800 even when Ann has 800, and 60 against 40 gives her 1300.
  struct {
    const char* what;
    int level, coins, levelThen, coinsThen;
  } cases[]{{"as she has left it", 12, 300, 40, 4800},
            {"she has won more on her tablet", 12, 800, 40, 4800},
            {"she is further there", 60, 1300, 60, 1300}};
  for (auto& anns : cases) {
    TestWorld world;
    SignIn("ann", FileWith(12, 300));
    // Another device than Ann's "tv", so that his coins and hers aren't entered as the share of
    // the same one.
    SignIn("bob", FileWith(40, 4800, "radio"));
    AccountCopies::Owner = "";
    SignIn("ann", FileWith(anns.level, anns.coins));
    EXPECT_EQ(Storage::Get("lastOpenedLevel", 0), anns.levelThen) << anns.what;
    EXPECT_EQ(Storage::Get("coinTotal", 0), anns.coinsThen) << anns.what;
  }
}
