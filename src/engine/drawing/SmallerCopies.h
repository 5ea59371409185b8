// Copies of a texture at half and a quarter of its size, which SDL doesn't make: without them sprites get rough where
// they are drawn at less than half of theirs. There are none where nothing but SDL itself draws.
#pragma once
#include <cstdint>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

class SmallerCopies {
 public:
  static void Make(SDL_Renderer* renderer, SDL_Texture* texture);  // empty ones
  // Follow whole rows of it: `top` and, but for the last rows, `height` are multiples of four.
  static void Update(SDL_Renderer* renderer, SDL_Texture* texture, int top, int height, const void* pixels);
  static std::vector<std::uint32_t> Halved(const std::uint32_t* pixels, int width, int height);
};
