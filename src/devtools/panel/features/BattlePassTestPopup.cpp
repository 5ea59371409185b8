// The season pass: acorns and open stages. All else of it needs no number: the buttons call the pass itself.
#include "devtools/panel/features/TestField.h"
#include "liveops/pass/BattlePassManager.h"

class BattlePassTestPopup : public Component {
 public:
  void SetKey() {
    if (auto keys = TakeNumber(inputField, "BattlePass Tester | Girdi değeri sayısal değil."))
      BattlePassManager::Instance->SetKeyProgress(*keys);
  }
  void SetStage() {
    if (auto stage = TakeNumber(inputField, "BattlePass Tester  | Girdi değeri sayısal değil."))
      BattlePassManager::Instance->SetLastOpenedLevel(*stage);
  }

 private:
  Ref<TextField> inputField;
};
DESCRIBE(BattlePassTestPopup, inputField, SetKey, SetStage)
