/*
 * Places drawings on pages and writes these as compressed pixels. Pack gives a drawing its own
 * page if it asks for one or is too big, and groups the others by the page in their look. Each
 * group is packed at several widths, with a Filling that tracks how far down every column is
 * taken. Places point into the vector given to Pack, which must stay as it is until the pages are
 * written.
 */
#include "Page.h"

#include <zstd.h>

#include <algorithm>
#include <fstream>
#include <map>

static constexpr int side = 2048;  // every graphics card can do this

static Page OwnPage(const Drawing& drawing) {
  return {drawing.name, drawing.WidthWithRim(), drawing.HeightWithRim(), {{&drawing, Drawing::rim, Drawing::rim}}};
}

// Fills a page from its top: each drawing goes as high up as there is room.
class Filling {
 public:
  explicit Filling(int width) : filled(width) {}
  Page::Place Find(const Drawing& drawing) const {
    Page::Place best{&drawing, 0, side};
    for (int x = 0; x + drawing.WidthWithRim() <= int(filled.size()); ++x) {
      // Beside a column filled equally far, starting one further right can't get the drawing any
      // higher, so only changes of depth are worth trying.
      if (x && filled[x] == filled[x - 1]) continue;
      int y = *std::max_element(&filled[x], &filled[x] + drawing.WidthWithRim());
      if (y < best.y) best = {&drawing, x, y};
    }
    return best;
  }
  void Add(const Page::Place& place) {
    // Gaps under the drawing count as filled too, and stay empty.
    std::fill_n(&filled[place.x], place.drawing->WidthWithRim(), place.y + place.drawing->HeightWithRim());
  }

 private:
  std::vector<int> filled;  // how far down, by column
};

static std::vector<Page> PackGroup(const std::string& name, const std::vector<const Drawing*>& drawings, int width) {
  std::vector<Page> pages;
  Filling filling(width);
  for (auto* drawing : drawings) {
    auto place = filling.Find(*drawing);
    // Where nothing fits, Find returns y = side, which always starts a new page. Earlier pages
    // aren't tried again.
    if (pages.empty() || place.y + drawing->HeightWithRim() > side) {
      pages.push_back({name + "-" + std::to_string(pages.size() + 1), width, 0, {}});
      filling = Filling(width);
      place = {drawing, 0, 0};
    }
    filling.Add(place);
    auto& page = pages.back();
    page.height = std::max(page.height, place.y + drawing->HeightWithRim());
    page.places.push_back({drawing, place.x + Drawing::rim, place.y + Drawing::rim});
  }
  return pages;
}

// As wide as wastes least.
static std::vector<Page> PackGroup(const std::string& name, std::vector<const Drawing*> drawings) {
  // Tall ones first leave fewer gaps; equal ones keep their order, so that the result is
  // repeatable.
  std::stable_sort(drawings.begin(), drawings.end(), [](auto* a, auto* b) { return a->kept.height > b->kept.height; });
  int widest = 0;
  for (auto* drawing : drawings) widest = std::max(widest, drawing->WidthWithRim());
  auto size = [](const std::vector<Page>& pages) {
    long all = 0;
    for (auto& page : pages) all += long(page.width) * page.height;
    return all;
  };
  auto best = PackGroup(name, drawings, side);
  // Narrower counts only if it needs no more pages: 1024 x 1900 beats 2048 x 1000, but not if it
  // takes a second page.
  for (int width = side - 64; width >= widest; width -= 64)
    if (auto pages = PackGroup(name, drawings, width); pages.size() == best.size() && size(pages) < size(best))
      best = std::move(pages);
  return best;
}

std::vector<Page> Pack(const std::vector<Drawing>& drawings) {
  std::vector<Page> pages;
  std::map<std::string, std::vector<const Drawing*>> groups;
  for (auto& drawing : drawings) {
    if (drawing.look.page == "own" || std::max(drawing.WidthWithRim(), drawing.HeightWithRim()) > side)
      pages.push_back(OwnPage(drawing));
    else groups[drawing.look.page].push_back(&drawing);
  }
  for (auto& [name, group] : groups) std::ranges::move(PackGroup(name, std::move(group)), std::back_inserter(pages));
  return pages;
}

void Page::Write(const std::filesystem::path& folder) const {
  std::vector<std::uint32_t> pixels(std::size_t(width) * height);
  for (auto& [drawing, x, y] : places)
    for (int row = 0; row < drawing->HeightWithRim(); ++row) {
      auto from = drawing->pixels.begin() + std::ptrdiff_t(row) * drawing->WidthWithRim();
      // Places leave out the rim, so it is taken off again: a drawing at 4, 4 is copied from the
      // page's very corner.
      std::copy_n(from, drawing->WidthWithRim(),
                  pixels.begin() + std::ptrdiff_t(y - Drawing::rim + row) * width + x - Drawing::rim);
    }
  std::string packed(ZSTD_compressBound(pixels.size() * 4), ' ');
  packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size() * 4, 1));
  auto file = folder / (name + ".zst");
  // A name can have folders in it, such as that of a dress.
  std::filesystem::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  if (!out.write(packed.data(), std::streamsize(packed.size())).flush())
    throw std::runtime_error("can't write " + file.string());
}
