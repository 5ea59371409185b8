// Lights around a turning wheel. Every other one is lit, and they take turns: faster while it turns.
#include "liveops/events/wheel/TurningWheel.h"

class WheelLights : public Component {
  void OnAwake() override {
    for (int i = 0; i < count; ++i) {
      auto light = lightTemplate.Create({}, object);
      light->SetLocalPosition(Vector2{0, radius}.Turned(360.0f * float(i) / float(count)));
      light->SetActive(i % 2 == 0);
    }
  }
  void OnUpdate() override {
    left -= Time::Delta();
    if (left > 0) return;
    left = wheel->IsTurning() ? 0.1f : 0.5f;
    for (auto& light : object->Children()) light->SetActive(!light->IsActive());
  }

 public:
  Ref<TurningWheel> wheel;
  Template lightTemplate;
  int count = 16;
  float radius = 368;  // pixels
 private:
  float left = 0.5f;  // seconds, until they change places
};
DESCRIBE(WheelLights, wheel, lightTemplate, count, radius)
