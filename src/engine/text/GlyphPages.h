// Letters and their outlines as small white pictures on textures that all texts share. Each is drawn at first use, in
// the size in which it is shown, so that it is crisp. When there are many pages, the one not seen for longest is
// emptied for new letters.
#pragma once
#include <unordered_map>

#include "engine/drawing/Device.h"
#include "engine/text/Font.h"

class GlyphPages {
 public:
  struct Cell {
    int page = -1;   // none: nothing to see, as of a space
    Area onTexture;  // y from the top
    Area around;     // the letter's place on its line, in pixels of the size it was drawn in
  };
  static GlyphPages& On(Device& device);

  // Size and outline are in pixels. Without an outline it is the letter itself.
  Cell Find(const FontFile& file, std::uint32_t glyph, int size, float outline);
  int Use(int page);                             // its texture; whoever draws says so each time
  int EmptyingCount() const { return emptied; }  // another number: cells found before may be gone

  static constexpr int PageSize = 1024, MostPages = 8;  // more only if one frame needs them all
  static constexpr int LargestLetter = 256;

 private:
  struct Shelf {
    int top, height, end;
  };
  struct Page {
    int texture;
    std::vector<Shelf> shelves;
    int foot = 0;
    int lastFrame = 0;
  };
  explicit GlyphPages(Device& device) : device(device) { ++emptied; }
  Cell Make(const FontFile& file, std::uint32_t glyph, int size, float outline);
  Vector2 FindRoom(int width, int height, int& page);
  bool FindShelf(Page& page, int width, int height, Vector2& at);
  void AddPage();
  int EmptyPage();

  Device& device;
  std::vector<Page> pages;
  std::unordered_map<std::uint64_t, Cell> cells;
  static inline int emptied = 0;  // on all devices: texts outlive one, and find their letters anew on the next
};
