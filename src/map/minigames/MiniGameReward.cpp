// What a won mini game pays, wherever that is shown.
#include "engine/Text.h"
#include "engine/View.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "foundation/text/Currency.h"
#include "level/minigames/MiniGameData.h"

// Each time it is enabled, reads the current mini game's reward and shows its sprite and amount;
// without an IconsPlaceholder the picture keeps its sprite, but the amount is still set.
class MiniGameReward : public Component {
  void OnEnabled() override {
    auto reward = MiniGameDataHandler::CurrentMiniGameReward();
    if (auto icons = IconsPlaceholder::Instance) Icon->Sprite = icons->GetRewardSprite(reward.type);
    Amount->Text = CurrencyText(reward.amount);
  }

 public:
  Ref<Picture> Icon;
  Ref<Label> Amount;
};
DESCRIBE(MiniGameReward, Icon, Amount)
