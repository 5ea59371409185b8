/*
 * Turns a receipt into the text under which its goods are owed, and back again, so that the book
 * of debts also serves as the list of receipts. Those found there are split by whether gifts are
 * still open.
 */
#include "store/purchase/Receipt.h"

#include "app/goods/OwedBook.h"

DESCRIBE(Receipt, productId, number)

static constexpr std::string_view beginning = "Purchase ";

std::string Receipt::What() const { return Format("{0}{1} {2}", beginning, productId, number); }

bool Receipt::IsFor(const std::string& what) { return what.starts_with(beginning); }

static Receipt Read(const std::string& what) {
  // "Purchase tumbix_202_medium A1" gives "tumbix_202_medium" and "A1". The first space after the
  // beginning ends the product id, which therefore must not contain one.
  auto end = what.find(' ', beginning.size());
  return {what.substr(beginning.size(), end - beginning.size()), what.substr(end + 1)};
}

static std::vector<Receipt> AllTaken() {
  std::vector<Receipt> all;
  for (auto& what : Goods::Unsettled(std::string(beginning))) all.push_back(Read(what));
  return all;
}
static bool IsGiven(const Receipt& receipt) {  // with its parts
  auto what = receipt.What();
  return std::ranges::none_of(OwedBook().Debts, [&](auto& debt) {
    // The added space keeps number 1 from matching the parts of number 12. A debt without gifts
    // counts as given.
    return !debt.Gifts.empty() && (debt.For == what || debt.For.starts_with(what + " "));
  });
}

bool Receipt::IsTaken() const { return std::ranges::count(AllTaken(), *this) > 0 || IsAnothers.Ask(What()); }

std::vector<Receipt> Receipt::Waiting(std::vector<ProductFamily> families) {
  auto all = AllTaken();
  std::erase_if(all, [&](auto& receipt) {
    return std::ranges::count(families, Products::FamilyOf(receipt.productId)) == 0 || IsGiven(receipt);
  });
  return all;
}
std::vector<Receipt> Receipt::Given() {
  auto all = AllTaken();
  std::erase_if(all, [](auto& receipt) { return !IsGiven(receipt); });
  return all;
}

Event<void(const Receipt&)>& Bought(ProductFamily family) {
  // Created at the first call, since listeners in other files register during static
  // initialisation, whose order between files isn't fixed.
  static std::map<ProductFamily, Event<void(const Receipt&)>> events;
  return events[family];
}
