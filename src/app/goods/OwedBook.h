// The book in which all that the player has still to get is written, as one stored value. Features use Goods.h.
#pragma once
#include "foundation/rewards/GiftAmount.h"

struct Debt {
  std::string For;
  std::vector<GiftAmount> Gifts;  // each kind once
  bool IsUntilSettled = false;    // its feature gives it, and takes it out of the book
  bool IsWithProgress = false;    // the player's other devices know that it was earned
};

class OwedBook {
 public:
  OwedBook();  // as it is stored; a text that can't be read is an empty book
  void Store();

  Debt* Find(const std::string& what);
  void Add(const Debt& more);

  std::vector<GiftAmount> Left(const std::vector<std::string>& whats) const;  // for all of them together
  void Strike(const std::vector<std::string>& whats, GiftType kind);

  std::vector<Debt> Debts;  // the oldest first
};
