// What was paid for and has come to the player, each kind of each receipt once. With it are the league's prizes, which
// can't be had again either, and what a season has left, which each of his devices owes him. The list goes with each
// copy of his progress and says what is among its amounts. So nothing of it is lost, and nothing comes twice.
#pragma once
#include "foundation/rewards/GiftAmount.h"

struct PaidGoods {
  std::string receipt;  // what they were owed for
  GiftType kind = GiftType::None;
  int amount = 0;
  std::string account;  // whose they are; a guest's, without one, go to the first account that signs in

  bool isMissing = false;  // on this device: the file of another account has taken the place of what had them

  bool IsSameAs(const PaidGoods& other) const;

  static std::vector<PaidGoods> Load();  // of this device
  static void Save(const std::vector<PaidGoods>& all);
  static void Give(GiftAmount gift);  // without a flight

  static void SignIn(const std::string& account);  // what is missing of its goods comes back
  static void LeaveAccount();                      // it is being deleted: they are a guest's again
};
