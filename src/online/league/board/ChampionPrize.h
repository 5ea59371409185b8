// Claims the prize that a round of the league has left for the player: once, whatever is lost on the way and on however
// many devices he tries. The game server notes for good whose claim it is, then forgets the prize, and only then is it
// owed, as Goods. What is interrupted goes on by itself.
#pragma once
#include "engine/Service.h"
#include "foundation/rewards/GiftAmount.h"

class ChampionPrize : public Entity {
 public:
  static inline Service<ChampionPrize> Instance;

  // What it is owed for now, another name for each; "" if it had gone already. Fails without an answer of the server.
  Task<std::string> Claim(GiftAmount gift);
  static bool IsFor(const std::string& what);  // a prize is owed for this
  void GoOn();                                 // with what was interrupted, until that is settled

 private:
  Task<std::string> Settle();  // whoever asks meanwhile waits for the same
  Task<std::string> SettleNow();
  Task<> SettleSoon();
  std::optional<Task<std::string>> settling;  // the last one
  bool isGoingOn = false;
};
