// Keeps a window of the home screen whole between the bars: on a low screen, as a tablet's, it is smaller.
#include "engine/Interface.h"

class PageWindow : public Component {
  void OnLateUpdate() override {
    float height = object->Parent()->Get<Frame>()->Area().Size().y;
    float scale = std::min(1.0f, (height - Bars) / (LeastHeight - Bars));
    if (scale != object->LocalScale().x) object->SetLocalScale({scale, scale});
    if (Below && scale < 1) Below->SetActive(false);
  }

 public:
  float LeastHeight = 1580;  // of a screen that shows it as large as it is
  float Bars = 0;            // what they take of every screen
  Ref<Object> Below;         // gives way to it on lower ones
};
DESCRIBE(PageWindow, LeastHeight, Bars, Below)
