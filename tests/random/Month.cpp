/*
 * Plays random days on one or two devices and checks each evening that coins, levels and purchases
 * are right. A day may begin with a wrong clock or no network, and after play and perhaps a
 * purchase the game is killed; the evening sets clock, network and store right before anything is
 * checked. Check compares with what it noted the evening before, so it runs once ahead of the
 * first day.
 */
#include "random/Month.h"

#include "app/goods/Goods.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Log.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/rewards/AwardExtensions.h"
#include "store/catalogue/Products.h"

static constexpr auto largestPack = "tumbix_106_extra", seasonPass = "tumbix_801_battlepass";

static void Expect(bool isTrue, const std::string& problem) {
  if (!isTrue) throw std::runtime_error(problem);
}

void Month::Play(int days) {
  player.Do("given level 20");
  player.Do(Format("given clock {0}", today.ToText()));
  Start();
  player.ComeToRest();
  Check();
  for (day = 1; day <= days; ++day) {
    if (HasTwoDevices) TakeDevice();
    if (HasWrongClocks && player.dice.Range(0, 3) == 0) SetClockWrong();
    if (player.StaysOffline || player.dice.Range(0, 5) == 0) player.Do("given LocalConnectivity.IsOffline true");
    Start();
    player.PlayFor(player.dice.Range(5.0f, 30.0f));
    // The number is asked for once, before the first of these levels is won.
    for (int levels = LevelsToday(days - day); levels > 0; --levels) player.WinLevel();
    if (player.dice.Range(0, 3) == 0) Buy();
    PlayUntilKilled();
    SpendEvening();
    Check();
    Sleep();
  }
  if (days >= 30 && !player.StaysOffline && !HasTwoDevices) CheckFeatures();
}

void Month::TakeDevice() {
  // Odd days are the phone's and even ones the tablet's. The ledger gets the same 1 or 0, so its
  // notes stay with the right device.
  player.Do(day % 2 == 1 ? "device phone" : "device tablet");
  ledger.GoOnWith(day % 2);
  // On the second day the tablet is taken for the first time and has to be signed in before play.
  if (day != 2) return;
  Start();
  player.ComeToRest();
  company.SignIn();
  player.ComeToRest();
}

// --- the network. On two devices one start in three finds none, or a service that is late or busy, for a while.
void Month::Start() {
  static constexpr struct {
    const char *member, *trouble, *well;
  } troubles[] = {{"LocalConnectivity.IsOffline", "true", "false"},
                  {"LocalBackend.Delay", "20", "0.05"},
                  {"LocalBackend.FailsWith", "busy", "\"\""},
                  {"GameServerLine.FailsWith", "busy", "\"\""}};
  player.Do(Company::oneAccount);
  // Stays as it is until the next start: SpendEvening waits longer because of it, and CheckVisit
  // doesn't count windows.
  isTroubled = HasTwoDevices && player.dice.Range(0, 3) == 0;
  if (!isTroubled) return player.Do("start");
  auto& now = troubles[player.dice.Range(0, int(std::size(troubles)))];
  player.Do(Format("given {0} {1}", now.member, now.trouble));
  player.Do("start");
  player.Do(Format("wait {0}", player.dice.Range(1, 40)));
  player.Do(Format("set {0} {1}", now.member, now.well));
}

// --- clocks. The time server is always right.
void Month::Sleep() {
  int days = player.dice.Range(0, 12) == 0 ? 7 : 1;
  player.Do("kill");
  player.Do(Format("clock +{0}d", days));
  // Moves with each night but not with a wrong clock, so it keeps the true day.
  today = today + TimeSpan::Days(days);
}
void Month::SetClockWrong() {
  static constexpr int days[] = {-365, -30, -7, -1, 1, 2, 7, 30, 365};
  daysAhead = days[player.dice.Range(0, int(std::size(days)))];
  player.Do(Format("clock {0}{1}d", daysAhead > 0 ? "+" : "", daysAhead));
  // The server is shifted against the clock, so that its time stays true: 7 days ahead give "+7d"
  // and -604800 seconds. A negative number brings its own sign.
  player.Do(Format("given LocalTimeServer.SecondsAhead {0}", -daysAhead * 86400));
}
void Month::SetClockRight() {
  if (daysAhead == 0) return;
  player.Do(Format("clock {0}{1}d", daysAhead < 0 ? "+" : "", -daysAhead));
  player.Do("given LocalTimeServer.SecondsAhead 0");
  daysAhead = 0;
}

// --- levels
int Month::LevelsToday(int daysLeft) {  // in the last days so many that the map's end is reached in time
  static constexpr int hurry = 5;
  int levelsLeft = SceneSlots::LatestReleasedLevel.Ask() - StaticPlayerPref::LastOpenedLevel();
  // With 40 levels and 5 days left it is 40 / 4 + 1 = 11. The max keeps the divisor at 1 on the
  // last two days, when daysLeft - 1 is 0 or less.
  return player.StaysOffline || daysLeft > hurry ? player.dice.Range(0, 3) : levelsLeft / std::max(1, daysLeft - 1) + 1;
}

// --- purchases
void Month::Buy() {
  static constexpr float delays[] = {0.05f, 3, 20, 90};  // seconds until the store answers
  player.Do(Format("set LocalAppStore.Delay {0}", delays[player.dice.Range(0, int(std::size(delays)))]));
  bool isApprovedLater = !player.StaysOffline && player.dice.Range(0, 4) == 0;
  // The pass comes first, and the pack once he has it. `passMonth` is set by Check, so it tells of
  // the evening before.
  player.Do(Format("call {0} {1}", isApprovedLater ? "LocalAppStore.Sell" : "PurchaserManager.BuyConsumable",
                   passMonth == 0 ? seasonPass : largestPack));
}

int Month::CoinsPaidFor() const {
  // What the store has sold is the measure, not what the game has handed out. Ids without a
  // product or contents add nothing.
  auto sold = FromJson<OrderedMap<std::string, int>>(ReadMember("LocalAppStore.Counts"));
  int coins = 0;
  for (auto& [id, count] : sold)
    if (auto* product = Products::Find(id); product && product->Contents())
      for (auto& gift : GetGiftAmounts(product->Contents()))
        if (gift.type == GiftType::Coin) coins += count * gift.amount;
  return coins;
}

// --- a day
void Month::PlayUntilKilled() {
  player.PlayFor(player.dice.Range(0.0f, 30.0f));
  player.Do("kill");
}

void Month::SpendEvening() {
  SetClockRight();
  player.Do(Format("given LocalConnectivity.IsOffline {0}", player.StaysOffline ? "true" : "false"));
  player.Do("given LocalAppStore.Delay 0.05");
  Start();
  // Cleared after the start, so that CheckVisit sees the windows of this visit alone.
  player.Windows.clear();
  player.ComeToRest();
  CheckVisit();
  if (player.StaysOffline) return;
  // The player's file and thanks for a purchase may come as late as the network.
  if (isTroubled || !RandomPlayer::Holds("LocalAppStore.Open == {}")) {
    player.Do("until PlayerDataManager.isFileInUse == false within 120");
    player.Do("wait 30");
    player.ComeToRest();
  }
  // Each purchase must be finished by now, or Check would count coins as paid for that may not
  // have come yet.
  player.Do("until LocalAppStore.Open == {} within 60");
  if (!HasTwoDevices && player.dice.Range(0, 12) == 0) company.ChangePhone();
  else company.Meet();
  if (!HasTwoDevices) return;
  company.SignIn();  // he may have signed out
  // Tomorrow the other device goes on from what is saved here.
  company.Save();
}

// What comes by itself comes once in a visit, but for thanks for several purchases.
void Month::CheckVisit() {
  if (isTroubled) return;  // the file that comes then opens the map anew
  std::set<std::string> shown;
  // A window that stays open is noted once, so a name that is here twice was opened twice.
  for (auto& window : player.Windows)
    Expect(shown.insert(window).second || window == "Popup_PurchaseCompleted", window + " comes twice");
}

// The last one is the league's, once all levels are won.
void Month::CheckFeatures() {
  static constexpr std::string_view features[] = {
      "Popup_Campaign",         "Popup_BattlePass",      "Popup_DailyEventTarget",
      "Popup_MiniGameMenuPlay", "Popup_EndlessTreasure", "Popup_LuckyWheel",
      "Popup_LevelChestClaim",  "Popup_PiggyPopup",      "Popup_EnterChampionLeague"};
  // The place in the order of first appearance. A window that has never come gets the size of the
  // list, which the first check below refuses.
  auto placeOf = [this](std::string_view feature) {
    return std::ranges::find(player.AllWindows, feature) - player.AllWindows.begin();
  };
  auto league = placeOf(features[std::size(features) - 1]);
  for (auto feature : features) {
    Expect(placeOf(feature) < std::ssize(player.AllWindows), Format("{0} has never come", feature));
    // The league is compared with itself, too, hence not strictly less.
    Expect(placeOf(feature) <= league, Format("the league comes before {0}", feature));
  }
}

void Month::Check() {
  if (Goods::AmountOwed(GiftType::Coin) > 0) {  // a season may have ended under an open window
    player.Do("start");
    player.ComeToRest();
  }
  Expect(Goods::AmountOwed(GiftType::Coin) == 0, "coins are still owed");
  int paid = CoinsPaidFor(), coins = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal);
  // Bought coins are left out: with 1200 free yesterday and 11500 today, of which 10000 were paid
  // for, the gain is 300.
  int gain = coins - paid - std::exchange(freeCoins, coins - paid);
  std::printf("%s level %d, %d coins, %d of them bought, %+d today\n", today.ToText().c_str(),
              StaticPlayerPref::LastOpenedLevel(), coins, paid, gain);
  static constexpr int mostInADay = 5'000;  // by play and smaller purchases
  // The exchange gives the answer of the check before. On days 1 and 2 the ledger therefore begins
  // anew, as the tablet has only just joined; from day 3 on the sums are compared. With one device
  // it begins anew each time.
  if (HasTwoDevices && std::exchange(hasLedgerBegun, day > 1))
    Expect(coins == ledger.All(), Format("{0} coins were won or bought on either device", ledger.All()));
  else ledger.Begin();
  Expect(std::abs(gain) < mostInADay, Format("{0} coins have come, and {1} were paid for", coins, paid));
  Expect(StaticPlayerPref::LastOpenedLevel() >= level, "levels are lost");
  level = StaticPlayerPref::LastOpenedLevel();
  Expect(paid == 0 || StaticPlayerPref::RemoveAdsActive(), "there are ads again");
  bool hasPass = RandomPlayer::Holds("BattlePassManager.IsPaidBattlePassBought == true");
  int month = DeviceClock::UtcNow().Month();  // visits elsewhere take their time, too
  // A pass may end only with its month: one noted in month 12 must still be there in 12, but may
  // be gone in 1. Then `passMonth` falls to 0 and Buy takes a pass again.
  Expect(hasPass || passMonth != month, "the season pass is lost");
  passMonth = hasPass ? month : 0;
}
