/*
 * Fills the popup each time it is shown, then lets the coins count up. It only shows the amounts:
 * the claim buttons go to HarvestManager, which works out the pay anew.
 */
#include "map/harvest/HarvestInfoPopup.h"

#include "engine/Tween.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/Currency.h"
#include "map/harvest/HarvestButtons.h"
#include "map/harvest/HarvestManager.h"

DESCRIBE(HarvestInfoPopup, cropsUnlocked, coinAmount, doubleCoinAmount, doubleCoinButton)

void HarvestInfoPopup::OnShown() {
  int coins = HarvestManager::CalculateCoinAmount();
  doubleCoinAmount->Text = CurrencyText(2 * coins);
  ShowDoubleCoin();
  FillBasket();
  Run(CountCoins(coins));
}
void HarvestInfoPopup::ShowDoubleCoin() { doubleCoinButton->SetActive(IsHarvestForVideo()); }

void HarvestInfoPopup::FillBasket() {
  static constexpr float opening = 0.3f, between = 0.08f, height = 260;
  int newest = HarvestFields::CountUpTo(StaticPlayerPref::LastOpenedLevel()) - 1;
  for (int i = 0; i < int(cropsUnlocked.size()); ++i) {
    auto crop = cropsUnlocked[i]->object;
    crop->SetActive(i <= newest);
    // With 3 fields won, newest is 2: the slots 0, 1 and 2 show the fields 2, 1 and 0, and later
    // slots are hidden.
    if (i > newest) continue;
    cropsUnlocked[i]->Sprite = HarvestFields::All()[newest - i].CropImage;
    Vector2 home = crop->Get<Frame>()->Home();
    // A fall from an earlier opening may still run and would pull the crop away from its new
    // start.
    Tween::StopAll(crop);
    crop->SetLocalPosition(home + Vector2{0, height});
    Tween::MoveLocal(crop, home, 0.3f).After(opening + between * float(i)).Ease(Ease::OutBounce);
  }
}

Routine HarvestInfoPopup::CountCoins(int coins) {
  coinAmount->Text = CurrencyText(0);
  co_await Seconds(0.6f);
  static constexpr float duration = 0.5f;
  for (float passed = 0; passed < duration; passed += Time::Delta()) {
    coinAmount->Text = CurrencyText(int(float(coins) * passed / duration));
    co_await NextFrame();
  }
  // The loop ends before it shows the full sum, so the exact one is set here.
  coinAmount->Text = CurrencyText(coins);
}
