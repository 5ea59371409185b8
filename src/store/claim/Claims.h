// Brings the window in which the player claims what was bought: after the purchase, and in the next scene if something
// has closed it or the game was closed.
#pragma once
#include "engine/Service.h"
#include "store/purchase/Receipt.h"

class Claims : public Entity {
 public:
  static inline Service<Claims> Instance;
  static std::vector<Receipt> Waiting();  // what holds goods, the oldest first
  bool IsAny() const;                     // waits or is being given
  void OpenNext();                        // as soon as nothing is in the way
  bool isAdsEndToTell = false;            // with the next claim, or alone if nothing else was bought

 private:
  Task<> OpenWhenPossible();
  bool isOpening = false;
};
