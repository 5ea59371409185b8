/*
 * Draws one button for a special ball and handles the taps on all three kinds. A tap only changes
 * the choice in BoosterAndCrownManager or opens the shop; it never touches the button's look. Show
 * reads the choice, the stock and the unlimited time afresh on each update, so the look follows by
 * itself.
 */
#include "level/boosters/MenuPlayBoosterButtonListener.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/GiftStock.h"
#include "app/flyins/UnlimitedBooster.h"
#include "app/popups/WindowManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/time/Clock.h"
#include "foundation/time/TimeUtilities.h"
#include "level/boosters/BoosterAndCrownManager.h"
#include "level/tools/BoosterShopPopup.h"

DESCRIBE(MenuPlayBoosterButtonListener, Kind, UnlimitedKind, buttonIcon, greenBackground, greenTick, boosterAmount,
         plusIcon, TimeLimited, timerTxt)

// --- how it looks
static std::string TimeLeft(const UnlimitedBooster& booster) {
  auto left = booster.Date - Clock::UtcNow();
  if (left < TimeSpan::Hours(1)) return TimerText(left);
  // A tenth of an hour is six minutes: 89 minutes give 14.8, rounded to 15, and so 1 and 5 around
  // the decimal point. Exactly one hour gives 10, shown as 1.0.
  int tenths = int(std::lround(left.TotalMinutes() / 6));
  return Format("{0}{1}{2}{3}", tenths / 10, Texts::Get("decimalPoint"), tenths % 10, Texts::Get("h"));
}

void MenuPlayBoosterButtonListener::OnEnabled() {
  ButtonListeners::OnEnabled();
  Show();
}

void MenuPlayBoosterButtonListener::Show() {
  auto unlimited = UnlimitedBooster::Of(Kind);
  bool isChosen = BoosterAndCrownManager::Instance->IsActive(Kind);
  // Three looks exclude each other: unlimited, chosen and counted. Unlimited wins over a choice
  // that is still set.
  bool isCounted = !unlimited.Existed && !isChosen;
  int amount = GiftStock::Of(Kind);
  buttonIcon->Sprite = ToIcon(unlimited.Existed ? UnlimitedKind : Kind);
  greenBackground->SetActive(!isCounted);
  // What is neither counted nor unlimited must be chosen, so the tick stands for a choice alone,
  // while the background also shows for unlimited.
  greenTick->SetActive(!isCounted && !unlimited.Existed);
  plusIcon->SetActive(isCounted && amount < 1);
  // The whole badge goes, not just its label. Badge and plus are never seen together, as one needs
  // an amount above 0 and the other one below 1.
  boosterAmount->object->Parent()->SetActive(isCounted && amount > 0);
  boosterAmount->Text = Format("{0}", amount);
  TimeLimited->SetActive(unlimited.Existed);
  if (unlimited.Existed) timerTxt->Text = TimeLeft(unlimited);
}

// --- a tap on it
static void OpenShop(GiftType kind) {
  auto& windows = *WindowManager::Instance;
  windows.boosterShop->Get<BoosterShopPopup>()->SetImagesAndTexts(Boosters::None, ToSpecialBall(kind));
  // Read before the shop opens, as the shop may then be the active window itself.
  auto start = windows.activeWindow;
  windows.OpenWindow(windows.boosterShop, WindowOpenOrders::NormalPriority);
  if (!start) return;
  windows.CloseWindow(start);
  windows.OpenWindow(start, WindowOpenOrders::NormalPriority);  // behind the shop
}

static void MenuPlayBooster(GiftType kind) {
  // What costs nothing for now comes along anyway, so there is nothing to choose.
  if (UnlimitedBooster::Of(kind).Existed) return;
  bool& isChosen = BoosterAndCrownManager::Instance->IsActive(kind);
  // A chosen ball is dropped. One not chosen is taken if the stock has any: with 2 left it becomes
  // chosen, with 0 it stays off and the shop opens below.
  isChosen = !isChosen && GiftStock::Of(kind) > 0;
  if (GiftStock::Of(kind) < 1) OpenShop(kind);
}
static auto rocket =
    Pressed(Buttons::Button_Select_Booster_Rocket).Always([](Ref<Object>) { MenuPlayBooster(GiftType::Rocket); });
static auto bomb =
    Pressed(Buttons::Button_Select_Booster_Bomb).Always([](Ref<Object>) { MenuPlayBooster(GiftType::Bomb); });
static auto disco =
    Pressed(Buttons::Button_Select_Booster_Disco).Always([](Ref<Object>) { MenuPlayBooster(GiftType::Disco); });
