#include "map/MapBarsMovement.h"

#include "app/popups/WindowManager.h"

DESCRIBE(MapBarsMovement, mapBarsContainer, riseHeight, movementTime, MoveUpMapBars, MoveDownMapBars)
DESCRIBE(AutoMapBarCloseAnimation)
DESCRIBE(AutoMapBarOpenAnimation)

void MapBarsMovement::Move(float height) {
  movement.Stop();
  Vector2 home = mapBarsContainer->Get<Frame>()->Home();
  movement = Tween::MoveLocal(mapBarsContainer, home + Vector2{0, height}, movementTime).Ease(Ease::InOutQuad);
}

// --- with a popup; where there are no bars, it opens without them
static void MoveUpBars() {
  if (auto bars = MapBarsMovement::Instance) bars->MoveUpMapBars();
}
static void MoveDownBars() {
  if (auto bars = MapBarsMovement::Instance) bars->MoveDownMapBars();
}
void AutoMapBarCloseAnimation::OnEnabled() { MoveUpBars(); }
void AutoMapBarCloseAnimation::OnDisabled() {
  auto windows = WindowManager::Instance;
  auto next = windows ? windows->GetNextWindow() : Ref<Object>();
  bool isFollowed = next && next != object && next->Get<AutoMapBarCloseAnimation>();
  if (!isFollowed) MoveDownBars();
}
void AutoMapBarOpenAnimation::OnEnabled() { MoveDownBars(); }
void AutoMapBarOpenAnimation::OnDisabled() { MoveUpBars(); }
