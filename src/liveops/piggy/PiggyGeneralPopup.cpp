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

void PiggyGeneralPopup::OnEnabled() {
  isChanging = std::exchange(Bank().IsPiggyJustClaimed, false);
  flyingText->object->Parent()->SetActive(false);
  for (auto& mark : {softStar->object, hardStar}) {  // another window may have come in the middle of it
    Tween::StopAll(mark);
    mark->SetLocalScale({1, 1});
  }
  Show();
  if (isChanging) Get<Animator>()->Trigger("AnimatePopup");
  PiggyBankManager::OnPiggyBankUpdated.Add(this, [this] {
    if (!isChanging) Show();
  });
  PurchaserManager::PricesChanged.Add(this, &PiggyGeneralPopup::ShowClaimButton);
}
void PiggyGeneralPopup::OnDisabled() { hint.Stop(); }

// --- the bank
void PiggyGeneralPopup::Show() {
  int level = std::min(Bank().CurrentLevel(), int(Bank().Banks().size()) - 1);
  shown = isChanging ? Bank().CurrentLevel() - 1 : level;
  ShowBank(shown, isChanging ? Bank().GetBankData(shown).HardReward : Bank().CurrentProgress());
  progressBar->FillAmount = isChanging ? 1 : float(Bank().CurrentProgress()) / float(Bank().CurrentBank().HardReward);
  ShowMarks(shown);
}

void PiggyGeneralPopup::ShowBank(int level, int coins) {
  currentPiggy->BuildPiggy(level);
  nextPiggy->BuildPiggy(level + 1);
  bool isLast = level + 1 >= int(Bank().Banks().size());
  nextPart->SetActive(!isLast);
  checkIcon->SetActive(isLast);
  currentLevelText->Text = std::to_string(level + 1);
  nextLevelText->Text = std::to_string(level + 2);
  currentAmountText->Text = CurrencyText(coins);
  ShowClaimButton();
  ShowDescription();
}

void PiggyGeneralPopup::ShowMarks(int level) {
  auto& bank = Bank().GetBankData(level);
  softStar->object->SetActive(!bank.IsFree);
  softStar->Offset.x = barWidth * (float(bank.SoftReward) / float(bank.HardReward) - 0.5f);
  softReward->Text = CurrencyText(bank.SoftReward);
  hardReward->Text = CurrencyText(bank.HardReward);
}

void PiggyGeneralPopup::ShowClaimButton() {
  auto& bank = Bank().GetBankData(shown);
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
  hint.Stop();
  flyingText->Key = key;
  flyingText->object->Parent()->SetActive(true);
  hint = Run(HideHint());
}
Routine PiggyGeneralPopup::HideHint() {
  co_await Seconds(3);
  flyingText->object->Parent()->SetActive(false);
}

// --- the change of banks
void PiggyGeneralPopup::PiggyLeaveSFX() { AudioManager::Instance->PlaySoundOneShot(GameAudioNames::PiggyLeave); }
void PiggyGeneralPopup::LockDropSFX() { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::PiggyPopupLock); }
void PiggyGeneralPopup::PlayPiggyJumpSFX() { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::PiggyPopupJump); }
void PiggyGeneralPopup::PiggyEnterSFX() {
  AudioManager::Instance->PlaySoundOneShot(Bank().CurrentBank().IsFree ? GameAudioNames::PiggyComeStandard
                                                                       : GameAudioNames::PiggyComeGold);
}

void PiggyGeneralPopup::SwapPiggiesAndClaimButtons() {
  isChanging = false;
  shown = Bank().CurrentLevel();
  ShowBank(shown, Bank().CurrentProgress());
}

void PiggyGeneralPopup::AnimateProgressBar() { Run(EmptyBar()); }
Routine PiggyGeneralPopup::EmptyBar() {
  static constexpr float markSeconds = 0.5f;
  for (auto& mark : {softStar->object, hardStar}) Tween::Scale(mark, {}, markSeconds).Ease(Ease::InBack);
  co_await Tween::Value(object, progressBar->FillAmount, 0, 1.25f, [this](float fill) {
    progressBar->FillAmount = fill;
  }).Ease(Ease::OutQuad);
  ShowMarks(Bank().CurrentLevel());
  for (auto& mark : {softStar->object, hardStar}) Tween::Scale(mark, {1, 1}, markSeconds).Ease(Ease::OutBack);
}
