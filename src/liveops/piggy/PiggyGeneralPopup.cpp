/*
 * Draws the piggy bank's window from the bank's manager, and redraws it when the bank or the
 * store's prices change. Show picks the bank that the window is about, keeps it in shown and has
 * the other methods fill in the parts. After a bank was broken, isChanging holds the window on
 * that one while the animator's clip calls the methods that empty the bar and swap the banks.
 * SwapPiggiesAndClaimButtons ends that state; until then a press on the claim button does nothing
 * and updates of the bank don't redraw the window.
 */
#include "liveops/piggy/PiggyGeneralPopup.h"

#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "engine/Tween.h"
#include "foundation/text/Currency.h"
#include "liveops/piggy/PiggyBankManager.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(PiggyGeneralPopup, currentPiggy, nextPiggy, nextPart, checkIcon, currentLevelText, nextLevelText,
         currentAmountText, descriptionText, flyingText, claimButtonText, softReward, hardReward, softStar, hardStar,
         progressBar, claimButton, buttonEnableSprite, buttonDisableSprite, enabledOutline, disabledOutline, barWidth,
         PiggyLeaveSFX, PiggyEnterSFX, LockDropSFX, PlayPiggyJumpSFX, SwapPiggiesAndClaimButtons, AnimateProgressBar)

static PiggyBankManager& Bank() { return *PiggyBankManager::Instance; }
static bool IsLast(int bank) { return bank + 1 >= Bank().GetBankCount(); }
static float PartOf(int coins, int bank) { return float(coins) / float(Bank().GetBankData(bank).HardReward); }

void PiggyGeneralPopup::OnEnabled() {
  // Taking the flag also clears it, so the change of banks plays once and the next opening shows
  // the current bank.
  isChanging = std::exchange(Bank().IsPiggyJustClaimed, false);
  PutHint(false);
  for (auto& mark : {softStar->object, hardStar}) {  // another window may have come in the middle of it
    Tween::StopAll(mark);
    mark->SetLocalScale({1, 1});
  }
  int newCoins = Bank().IncreasedProgressAmount();
  if (newCoins > 0) Bank().CoinsHaveFlown();
  Show();
  // Show has already put the bar at its new end, which serves as the target below: with 70 of 100
  // coins, 20 of them new, it moves from 0.5 to 0.7.
  if (isChanging) Get<Animator>()->Trigger("AnimatePopup");
  else if (newCoins > 0) MoveBar(PartOf(Bank().CurrentProgress() - newCoins, shown), progressBar->FillAmount, 1);
  PiggyBankManager::OnPiggyBankUpdated.Add(this, [this] {
    if (!isChanging && !Bank().IsPiggyJustClaimed) Show();  // else the broken one is still to be seen
  });
  PurchaserManager::PricesChanged.Add(this, &PiggyGeneralPopup::ShowClaimButton);
}
void PiggyGeneralPopup::OnDisabled() { hint.Stop(); }

// --- the bank
void PiggyGeneralPopup::Show() {
  // A level past the last bank is shown as the last one: with 3 banks, level 3 becomes 2.
  int level = std::min(Bank().CurrentLevel(), Bank().GetBankCount() - 1);
  shown = isChanging ? Bank().CurrentLevel() - 1 : level;
  ShowBank(shown, isChanging ? Bank().GetBankData(shown).HardReward : Bank().CurrentProgress());
  // A tween that is still running would overwrite the amount set next.
  filling.Stop();
  progressBar->FillAmount = isChanging ? 1 : PartOf(Bank().CurrentProgress(), shown);
  ShowMarks(shown);
}

void PiggyGeneralPopup::ShowBank(int level, int coins) {
  currentPiggy->BuildPiggy(level);
  nextPiggy->BuildPiggy(level + 1);
  nextPart->SetActive(!IsLast(level));
  checkIcon->SetActive(IsLast(level));
  currentLevelText->Text = std::to_string(level + 1);
  nextLevelText->Text = std::to_string(level + 2);
  currentAmountText->Text = CurrencyText(coins);
  ShowClaimButton();
  ShowDescription();
}

Tween PiggyGeneralPopup::MoveBar(float from, float to, float seconds) {
  auto show = [this](float fill) { progressBar->FillAmount = fill; };
  return filling = Tween::Value(object, from, to, seconds, show).Ease(Ease::OutQuad);
}

void PiggyGeneralPopup::ShowMarks(int level) {
  auto& bank = Bank().GetBankData(level);
  softStar->object->SetActive(!bank.IsFree);
  // The offset counts from the middle of the bar: with a barWidth of 400 and a mark at 300 of 400
  // coins, it is 400 * (0.75 - 0.5) = 100.
  softStar->Offset.x = barWidth * (PartOf(bank.SoftReward, level) - 0.5f);
  softReward->Text = CurrencyText(bank.SoftReward);
  hardReward->Text = CurrencyText(bank.HardReward);
}

void PiggyGeneralPopup::ShowClaimButton() {
  auto& bank = Bank().GetBankData(shown);
  // The broken bank keeps the look of a usable button during the change, though ClaimPressed
  // ignores it then.
  bool isUsable = isChanging || Bank().IsClaimable();
  claimButton->Sprite = isUsable ? buttonEnableSprite : buttonDisableSprite;
  claimButtonText->Outline = isUsable ? enabledOutline : disabledOutline;
  claimButtonText->Text = bank.IsFree ? Texts::Get("free") : PurchaserManager::GetPackagePrice(bank.PackageId);
}

void PiggyGeneralPopup::ShowDescription() {
  bool isFull = isChanging || Bank().IsPiggyFull();
  descriptionText->Key = isFull ? "piggyFull" : Bank().IsClaimable() ? "piggyCanBreak" : "piggyCollect";
}

// --- the button, and what it says while it can't be used
static void WithPopup(Ref<Object> button, void (PiggyGeneralPopup::*what)()) {
  if (auto popup = button ? button->GetInParents<PiggyGeneralPopup>() : nullptr) (popup.Get()->*what)();
}
static auto claim = Pressed(Buttons::Button_Piggy_ClaimButton).Always([](Ref<Object> button) {
  WithPopup(button, &PiggyGeneralPopup::ClaimPressed);
});
static auto next = Pressed(Buttons::Button_Piggy_NextPiggyButton).Always([](Ref<Object> button) {
  WithPopup(button, &PiggyGeneralPopup::ShowNextBankInfo);
});

void PiggyGeneralPopup::ClaimPressed() {
  if (isChanging) return;
  if (Bank().IsClaimable()) Bank().Claim();
  else ShowHint("piggyMoreCoins");
}

void PiggyGeneralPopup::ShowHint(const char* key) {
  // Without this, the routine of an earlier hint would hide the new one before its 3 seconds are
  // over.
  hint.Stop();
  flyingText->Key = key;
  PutHint(true);
  hint = Run(HideHint());
}
Routine PiggyGeneralPopup::HideHint() {
  co_await Seconds(3);
  PutHint(false);
}
void PiggyGeneralPopup::PutHint(bool isThere) {
  flyingText->object->Parent()->SetActive(isThere);
  descriptionText->SetEnabled(!isThere);
}

// --- the change of banks
void PiggyGeneralPopup::PiggyLeaveSFX() { AudioManager::Instance->PlaySoundOneShot(GameAudioNames::PiggyLeave); }
void PiggyGeneralPopup::LockDropSFX() { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::PiggyPopupLock); }
void PiggyGeneralPopup::PlayPiggyJumpSFX() { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::PiggyPopupJump); }
void PiggyGeneralPopup::PiggyEnterSFX() {
  if (!IsLast(Bank().CurrentLevel())) Piggy::PlayComeSound();
}

void PiggyGeneralPopup::SwapPiggiesAndClaimButtons() {
  isChanging = false;
  shown = Bank().CurrentLevel();
  ShowBank(shown, Bank().CurrentProgress());
}

// The bar empties ever more slowly; the mark on it goes when the bar's end has come there.
void PiggyGeneralPopup::AnimateProgressBar() { Run(EmptyBar()); }
Routine PiggyGeneralPopup::EmptyBar() {
  static constexpr float seconds = 1.25f, markSeconds = 0.5f;
  auto soft = softStar->object;
  // With Ease::OutQuad a full bar stands at (1 - t)^2 after the part t of its time, so it reaches
  // the mark's share p at t = 1 - sqrt(p). For a mark at 0.25 that is half the time, 0.625
  // seconds. This counts on the bar starting at 1, as Show leaves it during a change, and on the
  // same easing in MoveBar.
  float untilSoft = seconds * (1 - std::sqrt(PartOf(Bank().GetBankData(shown).SoftReward, shown)));
  Tween::Scale(hardStar, {}, markSeconds).Ease(Ease::InBack);
  Tween::Scale(soft, {}, markSeconds).Ease(Ease::InBack).After(untilSoft);
  co_await MoveBar(progressBar->FillAmount, 0, seconds);
  ShowMarks(Bank().CurrentLevel());
  Tween::Scale(soft, {1, 1}, markSeconds).Ease(Ease::OutBack);
  // The last mark follows the first by 0.2 seconds, or comes at once if ShowMarks has hidden the
  // first because the bank is free.
  Tween::Scale(hardStar, {1, 1}, markSeconds).Ease(Ease::OutBack).After(soft->IsActive() ? 0.2f : 0);
}
