// The piggy bank: its coins, and its place in the row.
#include "devtools/panel/features/TestField.h"
#include "liveops/piggy/PiggyBankManager.h"

class PiggyTester : public Component {
 public:
  void SetProgress() {
    // The test is whether there is a number, not whether it differs from zero, so 0 is passed on.
    // TakeNumber empties the field either way: a second tap needs a new number.
    if (auto coins = TakeNumber(inputField, "PiggyTester | Input value can't be formatted to integer."))
      PiggyBankManager::Instance->SetProgressSafely(*coins);
  }
  void SetLevel() {
    // Only the form of the number is checked here; its range is left to the piggy bank.
    if (auto bank = TakeNumber(inputField, "PiggyTester | Girdi değeri sayısal değil."))
      PiggyBankManager::Instance->SetLevelSafely(*bank);
  }

 private:
  Ref<TextField> inputField;
};
DESCRIBE(PiggyTester, inputField, SetProgress, SetLevel)
