// Any window in the league's purple and gold.
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Text.h"

// The league's pictures have the plain name with an ending: "ui_panel" becomes "ui_panel_league".
// Both looks set the same parts, so either one fully replaces the other.
static void Dress(Ref<Object> window, bool isOfLeague) {
  for (auto [part, sprite] :
       {std::pair("Panel", "ui_panel"), std::pair("Canopy", "ui_canopy"), std::pair("Sign", "ui_sign")})
    window->Child(part)->Get<Picture>()->Sprite = Sprite(std::string(sprite) + (isOfLeague ? "_league" : ""));
  window->Child("Title")->Get<Label>()->Outline = Color::FromText(isOfLeague ? "#2C0A66" : "#8A2E02");
}

class ChampionLook : public Component {
  void OnAwake() override { Dress(object, true); }
};
DESCRIBE(ChampionLook)

// Stages and levels share these.
static auto dressShared = SceneManagement::SceneFocused.Always([](SceneType type) {
  auto windows = WindowManager::Instance;
  if (type != SceneType::Level || !windows) return;
  for (auto& window : {windows->playOnWithLottery, windows->playOnLottery})
    if (window) Dress(window, SceneManagement::IsInChampionLevel());
});
