// What was paid for and has come to the player, each kind of each receipt once. With it are the league's prizes, which
// can't be had again either, and what a season has left, which each of his devices owes him. The list goes with each
// copy of his progress and says what is among its amounts. So nothing of it is lost, and nothing comes twice.
#pragma once
#include "foundation/rewards/GiftAmount.h"

struct PaidGoods {
  std::string receipt;  // what they were owed for
  GiftType kind = GiftType::None;
  int amount = 0;

  static bool AreFor(const std::string& what);  // what is owed for this belongs to them
  static std::vector<PaidGoods> Load();         // of this device
  static void Save(const std::vector<PaidGoods>& all);
  static void Give(GiftAmount gift);  // without a flight
};
