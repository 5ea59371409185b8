/*
 * Shows the goods of the oldest entry in the list of waiting purchases and hands them over when
 * the player claims. OnShown picks the receipt, and everything up to closing works with that one.
 * Claim lets a single press through and starts GiveAndClose, which waits for the goods to be given
 * before it closes the window. HowToGive ties the flights to the cards on screen, so it depends on
 * the layout that OnShown made.
 */
#include "store/claim/CampaignsClaimScreen.h"

#include "analytics/LoggingManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/CanvasManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/rewards/AwardExtensions.h"
#include "store/catalogue/BoosterEnums.h"
#include "store/claim/Claims.h"

DESCRIBE(CampaignsClaimScreen, rows, removeAdsObject, Claim, ClaimTest)

// --- what it shows

// Up to four beside each other, more in lines of three.
static void Arrange(Stack& row) {
  // Needs the places as ShowAll left them. 4 shown give 4 columns, 5 give 3; an empty row keeps 1
  // column, never 0, and is hidden.
  int count = 0;
  for (auto& view : row.object->Children()) count += view->IsActive();
  row.Columns = count > 4 ? 3 : std::max(count, 1);
  row.object->SetActive(count > 0);
}

void CampaignsClaimScreen::OnShown() {
  auto waiting = Claims::Waiting();
  // The window may come only to tell that the ads are gone; then the receipt is an empty one.
  current = waiting.empty() ? Receipt() : waiting.front();
  BoosterEnums::ShowAll(object, Goods::Owed(current.What()));
  for (auto& row : rows) Arrange(*row);
  removeAdsObject->SetActive(Claims::Instance->isAdsEndToTell);
}

void CampaignsClaimScreen::OnDisabled() {
  // Lets the next purchase be claimed, as the window object is used again.
  _isClaimed = false;
  PopupEnums::OnDisabled();
}

// --- the claim
static auto claim = Pressed(Buttons::Button_Campaign_Claim).Always([](Ref<Object>) {
  auto windows = WindowManager::Instance;
  auto window = windows ? windows->purchaseCompletedCampaign : Ref<Object>();
  // The listener lasts for the whole program, so a press counts only while the window exists and
  // is visible.
  if (window && window->IsActiveInTree()) window->Get<CampaignsClaimScreen>()->Claim();
});

void CampaignsClaimScreen::Claim() {
  // A second press while the goods are flying would start another giving.
  if (std::exchange(_isClaimed, true)) return;
  // Cleared at the claim; left on, it would make Claims open the window again with the same news.
  Claims::Instance->isAdsEndToTell = false;
  Run(GiveAndClose());
  OnClaimCompleted.Raise();
}

Giving CampaignsClaimScreen::HowToGive() const {
  bool isInLevel = SceneManagement::IsCurrentSceneLevel();
  Giving how(isInLevel ? &InOutRules::gameInAppInOutRule : &InOutRules::campaignInOutRule, object);
  // Each gift starts from its own picture; a kind without a visible card gets no place.
  for (auto& gift : Goods::Owed(current.What()))
    if (auto view = BoosterEnums::Find(object, gift.type)) how.places[gift.type] = view->icon->object;
  how.pause = 0.1f;
  how.coinsFirst = true;
  auto* product = Products::Find(current.productId);
  // Called later, when gifts leave, so it holds copies and not this object, and tests whether the
  // window is still there. An unknown product lets one coin fly.
  how.leaving = [window = object, coinItems = product ? product->coinItems : 1](GiftType kind, InOutPrefs& flight) {
    if (kind == GiftType::Coin) flight.MaxAmount = coinItems;
    auto view = window ? BoosterEnums::Find(window, kind) : Ref<BoosterEnums>();
    if (!view) return;
    // Hides the parts and not the card, so the card stays active and the layout doesn't shift.
    view->icon->object->SetActive(false);
    view->countText->object->SetActive(false);
  };
  return how;
}

// The player closes it by claiming, and what follows is what follows when the store is closed.
Routine CampaignsClaimScreen::GiveAndClose() {
  // HowToGive is evaluated before Give starts, while the goods are still listed as owed.
  co_await Goods::Give(current.What(), HowToGive());
  PlayerPrefsManager::CurrentAmountInfo(true);
  LoggingManager::CreateQALog("Claim Completed", "PURCHASE SUCCESS");
  WindowManager::Instance->CloseWindow(object, 0, false, WindowEnd::Button);
}

void CampaignsClaimScreen::ClaimTest() {
  static constexpr auto debt = "ClaimTest";
  auto* pack = Products::Find(InAppEnum::BANNER_LARGE)->Contents();
  if (!pack) throw std::runtime_error("the economy has no such pack");
  Log::Info("InAppCoinCount::: {0}", pack->Coin());
  // Owed under a key of its own, so the test takes nothing from a real purchase.
  Goods::Owe(debt, GetGiftAmounts(pack));
  Goods::Give(debt, {&InOutRules::campaignInOutRule, CanvasManager::Instance->UICamera->object});
}
