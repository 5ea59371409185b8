// Lives: how many there are, in the bank too, and whether they are unlimited.
#include "devtools/panel/features/TestField.h"
#include "liveops/events/LifeController.h"

static LifeController& Lives() { return *LifeController::Instance; }
// Logs only when the answer is yes, so it can stand in a loop's condition without filling the log.
static bool IsUnlimited(const char* problem) {
  bool isUnlimited = Lives().HasUnlimitedLife();
  if (isUnlimited) Log::Warning("LifeSystem Tester | {0}", problem);
  return isUnlimited;
}

class LifeTestPopup : public Component {
 public:
  void SetLifeToZero() {
    // Spends lives one by one until TrySpendLife refuses. The question about unlimited life comes
    // first in each round, so in that state nothing is spent and the loop ends at once with a log
    // line.
    while (!IsUnlimited("player has unlimited life!") && Lives().TrySpendLife()) {}
  }
  void SetLifeToOne() {
    SetLifeToZero();
    Lives().AddLife(1);
  }
  void SetLifeFull() {
    // Works from both sides: with a maximum of 5, 7 lives are spent down by two, and 3 lives get
    // two more below. While life is unlimited a surplus is left alone, but missing lives are still
    // added.
    while (Lives().LifeAmount() > Lives().MaxLife) {
      if (IsUnlimited("player has unlimited life and life amount greater than max life amount!")) return;
      Lives().TrySpendLife();
    }
    int missing = Lives().MaxLife - Lives().LifeAmount();
    if (missing > 0) Lives().AddLife(missing);
  }
  void AddUnlimitedLife() { Add(&LifeController::AddUnlimitedLife); }
  void AddLifeToBank() { Add(&LifeController::AddLifeToBank); }
  void ResetUnlimitedLife() {
    if (Lives().HasUnlimitedLife()) Lives().ResetUnlimitedLife();
    else Log::Warning("LifeSystem Tester | player hasn't unlimited life!");
  }

 private:
  // The method to call comes in as a pointer, so both buttons share the reading and the refusal.
  // The field is emptied before the call, and an exception from the controller ends in Attempt as
  // a log line instead of leaving the button's handler.
  void Add(void (LifeController::*add)(int)) {
    auto amount = NumberIn(_inputField);
    if (!amount) return Log::Warning("Given Life Value is Invalid");
    _inputField->Set("");
    Attempt([&] { (Lives().*add)(*amount); });
  }
  Ref<TextField> _inputField;
};
DESCRIBE(LifeTestPopup, _inputField, SetLifeToZero, SetLifeToOne, SetLifeFull, AddUnlimitedLife, AddLifeToBank,
         ResetUnlimitedLife)
