#include "Drawing.h"

#include <SDL_image.h>
#include <fnmatch.h>

#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

// --- rules
template <class T> static std::optional<T> Find(const nlohmann::json& rule, const char* name) {
  return rule.contains(name) ? std::optional<T>(rule[name].get<T>()) : std::nullopt;
}
Rules::Rules(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("there is no " + file.string());
  for (auto& rule : nlohmann::json::parse(in, nullptr, true, true))
    rules.push_back({rule.at("names"), Find<std::string>(rule, "page"), Find<float>(rule, "scale"),
                     Find<bool>(rule, "tiles"), Find<std::array<int, 4>>(rule, "borders")});
}

Look Rules::For(const std::string& name) const {
  Look look;
  for (auto& rule : rules) {  // later ones say more
    if (fnmatch(rule.names.c_str(), name.c_str(), 0)) continue;
    look.page = rule.page.value_or(look.page);
    look.scale = rule.scale.value_or(look.scale);
    look.tiles = rule.tiles.value_or(look.tiles);
    look.borders = rule.borders.value_or(look.borders);
  }
  return look;
}

// --- size
static float ReadSize(const std::string& head, const std::string& attribute) {
  auto at = head.find(' ' + attribute + "=\"");
  return at == head.npos ? 0 : std::strtof(head.c_str() + at + attribute.size() + 3, nullptr);
}
Drawing::Drawing(std::filesystem::path from, std::string called, Look treatment)
    : file(std::move(from)), name(std::move(called)), look(std::move(treatment)) {
  std::string head(1000, ' ');
  std::ifstream(file).read(head.data(), std::streamsize(head.size()));
  auto start = head.find("<svg");
  head = start == head.npos ? "" : head.substr(start, head.find('>', start) - start);
  widthOnScreen = ReadSize(head, "width");
  heightOnScreen = ReadSize(head, "height");
  if (widthOnScreen <= 0 || heightOnScreen <= 0) throw std::runtime_error(file.string() + " has no width and height");
  width = int(std::lround(widthOnScreen * look.scale));
  height = int(std::lround(heightOnScreen * look.scale));
}

// --- pixels
bool Drawing::Rasterise() {
  SDL_RWops* in = SDL_RWFromFile(file.c_str(), "rb");
  SDL_Surface* raw = in ? IMG_LoadSizedSVG_RW(in, width, height) : nullptr;
  if (in) SDL_RWclose(in);
  SDL_Surface* picture = raw ? SDL_ConvertSurfaceFormat(raw, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(raw);
  if (!picture) return false;
  Copy(*picture);
  SDL_FreeSurface(picture);
  SpreadColors();
  return true;
}

void Drawing::Copy(const SDL_Surface& from) {
  pixels.assign(std::size_t(WidthWithRim()) * HeightWithRim(), 0);
  auto pixelAt = [&](int x, int y) {
    if (x < 0 || y < 0 || x >= from.w || y >= from.h) return 0u;
    return reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(from.pixels) + y * from.pitch)[x];
  };
  auto* to = pixels.data();
  for (int y = -rim; y < height + rim; ++y)
    for (int x = -rim; x < width + rim; ++x)
      *to++ = look.tiles ? pixelAt((x + width) % width, (y + height) % height) : pixelAt(x, y);
}

void Drawing::SpreadColors() {
  int w = WidthWithRim(), h = HeightWithRim();
  std::vector<std::uint32_t> edge;  // where colours have come to in this round
  std::vector<std::uint32_t> colors;
  for (int round = 0; round < rim; ++round) {
    edge.clear(), colors.clear();
    for (int y = 0; y < h; ++y)
      for (int x = 0; x < w; ++x) {
        int at = y * w + x;
        if (pixels[at]) continue;
        std::uint32_t near = 0;
        if (x > 0) near = pixels[at - 1];
        if (!near && x + 1 < w) near = pixels[at + 1];
        if (!near && y > 0) near = pixels[at - w];
        if (!near && y + 1 < h) near = pixels[at + w];
        if (!near) continue;
        edge.push_back(at);
        colors.push_back(near & 0x00ffffff);
      }
    for (std::size_t i = 0; i < edge.size(); ++i) pixels[edge[i]] = colors[i];
  }
}
