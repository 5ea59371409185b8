/*
 * Shows the harvest on the bar, by its state and by whether the map's tab is active.
 * HarvestManager's event and Refresh both lead to OnHarvestStateChanged, which sets the parts
 * anew. The countdown's text and the boost have methods of their own, which ask about the tab as
 * well.
 */
#include "map/harvest/HarvestBottomBar.h"

#include "app/flyins/RewardSlots.h"
#include "app/popups/WindowManager.h"
#include "engine/Interface.h"
#include "map/harvest/HarvestManager.h"
#include "map/harvest/HarvestTimer.h"

DESCRIBE(HarvestBottomBar, Way, fillImage, MessagePlace, Plate, harvestCountdownComponent, turboObject, ReadyOnMap,
         ReadyElsewhere, Refresh)

static auto place = RewardSlots::HarvestPlace.Always([] {
  auto bar = HarvestBottomBar::Instance;
  return bar ? bar->HarvestPlace() : Ref<Object>();
});

void HarvestBottomBar::OnEnabled() {
  HarvestManager::HarvestStateChanged.Add(this, &HarvestBottomBar::OnHarvestStateChanged);
  Refresh();
}

void HarvestBottomBar::Refresh() {
  auto harvest = HarvestManager::Instance;
  OnHarvestStateChanged(harvest ? harvest->HarvestStatus() : HarvestState::Blank);
}

static bool IsOnMap() {
  auto windows = WindowManager::Instance;
  // Without a WindowManager the map counts as active.
  return !windows || windows->IsMapTabActive();
}

void HarvestBottomBar::SetHarvestCountdownText(std::string text) {
  if (!IsOnMap()) text.clear();  // it would lie on what other pages show there
  Plate->SetActive(!text.empty());
  harvestCountdownComponent->Text = std::move(text);
  // Measured after the new text is set, or the plate would fit the old one.
  Plate->Get<Frame>()->Size.x = harvestCountdownComponent->TextSize().x + 72;
}

void HarvestBottomBar::ShowBoost(bool isRunning) { turboObject->SetActive(isRunning && IsOnMap()); }

void HarvestBottomBar::OnHarvestStateChanged(HarvestState state) {
  bool isOnMap = IsOnMap();
  bool isReady = state == HarvestState::HarvestCropsReady;
  ReadyOnMap->SetActive(isReady && isOnMap);
  ReadyElsewhere->SetActive(isReady && !isOnMap);
  Way->SetActive(state == HarvestState::HarvestTimeSpan && isOnMap);
  fillImage->FillAmount = HarvestManager::Progress();
  // Back on the map, the plate stays hidden until SetHarvestCountdownText is called with a text.
  if (!isOnMap) SetHarvestCountdownText("");
  ShowBoost(HarvestTimer::HarvestHalfTimeActive());
}
