/*
 * Lays the active children of a stack out in a grid and finds the size and lower left corner of
 * each. The constructor does it all in order: it collects the items, counts columns and rows, then
 * finds sizes and from those the places. Layout reads the items to place children, or just Size to
 * fit a frame around them. SizeOf measures one child and builds another grid for a stack inside a
 * stack that fits its size.
 */
#include "engine/interface/StackCells.h"

#include "engine/Text.h"
#include "engine/interface/Layout.h"

DESCRIBE(Stack, Goes, Columns, Spacing, Padding, Align, FillsWidth, FillsHeight, FitsSize)
DESCRIBE(StackItem, IsIgnored, Weight)

static float WeightOf(const Object& o) {
  auto* item = Exactly<StackItem>(o);
  return item ? item->Weight : 1;
}

StackCells::StackCells(Stack& stack, Vector2 frame)
    : stack(stack), goesDown(stack.Goes == Stack::Direction::Down), across(std::max(stack.Columns, 1)) {
  for (auto* child : stack.object->RawChildren()) {
    auto* item = Exactly<StackItem>(*child);
    if (child->IsActive() && !(item && item->IsIgnored)) items.push_back({child, {}, {}});
  }
  // Rounded up: 7 items with 3 Columns make 3 columns and 3 rows. Columns counts the lines across
  // the way the stack goes, so it means rows when the stack doesn't go down.
  std::size_t along = (items.size() + across - 1) / across;
  columns.resize(goesDown ? std::min(across, items.size()) : along);
  rows.resize(goesDown ? along : std::min(across, items.size()));
  FindSizes(frame - stack.Padding.min - stack.Padding.max);
  FindPlaces(frame);
}

void StackCells::FindSizes(Vector2 room) {
  // Widths first: how high a text is depends on where it wraps.
  for (std::size_t i = 0; i < items.size(); ++i) {
    auto& column = ColumnOf(i);
    float weight = goesDown ? 1 : WeightOf(*items[i].child);
    column.weight = std::max(column.weight, weight);
    // Such a column gets its width from Share, so measuring it would be wasted.
    if (stack.FillsWidth && weight > 0) continue;
    items[i].size = Layout::SizeOf(*items[i].child);
    column.size = std::max(column.size, items[i].size.x);
  }
  if (stack.FillsWidth) Share(columns, room.x, stack.Spacing.x);

  for (std::size_t i = 0; i < items.size(); ++i) {
    auto& row = RowOf(i);
    // Weights count only along the way the stack goes; across it, lines share equally.
    row.weight = std::max(row.weight, goesDown ? WeightOf(*items[i].child) : 1);
    if (stack.FillsWidth) {
      float width = ColumnOf(i).size;
      // Measured again at the final width, since a text that wraps there can need more height.
      items[i].size = {width, Layout::SizeOf(*items[i].child, width).y};
    }
    row.size = std::max(row.size, items[i].size.y);
  }
  if (!stack.FillsHeight) return;
  Share(rows, room.y, stack.Spacing.y);
  // Until here the sizes were the items' own; filling stretches each to its whole row.
  for (std::size_t i = 0; i < items.size(); ++i) items[i].size.y = RowOf(i).size;
}

void StackCells::Share(std::vector<Line>& lines, float room, float spacing) {
  float weights = 0;
  room -= spacing * (float(lines.size()) - 1);
  for (auto& line : lines) {
    weights += line.weight;
    // Lines without weight keep their size and the others split the rest. With a room of 320, a
    // spacing of 10 and one fixed line of 60, 240 is left: weights 1 and 2 get 80 and 160.
    if (line.weight <= 0) room -= line.size;
  }
  for (auto& line : lines)
    if (line.weight > 0) line.size = std::max(room, 0.0f) * line.weight / weights;
}

float StackCells::Sum(const std::vector<Line>& lines, float spacing) {
  // The subtraction is unsigned and would wrap for an empty list.
  float sum = lines.empty() ? 0 : spacing * float(lines.size() - 1);
  for (auto& line : lines) sum += line.size;
  return sum;
}
Vector2 StackCells::Size() const {
  return Vector2{Sum(columns, stack.Spacing.x), Sum(rows, stack.Spacing.y)} + stack.Padding.min + stack.Padding.max;
}

void StackCells::FindPlaces(Vector2 frame) {
  auto& align = stack.Align.min;
  Vector2 start = stack.Padding.min + (frame - Size()) * align;  // of the lower left corner of them all
  // Rows go from the top down while y points upwards, so this starts at the upper edge.
  float x = start.x, y = start.y + Sum(rows, stack.Spacing.y);
  for (auto& column : columns) column.from = std::exchange(x, x + column.size + stack.Spacing.x);
  for (auto& row : rows) {
    row.from = y - row.size;
    y = row.from - stack.Spacing.y;
  }
  std::size_t left = items.size() % across;  // in a last row that isn't full
  // What the last row leaves empty at its right is shared out by the alignment. With 7 items in 3
  // columns of 100 without spacing, 200 is free and a centred item moves by 100.
  float free = goesDown && left > 0 ? columns.back().End() - columns[std::min(left, columns.size()) - 1].End() : 0;
  for (std::size_t i = 0; i < items.size(); ++i) {
    auto &column = ColumnOf(i), &row = RowOf(i);
    Vector2 cell{column.size, row.size};
    float indent = i + left >= items.size() ? free * align.x : 0;
    items[i].at = Vector2{column.from + indent, row.from} + (cell - items[i].size) * align;
  }
}

Vector2 Layout::SizeOf(Object& o, float width) {
  if (auto* frame = FrameOf(o)) {
    // A given width takes the place of the frame's own, and a height of 0 can then follow from the
    // picture's shape.
    Vector2 size = Completed({width > 0 ? width : frame->Size.x, frame->Size.y}, o);
    auto* stack = Exactly<Stack>(o);
    if (!stack || !stack->FitsSize) return size;
    Vector2 fitting = StackCells(*stack, size).Size();
    return {stack->FillsWidth || width > 0 ? size.x : fitting.x, stack->FillsHeight ? size.y : fitting.y};
  }
  if (auto* label = Exactly<Label>(o)) {
    // Measuring changes the label: it keeps this width and wraps there from now on.
    if (width > 0) label->Width = width;
    return label->TextSize();
  }
  auto* picture = Exactly<Picture>(o);
  return picture ? picture->Area().Size() : Vector2();
}
