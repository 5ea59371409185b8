/*
 * Turns a label and its room into a mesh of placed letters. Make shapes the text once, finds the
 * size if the label sizes itself, wraps, evens out centered lines and places the glyphs; IsStill
 * compares against what Make noted. Wrapping measures in parts of the letter size, so widths are
 * divided by it before and multiplied after. Each trial overwrites the same lines, so the last
 * wrap before Place has to be the one for the final size.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/Language.h"

bool TextLayout::IsStill(const Label& label, Area itsRoom) const {
  return language == Language::Instance->changes && room == itsRoom && asked == AskedBy(label);
}

void TextLayout::Make(Label& label, Area itsRoom) {
  room = itsRoom;
  language = Language::Instance->changes;
  font = &Font::Named(label.Font);
  lineHeight = font->LineHeight() * label.LineHeight;
  text.Shape(label.Shown(), *font);
  if (label.AutoSize) label.Size = LargestFitting(label, room.Size());
  // Noted after the size is found, because Size is among the compared members. Noted earlier, a
  // label that sizes itself would look changed at the next check.
  asked = AskedBy(label);
  Wrap(label, label.Size, room.Size());
  if (label.Wraps && label.Align == Label::Side::Center) EvenOut();
  Place(label, room);
}

void TextLayout::Wrap(const Label& label, float letterSize, Vector2 space) {
  bool isEndless = !label.Wraps || space.x <= 0 || letterSize <= 0;
  text.Wrap(isEndless ? ShapedText::Endless : space.x / letterSize, lines);
}

void TextLayout::EvenOut() {
  auto count = lines.all.size();
  if (count < 2 || lines.breaksWords) return;
  float tooNarrow = 0, wide = lines.width;
  constexpr float close = 0.2f;  // less than the narrowest word
  // wide keeps the number of lines, tooNarrow doesn't. From a width of 10, six halvings bring the
  // gap to 0.16.
  while (wide - tooNarrow > close) {
    float middle = (tooNarrow + wide) / 2;
    text.Wrap(middle, lines);
    bool isAsHigh = lines.all.size() == count && !lines.breaksWords;
    (isAsHigh ? wide : tooNarrow) = middle;
  }
  // The last trial may have been too narrow.
  text.Wrap(wide, lines);
}

bool TextLayout::Fits(const Label& label, float letterSize, Vector2 space) {
  Wrap(label, letterSize, space);
  constexpr float rounding = 0.01f;
  float width = lines.width * letterSize, height = float(lines.all.size()) * lineHeight * letterSize;
  return !lines.breaksWords && (space.x <= 0 || width <= space.x + rounding) &&
         (space.y <= 0 || height <= space.y + rounding);
}

float TextLayout::LargestFitting(const Label& label, Vector2 space) {  // in whole pixels above the smallest
  if (Fits(label, label.MaxSize, space)) return label.MaxSize;
  // The largest size has failed already. For sizes from 10 to 20.5 the upper bound is step 11 and
  // the first trial is 10 + 5. If nothing fits, the smallest size is the answer, without a trial
  // of its own.
  int fitting = 0, tooLarge = std::max(1, int(std::ceil(label.MaxSize - label.MinSize)));
  while (tooLarge - fitting > 1) {
    int middle = (fitting + tooLarge) / 2;
    (Fits(label, label.MinSize + float(middle), space) ? fitting : tooLarge) = middle;
  }
  return label.MinSize + float(fitting);
}

static float From(float first, float last, float length, float part) {  // the start of something that lies in a room
  return first + (last - first - length) * part;
}

void TextLayout::Place(const Label& label, Area space) {
  float letterSize = label.Size, height = lineHeight * letterSize;
  Vector2 size{lines.width * letterSize, float(lines.all.size()) * height};
  float toTheRight = float(label.Align) / 2, up = 1 - float(label.VerticalAlign) / 2;
  around.min = {From(space.min.x, space.max.x, size.x, toTheRight), From(space.min.y, space.max.y, size.y, up)};
  around.max = around.min + size;

  mesh.Clear();
  float capitals = font->CapHeight() * letterSize;  // they stand in the middle of their line
  // With a line height of 24 and capitals of 14, the foot lies 19 below the top, which leaves 5
  // above and 5 below the capitals.
  float foot = around.max.y - (height + capitals) / 2;
  for (auto& line : lines.all) {
    float left = From(space.min.x, space.max.x, line.width * letterSize, toTheRight);
    text.Place(line, [&](const ShapedText::Glyph& glyph, float x) {
      mesh.Add({glyph.file, glyph.id, Vector2{left, foot} + (Vector2{x, 0} + glyph.offset) * letterSize, foot});
    });
    foot -= height;
  }
}
