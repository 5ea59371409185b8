#include "online/save/PaidGoods.h"

#include "app/flyins/GiftStock.h"
#include "app/goods/Goods.h"
#include "app/goods/OwedBook.h"
#include "engine/Log.h"
#include "foundation/prefs/PlayerId.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "liveops/pass/BattlePassManager.h"
#include "online/league/board/ChampionPrize.h"
#include "store/purchase/Receipt.h"

DESCRIBE(PaidGoods, receipt, kind, amount, account, isMissing)

static const Stored<std::string> paidGoods{"paidGoods"};

std::vector<PaidGoods> PaidGoods::Load() {
  try {
    if (paidGoods.Exists()) return FromJson<std::vector<PaidGoods>>(paidGoods.Get());
  } catch (const std::exception& error) {
    Log::Warning("What was paid for can't be read: {0}", error.what());
  }
  return {};
}

// Receipts are of one account. Seasons and leagues end for all, and under the same name.
bool PaidGoods::IsSameAs(const PaidGoods& other) const {
  return receipt == other.receipt && kind == other.kind && (account == other.account || Receipt::IsFor(receipt));
}

// The store brings a receipt to each of the player's devices until one has completed it. What another one has given
// for it isn't given again; only if a piggy bank was fuller here, the rest is.
static void StrikeOutWhatHasCome() {
  auto all = PaidGoods::Load();
  if (all.empty()) return;
  OwedBook book;
  bool isAny = false;
  for (auto& goods : all)
    for (auto& gift : book.Left({goods.receipt})) {
      if (gift.type != goods.kind || (goods.isMissing && !Receipt::IsFor(goods.receipt))) continue;
      if (int more = gift.amount - goods.amount; more > 0 && !goods.isMissing) {
        PaidGoods::Give({goods.kind, more});
        goods.amount = gift.amount;
      }
      book.Strike({goods.receipt}, goods.kind);
      isAny = true;
    }
  if (!isAny) return;
  paidGoods = ToJson(all);
  book.Store();
}
static auto owed = Goods::OwedChanged.Always(&StrikeOutWhatHasCome);

void PaidGoods::Give(GiftAmount gift) {
  GiftStock::Add(gift);
  PlayerPrefsActions::BoosterAmountsChanged.Raise();
}

void PaidGoods::Save(const std::vector<PaidGoods>& all) {
  if (all.empty() && !paidGoods.Exists()) return;
  paidGoods = ToJson(all);
  StrikeOutWhatHasCome();
}

static auto claimed = Goods::Leaving.Always([](const std::string& what, GiftAmount gift) {
  if (!Receipt::IsFor(what) && !ChampionPrize::IsFor(what) && !BattlePassManager::IsEndedSeason(what)) return;
  auto all = PaidGoods::Load();
  all.push_back({what, gift.type, gift.amount, playerId.Get()});
  paidGoods = ToJson(all);
});

// --- whose they are
void PaidGoods::SignIn(const std::string& account) {
  auto all = Load();
  for (auto& goods : all) {
    if (goods.account.empty()) goods.account = account;
    if (goods.account == account && std::exchange(goods.isMissing, false)) PaidGoods::Give({goods.kind, goods.amount});
  }
  Save(all);
}

void PaidGoods::LeaveAccount() {
  auto all = Load();
  for (auto& goods : all)
    if (goods.account == playerId.Get()) goods.account.clear();
  Save(all);
}
