// The player's lives. A level costs one, a win gives it back, and a quarter of an hour brings another as long as some
// are missing. For some time they can be unlimited. Lives sent by team mates wait in a bank until the player takes
// them.
#pragma once
#include "engine/DateTime.h"
#include "engine/Service.h"

class LifeController : public Entity {
 public:
  static inline Service<LifeController> Instance;
  static inline Event<> LifeDataChanged;
  static inline Event<void(int amount)> LifeClaimed;  // from the bank
  static constexpr int LifeCooldown = 15;             // minutes until a life is back
  static constexpr int InitialMaxLife = 5, MaxLifeWithBattlePass = 8;
  static inline Event<bool()> IsPaidBattlePassBought;  // the season pass answers

  LifeController();

  int LifeAmount();  // now
  bool HasLife();
  bool HasUnlimitedLife();
  TimeSpan LifeCooldownDuration();   // until the next life; none when all are there
  TimeSpan UnlimitedLifeDuration();  // that is left
  bool CanOpenLifeShop();

  // Whether a level may begin. While lives are unlimited it costs none, but there must be one.
  bool TrySpendLife();
  // Amounts below 1 fail.
  void AddLife(int amount);            // up to MaxLife; those that come on top are lost
  void SetMaxLife(int maxLife);        // a higher one fills up, a lower one takes no life away
  void AddUnlimitedLife(int minutes);  // on top of what is left, and fills up
  void ResetUnlimitedLife();
  void AddLifeToBank(int amount);  // any but negative ones
  void TransferLivesFromBank();    // as many as are missing

  int Life = 0, MaxLife = InitialMaxLife, LifeBank = 0;

 private:
  void Refill();
  void CountFromNow();
  void Save();

  DateTime LifeSpendTime = DateTime::Max();  // from when the next life is counted; the end of time when all are there
};
