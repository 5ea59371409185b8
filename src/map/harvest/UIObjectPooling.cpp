/*
 * Sends a stream of coins to the coin bar and uses their objects again. CoinInout starts one
 * MoveCoinToBar per coin, and each takes a hidden object from FreeCoin or has a new one made.
 * Whether a coin is active is the state they share: active means in flight, hidden means free.
 * Once none is active the stream is over and the callback runs.
 */
#include "map/harvest/UIObjectPooling.h"

#include "app/flyins/BentPath.h"
#include "app/flyins/InOutManager.h"
#include "level/hud/GameUIManager.h"

DESCRIBE(UIObjectPooling, Coin, coinCount, coinDelay, coinInoutTime, sameSpeed, buttonRange, IsCoinInoutFinished)

struct FlyingCoins {  // windows wait for them
  FlyingCoins() { Set(true); }
  ~FlyingCoins() { Set(false); }
  FlyingCoins(const FlyingCoins&) = delete;
  static void Set(bool areFlying) {
    if (auto hud = GameUIManager::Instance) hud->ActiveCoinInOutParticles = areFlying;
  }
};

Routine UIObjectPooling::CoinInout(Vector2 start, bool randomXPos, bool decreaseSortingOrder) {
  {
    // The inner block clears the mark before the callback runs, so that a window opened there
    // finds no coins flying.
    FlyingCoins untilAllHaveLanded;
    for (int i = 0; i < coinCount; ++i) {
      float aside = randomXPos ? Random::Range(-buttonRange, buttonRange) : 0;
      // Not awaited, so that flights overlap: with 10 coins 0.06 seconds apart, the last starts
      // after about 0.54 seconds.
      Run(MoveCoinToBar(start + Vector2{aside, 0}, decreaseSortingOrder));
      co_await Seconds(coinDelay);
    }
    while (!IsCoinInoutFinished()) co_await NextFrame();
  }
  // Taken out before it is called, so that it runs once, and a callback that sets another one does
  // not lose it.
  if (auto done = std::exchange(coinCallback, {})) done();
}

// Nobody moves them any more, and those that come later would wait for them.
void UIObjectPooling::OnDisabled() {
  for (auto& coin : coins)
    if (coin) coin->SetActive(false);
}

bool UIObjectPooling::IsCoinInoutFinished() const {
  return std::ranges::none_of(coins, [](auto& coin) { return coin && coin->IsActive(); });
}

Ref<Object> UIObjectPooling::FreeCoin() {
  // Destroyed coins go first, since the search below asks each one left whether it is active.
  std::erase_if(coins, [](auto& coin) { return !coin; });
  auto found = std::ranges::find_if(coins, [](auto& coin) { return !coin->IsActive(); });
  if (found != coins.end()) return *found;
  return coins.emplace_back(Coin.Create({}, InOutManager::Instance->ItemParent));
}

Routine UIObjectPooling::MoveCoinToBar(Vector2 start, bool isLower) {
  // No wait may come between this and SetActive below, or another flight could pick the same
  // hidden coin.
  auto coin = FreeCoin();
  Vector2 end = InOutManager::Instance->PlaceOf(GameUIManager::CoinBarCoinImageTransform());
  Curve x{{{0, start.x}, {1, end.x}}};
  Smooth(x, 0, 0.25f);
  Smooth(x, 1, 1);
  coin->SetActive(true);
  float speed = sameSpeed ? 1 : 0;
  for (float time = 0; time < coinInoutTime; time += Time::Delta() * speed, speed += sameSpeed ? 0 : 0.1f) {
    float part = time / coinInoutTime;
    // Only x follows the curve while y runs evenly, which bends the path.
    coin->SetPosition({x.At(part), Mix(start.y, end.y, part)});
    coin->Get<Picture>()->Order = isLower && part < 0.5f ? -2 : 0;
    co_await NextFrame();
  }
  coin->SetActive(false);
}
