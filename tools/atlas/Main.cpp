// Turns the drawings of content/art into sprites: tumbix-atlas ART OUTPUT
//
// Rasterises them side by side and packs them onto pages. OUTPUT gets the pages and index.txt, a line a sprite:
//   name page pageWidth pageHeight
//   x y width height            of the whole drawing on the page, if all of it were there
//   x y width height            of the part that is there
//   width height                on the screen
//   left top right bottom       borders
// How each is treated stands in ART/atlas.json, and which have other colours on special days in ART/dresses.json.
#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <thread>

#include "Dress.h"
#include "Page.h"

namespace fs = std::filesystem;

template <class List, class F> static void ForAllBeside(List& list, F work) {
  std::atomic<std::size_t> next = 0;
  std::vector<std::jthread> workers;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.emplace_back([&] {
      for (std::size_t at; (at = next++) < list.size();) work(list[at]);
    });
}

static std::vector<Drawing> FindDrawings(const fs::path& art) {
  Rules rules(art / "atlas.json");
  Dresses dresses(art / "dresses.json");
  std::vector<Drawing> all;
  for (auto& file : fs::recursive_directory_iterator(art))
    if (file.path().extension() == ".svg") {
      auto name = fs::relative(file.path(), art).replace_extension().generic_string();
      auto& drawing = all.emplace_back(file.path(), name, rules.For(name));
      drawing.dressed = dresses.Of(drawing);
    }
  std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.name < b.name; });
  return all;
}

static void WriteIndex(const fs::path& file, const std::vector<Page>& pages) {
  std::ofstream index(file);
  for (auto& page : pages)
    for (auto& [drawing, x, y] : page.places) {
      auto& kept = drawing->kept;
      index << drawing->name << ' ' << page.name << ' ' << page.width << ' ' << page.height;
      for (int number : {x - kept.x, y - kept.y, drawing->width, drawing->height, x, y, kept.width, kept.height})
        index << ' ' << number;
      index << ' ' << drawing->widthOnScreen << ' ' << drawing->heightOnScreen;
      for (int border : drawing->look.borders) index << ' ' << border;
      index << '\n';
    }
  if (!index.flush()) throw std::runtime_error("can't write " + file.string());
}

int main(int count, char** words) try {
  if (count != 3) throw std::runtime_error("usage: tumbix-atlas ART OUTPUT");
  fs::path art = words[1], output = words[2];
  fs::remove_all(output);
  fs::create_directories(output);

  auto drawings = FindDrawings(art);
  std::atomic<bool> isFine = true;
  ForAllBeside(drawings, [&](Drawing& drawing) {
    if (drawing.Rasterise()) return;
    std::cerr << drawing.file.string() + ": " + SDL_GetError() + "\n";
    isFine = false;
  });
  if (!isFine) return 1;

  for (std::size_t i = 0, count = drawings.size(); i < count; ++i) {
    auto dressed = std::move(drawings[i].dressed);
    std::ranges::move(dressed, std::back_inserter(drawings));
  }
  auto pages = Pack(drawings);
  ForAllBeside(pages, [&](Page& page) { page.Write(output); });
  WriteIndex(output / "index.txt", pages);  // last: it says that all is there
} catch (const std::exception& error) {
  std::cerr << error.what() << '\n';
  return 1;
}
