/*
 * Every call here opens a fresh OwedBook, so it works on what is stored at that moment, and those
 * that change something store it before they return. Ordinary debts shrink through StrikeOut and
 * vanish when empty, while those until settled stay in the book until Settle turns them into
 * ordinary ones.
 */
#include "app/goods/Goods.h"
#include "app/goods/OwedBook.h"

DESCRIBE(Goods, Owe, OweWithProgress, Owed, AmountOwed, OweUntilSettled, Unsettled, Settle, Pay)

static void Add(const Debt& debt) {
  OwedBook book;
  book.Add(debt);
  book.Store();
}
void Goods::Owe(const std::string& what, const std::vector<GiftAmount>& gifts) { Add({what, gifts}); }

void Goods::OweWithProgress(const std::string& what, const std::vector<GiftAmount>& gifts) {
  Add({what, gifts, false, true});
}

void Goods::OweAtLeast(const std::string& what, const std::vector<GiftAmount>& gifts) {
  // Adds only what is lacking. If 10 are asked for and 4 are owed, more becomes 6 and the debt
  // ends at 10; if 12 are owed, more is -2, which the book ignores.
  for (auto [kind, more] : gifts) {
    for (auto& gift : Owed(what))
      if (gift.type == kind) more -= gift.amount;
    Owe(what, {{kind, more}});
  }
}

std::vector<GiftAmount> Goods::Owed(const std::string& what) { return OwedBook().Left({what}); }

int Goods::AmountOwed(GiftType kind) {
  int sum = 0;
  for (auto& debt : OwedBook().Debts)
    for (auto& gift : debt.Gifts)
      if (gift.type == kind) sum += gift.amount;
  return sum;
}

void Goods::StrikeOut(const std::vector<std::string>& whats, GiftType kind) {
  OwedBook book;
  book.Strike(whats, kind);
  book.Store();
}

// --- until it is settled
void Goods::OweUntilSettled(const std::string& what, const std::vector<GiftAmount>& gifts) {
  // A name that is in the book already is left as it is, so calling this again doesn't double the
  // gifts.
  if (!OwedBook().Find(what)) Add({what, gifts, true});
}

std::vector<std::string> Goods::Unsettled(const std::string& beginning) {
  std::vector<std::string> found;
  for (auto& debt : OwedBook().Debts)
    if (debt.IsUntilSettled && debt.For.starts_with(beginning)) found.push_back(debt.For);
  return found;
}

void Goods::Settle(const std::string& what) {
  OwedBook book;
  // Only the mark goes. Store then removes the debt if it has no gifts; any that are left stay
  // owed like others.
  if (auto* debt = book.Find(what)) debt->IsUntilSettled = false;
  book.Store();
}
