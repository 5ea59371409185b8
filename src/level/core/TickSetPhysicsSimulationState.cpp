// Lets the physics of the level go on, or stops them. Nothing uses it today.
#include "engine/Physics.h"
#include "level/core/TickBase.h"

enum class SimulationMode { FixedUpdate, Update, Script };  // the last: only when asked to, so it stands still

class TickSetPhysicsSimulationState : public TickBase {
  Routine Tick() override {
    Physics::SetPaused(SimulationModeToSet == SimulationMode::Script);
    co_return;
  }

 public:
  SimulationMode SimulationModeToSet = SimulationMode::FixedUpdate;
};
DESCRIBE(TickSetPhysicsSimulationState, SimulationModeToSet)
