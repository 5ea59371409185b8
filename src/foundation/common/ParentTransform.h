// Shows one of several things at a time: tabs, panels.
#pragma once
#include "engine/Component.h"

class ParentTransform : public Component {
 public:
  void EnableSingleChild(Ref<Object> child);  // and hides the object's other children
};
