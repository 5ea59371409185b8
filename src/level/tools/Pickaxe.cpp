// Breaks one ball, or sets it off.
#include "app/audio/AudioManager.h"
#include "classic/PrefabReferencesManager.h"
#include "level/balls/ShowBriefly.h"
#include "level/tools/Tool.h"
#include "level/view/CameraShake2d.h"

class Pickaxe : public Tool {
  static constexpr float untilSwing = 0.1f, untilStrike = 0.83f;

  bool CanBeUsedOn(const BallBase& ball) const override { return Tool::CanBeUsedOn(ball) && ball.isInteractable(); }

  Routine Use(Ref<BallBase> ball) override {
    Vector2 position = ball->object->Position();
    ToolAnimation swing(Animation, position);
    co_await Seconds(untilSwing);
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::HammerSound);
    co_await Seconds(untilStrike);
    HasWorked = true;
    if (ball) Strike(*ball);
    if (auto camera = CameraShake2d::Instance) camera->AddShake(0.15f);
    if (auto effects = PrefabReferencesManager::Instance)
      for (auto& effect : effects->HammerBoosterExplosionParticlePrefab) ShowBriefly(effect, position);
  }

  static void Strike(BallBase& ball) {
    auto strike = BallActionData::ByPlayer();
    strike.isFromBoosterInput = true;
    ball.Explode(strike);
  }

 public:
  Pickaxe() : Tool(Boosters::Pickaxe) {}
};
DESCRIBE(Pickaxe)
