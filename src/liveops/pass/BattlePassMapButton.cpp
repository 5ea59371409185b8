/*
 * Draws the pass' button on the map and flies won keys to it. UpdateUI runs when the button is
 * enabled and at each OnDataChanged. A flight ends in KeysHaveFlown, which raises that event, so
 * the bar grows as the keys land.
 */
#include "liveops/pass/BattlePassMapButton.h"

#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "liveops/pass/BattlePassManager.h"
#include "map/RoadFlight.h"

DESCRIBE(BattlePassMapButton, mapButtonExclamationMark, mapButtonBackgroundParticle, mapButtonFillBar,
         progressAnimationDuration)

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
  UpdateUI();
}

// Acorns that are still to fly here don't count yet.
void BattlePassMapButton::UpdateUI() {
  auto& pass = *BattlePassManager::Instance;
  for (auto& part : {mapButtonExclamationMark, mapButtonBackgroundParticle})
    part->SetActive(pass.HasAnyUnclaimedGift());
  // With 10 keys stored, 4 of them still to fly, and 12 required, the bar shows 6 / 12 = 0.5;
  // after the landing it goes to 10 / 12.
  bar.Show(mapButtonFillBar, pass.Fill(pass.CurrentKeyAmount() - pass.IncreasedKeyAmount()), progressAnimationDuration);
}

Running BattlePassMapButton::FlyKeys(int keys) {
  auto button = Instance ? Instance->object : Ref<Object>();
  auto flight = FlightToRoad(button, keys, &InOutRules::battlePassMapButtonInOutRule);
  // Without a flight nothing would call KeysHaveFlown later, and the bar would keep holding these
  // keys back.
  if (!flight) {
    BattlePassManager::Instance->KeysHaveFlown();
    return {};
  }
  flight->ForEachParticleStartActions.Always(
      [] { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::BattlePassAcornSpawn); });
  // Added before Play, so the end of the flight can't be missed.
  flight->FinishActions.Always([] { BattlePassManager::Instance->KeysHaveFlown(); });
  return flight->Play();
}
