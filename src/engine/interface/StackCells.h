// The arithmetic of a Stack: how large its lines are, and where in them its children lie.
#pragma once
#include "engine/Interface.h"

class StackCells {
 public:
  StackCells(Stack& stack, Vector2 frame);
  Vector2 Size() const;  // of all, with padding

  struct Item {
    Object* child;
    Vector2 size, at;  // its lower left corner, from that of the frame
  };
  std::vector<Item> items;

 private:
  struct Line {  // a column or a row
    float size = 0, weight = 0, from = 0;
    float End() const { return from + size; }
  };
  Line& ColumnOf(std::size_t item) { return columns[goesDown ? item % across : item / across]; }
  Line& RowOf(std::size_t item) { return rows[goesDown ? item / across : item % across]; }
  static void Share(std::vector<Line>& lines, float room, float spacing);
  static float Sum(const std::vector<Line>& lines, float spacing);
  void FindSizes(Vector2 room);
  void FindPlaces(Vector2 frame);

  Stack& stack;
  bool goesDown;
  std::size_t across;  // how many lie beside each other before the next line begins
  std::vector<Line> columns, rows;
};
