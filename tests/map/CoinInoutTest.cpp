/*
 * Sends coins from a pool of three into flight and checks when the flight counts as finished. The
 * pool's own answer and the flag in GameUIManager have to change together: both say busy after 0.3
 * seconds and done 3 seconds later.
 */
#include "engine/Test.h"
#include "level/hud/GameUIManager.h"
#include "map/harvest/UIObjectPooling.h"

TEST(CoinInout, HoldsWindowsUntilAllCoinsHaveLanded) {
  TestWorld world;
  world.Load(R"({ "Camera": {}, "GameUIManager": { "MapTopCoinImage": "Coin" },
    "children": [{ "name": "Coin", "at": [3, 8] }, { "use": "app/flyins/InOutManager" }] })");
  auto pool = world.Load<UIObjectPooling>(R"({ "UIObjectPooling": { "Coin": "app/flyins/Item", "coinCount": 3 } })");
  int landed = 0;
  pool->coinCallback = [&] { ++landed; };
  for (int flight = 1; flight <= 2; ++flight) {
    pool->Run(pool->CoinInout({-2, 0}, true, true));
    world.Play(0.3f);
    EXPECT_FALSE(pool->IsCoinInoutFinished());
    EXPECT_TRUE(GameUIManager::Instance->ActiveCoinInOutParticles);
    world.Play(3);
    EXPECT_TRUE(pool->IsCoinInoutFinished());
    EXPECT_FALSE(GameUIManager::Instance->ActiveCoinInOutParticles);
  }
  EXPECT_EQ(landed, 1) << "the callback is for one flight";

  pool->Run(pool->CoinInout({-2, 0}, true, true));
  world.Play(0.3f);
  // No coin can land once the pool is switched off, so this has to clear the flag too; left true,
  // it would keep level windows shut.
  pool->object->SetActive(false);
  EXPECT_TRUE(pool->IsCoinInoutFinished()) << "they go with the map";
  EXPECT_FALSE(GameUIManager::Instance->ActiveCoinInOutParticles);
}
