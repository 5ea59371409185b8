/*
 * Runs the course that giving windows share, while derived classes supply the gifts, the debt and
 * the flight. A button or the player's closing leads to ClaimGifts, which calls Earn at once and
 * then starts GiveAndClose; this waits for LetFly and closes the window. isClaimed bars a second
 * claim, and giving tells whether the flight is still under way.
 */
#include "liveops/gifts/GivingPopup.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/popups/WindowManager.h"

DESCRIBE(GivingPopup, claimLook, ClaimGifts)

// --- what it shows
void GivingPopup::OnShown() {
  // Starting afresh here would reset isClaimed in the middle of a flight and let the same opening
  // be claimed twice.
  if (giving.IsRunning()) return;  // another window has hidden it for a while
  isClaimed = false;
  if (claimLook) claimLook->Alpha = 1;
  ShowGifts();
}

void GivingPopup::HideEmpty(const std::vector<Ref<Object>>& rows) {
  for (auto& row : rows)
    row->SetActive(std::ranges::any_of(row->Children(), [](auto& place) { return place->IsActive(); }));
}

// --- the claim
void GivingPopup::ClaimGifts() {
  // The order matters: while CanClaim refuses, isClaimed stays false, so a later claim can still
  // succeed.
  if (!CanClaim() || std::exchange(isClaimed, true)) return;
  if (claimLook) claimLook->Alpha = 0.4f;
  try {
    Earn();
  } catch (const std::exception& error) {  // whatever goes wrong beside the goods, the player can go on
    Log::Error("{0}: {1}", object->Name, error.what());
  }
  giving = InOutManager::Instance->Run(GiveAndClose());
}

Routine GivingPopup::GiveAndClose() {
  co_await InOutManager::Instance->Run(LetFly());
  giving = {};  // whoever hears of its end may open it again at once
  auto& windows = *WindowManager::Instance;
  if (windows.IsOpen(object)) windows.CloseWindow(object);
}

// False keeps the window open, and GiveAndClose shuts it after the flight. A second try by the
// player during the flight gets false again, as ClaimGifts then does nothing.
bool GivingPopup::IsReadyToClose(WindowEnd how) {
  if (!IsByPlayer(how) || !CanClaim()) return true;
  ClaimGifts();
  return false;
}

static void Claim(Ref<Object> button) {
  if (auto popup = button ? button->GetInParents<GivingPopup>() : nullptr) popup->ClaimGifts();
}
static auto first = Pressed(Buttons::Button_FirstSession_Gift).Always(&Claim);
static auto back = Pressed(Buttons::Button_ClaimWelcomeBackGift).Always(&Claim);
static auto update = Pressed(Buttons::Button_ClaimUpdateGift).Always(&Claim);
static auto chest = Pressed(Buttons::Button_ChestClaim).Always(&Claim);
static auto wheel = Pressed(Buttons::Button_Claim_Lucky_Wheel).Always(&Claim);
static auto other = Pressed(Buttons::Button_Claim).Always(&Claim);

// --- the flight
Giving GivingPopup::FromLabels(InOutRule InOutRules::*rule, const GiftLabels& labels) {
  Giving how(rule);
  for (auto& [kind, label] : labels) how.places[kind] = label->object;
  // Holds its own copy of the labels, because flights begin after this function has returned. A
  // label hides only once its particles are there, so the gift seems to leave its place.
  how.leaving = [labels](GiftType kind, InOutPrefs& flight) {
    auto* label = labels.Find(kind);
    if (!label) return;
    flight.AfterParticleSpawnActions.Always([label = *label] {
      if (label) label->Hide();
    });
  };
  return how;
}
