// A month of random days: wrong clocks, lost networks, purchases whose answer comes late, and each day a kill at a
// random moment. Every evening all is right again, and what was paid for must be there, once.
#pragma once
#include "engine/DateTime.h"
#include "random/Company.h"
#include "random/Ledger.h"

class Month {
 public:
  explicit Month(RandomPlayer& player) : player(player) {}
  bool HasWrongClocks = true;
  bool HasTwoDevices = false;  // which the player takes by turns

  void Play(int days = 30);

 private:
  void TakeDevice();
  void Start();
  void Sleep();
  void SetClockWrong();
  void SetClockRight();
  int LevelsToday(int daysLeft);
  void Buy();
  void PlayUntilKilled();
  void SpendEvening();
  void Check();
  void CheckVisit();
  void CheckFeatures();
  int CoinsPaidFor() const;

  RandomPlayer& player;
  Company company{player};
  DateTime today{2026, 12, 10, 9, 0, 0, DateTime::Kind::Utc};  // whatever the device's clock says
  bool isTroubled = false;                                     // the network, at this start
  int daysAhead = 0;                                           // of the device's clock
  int freeCoins = 0, level = 0;                                // yesterday evening
  Ledger ledger;                                               // for two devices
  bool hasLedgerBegun = false;
  int day = 0;
  int passMonth = 0;  // in which the season pass was bought that the player has; 0: none
};
