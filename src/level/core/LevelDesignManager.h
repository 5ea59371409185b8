// The terrain and decorations of the running level lie below it.
#pragma once
#include "engine/Component.h"

class LevelDesignManager : public Component {
 public:
  static inline Ref<LevelDesignManager> Instance;  // the last one that woke

 private:
  void OnAwake() override;
};
