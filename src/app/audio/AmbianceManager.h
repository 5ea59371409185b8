// The air of a place: one event of ambience.
#pragma once
#include "app/audio/AudioEventManager.h"

class AmbianceManager : public AudioEventManager {
 public:
  static inline Ref<AmbianceManager> instance;  // the first one
  void OnSceneChange(SceneType scene);

 private:
  void OnAwake() override;
};
