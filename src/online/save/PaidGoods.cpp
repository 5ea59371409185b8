/*
 * Keeps a list of paid gifts as JSON under one stored string. Gifts that leave for something
 * AreFor accepts are added by the handler of Goods::Leaving, while Save puts a whole new list in
 * its place. Both Save and a change of what is owed then hold the list against the OwedBook, so
 * that a gift already among the player's amounts isn't handed out a second time.
 */
#include "online/save/PaidGoods.h"

#include "app/flyins/GiftStock.h"
#include "app/goods/Goods.h"
#include "app/goods/OwedBook.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "liveops/pass/BattlePassManager.h"
#include "online/league/board/ChampionPrize.h"
#include "store/purchase/Receipt.h"

DESCRIBE(PaidGoods, receipt, kind, amount)

static const Stored<std::string> paidGoods{"paidGoods"};

std::vector<PaidGoods> PaidGoods::Load() {
  try {
    if (paidGoods.Exists()) return FromJson<std::vector<PaidGoods>>(paidGoods.Get());
  } catch (const std::exception& error) {
    Log::Warning("What was paid for can't be read: {0}", error.what());
  }
  return {};
}

// The store brings a receipt to each of the player's devices until one has completed it. What another one has given
// for it isn't given again; only if a piggy bank was fuller here, the rest is.
static void StrikeOutWhatHasCome() {
  auto all = PaidGoods::Load();
  if (all.empty()) return;
  OwedBook book;
  bool isAny = false;
  // With 100 listed and 150 owed here, 50 are given, the entry grows to 150 and the debt is struck
  // out. With 80 owed, the debt just goes.
  for (auto& goods : all)
    for (auto& gift : book.Left({goods.receipt})) {
      if (gift.type != goods.kind) continue;
      if (int more = gift.amount - goods.amount; more > 0) {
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
  // An empty list is still written over a stored one, or the old entries would stay.
  if (all.empty() && !paidGoods.Exists()) return;
  paidGoods = ToJson(all);
  StrikeOutWhatHasCome();
}

bool PaidGoods::AreFor(const std::string& what) {
  return Receipt::IsFor(what) || ChampionPrize::IsFor(what) || BattlePassManager::IsEndedSeason(what);
}
static auto claimed = Goods::Leaving.Always([](const std::string& what, GiftAmount gift) {
  if (!PaidGoods::AreFor(what)) return;
  auto all = PaidGoods::Load();
  all.push_back({what, gift.type, gift.amount});
  paidGoods = ToJson(all);
});
