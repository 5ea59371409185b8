// How far the levels have come that the player waits for, or the new scene. Nobody knows how long a scene takes: the
// bar slows down until it is there.
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Interface.h"
#include "engine/Text.h"

class LoadingBar : public Component {
  void OnEnabled() override {
    bool goesOn = SceneManagement::IsCurrentSceneMainMenu() && !ShowsLevels;  // from where the menu's bar is
    shown = goesOn ? SceneSlots::LevelDownloadProgress.Ask() : 0;
    goal = std::max(shown, 0.9f);
    SceneManagement::SceneLoaded.Add(this, [this](SceneType) { goal = 1; });
    if (LeavesForLevel)
      SceneManagement::SceneLoading.Add(this, [this](SceneType type) {
        if (type == SceneType::Level) LeavesForLevel->SetActive(false);
      });
    Show();
  }
  void OnUpdate() override {
    if (ShowsLevels) goal = SceneSlots::LevelDownloadProgress.Ask();
    shown += (goal - shown) * std::min(Time::Delta() * (ShowsLevels ? 10 : 3), 1.0f);
    Show();
  }
  void Show() {
    constexpr float rounded = 0.06f;  // below that its ends would overlap
    Fill->Anchor.max.x = std::max(shown, rounded);
    Percent->Text = Format("{0}%", int(shown * 100 + 0.5f));
  }
  float shown = 0, goal = 0;

 public:
  Ref<Frame> Fill;
  Ref<Label> Percent;
  bool ShowsLevels = false;
  Ref<Object> LeavesForLevel;  // the lamb: the loading screen of a level brings another
};
DESCRIBE(LoadingBar, Fill, Percent, ShowsLevels, LeavesForLevel)
