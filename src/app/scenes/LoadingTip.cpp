// What a loading screen says about the game: with each level something else.
#include "engine/Text.h"
#include "foundation/prefs/StaticPlayerPref.h"

class LoadingTip : public Component {
  void OnEnabled() override {
    if (Tips.empty()) return;
    int level = std::max(StaticPlayerPref::CurrentLevel(), 1);
    Get<Label>()->Key = Tips[std::size_t(level - 1) % Tips.size()];
  }

 public:
  std::vector<TextKey> Tips;
};
DESCRIBE(LoadingTip, Tips)
