/*
 * Shows the next packages on three cards and plays how taken ones are revealed, ticked and
 * replaced. OnShown and Follow both lead to ShowStored, which either lays out the cards or runs
 * ShowTaken for what the manager still lists as owed. The manager's place and its ToReveal list
 * are the only truth; the routine reads them anew at each step. The flag isLocked and the handle
 * following tell Follow whether a change may break into a running routine.
 */
#include "liveops/treasure/view/EndlessTreasurePopup.h"

#include <numeric>

#include "engine/Tween.h"
#include "liveops/treasure/EndlessTreasureManager.h"
#include "liveops/treasure/view/EndlessTreasurePopoverController.h"
#include "liveops/treasure/view/EndlessTreasureReveal.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(EndlessTreasureLook, closed, open)
DESCRIBE(EndlessTreasurePopup, list, WaitEndlessMsg, cards, claimScreen, Packages, chains, BgColors, chestLooks,
         waitTimeAfterPurchase, isLocked)

static EndlessTreasureManager& Treasure() { return *EndlessTreasureManager::Instance; }
static constexpr float slideTime = 0.5f, betweenChests = 1;

// --- it follows what is stored
void EndlessTreasurePopup::OnShown() {
  EndlessTreasureManager::OnDataChanged.Add(this, &EndlessTreasurePopup::Follow);
  PurchaserManager::PricesChanged.Add(this, &EndlessTreasurePopup::Follow);
  // The window may have been hidden in the middle of a reveal, so both states are put back before
  // the stored one is shown.
  SetRevealing(false);
  SetLocked(false);
  ShowStored(waitTimeAfterPurchase);  // which has laid its windows over this one
}

void EndlessTreasurePopup::Follow() {
  // While locked, the running routine reads the list again by itself. Unlocked with nothing owed,
  // only the slide is left, and it ends with a fresh layout. Only a new claim during the slide
  // goes on to the restart.
  if (following.IsRunning() && (isLocked || Treasure().ToReveal().empty())) return;  // it shows all that at its end
  following.Stop();  // a quick tap, while the cards slide
  ShowStored(0);
}

void EndlessTreasurePopup::ShowStored(float wait) {
  if (Treasure().ToReveal().empty()) ShowSuitableEndlessPackages();
  else following = Run(ShowTaken(wait));
}

Routine EndlessTreasurePopup::ShowTaken(float wait) {
  while (!Treasure().ToReveal().empty()) {
    int package = Treasure().ToReveal().front().package;
    SetLocked(true);
    ShowSuitableEndlessPackages(package);
    // The exchange leaves 0 behind, so only the first package waits.
    if (wait > 0) co_await Seconds(std::exchange(wait, 0.0f));
    co_await Reveal(package);
    co_await Packages[0]->AnimateTickSign();
    co_await SlideUp();
    // Touches are let in before the slide, so that the next card can be claimed during it; Follow
    // then stops this routine and starts another.
    SetLocked(false);
    co_await SlideNewPackages();
    // The cards have slid one place up. This puts them home and fills them anew, which looks the
    // same but makes Packages[0] the top card again.
    ShowSuitableEndlessPackages();
  }
}

Routine EndlessTreasurePopup::Reveal(int package) {
  SetRevealing(true);
  // The list is read again after each part. The loop ends when the oldest part belongs to another
  // package or none is left, so it relies on each part leaving the list once shown.
  for (auto left = Treasure().ToReveal(); !left.empty() && left[0].package == package; left = Treasure().ToReveal()) {
    auto part = left[0];
    // Single rewards (-1) and the first chest (0) start at once; the pause comes before chests 1
    // and 2.
    if (part.chest > 0) co_await Seconds(betweenChests);
    auto look = part.chest < 0 ? EndlessTreasureLook() : LookOf(package, part.chest);
    co_await claimScreen->Run(claimScreen->ShowClaimableRewards(part.what, part.chest >= 0, look));
  }
  SetRevealing(false);
}

void EndlessTreasurePopup::SetRevealing(bool isRevealing) {
  claimScreen->object->SetActive(isRevealing);
  list->SetActive(!isRevealing);
}
void EndlessTreasurePopup::SetLocked(bool isToBe) {
  isLocked = isToBe;
  list->Get<Group>()->TakesTouches = !isLocked;
}

// --- the cards
int EndlessTreasurePopup::GetRemainingPackages() const {
  // With 10 packages, place 7 gives 3, 9 gives 1 and 10 gives 0. A place beyond a list that a
  // fetch made shorter gives 0 too.
  return std::clamp(int(Treasure().Data().size()) - Treasure().CurrentEndlessPackageId(), 0, int(Packages.size()));
}

void EndlessTreasurePopup::ShowSuitableEndlessPackages(int taken) {
  int next = Treasure().CurrentEndlessPackageId(), count = int(Treasure().Data().size());
  int shown = 0;
  for (std::size_t i = 0; i < Packages.size(); ++i) {
    auto card = Packages[i]->object;
    // A slide that was cut short would go on moving the card after it is put home.
    Tween::StopAll(card);
    card->SetLocalPosition(card->Get<Frame>()->Home());
    card->SetLocalScale({1, 1});
    card->Get<Picture>()->Color = BgColors[i];
    // With taken 4 and place 5 the cards show 4, 5 and 6; without a taken one 5, 6 and 7. A fetch
    // may have shortened the list, so a taken index beyond it is ignored.
    bool isTaken = i == 0 && taken >= 0 && taken < count;
    card->SetActive(isTaken || next < count);
    if (!card->IsActive()) continue;
    Packages[i]->BuildPackageContent(isTaken ? taken : next++, i > 0);
    ++shown;
  }
  ShowChains(shown);
  Tween::StopAll(cards->object);
  cards->Size.y = HeightOf(shown);
  cards->object->SetActive(shown > 0);
  WaitEndlessMsg->SetActive(shown == 0);
}

void EndlessTreasurePopup::ShowChains(int cardCount) {
  for (std::size_t i = 0; i < chains.size(); ++i) chains[i]->SetActive(int(i) < cardCount);
}

float EndlessTreasurePopup::HeightOf(int cardCount) const {
  // No cards count as one, which keeps the index valid. With homes at 0, -300 and -600 and cards
  // 280 high, three cards need 600 + 280 = 880.
  auto first = Packages[0]->Get<Frame>(), last = Packages[std::size_t(std::max(1, cardCount) - 1)]->Get<Frame>();
  return first->Home().y - last->Home().y + first->Area().Size().y;
}

Routine EndlessTreasurePopup::SlideUp() {
  auto card = Packages[0]->object;
  Vector2 above = card->LocalPosition() + Vector2(0, card->Get<Frame>()->Area().Size().y / 2);
  Tween::MoveLocal(card, above, slideTime);
  co_await Tween::Scale(card, {}, slideTime);
}

// The taken card comes in again as the last one. When all are there, each card takes over what the one below it showed.
// The next one can be taken meanwhile.
Routine EndlessTreasurePopup::SlideNewPackages() {
  int left = GetRemainingPackages();
  if (left == 0) co_return;
  auto PlaceOf = [this](int card) { return Packages[std::size_t(card)]->object->Get<Frame>()->Home(); };
  auto last = Packages[0]->object;
  last->SetActive(left == 3);
  // At place 5 the cards below already show 5 and 6, so the one that comes in again gets 7. With
  // fewer than three left it stays hidden.
  if (left == 3) Packages[0]->BuildPackageContent(Treasure().CurrentEndlessPackageId() + 2, true);
  last->SetLocalPosition(PlaceOf(2));
  last->Get<Picture>()->Color = BgColors[2];
  co_await Packages[1]->UnlockAnimation();

  Tween::Scale(last, {1, 1}, slideTime);
  for (int card : {1, 2}) {
    auto sliding = Packages[std::size_t(card)]->object;
    Tween::MoveLocal(sliding, PlaceOf(card - 1), slideTime).Ease(Ease::InOutQuad);
    Tween::Tint(sliding, BgColors[std::size_t(card - 1)], slideTime);
  }
  ShowChains(left);
  Tween::Value(cards->object, cards->Size.y, HeightOf(left), slideTime, [this](float height) {
    cards->Size.y = height;
  }).Ease(Ease::InOutQuad);
  // As long as the tweens above, since the caller puts all cards home right after.
  co_await Seconds(slideTime);
}

// --- the chests
EndlessTreasureLook EndlessTreasurePopup::LookOf(int package, int chest) {
  if (!looks.Find(package)) {
    // Look 0 is kept for the first chest of the chain. With four looks, 1 to 3 are shuffled, say
    // to 3, 1, 2, and the first package with chests gets 0, 3, 1, 2. A package of three chests
    // needs at least four looks, or the lookup below throws.
    std::vector<int> later(chestLooks.size() - 1);
    std::iota(later.begin(), later.end(), 1);
    Random::Shuffle(later);
    if (package == Treasure().GetFirstChestPackageId()) later.insert(later.begin(), 0);
    looks[package] = later;
  }
  return chestLooks.at(std::size_t(looks[package].at(std::size_t(chest))));
}
bool EndlessTreasurePopup::IsDeviceBackSafe() const {
  auto bubble = EndlessTreasurePopoverController::Instance;
  return !bubble || !bubble->IsShown();
}
void EndlessTreasurePopup::CloseWindow(Ref<Object> window, float waitDuration, bool closeAnimation) {
  // Forgotten here, so the next opening draws the looks anew.
  looks = {};
  PopupEnums::CloseWindow(window, waitDuration, closeAnimation);
}
