#include "engine/text/GlyphPages.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/world/World.h"

GlyphPages& GlyphPages::On(Device& device) {
  static std::unique_ptr<GlyphPages> pages;
  if (!pages || &pages->device != &device) pages.reset(new GlyphPages(device));
  return *pages;
}

static constexpr float outlineSteps = 8;  // in a pixel
static std::uint64_t KeyOf(const FontFile& file, std::uint32_t glyph, int size, int outline) {
  return std::uint64_t(file.number) << 48 | std::uint64_t(glyph) << 32 | std::uint64_t(size) << 16 |
         std::uint64_t(outline);
}

GlyphPages::Cell GlyphPages::Find(const FontFile& file, std::uint32_t glyph, int size, float outline) {
  int steps = int(std::lround(outline * outlineSteps));
  auto key = KeyOf(file, glyph, size, steps);
  auto at = cells.find(key);
  if (at == cells.end()) at = cells.emplace(key, Make(file, glyph, size, float(steps) / outlineSteps)).first;
  if (at->second.page >= 0) Use(at->second.page);
  return at->second;
}

int GlyphPages::Use(int page) {
  pages[page].lastFrame = World::Now().frame;
  return pages[page].texture;
}

static FT_Glyph Draw(const FontFile& file, std::uint32_t glyph, int size, float outline) {
  FT_Face face = file.face;
  FT_Set_Char_Size(face, 0, size * 64, 0, 0);
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return nullptr;
  FT_Glyph drawn = nullptr;
  if (FT_Get_Glyph(face->glyph, &drawn)) return nullptr;
  if (outline > 0) {
    static FT_Stroker stroker = nullptr;
    if (!stroker) FT_Stroker_New(face->glyph->library, &stroker);
    FT_Stroker_Set(stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&drawn, stroker, false, true);
  }
  if (!FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, true)) return drawn;
  FT_Done_Glyph(drawn);
  return nullptr;
}

GlyphPages::Cell GlyphPages::Make(const FontFile& file, std::uint32_t glyph, int size, float outline) {
  FT_Glyph drawn = Draw(file, glyph, size, outline);
  if (!drawn) return {};
  auto* picture = reinterpret_cast<FT_BitmapGlyph>(drawn);
  auto& bitmap = picture->bitmap;
  constexpr int rim = 1;  // clear, so that edges stay smooth when the letter is drawn smaller or turned
  int width = int(bitmap.width) + 2 * rim, height = int(bitmap.rows) + 2 * rim;
  bool isSeen = bitmap.width && bitmap.rows && width <= PageSize && height <= PageSize;
  Cell cell;
  if (isSeen) {
    constexpr std::uint32_t white = 0x00ffffff;
    pixels.assign(std::size_t(width) * height, white);
    for (int y = 0; y < int(bitmap.rows); ++y)
      for (int x = 0; x < int(bitmap.width); ++x)
        pixels[(y + rim) * width + x + rim] = white | std::uint32_t(bitmap.buffer[y * bitmap.pitch + x]) << 24;
    Vector2 at = FindRoom(width, height, cell.page);
    device.UpdateTexture(pages[cell.page].texture, int(at.x), int(at.y), width, height, pixels.data());

    Vector2 extent{float(width), float(height)};
    cell.onTexture = {at * (1.0f / PageSize), (at + extent) * (1.0f / PageSize)};
    cell.around.min = {float(picture->left - rim), float(picture->top + rim) - extent.y};
    cell.around.max = cell.around.min + extent;
  }
  FT_Done_Glyph(drawn);
  return cell;
}

Vector2 GlyphPages::FindRoom(int width, int height, int& page) {
  Vector2 at;
  for (page = int(pages.size()) - 1; page >= 0; --page)
    if (FindShelf(pages[page], width, height, at)) return at;
  page = EmptyPage();
  FindShelf(pages[page], width, height, at);
  return at;
}

bool GlyphPages::FindShelf(Page& page, int width, int height, Vector2& at) {
  auto fits = [&](const Shelf& s) {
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
  if (pages.size() < MostPages || oldest->lastFrame == World::Now().frame) {
    pages.push_back({device.MakeTexture(PageSize, PageSize), {}});
    return int(pages.size()) - 1;
  }
  int page = int(oldest - pages.begin());
  oldest->shelves.clear();
  oldest->foot = 0;
  std::erase_if(cells, [page](auto& entry) { return entry.second.page == page; });
  ++emptied;
  return page;
}
