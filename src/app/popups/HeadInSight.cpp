// On a window. Where the screen is too low for it, it stands lower, so that the lamb on top keeps its head.
#include "engine/Interface.h"

class HeadInSight : public Component {
  void OnLateUpdate() override {
    auto screen = object->Parent()->Get<Frame>();
    if (!screen || !Lamb || !Lamb->object->IsActive()) return;
    auto window = Get<Frame>();
    float top = window->Home().y + Lamb->Home().y + Lamb->Area().max.y + lowered;
    float before = std::exchange(lowered, std::max(0.0f, top - screen->Area().max.y));
    window->Offset.y += before - lowered;
  }

  Ref<Frame> Lamb;
  float lowered = 0;
};
DESCRIBE(HeadInSight, Lamb)
