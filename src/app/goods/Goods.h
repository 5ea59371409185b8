// What the player is given, and what coins pay for. Whoever gives something owes it first, in the frame of the mark
// that says it was earned:
//
//   isChestOpened = 1;
//   Goods::Owe("Chest", {{GiftType::Coin, 40}, {GiftType::Rocket, 1}});
//
// That is enough: the gifts fly in at the next visit to the map. A window lets them fly from where it shows them:
//
//   co_await Goods::Give("Chest", {&InOutRules::levelChestPlayGiftInOutRule, picture});
//
// Each gift is stored as it sets off, and from then on it isn't owed any more. So it comes exactly once, whenever the
// game is closed and however often the claim is pressed.
#pragma once
#include "app/flyins/InOutRules.h"
#include "foundation/rewards/GiftAmount.h"

class InOutPrefs;

// How a window gives its gifts: by one of the rules for flights, from the picture that shows them. For more than that:
//
//   Giving how(&InOutRules::dailyRewardInOutRule);
//   how.places = slots;
//   how.pause = 0.6f;
struct Giving {
  Giving(InOutRule InOutRules::*rule = &InOutRules::campaignInOutRule, Ref<Object> from = {})
      : rule(rule), from(from) {}
  InOutRule InOutRules::*rule;
  Ref<Object> from;
  OrderedMap<GiftType, Ref<Object>> places;  // of kinds that have a picture of their own
  float pause = 0.3f;                        // seconds from one gift to the next
  bool coinsFirst = false;                   // the others wait until these have landed
  // As each sets off: the moment to take it out of its picture, and to change its flight.
  Function<void(GiftType, InOutPrefs&)> leaving;
};

class Goods {
 public:
  // --- owing. `what` says what they are for. Amounts of unlimited gifts are minutes, those of half the harvest time
  // hours. Owed again, they add up: a video that doubles gifts owes them once more.
  static void Owe(const std::string& what, const std::vector<GiftAmount>& gifts);
  // The mark follows the player to his other devices, as a won level does. So do these, also before they have flown in.
  static void OweWithProgress(const std::string& what, const std::vector<GiftAmount>& gifts);
  static std::vector<GiftAmount> Owed(const std::string& what);  // that haven't set off yet
  static int AmountOwed(GiftType kind);                          // for whatever
  static inline Event<> OwedChanged;                             // also when something has set off

  // Only what is missing to these, if there is less of them.
  static void OweAtLeast(const std::string& what, const std::vector<GiftAmount>& gifts);

  // It is part of a balance that has been restored, and never comes.
  static void StrikeOut(const std::vector<std::string>& whats, GiftType kind);

  // For gifts that their feature shows again after a restart, also in a level: the map leaves them alone, and what was
  // owed is remembered until it is settled, also when nothing of it is left. Until then it can't be owed once more.
  static void OweUntilSettled(const std::string& what, const std::vector<GiftAmount>& gifts);
  static std::vector<std::string> Unsettled(const std::string& beginning);  // all whose `what` begins so
  static void Settle(const std::string& what);                              // the map gives what is still left of it

  // One kind of it sets off, or is stored without a flight: in the frame that stores it.
  static inline Event<void(const std::string& what, GiftAmount gift)> Leaving;

  // --- giving, one after the other, with the bar for boosters if one needs it. What has no place here or no counter is
  // stored at once. It goes on when the window closes; wait for it to know that all have landed.
  static Running Give(const std::string& what, Giving how = {});
  static Running GiveRest(Giving how = {});  // all that no feature shows by itself

  // --- paying: whether the coins were there. The item is what analytics knows it as; some things have no name there.
  static bool Pay(int price, const std::string& item = "");
  static inline Event<void(std::string item, int coins)> CoinsSpent;
};
