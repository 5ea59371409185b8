#include "level/boosters/MenuPlayBoosterButtonListener.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/GiftStock.h"
#include "app/flyins/UnlimitedBooster.h"
#include "app/popups/WindowManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "level/boosters/BoosterAndCrownManager.h"
#include "level/tools/BoosterShopPopup.h"

DESCRIBE(MenuPlayBoosterButtonListener, buttonIcon, greenBackground, greenTick, boosterAmount, plusIcon, TimeLimited,
         timerTxt)

GiftType MenuPlayBoosterButtonListener::Kind() const {
  return buttonEnum == Buttons::Button_Select_Booster_Rocket ? GiftType::Rocket
         : buttonEnum == Buttons::Button_Select_Booster_Bomb ? GiftType::Bomb
                                                             : GiftType::Disco;
}

// --- how it looks
static std::string TimeLeft(const UnlimitedBooster& booster) {
  int seconds = int((booster.Date - DefaultDateTimeNowProvider::Instance->UtcNow()).TotalSeconds());
  if (seconds < 3600) return Format("{0}{1}:{2}{3}", seconds / 600, seconds / 60 % 10, seconds % 60 / 10, seconds % 10);
  int tenths = seconds / 360;
  return Format("{0}{1}{2}{3}", tenths / 10, Texts::Get("decimalPoint"), tenths % 10, Texts::Get("h"));
}

static GiftType Unlimited(GiftType kind) {
  return kind == GiftType::Rocket ? GiftType::UnlimitedRocket
         : kind == GiftType::Bomb ? GiftType::UnlimitedBomb
                                  : GiftType::UnlimitedDisco;
}

void MenuPlayBoosterButtonListener::OnEnabled() {
  ButtonListeners::OnEnabled();
  Show();
}

void MenuPlayBoosterButtonListener::Show() {
  auto unlimited = UnlimitedBooster::Of(Kind());
  bool isChosen = BoosterAndCrownManager::Instance->IsActive(Kind());
  bool isCounted = !unlimited.Existed && !isChosen;
  int amount = GiftStock::Of(Kind());
  buttonIcon->Sprite = ToIcon(unlimited.Existed ? Unlimited(Kind()) : Kind());
  greenBackground->SetActive(!isCounted);
  greenTick->SetActive(!isCounted && !unlimited.Existed);
  plusIcon->SetActive(isCounted && amount < 1);
  boosterAmount->object->Parent()->SetActive(isCounted && amount > 0);
  boosterAmount->Text = Format("{0}", amount);
  TimeLimited->SetActive(unlimited.Existed);
  if (unlimited.Existed) timerTxt->Text = TimeLeft(unlimited);
}

// --- a tap on it
static void OpenShop(GiftType kind) {
  auto& windows = *WindowManager::Instance;
  windows.boosterShop->Get<BoosterShopPopup>()->SetImagesAndTexts(Boosters::None, ToSpecialBall(kind));
  auto start = windows.activeWindow;
  windows.OpenWindow(windows.boosterShop, WindowOpenOrders::NormalPriority);
  if (!start) return;
  windows.CloseWindow(start);
  windows.OpenWindow(start, WindowOpenOrders::NormalPriority);  // behind the shop
}

static void MenuPlayBooster(GiftType kind) {
  if (UnlimitedBooster::Of(kind).Existed) return;
  bool& isChosen = BoosterAndCrownManager::Instance->IsActive(kind);
  isChosen = !isChosen && GiftStock::Of(kind) > 0;
  if (GiftStock::Of(kind) < 1) OpenShop(kind);
}
static auto rocket =
    Pressed(Buttons::Button_Select_Booster_Rocket).Always([](Ref<Object>) { MenuPlayBooster(GiftType::Rocket); });
static auto bomb =
    Pressed(Buttons::Button_Select_Booster_Bomb).Always([](Ref<Object>) { MenuPlayBooster(GiftType::Bomb); });
static auto disco =
    Pressed(Buttons::Button_Select_Booster_Disco).Always([](Ref<Object>) { MenuPlayBooster(GiftType::Disco); });
