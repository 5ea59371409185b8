// The endless treasure: the package whose turn it is, and the level from which on there is one.
#include "devtools/panel/features/TestField.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "liveops/treasure/EndlessTreasureManager.h"

static constexpr auto refusal = "PiggyTester | Girdi değeri sayısal değil.";

class EndlessTester : public Component {
 public:
  void SetProgress() {
    auto& treasure = *EndlessTreasureManager::Instance;
    auto package = TakeNumber(inputField, refusal);
    if (!package) return;
    // Packages count from 0: with 5 of them 0 to 4 are accepted and 5 is refused. TakeNumber has
    // already emptied the field, so a refused number is replaced by the word Failed!, which is
    // itself no number if the button is pressed again.
    if (*package >= 0 && *package < int(treasure.Data().size())) return treasure.SetCurrentPackage(*package);
    Log::Warning("You are trying to set package id more than package count");
    inputField->Set("Failed!");
  }
  void SetOpeningLevel() {
    auto level = NumberIn(inputField);
    // The level stays in the field, unlike the package above. 0 is allowed; a negative number gets
    // the same log line as text that is no number.
    if (level && *level >= 0) PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::EndlessOpeningLevel, *level);
    else Log::Warning("{0}", refusal);
  }

 private:
  Ref<TextField> inputField;
};
DESCRIBE(EndlessTester, inputField, SetProgress, SetOpeningLevel)
