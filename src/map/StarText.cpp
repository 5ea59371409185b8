// Counts the stars that the player has earned, of all that there are by now.
#include "app/scenes/SceneSlots.h"
#include "engine/Text.h"
#include "foundation/prefs/LevelStarController.h"

class StarText : public Component {
  void OnEnabled() override {
    Show();
    SceneSlots::MapOpened.Add(this, [this](std::string, bool) { Show(); });
  }
  void Show() {
    text->Text =
        Format("{0}/{1}", LevelStarController::Instance->CountAll(), 3LL * SceneSlots::LatestReleasedLevel.Ask());
  }

 public:
  Ref<Label> text;
};
DESCRIBE(StarText, text)
