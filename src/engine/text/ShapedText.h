// A text as letters side by side: kerned, joined, each in a font file that has it, right-to-left parts turned round.
// Wrapping and placing need nothing else. All measures are parts of the size, so it holds for every size.
#pragma once
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"
#include "engine/text/Font.h"

class ShapedText {
 public:
  struct Glyph {
    const FontFile* file;
    std::uint32_t id;  // in the file
    int letter;        // that it shows, or the first of several
    Vector2 offset;
    float advance;
  };
  struct Line {
    int from, to;  // letters, without the spaces at the end
    float width;
  };
  struct Lines {
    std::vector<Line> all;
    float width = 0;           // of the widest
    bool breaksWords = false;  // one was too long for a line
  };
  static constexpr float Endless = std::numeric_limits<float>::infinity();

  void Shape(std::string_view text, const Font& font);  // bytes that are no UTF-8 show as a replacement
  void Wrap(float width, Lines& lines);                 // also at line ends in the text
  // Calls place(glyph, x) for those of a line, from its left.
  template <class F> void Place(const Line& line, F place) {
    float x = 0;
    for (int run : OrderOnScreen(line))
      for (int i = runs[run].firstGlyph; i < runs[run].endGlyph; ++i)
        if (glyphs[i].letter >= line.from && glyphs[i].letter < line.to) {
          place(glyphs[i], x);
          x += glyphs[i].advance;
        }
  }

 private:
  struct Run {  // letters of one direction in one file
    int from, to, firstGlyph, endGlyph;
    std::uint8_t level;  // of nesting; odd ones go from right to left
    const FontFile* file;
  };
  void ReadLetters(std::string_view text);
  void FindRuns(const Font& font);
  void ShapeRun(Run& run);
  void FindBreaks();
  void AddLine(int from, int to, Lines& lines) const;
  int WithoutSpaces(int from, int to) const;
  float Width(int from, int to) const { return before[to] - before[from]; }
  const std::vector<int>& OrderOnScreen(const Line& line);

  std::u16string letters;
  std::vector<std::uint8_t> levels;  // none: all go from left to right
  std::vector<Run> runs;
  std::vector<Glyph> glyphs;
  std::vector<float> before;   // the width of all before each letter
  std::vector<bool> isJoined;  // to the letter before it: accents and the like
  std::vector<int> breaks;     // where a line may end, and the end of the text
  bool areBreaksKnown = false;
  std::vector<int> order;
};
