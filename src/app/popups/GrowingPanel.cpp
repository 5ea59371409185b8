// On the panel of a window whose buttons come and go: its foot follows them smoothly.
#include "engine/Interface.h"
#include "engine/Tween.h"

class GrowingPanel : public Component {
  void OnEnabled() override { window = shown = 0; }
  void OnLateUpdate() override {
    float before = std::exchange(window, object->Parent()->Get<Frame>()->Area().Size().y);
    if (window == before) return;
    growth.Stop();
    if (before) growth = Tween::Value(object, shown, window, 0.25f, [this](float height) { Show(height); });
    growth.Ease(Ease::OutBack);
    Show(before ? shown : window);
  }
  void Show(float height) {
    shown = height;
    auto frame = Get<Frame>();  // it fills the window
    frame->Size.y = height - window;
    frame->Offset.y = (window - height) / 2;
  }

  float window = 0, shown = 0;  // heights
  Tween growth;
};
DESCRIBE(GrowingPanel)
