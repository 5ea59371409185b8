// How a bank is broken, and what its coins are owed for. A receipt may come much later than the player has asked for
// the bank, when its week is long over: it pays what the bank held then.
#include "analytics/EventManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "liveops/piggy/PiggyBankManager.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(BankAskedFor, Coins, Week, Receipt)

static constexpr auto freeBank = "PiggyBank";

// --- what was asked for
static const Stored<std::string> askedFor{"PiggyBanksAskedFor"};

BanksAskedFor PiggyBankManager::AskedFor() {
  try {
    if (askedFor.Exists()) return FromJson<BanksAskedFor>(askedFor.Get());
  } catch (const std::exception& error) {
    Log::Warning("The banks that were asked for can't be read: {0}", error.what());
  }
  return {};
}
static void Note(const std::string& productId, const BankAskedFor& bank) {
  auto all = PiggyBankManager::AskedFor();
  all[productId] = bank;
  askedFor = ToJson(all);
}

// Of two notes the later one counts. One that only a receipt has left doesn't know its week: it belongs to what was
// asked for elsewhere, or is the latest.
static bool AreOfOneBank(const BankAskedFor& one, const BankAskedFor& other) {
  bool isOneWeek = one.Week == other.Week || one.Week.empty() || other.Week.empty();
  return isOneWeek && (one.Receipt == other.Receipt || one.Receipt.empty() || other.Receipt.empty());
}
static bool IsLater(const BankAskedFor& one, const BankAskedFor& other) {
  return !other.Week.empty() && (one.Week.empty() || one.Week > other.Week);
}

void PiggyBankManager::HearOfAskedFor(const BanksAskedFor& elsewhere) {
  auto all = AskedFor();
  for (auto& [productId, bank] : elsewhere) {
    if (bank.Week > Instance->playerData.ExpireTime.ToText()) continue;  // noted while a clock was ahead
    auto& own = all[productId];
    if (!AreOfOneBank(own, bank)) {
      if (IsLater(bank, own)) own = bank;
      continue;
    }
    int given = own.Receipt.empty() ? bank.Coins : own.Coins;
    own = {std::max(own.Coins, bank.Coins), std::max(own.Week, bank.Week), std::max(own.Receipt, bank.Receipt)};
    // Its receipt has come to a device that didn't know yet how full it was. What was given already doesn't come again.
    if (given < own.Coins && !own.Receipt.empty()) Goods::OweAtLeast(own.Receipt, {{GiftType::Coin, own.Coins}});
  }
  if (!all.IsEmpty()) askedFor = ToJson(all);
}

struct PiggyBankSale {
  static std::string Week() { return PiggyBankManager::Instance->playerData.ExpireTime.ToText(); }

  static void Ask() {
    auto& piggy = *PiggyBankManager::Instance;
    std::string id = piggy.CurrentBank().PackageId;
    Note(id, {piggy.CurrentProgress(), Week(), ""});
    PurchaserManager::Instance->BuyConsumable(id);
  }

  static int LeastCoins(const std::string& productId) {
    auto& piggy = *PiggyBankManager::Instance;
    int bank = piggy.FindBank(productId);
    return bank < 0 ? 0 : piggy.GetBankData(bank).SoftReward;
  }

  // Without anything to give, the receipt waits for an economy that knows the bank.
  static void Take(const Receipt& receipt) {
    auto& piggy = *PiggyBankManager::Instance;
    piggy.CheckWeek();
    auto asked = PiggyBankManager::AskedFor()[receipt.productId];
    if (!asked.Receipt.empty() && asked.Receipt != receipt.What()) asked = {};  // that was an earlier one
    bool isOfThisWeek = asked.Week.empty() || asked.Week == Week();
    bool isItsTurn = isOfThisWeek && !piggy.IsPiggyEnd() && piggy.CurrentBank().PackageId == receipt.productId;
    int coins = std::max({isItsTurn ? piggy.CurrentProgress() : 0, asked.Coins, LeastCoins(receipt.productId)});
    if (coins <= 0) return;
    receipt.Owe({{GiftType::Coin, coins}});
    Note(receipt.productId, {coins, asked.Week, receipt.What()});  // another device that gets it pays as much
    if (isItsTurn) piggy.BreakBank();
    Report(coins);
  }

  static void BreakFree() {
    auto& piggy = *PiggyBankManager::Instance;
    int coins = piggy.CurrentProgress();
    Goods::OweWithProgress(freeBank, {{GiftType::Coin, coins}});
    piggy.BreakBank();
    Report(coins);
  }

  static void Report(int coins) {
    EventManager::EarnVirtualCurrency("PiggyBank", "Coin", coins, PiggyBankManager::Instance->CurrentLevel());
  }
};
static auto bought = Bought(ProductFamily::PiggyBank).Always(&PiggyBankSale::Take);

void PiggyBankManager::Claim() {
  if (!IsClaimable()) return;
  if (!CurrentBank().IsFree) return PiggyBankSale::Ask();
  PiggyBankSale::BreakFree();
  OpenClaimScreen();
}

// --- the claim
std::string PiggyBankManager::ClaimDue() {
  for (auto& receipt : Receipt::Waiting({ProductFamily::PiggyBank})) return receipt.What();
  return Goods::Owed(freeBank).empty() ? "" : freeBank;
}

void PiggyBankManager::OpenClaimScreen() {
  auto scenes = SceneManagement::Instance;
  bool isOnMap = SceneManagement::IsCurrentSceneMap() && scenes && scenes->isSceneFocused;
  if (!isOnMap || ClaimDue().empty()) return;  // the next visit to the map brings it
  auto& windows = *WindowManager::Instance;
  if (windows.IsOpen(windows.PiggyBankPopup)) windows.CloseWindow(windows.PiggyBankPopup);
  windows.OpenWindow(windows.piggyClaimScreen, WindowOpenOrders::Front, false, true);
}
static void ShowBoughtCoins() {
  if (!Receipt::Waiting({ProductFamily::PiggyBank}).empty()) PiggyBankManager::Instance->OpenClaimScreen();
}
static auto paid = PurchaserManager::OnPurchaseSuccess.Always([](const Receipt&, bool) { ShowBoughtCoins(); });
static auto back = SceneManagement::SceneFocused.Always([](SceneType) { ShowBoughtCoins(); });

// However it was closed, its coins are the player's. The next bank shows itself before all that was put aside.
static auto afterClaim = Closed(Popups::Popup_PiggyClaim).Always([](Ref<Object>, WindowEnd how) {
  if (how == WindowEnd::NeverShown) return;
  auto& piggy = *PiggyBankManager::Instance;
  bool isLeft = how == WindowEnd::SceneChange || how == WindowEnd::AllClosed || how == WindowEnd::Destroyed;
  if (isLeft) {
    if (auto what = PiggyBankManager::ClaimDue(); !what.empty()) Goods::Give(what);
    piggy.IsPiggyJustClaimed = false;
  } else if (!PiggyBankManager::ClaimDue().empty()) piggy.OpenClaimScreen();
  else if (piggy.IsPiggyJustClaimed) piggy.OpenPopup();
});

static auto open =
    Pressed(Buttons::Button_Piggy_MapButton).Always([](Ref<Object>) { PiggyBankManager::Instance->OpenPopup(); });
