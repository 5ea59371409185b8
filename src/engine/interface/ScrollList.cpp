/*
 * Shows a long list with only as many row objects as the view can hold. Refill sets the count, the
 * content's height and the place, then marks all rows as unused. ShowRows, also run after each
 * scroll step, gives unused rows to the indices that came into view and raises RowNeeded to have
 * them filled.
 */
#include "engine/Interface.h"
#include "engine/interface/Layout.h"

DESCRIBE(ScrollList, Row, RowHeight, Spacing, RowNeeded, Refill, Count)

Ref<Frame> ScrollList::MakeRow() {
  auto made = Row.Create({}, Content()->object);
  if (!made) made = Object::Create("Row", Content()->object);
  auto frame = made->Get<Frame>();
  return frame ? frame : made->Add<Frame>();
}

static float TopOf(Frame& content) { return content.object->LocalPosition().y + content.Area().max.y; }

void ScrollList::Refill(int newCount, int firstShown) {
  count = std::max(newCount, 0);
  if (!Content()) {
    auto content = Object::Create("Content", object);
    // Content() takes the first child, so it has to be that one.
    content->SetIndex(0);
    auto frame = content->Add<Frame>();
    frame->Anchor = "Wide Top";
    frame->Pivot = {0.5f, 1};
  }
  // One row is made ahead of need, to measure the height when RowHeight isn't given.
  if (rows.empty() && count) rows.push_back({MakeRow(), -1});
  if (!rows.empty()) height = RowHeight > 0 ? RowHeight : Layout::SizeOf(*rows[0].row->object).y;
  float step = height + Spacing;
  // Ten rows of 100 with a spacing of 10 make 1090, as none follows the last.
  Content()->Size.y = std::max(float(count) * step - Spacing, 0.0f);
  auto* frame = Layout::FrameOf(*object);
  Area view = frame ? frame->Area() : Area();
  if (firstShown >= 0) {
    float hidden = Content()->Size.y - view.Size().y;
    // Position 1 is the top. In a view 500 high, 590 of those 1090 are hidden, so row 2 gives 1 -
    // 220 / 590, about 0.63. A list that fits stays at the top.
    SetPosition({0, hidden > 0 ? std::clamp(1 - float(firstShown) * step / hidden, 0.0f, 1.0f) : 1});
  } else if (TopOf(*Content()) >= view.max.y + Content()->Size.y) {
    SetPosition({0, 0});  // what was seen has gone
  }
  // Even rows that stay in view are asked for again, since their contents may have changed.
  for (auto& used : rows) used.index = -1;
  ShowRows();
}

Ref<Object> ScrollList::RowAt(int index) const {
  for (auto& used : rows)
    if (used.index == index && index >= 0 && used.row) return used.row->object;
  return {};
}

void ScrollList::OnLateUpdate() {
  ScrollView::OnLateUpdate();
  ShowRows();
}

void ScrollList::ShowRows() {
  auto content = Content();
  auto* frame = Layout::FrameOf(*object);
  if (!content || !frame || height <= 0) return;
  Area view = frame->Area();
  float step = height + Spacing, top = TopOf(*content);
  constexpr float rounding = 0.1f;  // less of a row than this isn't seen
  // Scrolled by 250 with rows of 100 and a spacing of 10, this gives floor(150.1 / 110) + 1 = 2:
  // row 1 ends at 210 and is out of sight, row 2 ends at 320. In a view 500 high, end is 7.
  int first = std::clamp(int(std::floor((top - view.max.y - height + rounding) / step)) + 1, 0, count);
  int end = std::clamp(int(std::ceil((top - view.min.y - rounding) / step)), first, count);

  std::erase_if(rows, [](Used& used) { return !used.row; });
  // Rows that left the view are freed before any is needed, so they are used again before new ones
  // are made.
  for (auto& used : rows)
    if (used.index < first || used.index >= end) used.index = -1;
  for (int index = first; index < end; ++index) {
    if (RowAt(index)) continue;
    auto free = std::find_if(rows.begin(), rows.end(), [](Used& used) { return used.index < 0; });
    if (free == rows.end()) free = rows.insert(free, {MakeRow(), -1});
    free->index = index;
    Frame& row = *free->row;
    row.Anchor.min.y = row.Anchor.max.y = 1;
    row.Offset.y = -float(index) * step - height * (1 - row.Pivot.y);
    row.object->SetActive(true);
    // Raised last, when the row is already active and in its place.
    RowNeeded.Raise(row.object, index);
  }
  for (auto& used : rows)
    if (used.index < 0 && used.row) used.row->object->SetActive(false);
  for (int index = first; index < end; ++index)  // later ones lie over earlier ones
    if (auto row = RowAt(index); row && row->Index() != index - first) row->SetIndex(index - first);
}
