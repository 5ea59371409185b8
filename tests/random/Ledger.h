// The coins that a player has by rights who plays on two devices: all that were ever won, spent or bought on either.
#pragma once
#include <map>

#include "app/goods/Goods.h"
#include "engine/Storage.h"
#include "engine/Time.h"
#include "online/save/PaidGoods.h"
#include "store/purchase/Receipt.h"

class Ledger {
 public:
  Ledger() {
    hearing[0] = coins.Changed().Always([this](int) { Note(); });
    hearing[1] = paid.Changed().Always([this](const std::string&) { Note(); });
    hearing[2] = shares.Changed().Always([this](const std::string&) { Note(), isMerge = true; });
    hearing[3] = Goods::Leaving.Always([this](const std::string& what, GiftAmount gift) {
      Note();
      if (gift.type == GiftType::Coin && !Receipt::IsFor(what)) given += gift.amount;
    });
  }
  ~Ledger() {
    coins.Changed().Remove(hearing[0]);
    paid.Changed().Remove(hearing[1]);
    shares.Changed().Remove(hearing[2]);
    Goods::Leaving.Remove(hearing[3]);
  }
  Ledger(const Ledger&) = delete;

  void GoOnWith(int next) { Close(), device = next; }
  void Begin() { Close(), sum = FreeCoins(); }  // both devices have the same now
  int All() { return Close(), sum + PaidCoins(); }

 private:
  static int PaidCoins() {
    int all = 0;
    for (auto& goods : PaidGoods::Load())
      if (goods.kind == GiftType::Coin) all += goods.amount;
    return all;
  }
  static int FreeCoins() { return coins - PaidCoins(); }
  void Note() {
    if (frame != Time::Frame()) Close();
    frame = Time::Frame();
    now = FreeCoins();
    hasNone = coins == 0;
  }
  // The last frame in which something has changed. What a merge brings was noted on the other device: then only goods
  // that have set off here in that frame are new.
  void Close() {
    if (!now) return;
    int more = *now - std::exchange(known[device], *now);
    sum += isMerge ? given : more;
    if (hasNone) sum = std::max(sum, *now);  // both devices may have spent the same ones
    isMerge = false;
    given = 0;
    now.reset();
  }

  static constexpr Stored<int> coins{"coinTotal"};
  static constexpr Stored<std::string> paid{"paidGoods"}, shares{"sharesOfGoods"};
  Connection hearing[4];
  std::map<int, int> known;  // of each device, without what was paid for
  std::optional<int> now;
  int device = 1, frame = 0, sum = 0, given = 0;
  bool isMerge = false, hasNone = false;
};
