#include "store/claim/Claims.h"

#include "ads/RemoveAdsController.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(Claims, isAdsEndToTell)

static auto afterPurchase =
    PurchaserManager::OnPurchaseSuccess.Always([](const Receipt&, bool) { Claims::Instance->OpenNext(); });
static auto inNextScene = SceneManagement::SceneFocused.Always([](SceneType) { Claims::Instance->OpenNext(); });
static auto afterAnother =
    Closed(Popups::Popup_PurchaseCompleted).Always([](Ref<Object>, WindowEnd) { Claims::Instance->OpenNext(); });

static auto isAny = RemoveAdsController::IsPurchaseToClaim.Always([] { return Claims::Instance->IsAny(); });

std::vector<Receipt> Claims::Waiting() {
  return Receipt::Waiting({ProductFamily::NormalPack, ProductFamily::BannerPack, ProductFamily::CampaignBundle});
}

bool Claims::IsAny() const {
  auto& windows = *WindowManager::Instance;
  return isAdsEndToTell || !Waiting().empty() || windows.IsOpen(windows.purchaseCompletedCampaign);
}

void Claims::OpenNext() {
  bool isToOpen = isAdsEndToTell || !Waiting().empty();
  if (isToOpen && !std::exchange(isOpening, true)) OpenWhenPossible().Forget();
}

static bool CanOpen() {
  return WindowManager::Instance && !SceneManagement::IsSceneChanging() && InOutManager::GetInOutFinished();
}

Task<> Claims::OpenWhenPossible() {
  co_await Until(&CanOpen);
  isOpening = false;
  auto& windows = *WindowManager::Instance;
  if (isAdsEndToTell || !Waiting().empty())
    windows.OpenWindow(windows.purchaseCompletedCampaign, WindowOpenOrders::TopPriority);
}
