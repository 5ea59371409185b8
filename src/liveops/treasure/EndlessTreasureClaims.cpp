// How packages of the treasure come to the player: free ones at the claim, the others with their receipt.
#include "analytics/EventManager.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "liveops/notifications/MobileNotification.h"
#include "liveops/treasure/EndlessTreasureManager.h"
#include "store/purchase/PurchaserManager.h"

void EndlessTreasureManager::ClaimEndlessReward(int package) {
  CheckWeek();
  if (package != CurrentEndlessPackageId() || !HasPackage()) return;
  auto& data = packages[std::size_t(package)];
  if (data.IsFree) TakePackage(package, Format("EndlessTreasure {0}", package));
  else PurchaserManager::Instance->BuyConsumable(data.PackageId);
}

// Each part is owed under a name of its own. Those of a paid one begin with their receipt.
void EndlessTreasureManager::TakePackage(int package, const std::string& what) {
  claimed = ToReveal();
  EndlessTreasurePackageInfo info(packages[std::size_t(package)]);
  auto part = [&](int chest) { return EndlessTreasurePart{Format("{0} {1}", what, chest), package, chest}; };
  OwePart(part(-1), info.singleRewards);
  for (std::size_t chest = 0; chest < info.chests.size(); ++chest) OwePart(part(int(chest)), info.chests[chest]);
  if (package == 0) MobileNotification::CancelNotification(NotificationName::Pellamo_Treasure_Free);
  if (package == CurrentEndlessPackageId()) return IncreaseCurrentPackageId();
  // It was bought on another device, whose place in the chain isn't known here yet.
  if (package > CurrentEndlessPackageId()) SkipLater(package);
  OnDataChanged.Raise();
}

void EndlessTreasureManager::OwePart(const EndlessTreasurePart& part, const std::vector<GiftAmount>& rewards) {
  if (rewards.empty()) return;
  (Receipt::IsFor(part.what) ? Goods::Owe : Goods::OweWithProgress)(part.what, rewards);
  if (std::ranges::count(claimed, part.what, &EndlessTreasurePart::what) == 0) claimed.push_back(part);
  for (auto& [type, amount] : rewards)
    EventManager::EarnVirtualCurrency("EndlessTreasure", NameOf(type), amount, part.package);
}

// --- what was bought
struct EndlessTreasureSale {
  static void Take(const Receipt& receipt) {
    auto& treasure = *EndlessTreasureManager::Instance;
    treasure.CheckWeek();
    auto& packages = treasure.packages;
    auto bought = std::ranges::find(packages, receipt.productId, &EndlessTreasureData::PackageId);
    if (bought == packages.end()) return;
    receipt.Owe({});  // the parts are owed one by one
    treasure.TakePackage(int(bought - packages.begin()), receipt.What());
    auto windows = WindowManager::Instance;
    bool isOnMap = windows && SceneManagement::IsCurrentSceneMap() && !SceneManagement::IsSceneChanging();
    if (isOnMap && !windows->IsOpen(windows->EndlessTreasurePopup)) EndlessTreasureManager::OpenPopup();
  }
};
static auto bought = Bought(ProductFamily::EndlessTreasure).Always(&EndlessTreasureSale::Take);

// --- what is still to be shown
std::vector<EndlessTreasurePart> EndlessTreasureManager::ToReveal() const {
  auto left = claimed;
  std::erase_if(left, [](auto& part) { return Goods::Owed(part.what).empty(); });
  return left;
}
static auto closed = Closed(Popups::Popup_EndlessTreasure).Always([](Ref<Object> window, WindowEnd) {
  EndlessTreasureManager::Instance->GiveRest(window);
});
void EndlessTreasureManager::GiveRest(Ref<Object> window) {
  for (auto& part : std::exchange(claimed, {}))
    Goods::Give(part.what, {&InOutRules::endlessTreasureMovingGiftInOutRule, window});
}
