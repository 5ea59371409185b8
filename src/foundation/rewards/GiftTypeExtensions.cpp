#include "foundation/rewards/GiftTypeExtensions.h"

#include <stdexcept>

#include "engine/Text.h"
#include "foundation/rewards/GiftPreference.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "foundation/text/SingularOrPlural.h"

template <class Kind> [[noreturn]] static void ThrowOutOfRange(const char* argument, Kind kind) {
  throw std::out_of_range(Format("{0} is out of range: {1}", argument, kind));
}

template <class To, class From> static To OfSameName(const char* argument, From kind) {
  auto found = ValueOf<To>(NameOf(kind));
  if (!found || *found == To()) ThrowOutOfRange(argument, kind);
  return *found;
}

PlayerPrefsEnums GetPlayerPrefsEnum(GiftType giftType) {
  switch (giftType) {
    case GiftType::Pickaxe:
      return PlayerPrefsEnums::pickaxeAmount;
    case GiftType::Rake:
      return PlayerPrefsEnums::rakeAmount;
    case GiftType::Paintbucket:
      return PlayerPrefsEnums::paintBucketAmount;
    case GiftType::Rocket:
      return PlayerPrefsEnums::rocketAmount;
    case GiftType::Bomb:
      return PlayerPrefsEnums::bombAmount;
    case GiftType::Disco:
      return PlayerPrefsEnums::discoAmount;
    case GiftType::Coin:
      return PlayerPrefsEnums::coinTotal;
    case GiftType::FreePlay:
      return PlayerPrefsEnums::levelFreePlayAmount;
    case GiftType::HarvestHalfTime:
      return PlayerPrefsEnums::harvestBoostStartTime;
    case GiftType::UnlimitedRocket:
      return PlayerPrefsEnums::UnlimitedRocket;
    case GiftType::UnlimitedBomb:
      return PlayerPrefsEnums::UnlimitedBomb;
    case GiftType::UnlimitedDisco:
      return PlayerPrefsEnums::UnlimitedDisco;
    case GiftType::UnlimitedLife:
      return PlayerPrefsEnums::UnlimitedLifeExpireTime;
    default:
      ThrowOutOfRange("giftType", giftType);
  }
}

Sprite ToIcon(GiftType giftType) {
  auto* icon = IconsPlaceholder::Instance->Find(giftType);
  return icon ? *icon : (ThrowOutOfRange("giftType", giftType), Sprite());
}

SpecialBallType ToSpecialBall(GiftType giftType) { return OfSameName<SpecialBallType>("giftType", giftType); }
Boosters ToBooster(GiftType giftType) { return OfSameName<Boosters>("giftType", giftType); }
GiftType ToGiftType(Boosters boosters) { return OfSameName<GiftType>("boosters", boosters); }
GiftType ToGiftType(SpecialBallType specialBallType) {
  return OfSameName<GiftType>("specialBallType", specialBallType);
}
GiftType ToGiftType(EventRewards eventRewards) {
  if (eventRewards == EventRewards::PaintBucket) return GiftType::Paintbucket;
  if (eventRewards == EventRewards::FreeEntry) return GiftType::FreePlay;
  return OfSameName<GiftType>("eventRewards", eventRewards);
}
GiftType UnlimitedToLimited(GiftType giftType) {
  switch (giftType) {
    case GiftType::UnlimitedRocket:
      return GiftType::Rocket;
    case GiftType::UnlimitedBomb:
      return GiftType::Bomb;
    case GiftType::UnlimitedDisco:
      return GiftType::Disco;
    default:
      ThrowOutOfRange("giftType", giftType);
  }
}

bool IsBooster(GiftType giftType) { return giftType >= GiftType::Pickaxe && giftType <= GiftType::Paintbucket; }
bool IsSpecialBall(GiftType giftType) { return giftType >= GiftType::Rocket && giftType <= GiftType::Disco; }
bool IsUnlimitedBooster(GiftType giftType) {
  return giftType >= GiftType::UnlimitedRocket && giftType <= GiftType::UnlimitedDisco;
}
bool IsUnlimited(GiftType giftType) { return IsUnlimitedBooster(giftType) || giftType == GiftType::UnlimitedLife; }
bool IsLifeType(GiftType giftType) { return giftType == GiftType::SingleLife || giftType == GiftType::UnlimitedLife; }

std::string ToGiftAmountString(GiftAmount gift) {
  if (gift.type != GiftType::HarvestHalfTime) return std::to_string(gift.amount);
  return Format("{0} {1}", gift.amount, SingularOrPlural(Texts::Get("hr / hrs")).Choose(gift.amount));
}
std::string ToGiftAmountString(const GiftPreference& slot) { return ToGiftAmountString(ToGiftAmount(slot)); }
GiftAmount ToGiftAmount(const GiftPreference& slot) { return {slot.giftType, slot.amount}; }
