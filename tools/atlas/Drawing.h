// One drawing of content/art on its way onto a page.
#pragma once
#include <array>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

struct Look {                    // how a drawing is treated
  std::string page;              // those with the same word share pages; "own": one of its own
  float scale = 1;               // pixels made of each pixel of a 1080 wide screen
  bool tiles = false;            // goes on at its far side when it is drawn side by side
  std::array<int, 4> borders{};  // of a nine-slice: left, top, right, bottom
};

// Gives what has a hue between two others, in degrees, tones by how light it is: from black to white.
struct Dye {
  using Tone = std::array<float, 3>;
  float from = 0, to = 360;
  float least = 12;  // between its strongest and its weakest part: greys keep their colour
  std::vector<Tone> tones;
  bool Color(std::uint8_t* pixel) const;  // red, green, blue; false: it isn't for this one
};

using Names = std::vector<std::string>;  // with * for anything
bool Fits(const Names& names, const std::string& name);

class Rules {  // of atlas.json
 public:
  explicit Rules(const std::filesystem::path& file);
  Look For(const std::string& name) const;

 private:
  struct Rule {
    Names names;
    std::optional<std::string> page;
    std::optional<float> scale;
    std::optional<bool> tiles;
    std::optional<std::array<int, 4>> borders;
  };
  std::vector<Rule> rules;
};

struct Drawing {
  Drawing(std::filesystem::path file, std::string name, Look look);
  bool Rasterise();  // with those in its other dresses; false: SDL_GetError says why

  std::filesystem::path file;
  std::string name;
  Look look;
  std::vector<Dye> dyes;         // the first that suits a pixel colours it
  std::vector<Drawing> dressed;  // the same in other colours
  float widthOnScreen = 0, heightOnScreen = 0;
  int width = 0, height = 0;

  struct Box {
    int x = 0, y = 0, width = 0, height = 0;
  };
  Box kept;  // what goes onto the page: the rest is empty

  // What is kept has a rim around, so that neighbours on the page stay out of sight. It carries on the colours of the
  // edge, without opacity, for these are mixed in when the sprite is drawn smaller.
  static constexpr int rim = 4;
  std::vector<std::uint32_t> pixels;
  int WidthWithRim() const { return kept.width + 2 * rim; }
  int HeightWithRim() const { return kept.height + 2 * rim; }

 private:
  void Take(const struct SDL_Surface& picture);
  void Color(SDL_Surface& picture) const;
  void FindKept(const SDL_Surface& picture);
  void Copy(const struct SDL_Surface& picture);
  std::uint32_t ColorBeside(int x, int y) const;  // 0: none
  void SpreadColors();
};
