// So much of one kind of gift, and lists of these.
#pragma once
#include "engine/Describe.h"
#include "foundation/rewards/GiftType.h"

struct GiftAmount {
  GiftType type = GiftType::None;
  int amount = 0;
  std::string ToText() const;  // "GiftAmount(type=Coin, amount=5)"
  friend bool operator==(const GiftAmount&, const GiftAmount&) = default;
};

enum class UnlimitedTimeType { hours, minutes };

struct GiftClass {  // one whose amount may be a time
  GiftClass() = default;
  GiftClass(GiftType type, int amount, UnlimitedTimeType unit)
      : giftType(type), amount(amount), unlimitedLifeType(unit) {}
  explicit GiftClass(GiftAmount gift) : GiftClass(gift.type, gift.amount, UnlimitedTimeType::minutes) {}

  GiftType giftType = GiftType::None;
  int amount = 0;
  UnlimitedTimeType unlimitedLifeType = UnlimitedTimeType::hours;
};

struct GiftClassList {  // a row of a table of prizes
  std::vector<GiftAmount> giftClasses;
  auto begin() const { return giftClasses.begin(); }
  auto end() const { return giftClasses.end(); }
};
