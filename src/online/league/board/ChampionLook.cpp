// Any window in the league's purple and gold.
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Text.h"

static void Dress(Ref<Object> window, bool isOfLeague) {
  struct Part {
    const char *name, *usual, *league;
  };
  for (auto& part : {Part{"Panel", "ui_panel", "ui_panel_league"}, Part{"Canopy", "ui_canopy", "ui_canopy_league"},
                     Part{"Sign", "ui_sign", "ui_sign_league"}})
    window->Child(part.name)->Get<Picture>()->Sprite = Sprite(isOfLeague ? part.league : part.usual);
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
