// A bubble that says a little more about something, below or above it. It goes with the next touch, or by itself.
#pragma once
#include "engine/Tween.h"
#include "engine/View.h"

class Popover : public Component {
 public:
  bool IsShown() const { return bubble->IsActive(); }

 protected:
  void ShowAt(Vector2 position);
  void Hide();

 private:
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisabled() override { Hide(); }

  Ref<Object> bubble;
  Ref<Object> tail;     // points at the place
  float distance = 80;  // of the bubble from the place, in pixels
  float margin = 24;    // at the sides of what it is part of
  float fadeInDuration = 0.5f, fadeOutDuration = 0.5f;
  float idleDuration = 2;  // 0: it waits for the touch
  Sequence sequence;
};
