// Coins that stream from a place on the screen to the coin counter, such as those of a wheel. They only show what has
// been paid already.
#pragma once
#include "engine/View.h"

class UIObjectPooling : public SceneSingleton<UIObjectPooling> {
 public:
  // Beginning somewhere beside the place, and below the other coins for the first half of their way, if so wished.
  Routine CoinInout(Vector2 start, bool randomXPos, bool decreaseSortingOrder);
  bool IsCoinInoutFinished() const;
  Function<void()> coinCallback;  // once, when all have landed

  Template Coin;
  int coinCount = 10;
  float coinDelay = 0.06f;     // seconds from one to the next
  float coinInoutTime = 0.6f;  // of each one's flight
  bool sameSpeed = false;      // otherwise they gain speed
  float buttonRange = 100;     // so far beside the place at most

 private:
  void OnDisabled() override;
  Ref<Object> FreeCoin();
  Routine MoveCoinToBar(Vector2 start, bool isLower);
  std::vector<Ref<Object>> coins;
};
