/*
 * Brings up the claim window for purchases that wait, one after another. A purchase, a new scene
 * and the closing of the claim window each call OpenNext, which starts a single wait.
 * OpenWhenPossible polls CanOpen until the scene, the flights and the level or map are at rest,
 * then checks again whether there is still something to claim. The receipts themselves are the
 * queue, so nothing is kept here but two flags.
 */
#include "store/claim/Claims.h"

#include "ads/RemoveAdsController.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameStateManager.h"
#include "map/turns/MapTurns.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(Claims, isAdsEndToTell)

static auto afterPurchase =
    PurchaserManager::OnPurchaseSuccess.Always([](const Receipt&, bool) { Claims::Instance->OpenNext(); });
// Picks up purchases that were still unclaimed when the scene changed.
static auto inNextScene = SceneManagement::SceneFocused.Always([](SceneType) { Claims::Instance->OpenNext(); });
static auto afterAnother =
    Closed(Popups::Popup_PurchaseCompleted).Always([](Ref<Object>, WindowEnd) { Claims::Instance->OpenNext(); });

static auto isAny = RemoveAdsController::IsPurchaseToClaim.Always([] { return Claims::Instance->IsAny(); });

std::vector<Receipt> Claims::Waiting() {
  using enum ProductFamily;
  // Only these families are claimed in this window; receipts of rewards don't count here.
  return Receipt::Waiting({NormalPack, BannerPack, CampaignBundle, RemoveAds});
}

bool Claims::IsAny() const {
  auto& windows = *WindowManager::Instance;
  // The open window counts too, even if its receipt no longer waits.
  return isAdsEndToTell || !Waiting().empty() || windows.IsOpen(windows.purchaseCompletedCampaign);
}

void Claims::OpenNext() {
  bool isToOpen = isAdsEndToTell || !Waiting().empty();
  // The flag keeps several triggers from starting several waits, which would each open the window.
  if (isToOpen && !std::exchange(isOpening, true)) OpenWhenPossible().Forget();
}

// A won level has much to tell, a lost one only until it offers to go on. After either, the offer to remove ads waits
// for what was bought.
static bool IsLevelAtRest() {
  using enum GameState;
  auto& windows = *WindowManager::Instance;
  auto level = GameStateManager::Instance;
  auto state = level->CurrentGameState;
  if (SceneManagement::IsCurrentSceneMiniGameCommon()) return false;
  // Comes before the test of the state, because a level that is over would otherwise hold the
  // purchase back.
  if (level->IsOver() && windows.LastClosedWindow && windows.LastClosedWindow == windows.removeAdsPopup) return true;
  // A lost level is ready once some window is active.
  if (state == Lose) return bool(windows.activeWindow);
  bool isIdle = state == Play || state == Resume || state == Pause;
  // In other states, such as a win, the wait goes on.
  return level->HasBegun && isIdle && GameLooperManager::Instance->IsAtRest();
}

static bool CanOpen() {
  return WindowManager::Instance && !SceneManagement::IsSceneChanging() && InOutManager::GetInOutFinished() &&
         (GameStateManager::Instance ? IsLevelAtRest() : MapTurns::IsMapSeen());
}

Task<> Claims::OpenWhenPossible() {
  co_await Until(&CanOpen);
  // Reset before opening, so that a purchase made from now on can start its own wait.
  isOpening = false;
  auto& windows = *WindowManager::Instance;
  // The wait may have been long, and what started it may be claimed by now.
  if (isAdsEndToTell || !Waiting().empty())
    windows.OpenWindow(windows.purchaseCompletedCampaign, WindowOpenOrders::TopPriority);
}
