#include "Page.h"

#include <zstd.h>

#include <algorithm>
#include <fstream>
#include <map>

static constexpr int side = 2048;  // every graphics card can do this

static Page OwnPage(const Drawing& drawing) {
  return {drawing.name, drawing.WidthWithRim(), drawing.HeightWithRim(), {{&drawing, Drawing::rim, Drawing::rim}}};
}

// On shelves: the highest first, side by side.
static void PackGroup(const std::string& name, std::vector<const Drawing*> drawings, std::vector<Page>& pages) {
  std::stable_sort(drawings.begin(), drawings.end(), [](auto* a, auto* b) { return a->kept.height > b->kept.height; });
  int number = 0, x = side, y = side, shelf = 0;  // as if a page were full
  for (auto* drawing : drawings) {
    int width = drawing->WidthWithRim(), height = drawing->HeightWithRim();
    if (x + width > side) {
      x = 0;
      y += shelf;
      shelf = height;
    }
    if (y + height > side) {
      pages.push_back({name + "-" + std::to_string(++number), side, 0, {}});
      x = y = 0;
      shelf = height;
    }
    auto& page = pages.back();
    page.places.push_back({drawing, x + Drawing::rim, y + Drawing::rim});
    page.height = std::max(page.height, y + shelf);
    x += width;
  }
}

std::vector<Page> Pack(const std::vector<Drawing>& drawings) {
  std::vector<Page> pages;
  std::map<std::string, std::vector<const Drawing*>> groups;
  for (auto& drawing : drawings) {
    if (drawing.look.page == "own" || std::max(drawing.WidthWithRim(), drawing.HeightWithRim()) > side)
      pages.push_back(OwnPage(drawing));
    else groups[drawing.look.page].push_back(&drawing);
  }
  for (auto& [name, group] : groups) PackGroup(name, std::move(group), pages);
  return pages;
}

void Page::Write(const std::filesystem::path& folder) const {
  std::vector<std::uint32_t> pixels(std::size_t(width) * height);
  for (auto& [drawing, x, y] : places)
    for (int row = 0; row < drawing->HeightWithRim(); ++row) {
      auto from = drawing->pixels.begin() + std::ptrdiff_t(row) * drawing->WidthWithRim();
      std::copy_n(from, drawing->WidthWithRim(),
                  pixels.begin() + std::ptrdiff_t(y - Drawing::rim + row) * width + x - Drawing::rim);
    }
  std::string packed(ZSTD_compressBound(pixels.size() * 4), ' ');
  packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size() * 4, 1));
  auto file = folder / (name + ".zst");
  std::filesystem::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  if (!out.write(packed.data(), std::streamsize(packed.size())).flush())
    throw std::runtime_error("can't write " + file.string());
}
