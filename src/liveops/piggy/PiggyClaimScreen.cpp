// A bank is broken: what was in it lies there, and flies to the player's coins when it is claimed.
#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/WindowManager.h"
#include "engine/Text.h"
#include "foundation/text/Currency.h"
#include "level/hud/GameUIManager.h"
#include "liveops/gifts/GivingPopup.h"
#include "liveops/piggy/Piggy.h"
#include "liveops/piggy/PiggyBankManager.h"
#include "store/purchase/Receipt.h"

// ShowGifts looks up what is owed and starts Appear, which breaks the figure and uncovers the pile
// and the button. LetFly then gives the coins.
class PiggyClaimScreen : public GivingPopup {
 public:
  Ref<Piggy> piggy;
  Ref<Label> descriptionText;
  Ref<Object> rewardInout;  // the pile of coins
  Ref<Object> claimButton;

 private:
  void ShowGifts() override;
  void Earn() override {}  // owed since it was broken
  Routine LetFly() override;
  Routine Appear();
  std::string what;
};
DESCRIBE(PiggyClaimScreen, piggy, descriptionText, rewardInout, claimButton)

void PiggyClaimScreen::ShowGifts() {
  // Kept for LetFly, so that what is given is what the label showed, even if something else falls
  // due meanwhile.
  what = PiggyBankManager::ClaimDue();
  int coins = 0;
  for (auto& gift : Goods::Owed(what)) coins += gift.amount;
  descriptionText->Text = CurrencyText(coins);
  // Hidden before Appear runs, because it may wait a second before it shows the figure.
  for (auto& part : {piggy->object, rewardInout, claimButton, descriptionText->object}) part->SetActive(false);
  Run(Appear());
}

Routine PiggyClaimScreen::Appear() {
  auto& banks = *PiggyBankManager::Instance;
  // ClaimDue prefers waiting receipts as well and takes the first, so the front one here belongs
  // to the coins shown.
  auto bought = Receipt::Waiting({ProductFamily::PiggyBank});
  if (!bought.empty()) co_await Seconds(1);
  piggy->object->SetActive(true);
  // A free bank was broken before this screen opened, so the level is one ahead: after bank 0 it
  // is 1, and 1 - 1 gives the right look. A bought one is found by its product, as its receipt may
  // come when another bank is current. If the row lacks it, -1 ends up as the first look.
  piggy->BuildPiggy(bought.empty() ? banks.CurrentLevel() - 1 : banks.FindBank(bought.front().productId));
  // Waits for the length of the clip, so the sound and the coins come when the shaking is over.
  co_await Seconds(piggy->Play("Shake"));
  AudioManager::Instance->PlaySoundOneShot(MapAudioNames::PiggyBreak);
  piggy->object->SetActive(false);
  for (auto& part : {rewardInout, claimButton, descriptionText->object}) part->SetActive(true);
}

Routine PiggyClaimScreen::LetFly() {
  Giving how(&InOutRules::piggyClaimScreen, rewardInout);
  // Hides the pile when the coins leave it, so they aren't seen in both places.
  how.leaving = [pile = rewardInout](GiftType, InOutPrefs&) { pile->SetActive(false); };
  co_await Goods::Give(what, std::move(how));
}

// Only plays a flight from the pile to the coin bar; nothing is given, and what is owed stays
// owed.
void PiggyBankManager::TestClaimInout() {
  auto window = WindowManager::Instance->activeWindow;
  auto screen = window ? window->GetInChildren<PiggyClaimScreen>() : nullptr;
  if (!screen) throw std::runtime_error("the claim screen isn't open");
  auto& flights = *InOutManager::Instance;
  flights
      .CreateInOut(1, flights.PlaceOf(screen->rewardInout), GameUIManager::CoinBarCoinImagePosition(),
                   flights.piggyClaimScreen, Sprite("icon_coin"))
      ->Play();
}
