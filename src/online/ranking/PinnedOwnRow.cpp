/*
 * Works out each frame, after the other updates, whether the own row has been scrolled out of the
 * list's window, and at which edge, and switches the copies there on or off.
 */
#include "online/ranking/PinnedOwnRow.h"

DESCRIBE(PinnedOwnRow, Index, Up, Low, Gap, Slot)

PlayerSlot PinnedOwnRow::Slot() const {
  auto list = Get<ScrollList>();
  auto content = list->Content();
  if (!content || Index < 0 || Index >= list->Count()) return PlayerSlot::None;
  float window = Get<Frame>()->Area().Size().y, hidden = std::max(0.0f, content->Area().Size().y - window);
  // Position().y is 1 at the top and 0 at the end: with 1500 pixels hidden, 0.8 means 300
  // scrolled.
  float scrolled = (1 - list->Position().y) * hidden;
  constexpr float rounding = 1;  // less than this isn't out of sight
  float top = float(Index) * (list->RowHeight + list->Spacing), foot = top + list->RowHeight;
  if (foot > scrolled + window - Gap + rounding) return PlayerSlot::Down;
  float hiddenFrom = Up ? top : top + list->RowHeight / 2;  // no copy lies over what is still seen of it
  return hiddenFrom < scrolled - rounding ? PlayerSlot::Up : PlayerSlot::Between;
}

void PinnedOwnRow::Show() {
  auto slot = Slot();
  if (Up) Up->SetActive(slot == PlayerSlot::Up);
  Low->SetActive(slot == PlayerSlot::Down || (slot == PlayerSlot::Up && !Up));
}
