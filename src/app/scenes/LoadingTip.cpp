// What a loading screen says about the game: with each level something else, before a mini game only what holds there.
#include "app/scenes/SceneManagement.h"
#include "engine/Text.h"
#include "foundation/prefs/StaticPlayerPref.h"

static SceneType nextScene;
static auto remember = SceneManagement::SceneLoading.Always([](SceneType type) { nextScene = type; });

class LoadingTip : public Component {
  void OnEnabled() override {
    auto& tips = nextScene == SceneType::MiniGame ? MiniGameTips : Tips;
    if (tips.empty()) return;
    int level = std::max(StaticPlayerPref::CurrentLevel(), 1);
    Get<Label>()->Key = tips[std::size_t(level - 1) % tips.size()];
  }

 public:
  std::vector<TextKey> Tips, MiniGameTips;
};
DESCRIBE(LoadingTip, Tips, MiniGameTips)
