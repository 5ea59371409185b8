// The pin of the player's figure is golden for who has the season pass.
#include "engine/Drawing.h"
#include "liveops/pass/BattlePassManager.h"

class PlayerIconFrameSetter : public Component {
 public:
  Sprite basicFrameSprite, vipFrameSprite;

 private:
  void OnEnabled() override {
    BattlePassManager::VipStatusChanged.Add(this, &PlayerIconFrameSetter::SetFrame);
    SetFrame();
  }
  void SetFrame() {
    Get<Picture>()->Sprite = BattlePassManager::IsPaidBattlePassBought() ? vipFrameSprite : basicFrameSprite;
  }
};
DESCRIBE(PlayerIconFrameSetter, basicFrameSprite, vipFrameSprite)
