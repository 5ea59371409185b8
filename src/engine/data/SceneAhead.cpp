// Reads the next scene, with all templates that it uses, while the player waits: then it is soon made.
#include "engine/Component.h"
#include "engine/data/Templates.h"

class SceneAhead : public Component {
  void OnStart() override { PlanOf(ScenePath(Address)); }

 public:
  void CheckData() {
    if (ScenePath(Address).empty()) throw std::runtime_error("there is no scene " + Address);
  }
  std::string Address;
};
DESCRIBE(SceneAhead, Address, CheckData)
