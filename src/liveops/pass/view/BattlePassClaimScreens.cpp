/*
 * Pays out owed gifts in two shows: those an ended season has left grow into view one by one, and
 * those of a chest fly out of it once it is tapped. The shared base looks the gifts up under the
 * key from What(), puts them on labels, and gives them while they fly off. The chest moves on in
 * turn: Come waits for the tap, SpawnRewards brings the gifts, and LetFly closes it.
 */
#include "liveops/pass/view/BattlePassClaimScreens.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/WindowManager.h"
#include "engine/Tween.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "liveops/pass/BattlePassManager.h"

static void PlaySound(MapAudioNames name) { AudioManager::Instance->PlaySoundOneShot(name); }

// --- what both share
void BattlePassClaimScreen::ShowGifts() {
  auto gifts = Goods::Owed(What());
  shown = ShowEach(gifts, chestRewards);
  HideEmpty(rows);
  if (gifts.empty()) ClaimGifts();  // they have come on another way
}

// Stopping the routines first also keeps SpawnRewards from showing claimButton again after it is
// hidden here.
Routine BattlePassClaimScreen::LetFly() {
  StopRoutines();  // some may still be coming
  claimButton->SetActive(false);
  auto how = FromLabels(&InOutRules::battlePassChestGiftFlyInOutRule, shown);
  how.pause = delayBetweenFlyInOuts;
  co_await Goods::Give(What(), std::move(how));
}

// --- what an ended season has left
class BattlePassPreviousClaimScreen : public BattlePassClaimScreen {
  std::string What() const override { return BattlePassManager::PreviousRewards(); }
  void ShowGifts() override {
    claimButton->SetActive(true);
    BattlePassClaimScreen::ShowGifts();
    Run(LetAppear());
  }
  Routine LetAppear() {  // one after the other
    // All shrink to nothing first, so that none is seen before its turn.
    for (auto& [kind, place] : shown) place->object->SetLocalScale({});
    // A gift starts every 0.15 s and grows for 0.3 s, so neighbours overlap: three start at 0,
    // 0.15 and 0.3 s.
    for (auto& [kind, place] : shown) {
      PlaySound(MapAudioNames::BattlePassGiftAppear);
      Tween::Scale(place->object, {1, 1}, 0.3f).Ease(Ease::OutBack);
      co_await Seconds(0.15f);
    }
  }
};
DESCRIBE(BattlePassClaimScreen, chestRewards, rows, claimButton, delayBetweenFlyInOuts)
DESCRIBE(BattlePassPreviousClaimScreen)

class BattlePassEndedPopup : public PopupEnums {
 public:
  void Continue() {
    auto& windows = *WindowManager::Instance;
    windows.OpenWindow(windows.battlePassPreviousRewardsClaim, WindowOpenOrders::NormalPriority);
    windows.CloseWindow(object);
  }
};
DESCRIBE(BattlePassEndedPopup, Continue)

// --- the chest: it falls in, opens, and its gifts find their places
DESCRIBE(BattlePassChestClaimScreen, chestAnimator, openButton, delayBetweenSpawnInOuts, OnOpenButtonClicked)

void BattlePassChestClaimScreen::Open(const std::string& what) {
  auto& windows = *WindowManager::Instance;
  // Set before the window opens, because ShowGifts looks the gifts up by it.
  windows.battlePassChestClaim->Get<BattlePassChestClaimScreen>()->what = what;
  windows.OpenWindow(windows.battlePassChestClaim, WindowOpenOrders::Front);
}

void BattlePassChestClaimScreen::ShowGifts() {
  openButton->SetActive(false);
  claimButton->SetActive(false);
  BattlePassClaimScreen::ShowGifts();
  // The labels are filled already, but each stays hidden until Bring lands on it.
  for (auto& [kind, place] : shown) place->Hide();
  if (!shown.IsEmpty()) Run(Come());
}

Routine BattlePassChestClaimScreen::Come() {
  PlaySound(MapAudioNames::BattlePassChestFall);
  co_await Seconds(chestAnimator->ClipLength());
  openButton->SetActive(true);
  co_await NextFrame();
  // Both the tap and LetFly hide openButton, which ends this loop after the clip that is running.
  while (openButton->IsActive()) {  // it shakes until then
    PlaySound(MapAudioNames::BattlePassChestIdle);
    co_await Seconds(chestAnimator->ClipLength());
  }
}

void BattlePassChestClaimScreen::OnOpenButtonClicked() {
  // A second tap would run SpawnRewards twice.
  if (!openButton->IsActive()) return;
  openButton->SetActive(false);
  chestAnimator->Trigger("Chest_Open");
  PlaySound(MapAudioNames::BattlePassChestOpen);
  Run(SpawnRewards());
}

Routine BattlePassChestClaimScreen::SpawnRewards() {
  Running last;
  for (auto& [kind, place] : shown) {
    co_await Seconds(delayBetweenSpawnInOuts);
    last = Run(Bring(kind, place));
  }
  // The flights overlap and start in order, so the claim button waits for the last one only.
  co_await last;
  claimButton->SetActive(true);
}

Routine BattlePassChestClaimScreen::Bring(GiftType kind, Ref<ImageLabel> place) {
  auto& flights = *InOutManager::Instance;
  auto flight = flights.CreateInOut(1, flights.PlaceOf(chestAnimator->object), flights.PlaceOf(place->object),
                                    flights.battlePassChestGiftSpawnInOutRule, ToIcon(kind));
  co_await flight->Play();
  place->Show();
}

Routine BattlePassChestClaimScreen::LetFly() {
  openButton->SetActive(false);
  chestAnimator->Trigger("Chest_Close");
  PlaySound(MapAudioNames::BattlePassChestClose);
  return BattlePassClaimScreen::LetFly();
}
