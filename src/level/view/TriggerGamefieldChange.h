// The area below a game field: a ball that falls into it takes the player one field down.
#pragma once
#include "engine/Component.h"

class TriggerGamefieldChange : public Component {
 public:
  std::vector<std::string> LevelObjTypesToInclude;  // obstacles that do it too

 private:
  void OnOverlapBegin(Ref<Collider> other) override;
};
