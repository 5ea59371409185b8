/*
 * Sells one booster at a time, either from the open window or straight from a button in the level.
 * SetImagesAndTexts stores what is on sale, and SetCoinAmounts keeps the price that the label
 * shows. Buy charges that kept price, adds to the stock in the player prefs and has the new
 * booster chosen. BuyDirectly needs no window: it looks the price up itself and only lets the
 * level go on afterwards.
 */
#include "level/tools/BoosterShopPopup.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/rewards/GiftText.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/text/Currency.h"
#include "level/hud/GameUIManager.h"
#include "level/tools/BoosterManager.h"

DESCRIBE(BoosterShopPopup, bottomPublicBooster, menuPlayPublicBooster, boostIcon, title, description, boosterPriceField,
         SetImagesAndTexts, SetCoinAmounts, Buy)

static constexpr int boughtAtOnce = 3;

static std::optional<int> PriceOf(GiftType kind) { return EditorClassInitializer::Instance->PriceOf(kind); }

// --- what it shows
GiftType BoosterShopPopup::OnSale() const {
  // A tool goes before a special ball. With neither set the result is GiftType::None.
  if (bottomPublicBooster != Boosters::None) return ToGiftType(bottomPublicBooster);
  return menuPlayPublicBooster == SpecialBallType::Blank ? GiftType::None : ToGiftType(menuPlayPublicBooster);
}

void BoosterShopPopup::SetImagesAndTexts(Boosters bottomBooster, SpecialBallType menuPlayBooster) {
  // Given a tool and a ball, the tool wins and the ball is cleared, so that OnSale and Buy agree
  // on the kind. With None and Blank the former choice stays.
  if (bottomBooster != Boosters::None || menuPlayBooster != SpecialBallType::Blank) {
    bottomPublicBooster = bottomBooster;
    menuPlayPublicBooster = bottomBooster == Boosters::None ? menuPlayBooster : SpecialBallType::Blank;
    Show(OnSale());
  }
  SetCoinAmounts();
}

void BoosterShopPopup::Show(GiftType kind) {
  if (!IsInStock(kind)) return;
  boostIcon->Sprite = ToIcon(kind);
  auto text = GiftText::Of(kind);
  title->Key = text.Name;
  description->Key = text.Description;
}
void BoosterShopPopup::SetCoinAmounts() {
  // Without a price the label keeps its former text, and Buy does nothing.
  price = PriceOf(OnSale());
  if (price) boosterPriceField->Text = CurrencyText(*price);
}

void BoosterShopPopup::OnShown() {
  auto bars = GameUIManager::Instance;
  if (bars && SceneManagement::IsCurrentSceneLevel()) bars->OpenInGameTopBarCoin();
  Close_Click_Popup = false;
}

// --- buying
static void Add(GiftType kind) { PlayerPrefsManager::AddValueToPrefValue(GetPlayerPrefsEnum(kind), boughtAtOnce); }

// What was bought is chosen at once, if it can be.
static void Choose(Boosters tool) {
  LevelSlots::SetGameState.Raise(GameState::Resume);
  if (auto tools = BoosterManager::Instance) tools->SetSelection(tool, true);
}
static void Choose(SpecialBallType ball) {
  using enum Buttons;
  // Holds the button that stands for each ball before a level. A ball without a row makes at()
  // throw, and Buy gets here after the coins are paid, so a new kind on sale needs its row first.
  static const std::map<SpecialBallType, Buttons> toggles{{SpecialBallType::Rocket, Button_Select_Booster_Rocket},
                                                          {SpecialBallType::Bomb, Button_Select_Booster_Bomb},
                                                          {SpecialBallType::Disco, Button_Select_Booster_Disco}};
  Pressed(toggles.at(ball)).Raise({});
}

void BoosterShopPopup::Buy() {
  GiftType kind = OnSale();
  auto& windows = *WindowManager::Instance;
  if (!price || !windows.IsOpen(object)) return;
  // Closed before paying, so that a second tap fails the IsOpen test above and can't pay twice.
  windows.CloseWindow(object);
  if (!Goods::Pay(*price, NameOf(kind))) return OfferCoins();
  LevelSlots::HideTopCoinBar.Raise();
  // The stock must grow before Choose, because SetSelection opens the shop again for a tool of
  // which none is left.
  Add(kind);
  if (bottomPublicBooster != Boosters::None) Choose(bottomPublicBooster);
  else Choose(menuPlayPublicBooster);
}

void BoosterShopPopup::OfferCoins() {
  auto bars = GameUIManager::Instance;
  bars->NotEnoughCoinAnimationRoutine();
  LevelSlots::HideTopCoinBar.Raise();
  // Outside the map the store comes up as if its button were pressed. On the map it is a page to
  // glide to, and a start window still in the queue is closed first.
  if (!SceneManagement::IsCurrentSceneMap()) return Pressed(Buttons::Button_Inapp_Show).Raise({});
  Ref<Object> start;
  if (WindowManager::Instance->TryGetMenuPlayInQueue(start)) WindowManager::Instance->CloseWindow(start);
  bars->LerpToPage(StorePage, object);
}

void BoosterShopPopup::BuyDirectly(Boosters tool) {
  GiftType kind = ToGiftType(tool);
  auto price = PriceOf(kind);
  bool isEnough = price && PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal) > *price;
  // Pay is reached only if the amount suffices. If either test fails, nothing is added and the
  // store is shown.
  if (!isEnough || !Goods::Pay(*price, NameOf(kind))) return Pressed(Buttons::Button_Inapp_Show).Raise({});
  Add(kind);
  auto& windows = *WindowManager::Instance;
  // The level's buttons work with or without the shop open, so it is closed only if it is.
  if (windows.IsOpen(windows.boosterShop)) windows.CloseWindow(windows.boosterShop);
  LevelSlots::HideTopCoinBar.Raise();
  LevelSlots::SetGameState.Raise(GameState::Resume);
}

// --- buttons
static auto buy = Pressed(Buttons::Button_Buy_Booster).Always([](Ref<Object> button) {
  // The button finds its shop among its parents. Raised without a button, or by one outside a
  // shop, it does nothing.
  if (auto shop = button ? button->GetInParents<BoosterShopPopup>() : nullptr) shop->Buy();
});
static Connection Buys(Buttons button, Boosters tool) {
  return Pressed(button).Always([tool](Ref<Object>) { BoosterShopPopup::BuyDirectly(tool); });
}
static auto pickaxe = Buys(Buttons::Button_Buy_Booster_Pickaxe, Boosters::Pickaxe);
static auto bucket = Buys(Buttons::Button_Buy_Booster_PaintBucket, Boosters::Paintbucket);
static auto rake = Buys(Buttons::Button_Buy_Booster_Rake, Boosters::Rake);
