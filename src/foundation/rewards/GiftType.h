// The kinds of things that the player can be given. Players' files and the economy's data hold their numbers: new ones
// come last, or what everybody has becomes something else.
#pragma once
#include "foundation/prefs/PlayerPrefsEnums.h"

enum class GiftType {
  None,
  Pickaxe,
  Rake,
  Paintbucket,
  Rocket,
  Bomb,
  Disco,
  Coin,
  FreePlay,
  CrossRocket,
  HarvestHalfTime,
  UnlimitedRocket,
  UnlimitedBomb,
  UnlimitedDisco,
  SingleLife,
  UnlimitedLife,
  Hammer,
  ExtraFiveMoves,
  ExtraOneMove,
  ExtraThreeMoves,
};

// Those that are kept in stock until the player uses them: tools, then special balls. Whoever shows, gives, sells or
// reports all of them walks over this list.
struct StockedGift {
  GiftType kind;
  PlayerPrefsEnums amount;              // where it is stored
  const char* name;                     // in reports
  GiftType unlimited = GiftType::None;  // the same for a while; tools have none
  constexpr bool IsTool() const { return unlimited == GiftType::None; }
};
inline constexpr StockedGift stockedGifts[]{
    {GiftType::Pickaxe, PlayerPrefsEnums::pickaxeAmount, "Pickaxe"},
    {GiftType::Rake, PlayerPrefsEnums::rakeAmount, "Rake"},
    {GiftType::Paintbucket, PlayerPrefsEnums::paintBucketAmount, "PaintBucket"},
    {GiftType::Rocket, PlayerPrefsEnums::rocketAmount, "Rocket", GiftType::UnlimitedRocket},
    {GiftType::Bomb, PlayerPrefsEnums::bombAmount, "Bomb", GiftType::UnlimitedBomb},
    {GiftType::Disco, PlayerPrefsEnums::discoAmount, "Disco", GiftType::UnlimitedDisco},
};
constexpr const StockedGift* FindInStock(GiftType kind) {  // none: it isn't kept there
  for (auto& gift : stockedGifts)
    if (gift.kind == kind) return &gift;
  return nullptr;
}
constexpr bool IsInStock(GiftType kind) { return FindInStock(kind); }

// Some features know only a few of them, by numbers of their own.
enum class Boosters { None, Pickaxe, Rake, Paintbucket };  // tools that are used in a level
enum class SpecialBallType {                               // taken along into a level
  Blank,
  Rocket,
  Bomb,
  Disco,
  CrossRocket,
  UnlimitedRocket,
  UnlimitedBomb,
  UnlimitedDisco,
};
enum class EventRewards {  // won in daily events
  NoReward,
  Rocket,
  Bomb,
  Disco,
  Pickaxe,
  PaintBucket,
  Rake,
  Coin,
  FreeEntry,
  HarvestHalfTime,
};
