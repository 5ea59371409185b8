/*
 * Turns SVG drawings into the pixels of sprites, each with a rim around it. Rules, matched by
 * name, say how a drawing is treated; the constructor reads its size and scales it. Rasterise
 * draws it, first making the dyed variants in dressed from a larger picture, and each variant then
 * takes its pixels as the drawing itself does. Taking them means finding the part worth keeping,
 * copying it with its rim and spreading colours into the empty pixels, in this order.
 */
#include "Drawing.h"

#include <SDL_image.h>
#include <fnmatch.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

// --- rules
template <class T> static std::optional<T> Find(const nlohmann::json& rule, const char* name) {
  // A missing entry differs from one that is false or 0: it leaves what earlier rules said. An
  // entry of the wrong type throws.
  return rule.contains(name) ? std::optional<T>(rule[name].get<T>()) : std::nullopt;
}
bool Fits(const Names& names, const std::string& name) {
  // fnmatch returns 0 for a match. Without flags, a star also matches slashes.
  return std::ranges::any_of(names, [&](auto& one) { return !fnmatch(one.c_str(), name.c_str(), 0); });
}

Rules::Rules(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("there is no " + file.string());
  // The last two arguments make broken JSON throw and allow comments in the file. A rule without
  // names throws as well.
  for (auto& rule : nlohmann::json::parse(in, nullptr, true, true))
    rules.push_back({rule.at("names"), Find<std::string>(rule, "page"), Find<float>(rule, "scale"),
                     Find<bool>(rule, "tiles"), Find<std::array<int, 4>>(rule, "borders")});
}

// If one rule for "*" sets a page and a later one for "cow*" only a scale, a cow gets both. The
// order in the file therefore matters.
Look Rules::For(const std::string& name) const {
  Look look;
  for (auto& rule : rules) {  // later ones say more
    if (!Fits(rule.names, name)) continue;
    look.page = rule.page.value_or(look.page);
    look.scale = rule.scale.value_or(look.scale);
    look.tiles = rule.tiles.value_or(look.tiles);
    look.borders = rule.borders.value_or(look.borders);
  }
  return look;
}

// --- size
static float ReadSize(const std::string& head, const std::string& attribute) {
  // The space in front keeps "width" from being found in "stroke-width". The 3 skips that space,
  // the equals sign and the quote. Units behind the number are ignored, and a missing attribute
  // gives 0, which the constructor refuses.
  auto at = head.find(' ' + attribute + "=\"");
  return at == head.npos ? 0 : std::strtof(head.c_str() + at + attribute.size() + 3, nullptr);
}
Drawing::Drawing(std::filesystem::path from, std::string called, Look treatment)
    : file(std::move(from)), name(std::move(called)), look(std::move(treatment)) {
  // Only the first 1000 characters are searched, so the svg tag has to begin there. The text is
  // then cut at the end of the tag, or a width of some shape inside could be taken for the
  // drawing's.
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
static SDL_Surface* Draw(const std::filesystem::path& file, int width, int height) {
  // Returns null if the file can't be opened, read or converted; otherwise the caller has to free
  // the surface. The conversion fixes the order of bytes as red, green, blue, opacity, on which
  // all the code below relies.
  SDL_RWops* in = SDL_RWFromFile(file.c_str(), "rb");
  SDL_Surface* raw = in ? IMG_LoadSizedSVG_RW(in, width, height) : nullptr;
  if (in) SDL_RWclose(in);
  SDL_Surface* picture = raw ? SDL_ConvertSurfaceFormat(raw, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(raw);
  return picture;
}

static std::uint8_t* BytesAt(const SDL_Surface& picture, int x, int y) {
  // Rows are pitch bytes apart, which may be more than width times 4.
  return static_cast<std::uint8_t*>(picture.pixels) + y * picture.pitch + x * 4;
}

// Each pixel is the middle of finer x finer others.
static void Shrink(const SDL_Surface& from, SDL_Surface& to, int finer) {
  // Colours are weighted by opacity, so empty pixels don't darken an edge. With finer 3, one solid
  // red pixel among eight empty ones gives full red, 255, with an opacity of (255 + 4) / 9 = 28.
  // Where all are empty, the colour already in the target stays. The source must be finer times as
  // large each way.
  for (int y = 0; y < to.h; ++y)
    for (int x = 0; x < to.w; ++x) {
      int sum[4]{};
      for (int i = 0; i < finer * finer; ++i) {
        auto* one = BytesAt(from, x * finer + i % finer, y * finer + i / finer);
        for (int part = 0; part < 3; ++part) sum[part] += one[part] * one[3];
        sum[3] += one[3];
      }
      auto* pixel = BytesAt(to, x, y);
      for (int part = 0; part < 3; ++part)
        if (sum[3]) pixel[part] = std::uint8_t((sum[part] + sum[3] / 2) / sum[3]);
      pixel[3] = std::uint8_t((sum[3] + finer * finer / 2) / (finer * finer));
    }
}

bool Drawing::Rasterise() {
  SDL_Surface* picture = Draw(file, width, height);
  if (!picture) return false;
  if (!dressed.empty()) {
    // Coloured while it is large: where two colours meet, only some of the mixed ones would change.
    constexpr int finer = 3;
    SDL_Surface* large = Draw(file, width * finer, height * finer);
    if (!large) return false;
    for (auto& other : dressed) {
      // Color and Shrink write into their surfaces, so each variant gets its own copies and the
      // next one starts from undyed pictures.
      SDL_Surface* colored = SDL_DuplicateSurface(large);
      SDL_Surface* small = SDL_DuplicateSurface(picture);
      if (!colored || !small) return false;
      other.Color(*colored);
      Shrink(*colored, *small, finer);
      other.Take(*small);
      SDL_FreeSurface(colored);
      SDL_FreeSurface(small);
    }
    SDL_FreeSurface(large);
  }
  Take(*picture);
  SDL_FreeSurface(picture);
  return true;
}

void Drawing::Take(const SDL_Surface& picture) {
  // Copy needs the area found here, and spreading needs the copied pixels.
  FindKept(picture);
  Copy(picture);
  SpreadColors();
}

static std::uint32_t PixelAt(const SDL_Surface& picture, int x, int y) {
  // Outside the picture all is empty, so callers may ask beyond its edges. In the number returned,
  // the top byte is the opacity, as on a little-endian machine.
  if (x < 0 || y < 0 || x >= picture.w || y >= picture.h) return 0;
  return reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(picture.pixels) + y * picture.pitch)[x];
}

// Where hardly anything is, its colour is too coarse: a dark dot, when the sprite is drawn larger. The strongest
// neighbour knows better.
static std::uint32_t CleanPixelAt(const SDL_Surface& picture, int x, int y) {
  constexpr std::uint32_t opacity = 0xff000000;
  auto pixel = PixelAt(picture, x, y), strongest = pixel;
  // Takes only opacities from 1 to 5 and keeps them, exchanging the colour: 0x03000000 beside
  // 0xff2040ff becomes 0x032040ff.
  if (pixel >> 24 == 0 || pixel >> 24 > 5) return pixel;
  for (int i = 0; i < 9; ++i)
    strongest = std::max(strongest, PixelAt(picture, x + i % 3 - 1, y + i / 3 - 1),
                         [](auto a, auto b) { return a >> 24 < b >> 24; });
  return (pixel & opacity) | (strongest & ~opacity);
}

void Drawing::Color(SDL_Surface& picture) const {
  // Stops at the first dye that returns true, so their order counts, and a pixel already dyed
  // isn't dyed again by a later one.
  for (int y = 0; y < picture.h; ++y)
    for (int x = 0; x < picture.w; ++x)
      std::any_of(dyes.begin(), dyes.end(), [&](auto& dye) { return dye.Color(BytesAt(picture, x, y)); });
}

void Drawing::FindKept(const SDL_Surface& picture) {
  kept = {0, 0, width, height};
  // Tiles repeat, and borders are measured from the edges, so neither may be cropped.
  if (look.tiles || look.borders != std::array<int, 4>{}) return;
  constexpr int margin = 2;  // empty ones that make the edge smooth
  int left = width, right = 0, top = height, bottom = 0;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      if (PixelAt(picture, x, y) >> 24) {
        left = std::min(left, x), right = std::max(right, x + 1);
        top = std::min(top, y), bottom = std::max(bottom, y + 1);
      }
  // Nothing is visible: the whole area stays kept.
  if (left >= right) return;
  // The right and bottom ends are exclusive. In a width of 21, pixels 10 to 19 give 10 and 20, and
  // with the margin 8 and 21, a kept width of 13.
  left = std::max(0, left - margin), right = std::min(width, right + margin);
  top = std::max(0, top - margin), bottom = std::min(height, bottom + margin);
  kept = {left, top, right - left, bottom - top};
}

void Drawing::Copy(const SDL_Surface& picture) {
  pixels.clear();
  pixels.reserve(std::size_t(WidthWithRim()) * HeightWithRim());
  // Runs beyond the kept part by the rim on each side. For tiles the rim continues with the
  // opposite edge: x = -1 reads the last column. Adding the width once is enough only while the
  // rim is no wider than the tile.
  for (int y = kept.y - rim; y < kept.y + kept.height + rim; ++y)
    for (int x = kept.x - rim; x < kept.x + kept.width + rim; ++x)
      pixels.push_back(look.tiles ? PixelAt(picture, (x + width) % width, (y + height) % height)
                                  : CleanPixelAt(picture, x, y));
}

std::uint32_t Drawing::ColorBeside(int x, int y) const {
  // This width includes the rim and hides the drawing's own, as pixels is laid out by it.
  int width = WidthWithRim(), at = y * width + x;
  if (x > 0 && pixels[at - 1]) return pixels[at - 1];
  if (x + 1 < width && pixels[at + 1]) return pixels[at + 1];
  if (y > 0 && pixels[at - width]) return pixels[at - width];
  return y + 1 < HeightWithRim() ? pixels[at + width] : 0;
}

void Drawing::SpreadColors() {  // by a pixel each round
  constexpr std::uint32_t withoutOpacity = 0x00ffffff;
  for (int round = 0; round < rim; ++round) {
    // Collected first and written after the round; otherwise a colour would run on through a whole
    // row at once. The new pixels stay invisible, but smooth scaling mixes in their colour, and
    // without it edges would get dark seams.
    std::vector<std::pair<int, std::uint32_t>> reached;  // pixels, and their new colours
    for (int y = 0, at = 0; y < HeightWithRim(); ++y)
      for (int x = 0; x < WidthWithRim(); ++x, ++at) {
        auto color = pixels[at] ? 0 : ColorBeside(x, y);
        if (color) reached.push_back({at, color & withoutOpacity});
      }
    for (auto& [at, color] : reached) pixels[at] = color;
  }
}
