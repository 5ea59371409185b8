// The coin counter over the dimmed map. While it is there, coins fly to it, and it counts them.
#include "level/hud/GameUIManager.h"

class CoinsOverMap : public Component {
 public:
  Ref<Object> Icon;
  Ref<Label> Amount;

 private:
  void OnEnabled() override {
    ChangePlaces(true);
    OnLateUpdate();
  }
  void OnDisabled() override { ChangePlaces(false); }
  void ChangePlaces(bool isHere) {
    auto hud = GameUIManager::Instance;
    if (!hud) return;
    if (hud->Coin) hud->Coin->object->SetActive(!isHere);  // the plus that leads to the store
    std::swap(hud->MapTopCoinImage, Icon);
    std::swap(hud->Map_Bar_Top_Coin_Text, Amount);
    hud->UpdateCoinCount();
  }

  // On low screens windows are smaller than the bars.
  void OnLateUpdate() override {
    auto counter = Icon ? Icon->Parent() : nullptr;
    if (!counter) return;
    object->SetPosition(counter->Position());
    float scale = counter->Scale().x / object->Parent()->Scale().x;
    object->SetLocalScale({scale, scale});
  }
};
DESCRIBE(CoinsOverMap, Icon, Amount)
