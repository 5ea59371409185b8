#include "engine/drawing/Atlas.h"

#include <zstd.h>

#include <fstream>

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/data/Folders.h"
#include "engine/drawing/Device.h"

class Atlas {
 public:
  static Atlas& Instance() {
    static Atlas atlas;
    return atlas;
  }
  const SpriteData* Find(std::string_view path);
  int Texture(int page);

 private:
  struct Page {
    std::string name;
    int width, height;
    int texture = 0;
    int device = 0;  // whose texture it is
  };
  Atlas();
  int PageNumber(const std::string& name, int width, int height);
  static std::vector<std::uint8_t> Read(const Page& page);

  std::map<std::string, SpriteData, std::less<>> sprites;
  std::vector<Page> pages{{"", 2, 2}};  // the first is what drawings that aren't there look like
};

Atlas::Atlas() {
  std::ifstream index(BuiltFolder() / "art/index.txt");
  std::string name, page;
  int pageWidth, pageHeight;
  float x, y, width, height, left, top, right, bottom;
  Vector2 size;
  while (index >> name >> page >> pageWidth >> pageHeight >> x >> y >> width >> height >> size.x >> size.y >> left >>
         top >> right >> bottom) {
    Vector2 pixel{1.0f / float(pageWidth), 1.0f / float(pageHeight)};
    SpriteData sprite;
    sprite.path = name;
    sprite.page = PageNumber(page, pageWidth, pageHeight);
    sprite.size = size;
    sprite.part = {Vector2{x, y} * pixel, Vector2{x + width, y + height} * pixel};
    sprite.borders = {{left, bottom}, {right, top}};
    sprites.emplace(name, std::move(sprite));
  }
  if (sprites.empty()) Log::Error("there are no sprites in {0}", (BuiltFolder() / "art").string());
}

int Atlas::PageNumber(const std::string& name, int width, int height) {
  for (int i = int(pages.size()) - 1; i >= 0; --i)
    if (pages[i].name == name) return i;
  pages.push_back({name, width, height});
  return int(pages.size()) - 1;
}

const SpriteData* Atlas::Find(std::string_view path) {
  auto known = sprites.find(path);
  if (known != sprites.end()) return &known->second;
  Log::Error("there is no drawing content/art/{0}.svg", path);
  auto& sprite = sprites[std::string(path)];
  sprite.path = path;
  sprite.page = 0;
  return &sprite;
}

int Atlas::Texture(int number) {
  auto* device = Device::Now();
  if (number < 0 || !device) return 0;
  auto& page = pages[number];
  if (std::exchange(page.device, device->Number()) != device->Number())
    page.texture = device->MakeTexture(page.width, page.height, Read(page).data(), Device::Detail::Small);
  return page.texture;
}

std::vector<std::uint8_t> Atlas::Read(const Page& page) {
  if (page.name.empty()) return {255, 60, 200, 255, 255, 230, 250, 255, 255, 230, 250, 255, 255, 60, 200, 255};
  std::vector<std::uint8_t> pixels(std::size_t(page.width) * page.height * 4);
  auto path = BuiltFolder() / "art" / (page.name + ".zst");
  std::ifstream file(path, std::ios::binary);
  std::string packed{std::istreambuf_iterator<char>(file), {}};
  if (ZSTD_decompress(pixels.data(), pixels.size(), packed.data(), packed.size()) != pixels.size())
    Log::Error("can't read {0}", path.string());
  return pixels;
}

int SpriteData::Texture() const { return Atlas::Instance().Texture(page); }

Sprite::Sprite(std::string_view path) : Asset(Atlas::Instance().Find(path)) {}
const SpriteData* Sprite::Data() const { return static_cast<const SpriteData*>(data); }
Vector2 Sprite::Size() const { return data ? Data()->size : Vector2(); }
