// The gift for who has played before coins were worth more, for a level and a number of coins.
#include "devtools/panel/features/TestField.h"
#include "engine/Scenes.h"
#include "liveops/gifts/PermanentConceptGiftManager.h"

class PermanentConceptGiftTest : public Component {
 public:
  void Refresh() { PermanentConceptGiftManager::Refresh(); }
  void CalculateAndShow() {
    auto level = CutNumberIn(levelInput), coins = CutNumberIn(coinInput);
    auto manager = Scenes::Find<PermanentConceptGiftManager>();
    if (!level || !coins || *level < 1 || !manager) return Log::Warning("Tester | this needs a level and coins");
    Refresh();
    manager->CalculateGiftAndOpenPopup(*level, *coins);
  }

 private:
  Ref<TextField> levelInput, coinInput;
};
DESCRIBE(PermanentConceptGiftTest, levelInput, coinInput, Refresh, CalculateAndShow)
