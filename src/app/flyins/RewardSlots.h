// What rewards fly to, and what counts them there. The HUD, the lives and the map take part through these events; as
// long as one doesn't, nothing is seen of it, and what is stored is right all the same. The coin counter listens to
// PlayerPrefsActions::ShowCoins.
#pragma once
#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/Object.h"

struct LifeData {
  int Life = 0, LifeBankAmount = 0;
  bool HasUnlimited = false;
  TimeSpan UnlimitedLeft = {};
};

class RewardSlots {
 public:
  // --- where they land
  static inline Event<Ref<Object>()> CoinImage;             // in the top bar
  static inline Event<Ref<Object>()> LifeHeart;             // in the life bar
  static inline Event<Ref<Object>()> HarvestPlace;          // for half the harvest time
  static inline Event<Ref<Object>(int place)> LevelButton;  // on the map's page, from 0

  // --- a stream of coins: the counter runs from one number to the other, once the first coin has come
  static inline Event<void(int from, int to, float seconds)> QueueCoinCountUp;
  static inline Event<> ReleaseCoinCountUp;

  // --- lives
  static inline Event<LifeData()> CurrentLives;
  static inline Event<bool()> CanOpenLifeShop;  // some are missing
  static inline Event<void(int lives)> AddLife;
  static inline Event<> SpendLife;  // a level has begun; unlimited lives stay as they are
  static inline Event<void(int minutes)> AddUnlimitedLife;
  static inline Event<void(bool follows)> SetLifeAutoUpdate;  // whether the life bar follows what is stored
  static inline Event<void(LifeData)> ShowLives;              // while it doesn't
};
