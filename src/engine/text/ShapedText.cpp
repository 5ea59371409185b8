/*
 * Turns a text into glyphs and then into lines. Shape has to come first: it decodes the letters,
 * finds their directions, cuts them into runs of one file and direction, shapes each run and
 * leaves running sums of widths. Wrap then only subtracts such sums, so it can try many widths
 * without shaping again. The library buffers are static and shared by all texts, so only one
 * thread at a time may shape.
 */
#include "engine/text/ShapedText.h"

#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/ustring.h>
#include <unicode/utf16.h>

static constexpr float rounding = 1e-3f;  // so that a text fits a frame that took its size
static constexpr char16_t firstRightToLeft = 0x590;

static bool EndsLine(char16_t letter) {
  return (letter >= u'\n' && letter <= u'\r') || letter == 0x85 || letter == 0x2028 || letter == 0x2029;
}
static bool IsShown(char32_t letter) { return letter >= ' ' && !EndsLine(char16_t(letter)); }
// Spaces and accents stay in the file of what they follow, for the sake of joins and kerning.
static bool FollowsOthers(char32_t letter) {
  return u_isWhitespace(UChar32(letter)) || u_getCombiningClass(UChar32(letter)) ||
         u_hasBinaryProperty(UChar32(letter), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

void ShapedText::Shape(std::string_view text, const Font& font) {
  ReadLetters(text);
  glyphs.clear();
  breaks.clear();
  areBreaksKnown = false;
  before.assign(letters.size() + 1, 0);
  isJoined.assign(letters.size() + 1, false);
  FindRuns(font);
  for (auto& run : runs) ShapeRun(run);
  // Until here each entry holds only the advance of the letter before it. Advances of 0.5, 0.6 and
  // 0.4 become 0, 0.5, 1.1, 1.5, so letters 1 and 2 together are 1.5 - 0.5 = 1 wide.
  for (std::size_t i = 1; i < before.size(); ++i) before[i] += before[i - 1];
}

void ShapedText::ReadLetters(std::string_view text) {
  letters.resize(text.size());  // never more than bytes
  std::int32_t count = 0;
  UErrorCode error = U_ZERO_ERROR;
  u_strFromUTF8WithSub(letters.data(), std::int32_t(letters.size()), &count, text.data(), std::int32_t(text.size()),
                       0xfffd, nullptr, &error);
  // ASCII fills the buffer to its last place, which ICU reports as a warning about the missing
  // zero. U_SUCCESS lets warnings pass; a real failure leaves an empty text.
  letters.resize(U_SUCCESS(error) ? count : 0);

  levels.clear();
  // Empty levels mean left to right in the code below. Surrogates lie above the limit, so a text
  // with emoji takes the longer way too.
  if (std::all_of(letters.begin(), letters.end(), [](char16_t letter) { return letter < firstRightToLeft; })) return;
  static UBiDi* directions = ubidi_open();
  ubidi_setPara(directions, letters.data(), std::int32_t(letters.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
  auto* found = ubidi_getLevels(directions, &error);
  if (U_SUCCESS(error)) levels.assign(found, found + letters.size());
}

void ShapedText::FindRuns(const Font& font) {
  runs.clear();
  int length = int(letters.size());
  for (int i = 0; i < length;) {
    int from = i;
    char32_t letter;
    U16_NEXT(letters, i, length, letter);
    if (!IsShown(letter)) continue;
    std::uint8_t level = levels.empty() ? 0 : levels[from];
    // Line ends and control characters get no run. The gap they leave keeps the runs on both sides
    // apart, even in the same file.
    Run* last = !runs.empty() && runs.back().to == from ? &runs.back() : nullptr;
    bool staysInFile = last && FollowsOthers(letter) && last->file->Has(letter);
    auto* file = staysInFile ? last->file : font.FileFor(letter);
    if (!file) return;  // a font without files shows nothing
    if (last && last->file == file && last->level == level) last->to = i;
    else runs.push_back({from, i, 0, 0, level, file});
  }
}

void ShapedText::ShapeRun(Run& run) {
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  // HarfBuzz gets the whole text and the range to shape, so letters beyond the border of the run
  // still serve as context for joining. Clusters therefore count from the start of the text, not
  // of the run.
  hb_buffer_add_utf16(buffer, reinterpret_cast<const std::uint16_t*>(letters.data()), int(letters.size()),
                      unsigned(run.from), run.to - run.from);
  hb_buffer_set_direction(buffer, run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  // Fills in only what is still unset, so the direction from above stays.
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(run.file->shaper, buffer, nullptr, 0);

  unsigned count = 0;
  auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
  auto* places = hb_buffer_get_glyph_positions(buffer, &count);
  float unit = run.file->unit;
  // Every letter of the run counts as joined until a glyph names it as its cluster. If "fi"
  // becomes one glyph, that glyph belongs to the f and has the whole width; the i stays joined,
  // and Wrap won't cut before it.
  for (int i = run.from; i < run.to; ++i) isJoined[i] = true;
  run.firstGlyph = int(glyphs.size());
  for (unsigned i = 0; i < count; ++i) {
    int letter = int(infos[i].cluster);
    Vector2 offset{float(places[i].x_offset) * unit, float(places[i].y_offset) * unit};
    float advance = float(places[i].x_advance) * unit;
    glyphs.push_back({run.file, infos[i].codepoint, letter, offset, advance});
    before[letter + 1] += advance;
    isJoined[letter] = false;
  }
  run.endGlyph = int(glyphs.size());
}

void ShapedText::FindBreaks() {
  if (areBreaksKnown) return;
  areBreaksKnown = true;
  UErrorCode error = U_ZERO_ERROR;
  static UBreakIterator* finder = ubrk_open(UBRK_LINE, "en", nullptr, 0, &error);
  if (finder) ubrk_setText(finder, letters.data(), std::int32_t(letters.size()), &error);
  if (finder && U_SUCCESS(error))
    for (int at = ubrk_next(finder); at != UBRK_DONE; at = ubrk_next(finder)) breaks.push_back(at);
  // Without a break finder the end of the text is the only break, and Wrap cuts what is too long
  // between letters.
  if (breaks.empty()) breaks.push_back(int(letters.size()));
}

void ShapedText::Wrap(float width, Lines& lines) {
  lines.all.clear();
  lines.width = 0;
  lines.breaksWords = false;
  width += rounding;
  int length = int(letters.size());
  bool isOneLine = std::none_of(letters.begin(), letters.end(), EndsLine);
  // The short way for most single lines: no breaks are needed. An empty text becomes one line of
  // width 0 here.
  if (isOneLine && Width(0, WithoutSpaces(0, length)) <= width) return AddLine(0, length, lines);

  FindBreaks();
  int start = 0, end = 0;  // of the line so far
  for (int next : breaks) {
    int wordEnd = WithoutSpaces(end, next);
    // Spaces at the end don't count. With letters 1 wide and a width of 4, "ab cd" breaks after
    // letter 3; up to letter 5 it would be 5 wide, so "ab" becomes a line and "cd" starts the
    // next.
    if (end > start && Width(start, wordEnd) > width) {
      AddLine(start, end, lines);
      start = end;
    }
    while (Width(start, wordEnd) > width) {  // a word that is too long even alone
      // At least one letter goes on the line, so the loop moves on even if the width is less than
      // a letter.
      int cut = start + 1;
      while (cut < wordEnd && (isJoined[cut] || Width(start, cut + 1) <= width)) ++cut;
      if (cut >= wordEnd) break;
      AddLine(start, cut, lines);
      start = cut;
      lines.breaksWords = true;
    }
    end = next;
    // A line end closes its line at once, so two in a row leave an empty line between. One at the
    // very end of the text opens no further line.
    if (!EndsLine(letters[next - 1])) continue;
    AddLine(start, end, lines);
    start = end;
  }
  if (end > start) AddLine(start, end, lines);
}

int ShapedText::WithoutSpaces(int from, int to) const {
  while (to > from && u_isWhitespace(letters[to - 1])) --to;
  return to;
}
void ShapedText::AddLine(int from, int to, Lines& lines) const {
  to = WithoutSpaces(from, to);
  lines.all.push_back({from, to, Width(from, to)});
  lines.width = std::max(lines.width, lines.all.back().width);
}

const std::vector<int>& ShapedText::OrderOnScreen(const Line& line) {
  order.clear();
  for (int i = 0; i < int(runs.size()); ++i)
    if (runs[i].from < line.to && runs[i].to > line.from) order.push_back(i);
  if (levels.empty() || order.size() < 2) return order;

  int first = order[0], count = int(order.size());
  std::vector<UBiDiLevel> its;
  for (int run : order) its.push_back(runs[run].level);
  ubidi_reorderVisual(its.data(), count, order.data());
  // ICU numbers the runs from 0, and those of a line follow each other. Runs 2, 3, 4 with levels
  // 0, 1, 1 come back as 0, 2, 1 and become 2, 4, 3.
  for (int& run : order) run += first;
  return order;
}
