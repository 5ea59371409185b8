// Breaks one ball, or sets it off. What keeps hits from the ball, a lock or closed wings, lets go of it first.
#include "app/audio/AudioManager.h"
#include "classic/PrefabReferencesManager.h"
#include "engine/Scenes.h"
#include "level/balls/ShowBriefly.h"
#include "level/obstacles/locks/Padlock.h"
#include "level/tools/Tool.h"
#include "level/view/CameraShake2d.h"

class Pickaxe : public Tool {
  static constexpr float untilSwing = 0.1f, untilStrike = 0.83f;

  Routine Use(Ref<BallBase> ball) override {
    Vector2 position = ball->object->Position();
    ToolAnimation swing(Animation, position);
    co_await Seconds(untilSwing);
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::HammerSound);
    co_await Seconds(untilStrike);
    HasWorked = ball && !ball->isDestroyed;  // else something else has hit it meanwhile
    if (HasWorked) Strike(*ball);
    if (auto camera = CameraShake2d::Instance) camera->AddShake(0.15f);
    if (auto effects = PrefabReferencesManager::Instance)
      for (auto& effect : effects->HammerBoosterExplosionParticlePrefab) ShowBriefly(effect, position);
  }

  static void Strike(BallBase& ball) {
    auto strike = BallActionData::ByPlayer();
    strike.isFromBoosterInput = true;
    Free(ball);
    ball.Explode(strike);
  }

  static void Free(BallBase& ball) {
    ball.SetIsHeld(BallHold::Closed, false);
    for (auto& padlock : Scenes::FindAll<Padlock>()) padlock->Lose(ball);
    while (ball.IsHeldBy(BallHold::Lock)) ball.Unlock();
  }

 public:
  Pickaxe() : Tool(Boosters::Pickaxe) {}
};
DESCRIBE(Pickaxe)
