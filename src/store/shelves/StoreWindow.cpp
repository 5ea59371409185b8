// The store over a level, whose bars make room for it however it comes and goes.
#include "app/popups/PopupEnums.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Interface.h"
#include "level/hud/GameUIManager.h"

class StoreWindow : public PopupEnums {
 public:
  Ref<Frame> View, Shelves;  // the one onto the other
  float MostHeight = 1150;   // of the view

 private:
  void OnShown() override {
    ShowLevelBars(false);
    GameUIManager::ShowWayToStore(false);
  }
  void OnDisabled() override {
    ShowLevelBars(true);
    GameUIManager::ShowWayToStore(true);
    auto bars = GameUIManager::Instance;
    if (std::exchange(hasLitCoins, false) && bars) bars->CloseInGameTopBarCoin();
    PopupEnums::OnDisabled();
  }
  void OnLateUpdate() override {
    View->Size.y = std::min(Shelves->Area().Size().y, MostHeight);
    LightCoins();
  }

  static void ShowLevelBars(bool isShown) {
    auto scenes = SceneManagement::Instance;
    if (scenes && scenes->gameSceneStatics && SceneManagement::IsCurrentSceneLevel())
      scenes->gameSceneStatics->SetActive(isShown);
  }

  // Again, if the window before has put them out as it left.
  void LightCoins() {
    auto bars = GameUIManager::Instance;
    if (!bars || !bars->Bar_Top_Coin || bars->Bar_Top_Coin->IsActive()) return;
    bars->OpenInGameTopBarCoin();
    hasLitCoins = true;
  }
  bool hasLitCoins = false;
};
DESCRIBE(StoreWindow, View, Shelves, MostHeight)
