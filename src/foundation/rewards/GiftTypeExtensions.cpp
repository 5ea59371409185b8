/*
 * Translates gift kinds into storage keys, icons and the enums of other features, sorts them into
 * groups, and writes amounts as text. The groups of tools, special balls and unlimited boosters
 * follow the table stockedGifts, while conversions between enums go by the names of their values.
 * A conversion without a result throws std::out_of_range; the predicates just answer false.
 */
#include "foundation/rewards/GiftTypeExtensions.h"

#include <stdexcept>

#include "engine/Text.h"
#include "foundation/rewards/GiftPreference.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "foundation/text/Currency.h"
#include "foundation/text/SingularOrPlural.h"

template <class Kind> [[noreturn]] static void ThrowOutOfRange(const char* argument, Kind kind) {
  throw std::out_of_range(Format("{0} is out of range: {1}", argument, kind));
}

// Goes by spelling because the numbers differ: Disco is 3 in SpecialBallType and 6 in GiftType.
// Renaming a value in one enum alone breaks its conversion at run time, not when compiling.
template <class To, class From> static To OfSameName(const char* argument, From kind) {
  auto found = ValueOf<To>(NameOf(kind));
  // The zero value of the target counts as a failure too: Boosters::None finds GiftType::None and
  // still throws.
  if (!found || *found == To()) ThrowOutOfRange(argument, kind);
  return *found;
}

PlayerPrefsEnums GetPlayerPrefsEnum(GiftType giftType) {
  // Stocked kinds have their key in stockedGifts, so the list below holds only others. SingleLife,
  // CrossRocket and Hammer are in neither and throw.
  if (auto* stocked = FindInStock(giftType)) return stocked->amount;
  using Key = PlayerPrefsEnums;
  static constexpr std::pair<GiftType, Key> keys[] = {
      {GiftType::Coin, Key::coinTotal},
      {GiftType::FreePlay, Key::levelFreePlayAmount},
      {GiftType::HarvestHalfTime, Key::harvestBoostStartTime},
      {GiftType::UnlimitedRocket, Key::UnlimitedRocket},
      {GiftType::UnlimitedBomb, Key::UnlimitedBomb},
      {GiftType::UnlimitedDisco, Key::UnlimitedDisco},
      {GiftType::UnlimitedLife, Key::UnlimitedLifeExpireTime},
  };
  for (auto [kind, key] : keys)
    if (kind == giftType) return key;
  ThrowOutOfRange("giftType", giftType);
}

Sprite ToIcon(GiftType giftType) {
  if (auto* icon = IconsPlaceholder::Instance->Find(giftType)) return *icon;
  ThrowOutOfRange("giftType", giftType);
}

SpecialBallType ToSpecialBall(GiftType giftType) { return OfSameName<SpecialBallType>("giftType", giftType); }
Boosters ToBooster(GiftType giftType) { return OfSameName<Boosters>("giftType", giftType); }
GiftType ToGiftType(Boosters boosters) { return OfSameName<GiftType>("boosters", boosters); }
GiftType ToGiftType(SpecialBallType specialBallType) {
  return OfSameName<GiftType>("specialBallType", specialBallType);
}
GiftType ToGiftType(EventRewards eventRewards) {
  // EventRewards has its own spelling for these two, so they are handled before names are
  // compared.
  if (eventRewards == EventRewards::PaintBucket) return GiftType::Paintbucket;
  if (eventRewards == EventRewards::FreeEntry) return GiftType::FreePlay;
  return OfSameName<GiftType>("eventRewards", eventRewards);
}
GiftType UnlimitedToLimited(GiftType giftType) {
  // Tools have None as their unlimited kind; without the second test, None would come back as
  // Pickaxe.
  for (auto& gift : stockedGifts)
    if (gift.unlimited == giftType && giftType != GiftType::None) return gift.kind;
  ThrowOutOfRange("giftType", giftType);
}

bool IsBooster(GiftType giftType) {
  auto* gift = FindInStock(giftType);
  return gift && gift->IsTool();
}
// Rocket, Bomb and Disco. CrossRocket isn't one here, though SpecialBallType has it, because it
// isn't stocked.
bool IsSpecialBall(GiftType giftType) { return IsInStock(giftType) && !IsBooster(giftType); }
bool IsUnlimitedBooster(GiftType giftType) {
  // None has to be ruled out first, as it would match the tools.
  return giftType != GiftType::None && std::ranges::count(stockedGifts, giftType, &StockedGift::unlimited) > 0;
}
bool IsUnlimited(GiftType giftType) { return IsUnlimitedBooster(giftType) || giftType == GiftType::UnlimitedLife; }
bool IsLifeType(GiftType giftType) { return giftType == GiftType::SingleLife || giftType == GiftType::UnlimitedLife; }

std::string ToGiftAmountString(GiftAmount gift) {
  // Only harvest time gets a unit. Unlimited kinds come out as a bare number, so their caller has
  // to show the time.
  if (gift.type != GiftType::HarvestHalfTime) return CurrencyText(gift.amount);
  auto hours = Texts::Get("hr / hrs");
  return Format("{0} {1}", gift.amount, SingularOrPlural(hours).TryApply(gift.amount, hours));
}
std::string ToGiftAmountString(const GiftPreference& slot) { return ToGiftAmountString(ToGiftAmount(slot)); }
GiftAmount ToGiftAmount(const GiftPreference& slot) { return {slot.giftType, slot.amount}; }
