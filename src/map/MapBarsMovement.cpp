/*
 * Slides the bars between their home and a height above it. Popups that carry one of the two
 * components start the moves as they are enabled and disabled, and each Move replaces the one
 * before.
 */
#include "map/MapBarsMovement.h"

#include "app/popups/WindowManager.h"

DESCRIBE(MapBarsMovement, mapBarsContainer, hangingBar, riseHeight, movementTime, MoveUpMapBars, MoveDownMapBars)
DESCRIBE(AutoMapBarCloseAnimation)
DESCRIBE(AutoMapBarOpenAnimation)

void MapBarsMovement::Move(float height, float pause) {
  // This also drops a return that still waits in its pause, so a popup that follows within that
  // second keeps the bars away.
  movement.Stop();
  // Measured from home, not from where a stopped move left them, so that interrupted moves don't
  // add up.
  Vector2 home = mapBarsContainer->Get<Frame>()->Home();
  movement =
      Tween::MoveLocal(mapBarsContainer, home + Vector2{0, height}, movementTime).Ease(Ease::InOutQuad).After(pause);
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
  auto bars = MapBarsMovement::Instance;
  auto windows = WindowManager::Instance;
  auto next = windows ? windows->GetNextWindow() : Ref<Object>();
  bool isNextAlike = next && next != object && next->Get<AutoMapBarCloseAnimation>();
  if (bars) bars->Move(0, isNextAlike ? 1 : 0);  // time for it to keep them away
}
void AutoMapBarOpenAnimation::OnEnabled() { MoveDownBars(); }
void AutoMapBarOpenAnimation::OnDisabled() { MoveUpBars(); }
