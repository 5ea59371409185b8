/*
 * Keeps a half and a quarter size copy inside a texture by calling OpenGL beneath SDL's renderer.
 * Make reserves the copies; Update fills them from the same rows of pixels that the texture got.
 * Where the driver wants all copies it makes them itself, once the last rows are there. With
 * another kind of renderer, or if a function isn't found, both do nothing.
 */
#include "engine/drawing/SmallerCopies.h"

#include <SDL.h>

#include <string_view>

static constexpr int copies = 2;  // smaller ones would mix neighbours on a page

struct OpenGl {
  static constexpr unsigned texture2D = 0x0DE1, minFilter = 0x2801, maxLevel = 0x813D, linearInNearestCopy = 0x2701,
                            preference = 0x8501, rgba = 0x1908, rgba8 = 0x8058, bytes = 0x1401, rowLength = 0x0CF2;
  void (*setParameter)(unsigned target, unsigned name, int value) = nullptr;
  void (*setNumber)(unsigned target, unsigned name, float value) = nullptr;
  void (*setStorage)(unsigned name, int value) = nullptr;
  void (*make)(unsigned target, int copy, int format, int width, int height, int border, unsigned order, unsigned type,
               const void* pixels) = nullptr;
  void (*update)(unsigned target, int copy, int x, int y, int width, int height, unsigned order, unsigned type,
                 const void* pixels) = nullptr;

  void (*generate)(unsigned target) = nullptr;
  bool wantsAll = false;  // the embedded kind knows no texture with only some of its copies

  // Looks the functions up anew at each call and fills one shared table, so the result holds for
  // the renderer asked about last.
  static const OpenGl* Find(SDL_Renderer* renderer) {
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(renderer, &info) || !std::string_view(info.name).starts_with("opengl")) return nullptr;
    static OpenGl functions;
    functions.wantsAll = std::string_view(info.name) != "opengl";
    auto find = [](auto& function, const char* name) {
      function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(SDL_GL_GetProcAddress(name));
      return function != nullptr;
    };
    bool areThere = find(functions.setParameter, "glTexParameteri") && find(functions.setNumber, "glTexParameterf") &&
                    find(functions.setStorage, "glPixelStorei") && find(functions.make, "glTexImage2D") &&
                    find(functions.update, "glTexSubImage2D") && find(functions.generate, "glGenerateMipmap");
    return areThere ? &functions : nullptr;
  }
};

void SmallerCopies::Make(SDL_Renderer* renderer, SDL_Texture* texture) {
  auto* gl = OpenGl::Find(renderer);
  int width = 0, height = 0;
  SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  // Below 4 pixels a quarter would have no size: 3 >> 2 is 0. Binding returns 0 when it succeeds.
  if (!gl || width < 4 || height < 4 || SDL_GL_BindTexture(texture, nullptr, nullptr)) return;
  // Tells OpenGL that the row of copies ends here; otherwise it would count the texture as
  // incomplete for want of those down to one pixel.
  gl->setParameter(OpenGl::texture2D, OpenGl::maxLevel, copies);
  gl->setParameter(OpenGl::texture2D, OpenGl::minFilter, OpenGl::linearInNearestCopy);
  gl->setNumber(OpenGl::texture2D, OpenGl::preference, -0.25f);  // for the larger of two copies: sharper
  // Also the texture itself once more, or drivers move all of it at its first use to where there is room for all.
  for (int copy = copies; copy >= 0 && !gl->wantsAll; --copy)
    gl->make(OpenGl::texture2D, copy, OpenGl::rgba8, width >> copy, height >> copy, 0, OpenGl::rgba, OpenGl::bytes,
             nullptr);
  SDL_GL_UnbindTexture(texture);
}

// Each pixel is the middle of four. Two of its bytes are added at once.
std::vector<std::uint32_t> SmallerCopies::Halved(const std::uint32_t* pixels, int width, int height) {
  // An odd last column or row is left out, here as in the loops.
  std::vector<std::uint32_t> half(std::size_t(width / 2) * std::size_t(height / 2));
  auto* to = half.data();
  for (int y = 0; y + 1 < height; y += 2) {
    auto *upper = pixels + std::size_t(y) * std::size_t(width), *lower = upper + width;
    for (int x = 0; x + 1 < width; x += 2) {
      // The mask takes two bytes with eight free bits above each, so four times 255 plus 2, 1022,
      // can't run into the other. Adding 2 before the division rounds: 10, 10, 11 and 11 give 44
      // >> 2, which is 11. The mask afterwards removes bits shifted down from the upper sum.
      constexpr std::uint32_t every = 0x00FF00FF, rounding = 0x00020002;
      auto sum = [&](int shift) {
        auto part = [&](std::uint32_t pixel) { return pixel >> shift & every; };
        return ((part(upper[x]) + part(upper[x + 1]) + part(lower[x]) + part(lower[x + 1]) + rounding) >> 2) & every;
      };
      *to++ = sum(0) | sum(8) << 8;
    }
  }
  return half;
}

void SmallerCopies::Update(SDL_Renderer* renderer, SDL_Texture* texture, int top, int height, const void* pixels) {
  auto* gl = OpenGl::Find(renderer);
  int width = 0, wholeHeight = 0;
  SDL_QueryTexture(texture, nullptr, nullptr, &width, &wholeHeight);
  // With `wantsAll` earlier rows are passed over: of 1024 rows, 0 to 511 do nothing and 512 to
  // 1023 start the making.
  if (!gl || (gl->wantsAll && top + height < wholeHeight) || SDL_GL_BindTexture(texture, nullptr, nullptr)) return;
  // Halved packs its rows without gaps, so a row length left from another upload must not apply.
  if (gl->wantsAll) gl->generate(OpenGl::texture2D);
  else gl->setStorage(OpenGl::rowLength, 0);
  std::vector<std::uint32_t> rows;
  auto* larger = static_cast<const std::uint32_t*>(pixels);
  for (int copy = 1; copy <= copies && height > 1 && !gl->wantsAll; ++copy, width /= 2, height /= 2) {
    // Each copy is made from the one before. `larger` may point into `rows`, which is replaced
    // only after Halved has read it.
    rows = Halved(larger, width, height);
    larger = rows.data();
    gl->update(OpenGl::texture2D, copy, 0, top >> copy, width / 2, height / 2, OpenGl::rgba, OpenGl::bytes, larger);
  }
  SDL_GL_UnbindTexture(texture);
}
