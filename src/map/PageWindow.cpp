// Keeps a window of the home screen whole between the bars: on a low screen, as a tablet's, it is smaller.
#include "engine/Interface.h"

class PageWindow : public Component {
  void OnLateUpdate() override {
    float scale = std::min(1.0f, object->Parent()->Get<Frame>()->Area().Size().y / LeastHeight);
    if (scale != object->LocalScale().x) object->SetLocalScale({scale, scale});
  }

 public:
  float LeastHeight = 1580;  // of a screen that shows it as large as it is
};
DESCRIBE(PageWindow, LeastHeight)
