/*
 * Reads the rules for recolouring and applies them. The constructor makes one dye of each rule; Of
 * gathers by dress those whose names fit a drawing and returns a copy of it for each dress, with
 * its dyes. Dye::Color then changes a pixel in place, by its hue and lightness.
 */
#include "Dress.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

static Dye::Tone ToneOf(const std::string& text) {  // "#8ED03C"
  // The example gives 142, 208, 60.
  auto number = std::stoul(text.substr(1), nullptr, 16);
  return {float(number >> 16 & 255), float(number >> 8 & 255), float(number & 255)};
}

Dresses::Dresses(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error("there is no " + file.string());
  for (auto& rule : nlohmann::json::parse(in, nullptr, true, true)) {
    Dye dye{rule.at("hues")[0], rule.at("hues")[1], rule.value("least", 12.0f), {}};
    for (auto& tone : rule.at("tones")) dye.tones.push_back(ToneOf(tone));
    rules.push_back({rule.at("dress"), rule.at("names"), std::move(dye)});
  }
}

std::vector<Drawing> Dresses::Of(const Drawing& drawing) const {
  std::map<std::string, std::vector<Dye>> dyes;
  // Within a dress the dyes keep the order of the file, for the first that suits a pixel colours
  // it.
  for (auto& rule : rules)
    if (Fits(rule.names, drawing.name)) dyes[rule.dress].push_back(rule.dye);
  std::vector<Drawing> dressed;
  for (auto& [dress, its] : dyes) {
    auto& other = dressed.emplace_back(drawing);
    other.name = dress + "/" + drawing.name;
    if (other.look.page != "own") other.look.page = dress;
    other.dyes = its;
  }
  return dressed;
}

// --- a pixel
static float HueOf(float red, float green, float blue, float most, float range) {
  if (range == 0) return 0;
  float part = most == red     ? (green - blue) / range
               : most == green ? 2 + (blue - red) / range
                               : 4 + (red - green) / range;
  // Adding 360 keeps hues just below red positive: 200, 0, 100 gives a part of -0.5, so 330 and
  // not -30.
  return std::fmod(part * 60 + 360, 360.0f);
}

// What is hardly colourful enough keeps some of its colour, so that smooth edges stay smooth. 0 takes all.
bool Dye::Color(std::uint8_t* pixel) const {
  float red = pixel[0], green = pixel[1], blue = pixel[2];
  float most = std::max({red, green, blue}), range = most - std::min({red, green, blue});
  if (range < least) return false;
  float hue = HueOf(red, green, blue, most, range);
  if (hue < from || hue > to) return false;

  float light = (0.3f * red + 0.59f * green + 0.11f * blue) / 255 * float(tones.size() - 1);
  // White has no tone after it, so it takes the end of the last pair: with three tones, light 2
  // gives below 1.
  auto below = std::min(std::size_t(light), tones.size() - 2);
  // With least at 12, a range of 32 gives half strength, and one of 52 or more the full tone.
  float strength = least > 0 ? std::min(1.0f, (range - least) / 40) : 1;
  for (int i = 0; i < 3; ++i) {
    float tone = std::lerp(tones[below][i], tones[below + 1][i], light - float(below));
    pixel[i] = std::uint8_t(std::lround(std::lerp(float(pixel[i]), tone, strength)));
  }
  return true;
}
