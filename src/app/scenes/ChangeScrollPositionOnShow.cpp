/*
 * Moves the scroll view, which is looked up at first use if none was set.
 */
#include "app/scenes/ChangeScrollPositionOnShow.h"

DESCRIBE(ChangeScrollPositionOnShow, position, scrollRect)

void ChangeScrollPositionOnShow::UpdateScrollPosition(Vector2 to) {
  if (!scrollRect) scrollRect = Get<ScrollView>();
  scrollRect->SetPosition(to);
}
