// The coin counter over the dimmed map. While it is there, coins fly to it, and it counts them.
#include "level/hud/GameUIManager.h"

class CoinsOverMap : public Component {
 public:
  Ref<Object> Icon;
  Ref<Label> Amount;

 private:
  void OnEnabled() override { ChangePlaces(true); }
  void OnDisabled() override { ChangePlaces(false); }
  void ChangePlaces(bool isHere) {
    auto hud = GameUIManager::Instance;
    if (!hud) return;
    if (hud->Coin) hud->Coin->object->SetActive(!isHere);  // the plus that leads to the store
    std::swap(hud->MapTopCoinImage, Icon);
    std::swap(hud->Map_Bar_Top_Coin_Text, Amount);
    hud->UpdateCoinCount();
  }
};
DESCRIBE(CoinsOverMap, Icon, Amount)
