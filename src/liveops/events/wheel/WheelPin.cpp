// The pin of a turning wheel: each peg between two slices pushes it aside with a tick and lets it spring back. It
// follows from where the wheel is, so a fast wheel skips no peg and a slow frame bends nothing.
#include "app/audio/AudioManager.h"
#include "liveops/events/wheel/TurningWheel.h"

class WheelPin : public Component {
  void OnUpdate() override {
    float peg = wheel->object->LocalRotation() / wheel->SliceAngle() - 0.5f;  // a whole number: one is at the tip
    bool isLetGo = std::floor(peg - reach) != std::floor(before - reach);
    before = peg;
    if (isLetGo) AudioManager::Instance->PlaySoundOneShot(GameAudioNames::LuckyWheelPinHitSound);
    float rest = aside * std::exp(-Time::Delta() * stiffness);
    aside = std::max(isLetGo ? mostAside : rest, Push(peg - std::floor(peg)));
    object->SetLocalRotation(-aside);
  }
  float Push(float sincePeg) const {  // of the peg that touches it
    float way = sincePeg < reach ? sincePeg + reach : sincePeg - (1 - reach);
    return way > 0 && way <= 2 * reach ? mostAside * way / (2 * reach) : 0;
  }

 public:
  Ref<TurningWheel> wheel;
  float mostAside = 28;  // degrees
  float reach = 0.12f;   // of a slice, before and behind the tip
  float stiffness = 14;  // how soon it is back
 private:
  float before = 0, aside = 0;
};
DESCRIBE(WheelPin, wheel, mostAside, reach, stiffness)
