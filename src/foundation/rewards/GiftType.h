// The kinds of things that the player can be given. Their numbers stand in the economy's data.
#pragma once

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
