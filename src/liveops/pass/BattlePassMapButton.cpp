#include "liveops/pass/BattlePassMapButton.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "liveops/pass/BattlePassManager.h"

DESCRIBE(BattlePassMapButton, mapButtonExclamationMark, mapButtonFillBar, progressAnimationDuration)

static auto open = Pressed(Buttons::Button_BattlePass_MapButton).Always([](Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.battlePassPopup, WindowOpenOrders::NormalPriority);
});

bool BattlePassMapButton::IsBesideRoad() const {
  auto& pass = *BattlePassManager::Instance;
  return pass.LevelControl() && pass.IsAvailable();
}

void BattlePassMapButton::OnEnabled() {
  BattlePassManager::OnDataChanged.Add(this, &BattlePassMapButton::UpdateUI);
  bar.BeginAnew();
  SlowUpdate();
}
void BattlePassMapButton::SlowUpdate() {
  BattlePassManager::Instance->CheckSeason();
  UpdateUI();
}

// Acorns that are still to fly here don't count yet.
void BattlePassMapButton::UpdateUI() {
  auto& pass = *BattlePassManager::Instance;
  mapButtonExclamationMark->SetActive(pass.HasAnyUnclaimedGift());
  bar.Show(mapButtonFillBar, pass.Fill(pass.CurrentKeyAmount() - pass.IncreasedKeyAmount()), progressAnimationDuration);
}
