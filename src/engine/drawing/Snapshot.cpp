/*
 * Keeps a half size copy of what the screen shows, to be drawn in a frame or packed as a PNG. Take
 * draws everything once and shrinks the result into `pixels`; the texture is made from them only
 * when Draw needs it.
 */
#include <SDL_image.h>

#include "engine/Drawing.h"
#include "engine/Interface.h"
#include "engine/drawing/Painter.h"

DESCRIBE(Snapshot, Take)

void Snapshot::Take() {
  auto* screen = Device::Now();
  if (!screen) return;
  Painter(*screen).Draw();
  auto whole = screen->Pixels();
  int row = int(screen->Size().x) * 4;
  // Four bytes a pixel, halved: 1080 pixels are 4320 bytes and give a width of 540.
  width = row / 8, height = int(screen->Size().y) / 2;
  pixels.resize(std::size_t(width) * height * 4);
  for (int y = 0; y < height; ++y)
    for (int i = 0; i < width * 4; ++i) {  // the mean of four pixels
      // `i / 4 * 8` finds the pair of pixels and `i % 4` the byte within: 5 reads bytes 9 and 13
      // of both rows.
      auto* from = &whole[std::size_t(y) * 2 * row + i / 4 * 8 + i % 4];
      pixels[std::size_t(y) * width * 4 + i] = std::uint8_t((from[0] + from[4] + from[row] + from[row + 4]) / 4);
    }
  // Drops the texture of the former pixels, so that the next Draw makes a new one.
  OnDisabled();
}

std::string Snapshot::Png() const {
  // Pixels that don't compress make a PNG slightly larger than they are, hence the extra room.
  std::string file(pixels.empty() ? 0 : pixels.size() + 65536, '\0');
  if (file.empty()) return file;
  auto* picture = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(pixels.data()), width, height, 32,
                                                     width * 4, SDL_PIXELFORMAT_RGBA32);
  auto* out = SDL_RWFromMem(file.data(), int(file.size()));
  bool isWritten = picture && out && !IMG_SavePNG_RW(picture, out, 0);
  if (!isWritten) Log::Error("can't pack a picture: {0}", SDL_GetError());
  file.resize(isWritten ? std::size_t(SDL_RWtell(out)) : 0);
  if (out) SDL_RWclose(out);
  SDL_FreeSurface(picture);
  return file;
}

void Snapshot::Draw(Painter& painter) {
  auto frame = Get<Frame>();
  if (pixels.empty() || !frame) return;
  auto& screen = painter.device;
  // The number differs after OnDisabled, which sets 0, and on a new device, where the old texture
  // is of no use.
  if (std::exchange(device, screen.Number()) != screen.Number()) {
    texture = screen.MakeTexture(width, height);
    screen.UpdateTexture(texture, 0, 0, width, height, pixels.data());
  }
  Area room = frame->Area();
  float scale = std::min(room.Size().x / float(width), room.Size().y / float(height));
  Vector2 half = Vector2{float(width), float(height)} * (scale / 2), at = room.Center();
  // The first row of pixels is the top one, so the lower corners take 1.
  Painter::Corner corners[]{{at - half, {0, 1}, White},
                            {{at.x + half.x, at.y - half.y}, {1, 1}, White},
                            {at + half, {1, 0}, White},
                            {{at.x - half.x, at.y + half.y}, {0, 0}, White}};
  static constexpr int triangles[]{0, 1, 2, 0, 2, 3};
  painter.Mesh(texture, corners, triangles);
}

// While it is hidden only the pixels are kept.
void Snapshot::OnDisabled() {
  auto* screen = Device::Now();
  if (screen && screen->Number() == device) screen->DropTexture(texture);
  device = 0;
}
