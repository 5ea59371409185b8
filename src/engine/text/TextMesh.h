// The letters of one label as triangles: their outlines once a little lower as shadow, the outlines, the letters.
#pragma once
#include "engine/drawing/Painter.h"
#include "engine/text/GlyphPages.h"

struct TextLook {
  float size = 0;  // all in the label's pixels
  float unit = 1;  // how large one of them is where the label is drawn
  float capitals = 0;
  int sizeOnPages = 0;
  Color color, colorBelow, outline;
  float outlineWidth = 0, shadow = 0;  // 0: none
  friend bool operator==(const TextLook&, const TextLook&) = default;
};

class TextMesh {
 public:
  struct Letter {
    const FontFile* file;
    std::uint32_t glyph;
    Vector2 at;
    float foot;  // of its line
  };
  void Clear();
  void Add(const Letter& letter) { letters.push_back(letter); }
  void Draw(Painter& painter, const TextLook& look);

 private:
  void Build(GlyphPages& pages, const TextLook& wanted);
  void AddQuads(GlyphPages& pages, float outline, float down, Color top, Color foot);

  std::vector<Letter> letters;
  std::vector<Painter::Corner> corners;
  struct Part {
    int page, from, count;
  };
  std::vector<Part> parts;  // of the corners, in the order of drawing
  TextLook look;
  int emptyings = -1;
};
