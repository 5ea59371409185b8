/*
 * Keeps debts in memory, one entry for each name, and turns them into JSON text and back. Building
 * a book reads the stored text; after that Add and Strike change only this book's own list, and
 * nothing lasts until Store writes the whole list over the old text. Two books that are open at
 * once don't see each other's changes, so the one stored last wins.
 */
#include "app/goods/OwedBook.h"

#include "app/flyins/GiftStock.h"
#include "app/goods/Goods.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "foundation/prefs/ConvertPref.h"

DESCRIBE(Debt, For, Gifts, IsUntilSettled, IsWithProgress)

static const Stored<std::string> owedGoods{"owedGoods"};
static const Stored<int> owedLevelCoins{"owedLevelCoins"};  // where older versions kept the coins of won levels

// Joins gifts by kind, so a list that holds 10 coins and gets 5 more still has a single entry for
// coins. This keeps each kind once, which Left and Strike build on.
static void AddTo(std::vector<GiftAmount>& gifts, GiftAmount gift) {
  if (gift.amount < 1) return;  // tables have rows for what they don't give
  if (!GiftStock::CanHold(gift.type)) return Log::Warning("Goods: {0} can't be given", gift.type);
  auto same = std::ranges::find(gifts, gift.type, &GiftAmount::type);
  if (same == gifts.end()) gifts.push_back(gift);
  else same->amount = AddWithinRange(same->amount, gift.amount);
}

static std::vector<Debt> Read(const std::string& text) {
  if (text.empty()) return {};
  try {
    return FromJson<std::vector<Debt>>(text);
  } catch (const std::exception& error) {
    Log::Warning("Goods: what is owed can't be read: {0}", error.what());
    // Otherwise every new book would stumble over the same text again.
    owedGoods.Delete();
    return {};
  }
}

OwedBook::OwedBook() {
  // Going through Add, instead of taking the list as it is, joins entries with the same name and
  // drops gifts that can no longer be held.
  for (auto& debt : Read(owedGoods)) Add(debt);
  if (owedLevelCoins == 0) return;
  Add({"Level", {{GiftType::Coin, owedLevelCoins}}, false, true});
  // Once it is deleted, the next book finds 0 here and doesn't add the same coins a second time.
  owedLevelCoins.Delete();
  Store();
}

void OwedBook::Store() {
  // A debt that waits to be settled stays even without gifts, because its mere presence tells
  // OweUntilSettled not to write it again.
  std::erase_if(Debts, [](auto& debt) { return debt.Gifts.empty() && !debt.IsUntilSettled; });
  owedGoods = ToJson(Debts);
  Goods::OwedChanged.Raise();
}

// Points into Debts, so it holds only until an entry is added or removed.
Debt* OwedBook::Find(const std::string& what) {
  auto found = std::ranges::find(Debts, what, &Debt::For);
  return found == Debts.end() ? nullptr : &*found;
}

// The two flags count only when the entry is new; a debt that exists already keeps its own.
void OwedBook::Add(const Debt& more) {
  auto* debt = Find(more.For);
  if (!debt) debt = &Debts.emplace_back(Debt{more.For, {}, more.IsUntilSettled, more.IsWithProgress});
  for (auto& gift : more.Gifts) AddTo(debt->Gifts, gift);
}

static bool IsAmong(const std::vector<std::string>& whats, const Debt& debt) {
  return std::ranges::count(whats, debt.For) > 0;
}

std::vector<GiftAmount> OwedBook::Left(const std::vector<std::string>& whats) const {
  std::vector<GiftAmount> left;
  for (auto& debt : Debts)
    if (IsAmong(whats, debt))
      for (auto& gift : debt.Gifts) AddTo(left, gift);
  return left;
}

// Can leave a debt without gifts in the list; the next Store takes it out.
void OwedBook::Strike(const std::vector<std::string>& whats, GiftType kind) {
  for (auto& debt : Debts)
    if (IsAmong(whats, debt)) std::erase_if(debt.Gifts, [&](auto& gift) { return gift.type == kind; });
}
