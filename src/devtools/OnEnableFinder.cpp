// On an object that comes or goes and nobody knows why: the log says when.
#include "engine/Component.h"

class OnEnableFinder : public Component {
  void Tell(const char* what) const {
    Log::Error("{0}is {1}! Please remove this script after use THANK YOU!", object->Name, what);
  }
  void OnEnabled() override { Tell("enabled"); }
  void OnDisabled() override { Tell("disabled"); }
  void OnDestroyed() override { Tell("destroyed"); }
};
DESCRIBE(OnEnableFinder)
