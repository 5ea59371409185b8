#include "engine/drawing/Device.h"

#include <SDL.h>
#include <SDL_image.h>
#include <malloc.h>

#include "engine/Drawing.h"
#include "engine/Log.h"
#include "engine/Pictures.h"
#include "engine/drawing/SmallerCopies.h"

static Device* current = nullptr;
Device* Device::Now() { return current; }

struct Device::Texture {
  SDL_Texture* handle = nullptr;
  int width = 0, height = 0;
  Function<void(int texture)> fill;  // none: it was filled once and for all
  int lastFrame = 0;                 // that showed it
  bool isDetailed = false;           // has smaller copies
  bool isAwaited = false;            // was read ahead, and nobody has seen it yet
  bool IsFree() const { return !handle && !fill; }
  std::size_t Bytes() const { return std::size_t(width) * height * (isDetailed ? 5 : 4); }
};

struct Device::Parts {
  SDL_Window* window = nullptr;
  SDL_Surface* surface = nullptr;  // of a picture without OpenGL
  SDL_Renderer* renderer = nullptr;
  bool isPicture = false, hasVideo = false;
  std::vector<Texture> textures = std::vector<Texture>(1);  // by number
  int calls = 0, frame = 0;
  int lastOfPastScene = 0;  // a frame

  void MakeRenderer(Kind kind, int width, int height, const std::string& title);
  bool OpenWindow(Uint32 flags, Uint32 rendererFlags, int width, int height, const std::string& title);
  Texture* Find(int texture) {
    bool isThere = texture > 0 && texture < int(textures.size()) && !textures[texture].IsFree();
    return isThere ? &textures[texture] : nullptr;
  }
};

[[noreturn]] static void Fail(const char* what) { throw std::runtime_error(Format("{0}: {1}", what, SDL_GetError())); }

// --- opening and closing
bool Device::Parts::OpenWindow(Uint32 flags, Uint32 rendererFlags, int width, int height, const std::string& title) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO)) return false;
  hasVideo = true;
  window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
  if (window) renderer = SDL_CreateRenderer(window, -1, rendererFlags);
  return renderer;
}

// Without a display SDL draws where nobody sees it, also if nobody asked for that.
static bool IsUnseen() {
  auto* driver = SDL_GetCurrentVideoDriver();
  return driver && std::string_view(driver) == "offscreen" && !SDL_GetHint(SDL_HINT_VIDEODRIVER);
}

void Device::Parts::MakeRenderer(Kind kind, int width, int height, const std::string& title) {
  if (kind == Kind::Window) {
    Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    bool isOpen = OpenWindow(flags, SDL_RENDERER_PRESENTVSYNC, width, height, title);
    if (IsUnseen()) throw std::runtime_error("no window: there is no display");
    if (!isOpen && window) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    if (!renderer) Fail("no window");
    return;
  }
  isPicture = true;
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody asks SDL whether the program is to end
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
  if (OpenWindow(SDL_WINDOW_HIDDEN, SDL_RENDERER_ACCELERATED, width, height, title)) return;
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
  surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
  if (surface) renderer = SDL_CreateSoftwareRenderer(surface);
  if (!renderer) Fail("nothing to draw on");
}

Device::Device(Kind kind, int width, int height, const std::string& title) : parts(std::make_unique<Parts>()) {
  static int last = 0;
  number = ++last;
  // Textures come and go, and without a graphics card they lie in our own memory. Blocks as large as these are to go
  // back to the system when they are freed, in place of leaving holes.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
  parts->MakeRenderer(kind, width, height, title);
  if (kind == Kind::Window) FitWindow();
  current = this;
}
Device::~Device() {
  for (auto& texture : parts->textures)
    if (texture.handle) SDL_DestroyTexture(texture.handle);
  SDL_DestroyRenderer(parts->renderer);
  if (parts->window) SDL_DestroyWindow(parts->window);
  if (parts->surface) SDL_FreeSurface(parts->surface);
  if (parts->hasVideo) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  if (current == this) current = nullptr;
}

// --- textures
void Device::Create(Texture& texture) {
  auto format = SDL_PIXELFORMAT_RGBA32;
  texture.handle = SDL_CreateTexture(parts->renderer, format, SDL_TEXTUREACCESS_STATIC, texture.width, texture.height);
  if (!texture.handle) return Log::Error("no texture of {0} x {1}: {2}", texture.width, texture.height, SDL_GetError());
  SDL_SetTextureScaleMode(texture.handle, SDL_ScaleModeLinear);
  if (texture.isDetailed) SmallerCopies::Make(parts->renderer, texture.handle);
}

void Device::ForgetUnseen() {
  // Bytes: of what the scene needs, as much as a level with all kinds of things; less with what only past ones showed.
  constexpr std::size_t most = 64 << 20, mostWithPast = 48 << 20;
  constexpr int inUse = 10;  // frames since it was seen
  std::size_t used = 0;
  for (auto& texture : parts->textures)
    if (texture.handle && texture.fill) used += texture.Bytes();
  while (used > mostWithPast) {
    Texture* oldest = nullptr;
    for (auto& texture : parts->textures) {
      bool canGo = texture.handle && texture.fill && !texture.isAwaited && texture.lastFrame < parts->frame - inUse;
      if (canGo && (!oldest || texture.lastFrame < oldest->lastFrame)) oldest = &texture;
    }
    if (!oldest || (used <= most && oldest->lastFrame > parts->lastOfPastScene)) return;
    SDL_DestroyTexture(std::exchange(oldest->handle, nullptr));
    used -= oldest->Bytes();
  }
}

void Device::BeginScene() { parts->lastOfPastScene = parts->frame; }
void Pictures::BeginScene() {
  if (current) current->BeginScene();
}

int Device::MakeTexture(int width, int height, Detail detail, Function<void(int texture)> fill) {
  auto& all = parts->textures;
  auto place = std::find_if(all.begin() + 1, all.end(), [](auto& t) { return t.IsFree(); });
  if (place == all.end()) place = all.insert(place, Texture());
  *place = {.width = width, .height = height, .fill = std::move(fill), .isDetailed = detail == Detail::Small};
  return int(place - all.begin());
}
int Device::MakeTexture(int width, int height) {
  int texture = MakeTexture(width, height, Detail::Full, {});
  Create(parts->textures[texture]);
  return texture;
}
void Device::UpdateTexture(int number, int x, int y, int width, int height, const void* pixels) {
  auto* texture = parts->Find(number);
  if (!texture || !texture->handle) return;
  SDL_Rect part{x, y, width, height};
  SDL_UpdateTexture(texture->handle, &part, pixels, width * 4);
  if (texture->isDetailed) SmallerCopies::Update(parts->renderer, texture->handle, y, height, pixels);
}
void Device::DropTexture(int number) {
  auto* texture = parts->Find(number);
  if (!texture) return;
  if (texture->handle) SDL_DestroyTexture(texture->handle);
  *texture = {};
}

// --- drawing
void Device::Begin(Color c) {
  parts->calls = 0;
  ++parts->frame;
  ForgetUnseen();
  auto byte = [](float part) { return Uint8(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
  SetClip(nullptr);
  SDL_SetRenderDrawColor(parts->renderer, byte(c.r), byte(c.g), byte(c.b), 255);
  SDL_RenderClear(parts->renderer);
}

void Device::SetClip(const Area* pixels) {
  if (!pixels) {
    SDL_RenderSetClipRect(parts->renderer, nullptr);
    return;
  }
  int left = int(std::lround(pixels->min.x)), top = int(std::lround(pixels->min.y));
  int right = int(std::lround(pixels->max.x)), bottom = int(std::lround(pixels->max.y));
  SDL_Rect part{left, top, std::max(0, right - left), std::max(0, bottom - top)};
  SDL_RenderSetClipRect(parts->renderer, &part);
}

static_assert(sizeof(Device::Vertex) == sizeof(SDL_Vertex) &&
              offsetof(Device::Vertex, color) == offsetof(SDL_Vertex, color) &&
              offsetof(Device::Vertex, u) == offsetof(SDL_Vertex, tex_coord));

Device::Texture* Device::Bring(int number) {
  auto* texture = parts->Find(number);
  if (!texture) return nullptr;
  texture->lastFrame = parts->frame;
  texture->isAwaited = false;
  if (!texture->handle) {
    Create(*texture);
    texture->fill(number);
  }
  return texture;
}
// Drivers make a program for each way to draw when it is first needed, which takes longer than a frame. What glows has
// one of its own, and often comes first in the middle of play. So each texture glows here once, without any size.
void Device::Prepare(int number) {
  static constexpr Vertex nowhere[3]{};
  static constexpr int corners[]{0, 1, 2};
  Triangles(number, nowhere, corners, Blend::Add);
  if (auto* texture = parts->Find(number)) texture->isAwaited = true;
}

void Device::Triangles(int texture, std::span<const Vertex> vertices, std::span<const int> corners, Blend blend) {
  if (corners.empty()) return;
  ++parts->calls;
  auto* own = Bring(texture);
  auto* handle = own ? own->handle : nullptr;
  auto mode = blend == Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
  if (handle) SDL_SetTextureBlendMode(handle, mode);
  else SDL_SetRenderDrawBlendMode(parts->renderer, mode);
  auto* first = reinterpret_cast<const SDL_Vertex*>(vertices.data());
  if (SDL_RenderGeometry(parts->renderer, handle, first, int(vertices.size()), corners.data(), int(corners.size())))
    Log::Error("can't draw: {0}", SDL_GetError());
}

std::vector<std::uint8_t> Device::Pixels() {
  Vector2 size = Size();
  std::vector<std::uint8_t> pixels(std::size_t(size.x) * std::size_t(size.y) * 4);
  SetClip(nullptr);
  if (SDL_RenderReadPixels(parts->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), int(size.x) * 4))
    Log::Error("can't read the picture: {0}", SDL_GetError());
  return pixels;
}
void Device::Save(const std::string& file) {
  Vector2 size = Size();
  auto pixels = Pixels();
  auto* picture = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), int(size.x), int(size.y), 32, int(size.x) * 4,
                                                     SDL_PIXELFORMAT_RGBA32);
  if (!picture || IMG_SavePNG(picture, file.c_str())) Log::Error("can't save {0}: {1}", file, SDL_GetError());
  SDL_FreeSurface(picture);
}

void Device::Show() {
  if (!parts->isPicture) return SDL_RenderPresent(parts->renderer);
  // The picture stays readable. Asking for a pixel waits until all are there: else frames pile up in the driver.
  SDL_Rect corner{0, 0, 1, 1};
  std::uint32_t pixel;
  SDL_RenderReadPixels(parts->renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
}

void Device::FitWindow() {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(parts->renderer, &width, &height);
  // As wide as a tablet at most, and as high as a long phone. From now on the mouse too counts in the game's pixels.
  SDL_RenderSetLogicalSize(parts->renderer, std::min(width, height * 3 / 4), std::min(height, width * 21 / 9));
}
Vector2 Device::Size() const {
  int width = 0, height = 0;
  SDL_RenderGetLogicalSize(parts->renderer, &width, &height);
  if (!width) SDL_GetRendererOutputSize(parts->renderer, &width, &height);
  return {float(width), float(height)};
}
void* Device::Window() const { return parts->isPicture ? nullptr : parts->window; }
int Device::CallsInFrame() const { return parts->calls; }
