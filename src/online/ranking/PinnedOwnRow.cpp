#include "online/ranking/PinnedOwnRow.h"

DESCRIBE(PinnedOwnRow, Index, Up, Low, Slot)

PlayerSlot PinnedOwnRow::Slot() const {
  auto list = Get<ScrollList>();
  auto content = list->Content();
  if (!content || Index < 0 || Index >= list->Count()) return PlayerSlot::None;
  float window = Get<Frame>()->Area().Size().y, hidden = std::max(0.0f, content->Area().Size().y - window);
  float scrolled = (1 - list->Position().y) * hidden;
  constexpr float rounding = 1;  // less than this isn't out of sight
  float top = float(Index) * (list->RowHeight + list->Spacing), foot = top + list->RowHeight;
  if (foot > scrolled + window + rounding) return PlayerSlot::Down;
  return top < scrolled - rounding ? PlayerSlot::Up : PlayerSlot::Between;
}

void PinnedOwnRow::Show() {
  auto slot = Slot();
  Up->SetActive(slot == PlayerSlot::Up);
  Low->SetActive(slot == PlayerSlot::Down);
}
