// On a window that gives: the map's coin counter stays lit over the dimmed screen, without the way to the store.
#include "engine/Input.h"
#include "level/hud/GameUIManager.h"

class LitCoins : public Component {
  void OnEnabled() override {
    Light(true);
    for (auto& part : GiveWay) part->SetActive(Screen::Size().y >= LeastHeight);
  }
  void OnDisabled() override { Light(false); }

  static void Light(bool isLit) {
    auto hud = GameUIManager::Instance;
    auto counter = hud && hud->MapTopCoinImage ? hud->MapTopCoinImage->Parent() : Ref<Object>();
    auto group = counter ? counter->Get<Group>() : Ref<Group>();
    if (!group) return;
    group->IsSorted = isLit;
    group->Order = isLit ? 1 : 0;
    group->TakesTouches = !isLit;
    counter->Child("Plus")->SetActive(!isLit);
  }

 public:
  std::vector<Ref<Object>> GiveWay;  // parts of the window, where the screen is lower than this
  float LeastHeight = 1900;
};
DESCRIBE(LitCoins, GiveWay, LeastHeight)
