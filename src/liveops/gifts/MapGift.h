// A gift that waits on the map until the player claims it in its window. Each is a class derived from this, on the
// object with MapGifts.
#pragma once
#include "app/flyins/InOutRules.h"
#include "app/popups/GameWindows.h"
#include "foundation/rewards/GiftAmount.h"

class MapGift : public Component {
 public:
  virtual std::vector<GiftAmount> Due() const = 0;  // none: it doesn't come now
  virtual void MarkAsGiven(const std::vector<GiftAmount>& gifts) = 0;

  const char* const Name;  // for which its gifts are owed
  Ref<Object> GameWindows::*const Window;
  InOutRule InOutRules::*const Rule;

 protected:
  MapGift(const char* name, Ref<Object> GameWindows::*window, InOutRule InOutRules::*rule)
      : Name(name), Window(window), Rule(rule) {}
};

class MapGifts : public LastingSingleton<MapGifts> {
 public:
  Routine Offer();  // all that are due, one after another
};
