/*
 * Switches the window between the bank and its explanation, of which one is visible at a time, and
 * lets the parts of the explanation grow in turn.
 */
#include "liveops/piggy/PiggyBankPopup.h"

#include "engine/Tween.h"
#include "liveops/piggy/PiggyBankManager.h"

DESCRIBE(PiggyBankPopup, generalPopup, infoPopup, OpenInfo, CloseInfo)

void PiggyBankPopup::OnShown() {
  auto& piggy = *PiggyBankManager::Instance;
  if (piggy.IsTutorialShown()) return CloseInfo();
  // Stored as soon as the explanation opens, so closing the window early doesn't bring it back
  // next time.
  piggy.SetTutorialShown();
  OpenInfo();
}
void PiggyBankPopup::OpenInfo() {
  generalPopup->SetActive(false);
  infoPopup->SetActive(true);
}
void PiggyBankPopup::CloseInfo() {
  infoPopup->SetActive(false);
  generalPopup->SetActive(true);
}

// Its parts come one after the other, and last the button that leads on.
class PiggyBankInfo : public Component {
 public:
  std::vector<Ref<Object>> animationObjects;
  Ref<Object> backgroundButton;
  float scaleDuration = 0.3f;  // seconds

 private:
  void OnEnabled() override {
    backgroundButton->SetActive(false);
    opening = Sequence(object);
    for (auto& part : animationObjects) {
      // All parts shrink in this loop, while their growing is queued: three parts at 0.3 seconds
      // keep the button away for 0.9.
      part->SetLocalScale({});
      opening.Append(Tween::Scale(part, {1, 1}, scaleDuration).Ease(Ease::OutBack));
    }
    opening.Call([this] { backgroundButton->SetActive(true); });
  }
  // Keeps a sequence that was cut short from running on while hidden; the next OnEnabled builds a
  // new one.
  void OnDisabled() override { opening.Stop(); }
  Sequence opening;
};
DESCRIBE(PiggyBankInfo, animationObjects, backgroundButton, scaleDuration)
