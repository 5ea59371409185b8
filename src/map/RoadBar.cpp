/*
 * Sets a bar at once while filled is negative, else tweens it; an unchanged fill leaves a running
 * tween alone.
 */
#include "map/RoadBar.h"

void RoadBar::Show(Ref<Picture> bar, float fill, float seconds) {
  if (fill == filled) return;
  bool isFirst = std::exchange(filled, fill) < 0;
  filling.Stop();
  if (isFirst) bar->FillAmount = fill;
  else filling = Tween::Value(bar->object, bar->FillAmount, fill, seconds, [bar](float now) { bar->FillAmount = now; });
}
