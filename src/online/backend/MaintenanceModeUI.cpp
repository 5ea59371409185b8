// Gives a page its calm look while the game server rests.
#include "foundation/common/SlowBehaviour.h"
#include "online/backend/NakamaInitializer.h"

// Asks on enabling and at each slow update, because maintenance mode may be decided only after the
// page has appeared. Once the elements are switched, _updatedOnce ends the work, and nothing here
// switches them back.
class MaintenanceModeUI : public SlowBehaviour {
  void OnEnabled() override { UpdateElements(); }
  void SlowLateUpdate() override { UpdateElements(); }

  void UpdateElements() {
    auto root = NakamaInitializer::Instance;
    if (_updatedOnce || !root || !root->IsMaintenanceMode) return;
    _updatedOnce = true;
    for (auto& one : enableForMaintenance) one->SetActive(true);
    for (auto& one : disableForMaintenance) one->SetActive(false);
  }

  std::vector<Ref<Object>> enableForMaintenance, disableForMaintenance;
  bool _updatedOnce = false;
};
DESCRIBE(MaintenanceModeUI, enableForMaintenance, disableForMaintenance, _updatedOnce)
