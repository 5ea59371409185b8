// What the piggy bank's window says of the bank: how much is in it, when it can be broken, and what comes next. After a
// bank was broken it shows that one once more, full, and lets the next take its place: its clip "AnimatePopup" calls
// what happens on the way.
#pragma once
#include "engine/Animator.h"
#include "engine/Interface.h"
#include "engine/Text.h"
#include "engine/Tween.h"
#include "liveops/piggy/Piggy.h"

class PiggyGeneralPopup : public Component {
 public:
  void ClaimPressed();
  void ShowNextBankInfo() { ShowHint("piggyBreakFirst"); }

  // --- for the clip
  void PiggyLeaveSFX();
  void PiggyEnterSFX();
  void LockDropSFX();
  void PlayPiggyJumpSFX();
  void SwapPiggiesAndClaimButtons();  // from now on it is about the next bank
  void AnimateProgressBar();          // runs empty

  Ref<Piggy> currentPiggy, nextPiggy;
  Ref<Object> nextPart;   // the next bank's card
  Ref<Object> checkIcon;  // in its place beside the last bank
  Ref<Label> currentLevelText, nextLevelText, currentAmountText, descriptionText, claimButtonText;
  Ref<Label> flyingText;              // a hint, on a ground of its own, for a while in the description's place
  Ref<Label> softReward, hardReward;  // below their marks on the bar
  Ref<Frame> softStar;                // the mark from which on it can be bought
  Ref<Object> hardStar;
  Ref<Picture> progressBar, claimButton;
  Sprite buttonEnableSprite, buttonDisableSprite;
  Color enabledOutline, disabledOutline;  // of its text
  float barWidth = 0;                     // from its beginning to the last mark

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void Show();
  void ShowBank(int level, int coins);
  void ShowMarks(int level);
  Tween MoveBar(float from, float to, float seconds);
  void ShowClaimButton();
  void ShowDescription();
  void ShowHint(const char* key);
  Routine HideHint();
  void PutHint(bool isThere);
  Routine EmptyBar();
  int shown = 0;  // the bank that it is about
  bool isChanging = false;
  Tween filling;  // of the bar
  Running hint;
};
