/*
 * Finds sprites by path and loads their pages when a texture is first asked for. The index is read
 * once, when the single Atlas is made, and Sprite handles point into its map. A sprite knows only
 * the number of its page; Texture turns this into a texture of the present device and has Read
 * unpack the pixels into it. A path that isn't in the index gets an entry on page 0, which has a
 * built-in pattern.
 */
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
    // How many the index puts here; Texture chooses the detail by it.
    int sprites = 0;
    int texture = 0;
    int device = 0;  // whose texture it is
  };
  Atlas();
  int PageNumber(const std::string& name, int width, int height);
  static void Read(const Page& page, Device& device, int texture);

  // Handles keep pointers to these entries, which a map never moves.
  std::map<std::string, SpriteData, std::less<>> sprites;
  std::vector<Page> pages{{"", 2, 2}};  // the first is what drawings that aren't there look like
};

static std::istream& operator>>(std::istream& in, Area& area) {  // left, top, width, height
  in >> area.min.x >> area.min.y >> area.max.x >> area.max.y;
  // "10 20 30 40" becomes min (10, 20) and max (40, 60).
  area.max += area.min;
  return in;
}

Atlas::Atlas() {
  std::ifstream index(BuiltFolder() / "art/index.txt");
  std::string name, page;
  int pageWidth, pageHeight;
  Area whole, kept;
  Vector2 size;
  float left, top, right, bottom;
  // Ends with the file or at the first field that doesn't fit. Fields are parted by white space,
  // so names can't contain any.
  while (index >> name >> page >> pageWidth >> pageHeight >> whole >> kept >> size.x >> size.y >> left >> top >>
         right >> bottom) {
    Vector2 pixel{1.0f / float(pageWidth), 1.0f / float(pageHeight)}, all = whole.Size();
    SpriteData sprite;
    sprite.path = name;
    sprite.page = PageNumber(page, pageWidth, pageHeight);
    sprite.size = size;
    sprite.part = {whole.min * pixel, whole.max * pixel};
    // The index counts y from the top, this area from the bottom. If 10 to 40 of a height of 100
    // are kept, y goes from (100 - 40) / 100 = 0.6 to (100 - 10) / 100 = 0.9.
    sprite.kept = {{(kept.min.x - whole.min.x) / all.x, (whole.max.y - kept.max.y) / all.y},
                   {(kept.max.x - whole.min.x) / all.x, (whole.max.y - kept.min.y) / all.y}};
    sprite.borders = {{left, bottom}, {right, top}};
    sprites.emplace(name, std::move(sprite));
  }
  if (sprites.empty()) Log::Error("there are no sprites in {0}", (BuiltFolder() / "art").string());
}

int Atlas::PageNumber(const std::string& name, int width, int height) {
  auto page = std::find_if(pages.begin(), pages.end(), [&](auto& p) { return p.name == name; });
  // Added at the end, so numbers given out before stay right.
  if (page == pages.end()) page = pages.insert(page, {name, width, height});
  ++page->sprites;
  return int(page - pages.begin());
}

const SpriteData* Atlas::Find(std::string_view path) {
  auto known = sprites.find(path);
  if (known != sprites.end()) return &known->second;
  Log::Error("there is no drawing content/art/{0}.svg", path);
  // Remembering the missing path gives its handle something to point at, and the error is logged
  // only once.
  auto& sprite = sprites[std::string(path)];
  sprite.path = path;
  sprite.isMissing = true;
  sprite.page = 0;
  return &sprite;
}

int Atlas::Texture(int number) {
  auto* device = Device::Now();
  // A sprite without a page has -1. Zero stands for no texture, also while there is no device.
  if (number < 0 || !device) return 0;
  auto& page = pages[number];
  // A texture belongs to one device, so a page is loaded again when the number differs. The
  // exchange notes the new device in the same step.
  if (std::exchange(page.device, device->Number()) == device->Number()) return page.texture;
  bool isBackground = page.sprites == 1;  // shown about as large as it is
  auto detail = isBackground ? Device::Detail::Full : Device::Detail::Small;
  return page.texture = device->MakeTexture(page.width, page.height, detail,
                                            [=, this](int texture) { Read(pages[number], *device, texture); });
}

// A few rows at a time: a buffer for all of them would need as much memory as the texture itself.
void Atlas::Read(const Page& page, Device& device, int texture) {
  if (page.name.empty()) {
    // Four pixels of four bytes, so page 0 has to stay 2 by 2.
    static constexpr std::uint8_t pixels[]{255, 60,  200, 255, 255, 230, 250, 255,
                                           255, 230, 250, 255, 255, 60,  200, 255};
    return device.UpdateTexture(texture, 0, 0, page.width, page.height, pixels);
  }
  auto path = BuiltFolder() / "art" / (page.name + ".zst");
  // A file that can't be read becomes empty input, which the loop below reports.
  auto packed = ReadFile(path).value_or("");
  ZSTD_inBuffer from{packed.data(), packed.size(), 0};
  std::unique_ptr<ZSTD_DStream, decltype(&ZSTD_freeDStream)> stream(ZSTD_createDStream(), ZSTD_freeDStream);

  constexpr int rows = 64;
  std::vector<std::uint8_t> pixels(std::size_t(page.width) * rows * 4);
  for (int top = 0; top < page.height; top += rows) {
    // The last strip may be lower: a height of 150 gives 64, 64 and 22. The stream keeps its state
    // from one strip to the next.
    int height = std::min(rows, page.height - top);
    ZSTD_outBuffer to{pixels.data(), std::size_t(page.width) * height * 4, 0};
    while (to.pos < to.size) {
      auto result = ZSTD_decompressStream(stream.get(), &to, &from);
      // The input is used up but the strip isn't full, so the file is too short. Without this
      // check the loop would never end.
      bool isMissing = from.pos == from.size && to.pos < to.size;
      if (ZSTD_isError(result) || isMissing) return Log::Error("can't read {0}", path.string());
    }
    device.UpdateTexture(texture, 0, top, page.width, height, pixels.data());
  }
}

int SpriteData::Texture() const { return Atlas::Instance().Texture(page); }

Sprite::Sprite(std::string_view path) : Asset(Atlas::Instance().Find(path)) {}
const SpriteData* Sprite::Data() const { return static_cast<const SpriteData*>(data); }
Vector2 Sprite::Size() const { return data ? Data()->size : Vector2(); }
