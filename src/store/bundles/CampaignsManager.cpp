/*
 * Decides which bundle is offered, to whom and until when. CheckCurrentCampaign starts a turn on
 * the map once the last one is over: it stores the group and the end, then derives the bundle from
 * the buyer tier and, if that differs from the stored one, moves on to the next hero. A purchase
 * starts a pause that both IsOffered and CheckCurrentCampaign respect. Group, bundle name, hero
 * and pause are stored, while the start and end of the turn live in memory, so a new session picks
 * its turn afresh.
 */
#include "store/bundles/CampaignsManager.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"
#include "store/bundles/CampaignSchedule.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(CampaignsManager, campaignType, IsOffered, OpenCampaignPopup)

static const Stored<std::string> campaignGroup{"campaignGroup"};
static const Stored<std::string> currentCampaingType{"currentCampaingType", "Small_A"};
static const Stored<int> currentCampaignAnimal{"currentCampaignAnimal"};  // from 0, the dog
static constexpr int lastHero = int(Heroes::Chickens) - int(Heroes::Dog);
static const Stored<std::string> campaignPurchasedCountdown{"campaignPurchasedCountdown"};  // local time

// --- the offer
const Campaign* CampaignsManager::CurrentCampaign() const {
  // BLANK is tested first because Products::Find would match it with a product that is no bundle.
  // The cast relies on a bundle's product having no inApp, as Product::Row then searches the
  // campaigns.
  auto* product = campaignType == CampaignEnum::BLANK ? nullptr : Products::Find(campaignType);
  auto* row = product ? static_cast<const Campaign*>(product->Contents()) : nullptr;
  return row && row->campaingActive ? row : nullptr;
}

TimeSpan CampaignsManager::RemainingCampaignTime() const { return campaignEndDateTime - Clock::Now(); }

Heroes CampaignsManager::Hero() {
  int number = currentCampaignAnimal;
  // A stored number outside 0 to 5 falls back to the dog.
  return number >= 0 && number <= lastHero ? Heroes(int(Heroes::Dog) + number) : Heroes::Dog;
}

SpecialDaysEnum CampaignsManager::SpecialDay() {
  return GetSpecialDay(Clock::Now(), EditorClassInitializer::Instance->Economy().specialDays);
}

static bool IsBlockedByPurchase() {
  DateTime end;
  // Before the first purchase, or if the stored text can't be read, nothing is blocked.
  if (!DateTimeSerializer::TryParseFromDateTimeString(campaignPurchasedCountdown.Get(), end, true)) return false;
  auto left = end - Clock::Now();
  return TimeSpan() < left && left < TimeSpan::Days(2);  // more if the clock had been set ahead; zones are a day apart
}

bool CampaignsManager::IsOffered() const {
  if (RemainingCampaignTime() <= TimeSpan() || IsBlockedByPurchase()) return false;
  auto* campaign = CurrentCampaign();
  return campaign && StaticPlayerPref::LastOpenedLevel() >= campaign->firstAppearLevelNo;
}

void CampaignsManager::OpenCampaignPopup() {
  auto& windows = *WindowManager::Instance;
  if (SceneManagement::IsCurrentSceneMap() && IsOffered())
    windows.OpenWindow(windows.CampaignPopup, WindowOpenOrders::TopPriority);
}
static auto open =
    Pressed(Buttons::Button_Campaign_Show).Always([](Ref<Object>) { CampaignsManager::Instance->OpenCampaignPopup(); });

// --- whose turn it is
void CampaignsManager::CheckCurrentCampaign() {
  DateTime now = Clock::Now();
  // Both times are unset at the start of a session, so the first check on the map begins a turn. A
  // clock set back before the start begins one too.
  bool isStillOn = campaignStartDateTime <= now && now < campaignEndDateTime;  // the clock may have been set back
  if (isStillOn || !SceneManagement::IsCurrentSceneMap() || IsBlockedByPurchase()) return;

  auto& windows = *WindowManager::Instance;
  constexpr float pause = 3;  // before another window comes
  // The open window still shows the bundle that is about to be replaced, so it closes before the
  // fields change.
  if (windows.IsOpen(windows.CampaignPopup)) windows.CloseWindow(windows.CampaignPopup, pause);
  auto group = GetCampaignGroup(now, EditorClassInitializer::Instance->Economy());
  campaignGroup = group.name;
  campaignStartDateTime = now;
  campaignEndDateTime = group.end;
  CalculateCampaignTypeFromBuyerStatus();
}

void CampaignsManager::CalculateCampaignTypeFromBuyerStatus() {
  int tier = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::buyer);
  std::string group = campaignGroup;
  // Tier 2 gives 4 for group A and 5 for B. BLANK marks the end of the bundles, so a tier too high
  // for the list leaves the type as it was, and so does a group not yet chosen.
  auto kind = CampaignEnum(2 * tier + (group == "B"));  // A and B of each size, from the smallest on
  if (tier >= 0 && kind < CampaignEnum::BLANK && !group.empty()) SetCampaignType(kind);
}

void CampaignsManager::SetCampaignType(CampaignEnum kind) {
  campaignType = kind;
  std::string name = NameOf(kind);
  // The very first bundle gets the dog. After that the hero moves on only when the name differs
  // from the stored one, so a restart within the same bundle keeps its hero; after number 5 comes
  // 0 again.
  if (!currentCampaignAnimal.Exists()) currentCampaignAnimal = 0;
  else if (currentCampaingType.Get() != name)
    currentCampaignAnimal = currentCampaignAnimal < lastHero ? currentCampaignAnimal + 1 : 0;
  // Stored last, since the comparison above needs the previous name.
  currentCampaingType = name;
}

// --- purchases, wherever they are made
void CampaignsManager::CampaignPurchased() {
  campaignPurchasedCountdown = DateTimeSerializer::DateAndTime::ToString(Clock::Now() + TimeSpan::Hours(12));
}

// Any product but a reward starts the pause, a pack from the store as well as a bundle. The type
// is then worked out again, as the buyer tier may have changed.
static auto afterPurchase = PurchaserManager::OnPurchaseSuccess.Always([](const Receipt& receipt, bool) {
  auto* product = Products::Find(receipt.productId);
  if (product && !product->IsReward()) CampaignsManager::CampaignPurchased();
  if (auto manager = CampaignsManager::Instance) manager->CalculateCampaignTypeFromBuyerStatus();
});
