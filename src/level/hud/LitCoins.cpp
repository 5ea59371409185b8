// On a window that gives: the coin counter stays lit over the dimmed screen, without the way to the store.
#include "app/scenes/SceneManagement.h"
#include "engine/Interface.h"
#include "level/hud/GameUIManager.h"

class LitCoins : public Component {
  // Again and again: the window before may still be on its way out, and puts them out when it has gone.
  void OnLateUpdate() override {
    auto hud = GameUIManager::Instance;
    if (!hud) return;
    hud->ShowWayToStore(false);
    LightMapCoins(true);
    // A lost level has its own lit already, and keeps them.
    if (SceneManagement::IsCurrentSceneLevel() && hud->Bar_Top_Coin && !hud->Bar_Top_Coin->IsActive()) {
      hud->OpenInGameTopBarCoin();
      hasLitLevelCoins = true;
    }
    MakeWay();
  }
  void OnDisabled() override {
    for (auto& part : std::exchange(outOfTheWay, {})) part->SetActive(true);
    auto hud = GameUIManager::Instance;
    if (!hud) return;
    hud->ShowWayToStore(true);
    LightMapCoins(false);
    if (std::exchange(hasLitLevelCoins, false)) hud->CloseInGameTopBarCoin();
  }

  static Ref<Object> MapCoins() {
    auto icon = GameUIManager::Instance->MapTopCoinImage;
    return icon ? icon->Parent() : Ref<Object>();
  }
  static void LightMapCoins(bool areLit) {
    auto coins = MapCoins();
    auto group = coins ? coins->Get<Group>() : Ref<Group>();
    if (!group) return;
    group->IsSorted = areLit;
    group->Order = areLit ? 1 : 0;
    group->TakesTouches = !areLit;
  }

  // On low screens the lamb on top of a high window would stand behind them.
  void MakeWay() {
    auto lamb = object->Child("Lamb");
    if (!lamb || !lamb->IsActive() || !IsBehindCoins(*lamb->Get<Frame>())) return;
    for (auto& part : {lamb, object->Child("Hooves")})
      if (part && part->IsActive()) outOfTheWay.push_back(part);
    for (auto& part : outOfTheWay) part->SetActive(false);
  }
  bool IsBehindCoins(const Frame& lamb) const {
    auto coins = MapCoins();
    if (!coins || !coins->IsActiveInTree()) return false;
    float atRest = Get<Frame>()->Home().y + lamb.Home().y;  // the window may be on its way in
    return atRest + lamb.Area().max.y - AirOverLamb >
           object->Parent()->ToLocal(coins->ToWorld(coins->Get<Frame>()->Area().min)).y;
  }

 public:
  float AirOverLamb = 40;  // pixels in its drawing, and a few that may touch

 private:
  std::vector<Ref<Object>> outOfTheWay;  // parts of the window
  bool hasLitLevelCoins = false;
};
DESCRIBE(LitCoins, AirOverLamb)
