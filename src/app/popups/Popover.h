// A bubble that says a little more about something, below or above it. It goes by itself, and with the next touch.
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

  Ref<Object> bubble;
  Ref<Object> tail;     // points at the place
  float distance = 80;  // of the bubble from the place, in pixels
  float fadeInDuration = 0.5f, idleDuration = 2, fadeOutDuration = 0.5f;
  Sequence sequence;
};
