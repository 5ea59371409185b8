// Lets a scroll view begin at the same place each time it is shown. Nothing uses it today.
#pragma once
#include "engine/Interface.h"

class ChangeScrollPositionOnShow : public Component {
 public:
  Vector2 position{1, 1};      // right and top
  Ref<ScrollView> scrollRect;  // none: the one on this object

  void UpdateScrollPosition() { UpdateScrollPosition(position); }
  void UpdateScrollPosition(Vector2 to);

 private:
  void OnEnabled() override { UpdateScrollPosition(); }
};
