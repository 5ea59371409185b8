// On the map, until it has a button for each level: opens the one that comes next.
#include "app/scenes/SceneManagement.h"
#include "engine/Text.h"
#include "foundation/prefs/StaticPlayerPref.h"

class NextLevelButton : public Component {
 public:
  Ref<Label> number;

  void Play() {
    auto scenes = SceneManagement::Instance;
    if (scenes->loadingImageActive) return;
    StaticPlayerPref::SetCurrentLevel(NextLevel());
    SceneChange change(Format("Level{0}", NextLevel()));
    change.openLoadingScreen = change.additive = true;
    change.waitSeconds = 2;
    scenes->LoadScene(change);
  }

 private:
  static int NextLevel() { return StaticPlayerPref::LastOpenedLevel() + 1; }
  void OnEnabled() override { number->Text = Format("{0}", NextLevel()); }
};
DESCRIBE(NextLevelButton, number, Play)
