/*
 * Buys boosters in an opened level, through the shop popup and through the buttons that sell
 * directly, and reads the result back from the saved preferences. The fixture builds the lasting
 * root before the level and reports a first input, so that a test starts with play under way.
 * Coins are set first, then the shop is filled and opened, then the purchase is made; coins and
 * amounts live in the same preferences, so one purchase can be checked from both sides.
 */
#include "OpenLevel.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/hud/TutorialManager.h"
#include "level/tools/BoosterShopPopup.h"

// A level with all that lies over it.
struct BoosterShop : OpenLevel {
  BoosterShop() {
    Template("app/LastingRoot").Create();
    Open("Red 0 0, Red 1 0, Blue 3 0, Blue 4 0");
    world.Play(8);
    TutorialManager::Instance->SetIsInputHappened();
    world.Play(1);
  }
  static int Have(PlayerPrefsEnums what) { return PlayerPrefsManager::GetPrefValue<int>(what); }
  static void SetCoins(int coins) { PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, coins); }
  // Tool and ball are set before the window opens. With Boosters::None the ball type decides what
  // is sold, otherwise the tool does.
  Ref<BoosterShopPopup> OpenFor(Boosters tool, SpecialBallType ball) {
    auto& windows = *WindowManager::Instance;
    auto shop = windows.boosterShop->Get<BoosterShopPopup>();
    shop->SetImagesAndTexts(tool, ball);
    windows.OpenWindow(windows.boosterShop, WindowOpenOrders::NormalPriority);
    world.Play(1);
    return shop;
  }
};

TEST_F(BoosterShop, SellsWhatItShowsLast) {
  SetCoins(1000);
  OpenFor(Boosters::None, SpecialBallType::Rocket)->Buy();
  EXPECT_EQ(Have(PlayerPrefsEnums::rocketAmount), 3);
  int left = Have(PlayerPrefsEnums::coinTotal);
  EXPECT_LT(left, 1000);
  world.Play(1);

  auto shop = OpenFor(Boosters::Pickaxe, SpecialBallType::Blank);
  EXPECT_EQ(shop->boosterPriceField->Text, "90");
  // The price changes to 100 while the shop stands open at 90. The buyer still pays the 90 shown,
  // and the second Buy neither charges nor adds: three pickaxes, not six.
  auto newer = EditorClassInitializer::Instance->Economy();
  newer.conceptSinks[0].boosterBottom[GiftType::Pickaxe] = 100;
  EditorClassInitializer::Instance->TakeEconomy(ToJson(newer));
  shop->Buy();
  shop->Buy();
  EXPECT_EQ(Have(PlayerPrefsEnums::coinTotal), left - 90) << "once an opening";
  EXPECT_EQ(Have(PlayerPrefsEnums::pickaxeAmount), 3);
  EXPECT_EQ(Have(PlayerPrefsEnums::rocketAmount), 3);
}

TEST_F(BoosterShop, LetsPlayGoOnWhenTheToolCantBeChosen) {
  // Exactly the price is enough in the popup and leaves 0.
  SetCoins(90);
  auto shop = OpenFor(Boosters::Pickaxe, SpecialBallType::Blank);
  GameLooperManager::Instance->LooperData.BallsToBeExplodedCount = 2;  // a tap's pass still runs
  GameStateManager::Instance->SetGameState(GameState::Pause);
  shop->Buy();
  EXPECT_EQ(Have(PlayerPrefsEnums::coinTotal), 0);
  EXPECT_EQ(State(), GameState::Resume);
}

TEST_F(BoosterShop, SellsDirectlyToWhoHasMoreThanThePrice) {
  auto press = [](Buttons button) { Pressed(button).Raise({}); };
  // The direct button wants more than the price: 90 coins open the coin offer instead, 91 buy
  // three and leave 1.
  SetCoins(90);
  press(Buttons::Button_Buy_Booster_Pickaxe);
  EXPECT_EQ(Have(PlayerPrefsEnums::pickaxeAmount), 0);
  EXPECT_TRUE(WindowManager::Instance->IsOpen(WindowManager::Instance->inAppPopup));
  SetCoins(91);
  press(Buttons::Button_Buy_Booster_Pickaxe);
  EXPECT_EQ(Have(PlayerPrefsEnums::pickaxeAmount), 3);
  EXPECT_EQ(Have(PlayerPrefsEnums::coinTotal), 1);
}
