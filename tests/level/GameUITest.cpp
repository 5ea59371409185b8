/*
 * Tries the level's bars on their own, with a coin label and a banner as their only children. Coin
 * counting is queued first and started by a separate trigger, the banner hides itself after a
 * while, and the buttons are switched through the pointer that the whole game shares.
 */
#include "engine/Input.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "level/hud/GameUIManager.h"

struct GameUI : testing::Test {
  TestWorld world;
  Ref<GameUIManager> bars = world.Load<GameUIManager>(
      R"({ "GameUIManager": { "coinText": "Coins", "Text_OutOfMovesCor": "Banner" },
           "children": [{ "name": "Coins", "Label": {} }, { "name": "Banner", "active": false }] })");
  std::string Coins() { return bars->coinText->Text; }
};

TEST_F(GameUI, CountsCoinsUpWhenTheFirstHasLanded) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 1250);
  EXPECT_EQ(Coins(), "1,250");
  // Queuing alone leaves the label as it is. One trigger starts one queued count, so the later one
  // from 0 to 10 stays waiting.
  bars->QueueUpdateCoinTextOverTime(1250, 1350, 1);
  world.Play(1);
  EXPECT_EQ(Coins(), "1,250");
  bars->TriggerUpdateCoinTextOverTime();
  world.Play(0.5f);
  EXPECT_NE(Coins(), "1,250");
  EXPECT_NE(Coins(), "1,350");
  world.Play(0.6f);
  EXPECT_EQ(Coins(), "1,350");
  bars->QueueUpdateCoinTextOverTime(0, 10, 0);
  world.Play(1);
  EXPECT_EQ(Coins(), "1,350") << "the next ones wait for a coin of their own";
}

TEST_F(GameUI, KeepsABannerForThoseWhoTapAgain) {
  auto banner = bars->Text_OutOfMovesCor;
  bars->StartOutOfMovesCor();
  world.Play(1.5f);
  // The second call starts the time anew: three seconds after the first the banner still stands,
  // and it is gone 2.1 seconds after the second.
  bars->StartOutOfMovesCor();
  world.Play(1.5f);
  EXPECT_TRUE(banner->IsActive());
  world.Play(0.6f);
  EXPECT_FALSE(banner->IsActive());
}

TEST_F(GameUI, SwitchesOnOnlyWhatItHasSwitchedOff) {
  // Somebody else has switched the pointer off here, so the bars must not switch it on.
  Pointer::SetEnabled(false);
  bars->DeactivateActiveButtons();
  bars->ActivateDeactiveButtons();
  EXPECT_FALSE(Pointer::IsEnabled());
  Pointer::SetEnabled(true);
  bars->DeactivateActiveButtons();
  // Calls aren't counted: after two deactivations a single activation is enough.
  bars->DeactivateActiveButtons();
  EXPECT_FALSE(Pointer::IsEnabled());
  bars->ActivateDeactiveButtons();
  EXPECT_TRUE(Pointer::IsEnabled());
}
