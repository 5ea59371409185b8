// The treasure's button beside the road, with a mark while the next package is free.
#include "app/buttons/ButtonListenerManager.h"
#include "foundation/common/SlowBehaviour.h"
#include "liveops/treasure/EndlessTreasureManager.h"
#include "map/RoadButtons.h"

static auto open =
    Pressed(Buttons::Button_EndlessTreasure_MapButton).Always([](Ref<Object>) { EndlessTreasureManager::OpenPopup(); });

class EndlessTreasureMapButton : public SlowBehaviour, public IRoadFeature {
 public:
  bool IsBesideRoad() const override {
    auto& treasure = *EndlessTreasureManager::Instance;
    return !treasure.Data().empty() && treasure.IsEndlessTreasureAvailable();
  }
  Ref<Object> mark;

 private:
  void OnEnabled() override {
    EndlessTreasureManager::OnDataChanged.Add(this, &EndlessTreasureMapButton::ShowMark);
    // The event tells only of later changes, so the present state is shown at once.
    ShowMark();
  }
  // Lets the chain begin anew while the player stays on the map; the event that this raises leads
  // back to ShowMark.
  void SlowUpdate() override { EndlessTreasureManager::Instance->CheckWeek(); }
  void ShowMark() {
    auto& treasure = *EndlessTreasureManager::Instance;
    // HasPackage has to be asked first: when all 10 packages are taken the place is 10, which
    // would index past the end.
    mark->SetActive(treasure.HasPackage() && treasure.Data()[std::size_t(treasure.CurrentEndlessPackageId())].IsFree);
  }
};
DESCRIBE(EndlessTreasureMapButton, mark)
