#include "online/save/AccountCopies.h"

#include "app/flyins/GiftStock.h"
#include "app/goods/OwedBook.h"
#include "engine/Log.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "liveops/pass/BattlePassManager.h"
#include "online/save/PlayerDataClass.h"
#include "store/claim/Claims.h"
#include "store/purchase/PurchaserManager.h"

// All that PlayerDataClass restores, and what goes with it. A test finds what is missing here.
static constexpr const char* keys[]{
    "accountOfCopy", "playerOnServer", "lastOpenedLevel", "LevelStars", "LastOpenedMiniGameLevel",
    // goods
    "coinTotal", "levelFreePlayAmount", "bombAmount", "discoAmount", "rocketAmount", "pickaxeAmount", "rakeAmount",
    "paintBucketAmount", "owedGoods", "paidGoods", "sharesOfGoods", "hasOwnCoins",
    // gifts that come once
    "IsFirstSessionGiftGiven", "HammerBoosterGiftPopup", "ColorBallBoosterGiftPopup", "TornadoBoosterGiftPopup",
    // beside the road
    "harvestedFromLevel", "latestHarvestedFromLevel", "lastAvailableHarvest", "lastUnlockedHarvestField",
    "harvestTutorial", "chestClaimLevel", "luckyWheelClaimLevel", "luckyWheelsTurned",
    // offers
    "PiggyLevel", "PiggyProgress", "PiggyExpireTimeStamp", "IsPiggyTutorialShown", "PiggyBanksAskedFor",
    "battlePassLastOpenStage", "battlePassKeyAmount", "BattlePassExpireTimeStamp", "IsBattlePassTutorialShown",
    "ClaimedBattlePassStages", "BattlePassBought", "BattlePassTimeGuessed", "CurrentEndlessPackageId",
    "LastDayOpenedEndlessTreasure", "EndlessTreasureRounds", "EndlessPackageToSkip"};

// --- purchases
// Taken out of the copy in use as if they had been made elsewhere.
struct Purchases {
  std::vector<PaidGoods> paid;
  std::vector<Debt> owed;
  std::vector<GiftAmount> left;  // of what was paid for; the rest is spent
  bool hasPass = false;          // of the season
};

template <class T> static void Move(std::vector<T>& from, std::vector<T>& to, auto isMeant) {
  std::ranges::copy_if(from, std::back_inserter(to), isMeant);
  std::erase_if(from, isMeant);
}
static Purchases TakeOut(auto areFor, bool isPassMeant) {
  Purchases out;
  auto paid = PaidGoods::Load();
  OwedBook book;
  Move(paid, out.paid, [&](auto& goods) { return areFor(goods.receipt); });
  Move(book.Debts, out.owed, [&](auto& debt) { return areFor(debt.For); });
  for (auto kind : keptKinds) {
    std::int64_t sum = 0;
    for (auto& goods : out.paid) sum += goods.kind == kind ? goods.amount : 0;
    int left = int(std::min<std::int64_t>(sum, GiftStock::Of(kind)));
    if (left == 0) continue;
    GiftStock::Add({kind, -left});
    out.left.push_back({kind, left});
  }
  book.Store();
  PaidGoods::Save(paid);
  out.hasPass = isPassMeant && BattlePassManager::IsPaidBattlePassBought();
  if (out.hasPass) BattlePassManager::Instance->ToggleVipStatus();
  return out;
}
static void Add(const Purchases& more) {
  for (auto& gift : more.left) GiftStock::Add(gift);
  auto paid = PaidGoods::Load();
  paid.insert(paid.end(), more.paid.begin(), more.paid.end());
  PaidGoods::Save(paid);
  OwedBook book;
  for (auto& debt : more.owed) book.Add(debt);
  book.Store();
  if (!more.hasPass) return;
  BattlePassManager::Instance->CheckSeason();  // that of this copy may be over
  if (!BattlePassManager::IsPaidBattlePassBought()) BattlePassManager::Instance->ToggleVipStatus();
}

// --- those of a guest
static constexpr Stored<std::string> guestsReceipts{"guestsReceipts"};

static std::vector<Receipt> GuestsReceipts() try {
  return guestsReceipts.Exists() ? FromJson<std::vector<Receipt>>(guestsReceipts.Get()) : std::vector<Receipt>();
} catch (const std::exception& error) {
  Log::Warning("What a guest has bought can't be read: {0}", error.what());
  return {};
}
static ProductFamily FamilyOf(const Receipt& receipt) { return Products::FamilyOf(receipt.productId); }
static bool IsAmong(const std::vector<Receipt>& receipts, const std::string& what) {  // it, or a part of one
  return std::ranges::any_of(receipts, [&](auto& receipt) { return (what + " ").starts_with(receipt.What() + " "); });
}

bool AccountCopies::HasGuestsPurchases() { return guestsReceipts.Exists(); }

static auto bought = PurchaserManager::OnPurchaseSuccess.Always([](const Receipt& receipt, bool) {
  if (playerId.Get() == AccountCopies::Owner.Get()) return;  // else who plays has signed out, or only just in
  auto all = GuestsReceipts();
  all.push_back(receipt);
  guestsReceipts = ToJson(all);
});

// --- another account
static std::string PutAway(const std::string& account, const char* key) { return Format("{0} {1}", account, key); }
static bool IsPutAway(const std::string& account) { return Storage::Exists(PutAway(account, keys[0])); }

bool AccountCopies::IsAnothers(const std::string& account) {
  return Owner.Get().empty() ? IsPutAway(account) : Owner.Get() != account;
}

// A copy that is put away has this text under the key.
static bool IsInAnother(std::string_view key, const std::string& text) {
  return std::ranges::any_of(Storage::Keys(), [&, end = Format(" {0}", key)](auto& stored) {
    return stored.ends_with(end) && Storage::Get(stored, "").find(text) != std::string::npos;
  });
}
// The store brings a receipt until its goods are given, whoever plays.
static auto isOthers = Receipt::IsAnothers.Always(
    [](const std::string& what) { return IsInAnother("owedGoods", Format("\"{0}\"", what)); });

bool AccountCopies::IsAnothersPlayer(const std::string& player) {
  return PlayerOnServer.Get() != player && IsInAnother("playerOnServer", player);
}

static void ChangeTo(const std::string& account, bool hasFile) {
  std::string former = AccountCopies::Owner;
  bool hasOwn = hasFile || IsPutAway(account);
  for (auto* key : keys) {
    if (!former.empty()) Storage::Copy(key, PutAway(former, key));
    if (hasOwn) Storage::Copy(PutAway(account, key), key);
    Storage::Delete(PutAway(account, key));
  }
  LevelStarController::Instance->LevelStars = LevelStarController().LevelStars;
  PiggyBankManager::Instance->SavePlayerData(PiggyBankManager().PlayerDataCopy());
  BattlePassManager::Instance->ReadAnew();
  EndlessTreasureManager::Instance->FollowRestoredLevel();
  if (hasOwn) return;
  TakeOut(&PaidGoods::AreFor, true);
  for (auto* key : {"sharesOfGoods", "PiggyBanksAskedFor"}) Storage::Delete(key);
}

// A guest with an account here has deleted another one. He may be the same player, so he keeps what he has come to.
static void GoOnWithFurther(const PlayerDataClass& guests, const PlayerDataClass& file) {
  auto own = PlayerDataClass::LoadFromPrefs().MergedWith(file);
  if (&PlayerDataClass::SelectUpToDate(own, guests) == &own) return;
  own.shares = file.shares;  // what he hasn't sent yet is left behind with his copy
  guests.MergedWith(own).SaveToPrefs();
}

bool AccountCopies::SignIn(const std::string& account, const std::optional<PlayerDataClass>& file) {
  bool isChange = IsAnothers(account), isGuests = Owner.Get().empty();
  if (isChange) {
    auto receipts = GuestsReceipts();
    auto areMeant = [&](auto& what) { return isGuests ? PaidGoods::AreFor(what) : IsAmong(receipts, what); };
    auto purchases = TakeOut(areMeant, isGuests || std::ranges::count(receipts, ProductFamily::SeasonPass, &FamilyOf));
    auto former = PlayerDataClass::LoadFromPrefs();
    ChangeTo(account, file.has_value());
    if (isGuests) GoOnWithFurther(former, file.value_or(PlayerDataClass()));
    Add(purchases);
    if (receipts.empty()) Claims::Instance->isAdsEndToTell = false;  // it came with what another account has bought
    PlayerPrefsActions::Instance->UnlockAutoCoinUpdate();            // the counter still shows the former one's coins
  }
  Owner = account;
  guestsReceipts.Delete();
  return isChange;
}
