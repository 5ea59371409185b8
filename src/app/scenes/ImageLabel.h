// A picture with a text, such as a gift and its amount, and perhaps a badge that says for how long it lasts.
#pragma once
#include "engine/Text.h"

class ImageLabel : public Component {
 public:
  Ref<Label> label;    // none: the first below
  Ref<Picture> image;  // none: the first below
  Ref<Object> glow;    // behind the picture; comes and goes with it
  Ref<Object> timeLimitedAddon;

  void Show();
  void Hide();  // all of it, but not the place that it leaves

 private:
  void OnAwake() override;
};
