/*
 * Draws letters with FreeType and packs them on shelves in square textures. Find gives the known
 * cell of a letter or has Make draw it, find room and upload it. Use notes the frame in which a
 * page was last needed, and EmptyPage goes by that when it picks a page to clear. Whoever keeps
 * cells must therefore call Use when drawing from them, and find them anew when EmptyingCount has
 * changed.
 */
#include "engine/text/GlyphPages.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/world/World.h"

GlyphPages& GlyphPages::On(Device& device) {
  static std::unique_ptr<GlyphPages> pages;
  static int number = 0;
  if (std::exchange(number, device.Number()) != device.Number()) {
    // The cells of the old device go with its pages. The constructor raises emptied, which tells
    // texts that theirs are out of date.
    pages.reset(new GlyphPages(device));
    for (int i = 0; i < 2; ++i) pages->AddPage();  // the second at once, too: else a frame of play waits for it
  }
  return *pages;
}

void GlyphPages::AddPage() {
  pages.push_back({device.MakeTexture(PageSize, PageSize), {}});
  // The driver takes the memory only when it is written to.
  std::vector<std::uint32_t> clear(std::size_t(PageSize) * PageSize);
  device.UpdateTexture(pages.back().texture, 0, 0, PageSize, PageSize, clear.data());
}

static constexpr float outlineSteps = 8;  // in a pixel
static std::uint64_t KeyOf(const FontFile& file, std::uint32_t glyph, int size, int outline) {
  // Each part has 16 bits and must fit them, or it would run into its neighbour. File 2, glyph 36,
  // size 40 and 12 steps of outline give 0x000200240028000c.
  return std::uint64_t(file.number) << 48 | std::uint64_t(glyph) << 32 | std::uint64_t(size) << 16 |
         std::uint64_t(outline);
}

GlyphPages::Cell GlyphPages::Find(const FontFile& file, std::uint32_t glyph, int size, float outline) {
  // Outlines are rounded to eighths of a pixel, so that nearly equal ones share a picture: 2.2 and
  // 2.3 both become 18 steps, and are drawn as 2.25.
  int steps = int(std::lround(outline * outlineSteps));
  auto key = KeyOf(file, glyph, size, steps);
  auto at = cells.find(key);
  // An empty cell is kept as well, so a space isn't loaded again each time. Make can erase cells,
  // so the new one is added after it.
  if (at == cells.end()) at = cells.emplace(key, Make(file, glyph, size, float(steps) / outlineSteps)).first;
  if (at->second.page >= 0) Use(at->second.page);
  return at->second;
}

int GlyphPages::Use(int page) {
  pages[page].lastFrame = World::Now().frame;
  return pages[page].texture;
}

static FT_Glyph Load(const FontFile& file, std::uint32_t glyph, int size) {
  // Set before each load, because all sizes of a file share one face. FreeType counts in 64ths of
  // a pixel here.
  FT_Set_Char_Size(file.face, 0, size * 64, 0, 0);
  FT_Glyph letter = nullptr;
  if (!FT_Load_Glyph(file.face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) FT_Get_Glyph(file.face->glyph, &letter);
  return letter;
}
static FT_Stroker Pen(FT_Library library, float width) {
  static FT_Stroker pen = nullptr;
  if (!pen) FT_Stroker_New(library, &pen);
  // One pen serves all outlines, so its width is set each time: 2.5 pixels are 160.
  FT_Stroker_Set(pen, FT_Fixed(width * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  return pen;
}
// On success the outline is destroyed and the pointer leads to a bitmap instead, which the casts
// in Draw rely on.
static bool Rasterise(FT_Glyph& glyph) { return !FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true); }

// One letter as it is drawn, white, with a clear rim that keeps its edges smooth when it is drawn smaller or turned.
struct Drawing {
  static constexpr int rim = 1;
  int left, top, width, height;
  std::vector<std::uint32_t> pixels;

  // The pixels start clear but white, not black, so that smoothing at the edges mixes in no dark
  // colour.
  explicit Drawing(const FT_BitmapGlyphRec& largest)
      : left(largest.left - rim),
        top(largest.top + rim),
        width(int(largest.bitmap.width) + 2 * rim),
        height(int(largest.bitmap.rows) + 2 * rim),
        pixels(std::size_t(width) * height, 0x00ffffff) {}
  void Add(const FT_BitmapGlyphRec& part, int right = 0, int down = 0) {
    int columns = int(part.bitmap.width), rows = int(part.bitmap.rows);
    // FreeType counts top upwards from the line, while rows go down. The largest part itself lands
    // at 1, 1, just inside the rim.
    int x = part.left - left + right, y = top - part.top + down;
    if (x < 0 || y < 0 || x + columns > width || y + rows > height) return;
    for (int row = 0; row < rows; ++row)
      for (int column = 0; column < columns; ++column) {
        auto& pixel = pixels[(y + row) * width + x + column];
        std::uint32_t opacity = part.bitmap.buffer[row * part.bitmap.pitch + column];
        // The colour bits are the same everywhere, so the larger number is the one with more
        // opacity. Copies that overlap don't add up.
        pixel = std::max(pixel, opacity << 24 | 0x00ffffff);
      }
  }
};

// The pen leaves spots in holes that are narrower than its line. The letter itself, moved round, fills them.
static void FillHoles(Drawing& drawing, const FT_BitmapGlyphRec& letter, float outline) {
  constexpr int copies = 12;
  // One pixel less than the outline, so that the copies stay within its line: an outline of 3 puts
  // twelve copies 2 pixels away, 30 degrees apart.
  Vector2 move{std::max(outline - 1, 0.0f), 0};
  for (int i = 0; i < copies; ++i) {
    Vector2 by = move.Turned(360.0f / copies * float(i));
    drawing.Add(letter, int(std::lround(by.x)), int(std::lround(by.y)));
  }
}

static std::optional<Drawing> Draw(const FontFile& file, std::uint32_t glyph, int size, float outline) {
  FT_Glyph letter = Load(file, glyph, size), line = nullptr;
  std::optional<Drawing> drawing;
  // The pen works on a copy, because FillHoles still needs the letter without its outline.
  if (letter && outline > 0 && !FT_Glyph_Copy(letter, &line))
    FT_Glyph_StrokeBorder(&line, Pen(file.face->glyph->library, outline), false, true);
  if (letter && Rasterise(letter) && (!line || Rasterise(line))) {
    auto& inner = *reinterpret_cast<FT_BitmapGlyph>(letter);
    auto& whole = line ? *reinterpret_cast<FT_BitmapGlyph>(line) : inner;
    // The drawing is as large as the outlined letter. A space has no rows and gets no drawing,
    // even with an outline.
    if (inner.bitmap.rows) drawing.emplace(whole).Add(whole);
    if (drawing && line) FillHoles(*drawing, inner, outline);
  }
  FT_Done_Glyph(line);
  FT_Done_Glyph(letter);
  return drawing;
}

GlyphPages::Cell GlyphPages::Make(const FontFile& file, std::uint32_t glyph, int size, float outline) {
  auto drawing = Draw(file, glyph, size, outline);
  if (!drawing || drawing->width > PageSize || drawing->height > PageSize) return {};
  Cell cell;
  Vector2 at = FindRoom(drawing->width, drawing->height, cell.page);
  device.UpdateTexture(pages[cell.page].texture, int(at.x), int(at.y), drawing->width, drawing->height,
                       drawing->pixels.data());
  Vector2 extent{float(drawing->width), float(drawing->height)};
  cell.onTexture = {at * (1.0f / PageSize), (at + extent) * (1.0f / PageSize)};
  // The top is measured upwards from the line: a top of 31 and a height of 40 reach from -9 to 31.
  cell.around.min = {float(drawing->left), float(drawing->top) - extent.y};
  cell.around.max = cell.around.min + extent;
  return cell;
}

Vector2 GlyphPages::FindRoom(int width, int height, int& page) {
  Vector2 at;
  for (page = int(pages.size()) - 1; page >= 0; --page)
    if (FindShelf(pages[page], width, height, at)) return at;
  page = EmptyPage();
  // This finds room, since the page is empty and Make has turned away what is larger than a page.
  FindShelf(pages[page], width, height, at);
  return at;
}

bool GlyphPages::FindShelf(Page& page, int width, int height, Vector2& at) {
  auto fits = [&](const Shelf& s) {
    // A shelf takes letters down to three quarters of its height, so that low ones don't waste
    // high shelves: a letter of 30 goes on shelves from 30 to 40.
    return s.height >= height && s.height <= height * 4 / 3 && s.end + width <= PageSize;
  };
  auto shelf = std::find_if(page.shelves.begin(), page.shelves.end(), fits);
  if (shelf == page.shelves.end()) {
    if (page.foot + height > PageSize) return false;
    shelf = page.shelves.insert(shelf, {page.foot, height, 0});
    page.foot += height;
  }
  at = {float(shelf->end), float(shelf->top)};
  shelf->end += width;
  return true;
}

int GlyphPages::EmptyPage() {
  auto oldest = std::min_element(pages.begin(), pages.end(),
                                 [](const Page& a, const Page& b) { return a.lastFrame < b.lastFrame; });
  // A page used in this frame may still be needed for its picture, so it is spared even when there
  // are already MostPages.
  if (pages.size() < MostPages || oldest->lastFrame == World::Now().frame) {
    AddPage();
    return int(pages.size()) - 1;
  }
  int page = int(oldest - pages.begin());
  // The old pixels stay on the texture. Each new drawing covers its whole rectangle, clear rim
  // included.
  oldest->shelves.clear();
  oldest->foot = 0;
  // Their places will soon show other letters, so Find must draw these anew.
  std::erase_if(cells, [page](auto& entry) { return entry.second.page == page; });
  ++emptied;
  return page;
}
