// The effects that run in the level, by groups. Steps wait until a group is idle.
#pragma once
#include "engine/Component.h"

class InteractionManager : public SceneSingleton<InteractionManager> {
 public:
  static bool IsAnyInteractionRunning(const std::string& group);

 private:
  friend class Interaction;
  OrderedMap<std::string, int> running;  // so many in each group
};
