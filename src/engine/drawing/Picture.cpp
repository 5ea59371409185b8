/*
 * Builds a list of corners and triangles for one picture and hands it to the painter. Draw finds
 * the area and its filled part, then lays tiles over it plainly, as nine slices or repeated. The
 * tiles are then mirrored, and cut or turned to the filled part. Tiles pair a place with a part of
 * the sprite; only at the end do they become corners on the sprite's page. One mesh serves every
 * call, so Begin has to come first, or tiles of the picture before would be drawn again.
 */
#include "engine/Drawing.h"
#include "engine/Interface.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/Layout.h"

DESCRIBE(Picture, Sprite, Size, WayDrawn, FillFrom, FillAmount, FlipX, FlipY, KeepAspect, BlendMode)

struct Tile {  // a part of the picture and what of the sprite lies there, 0 to 1 from the lower left
  // After a flip `ofSprite` runs backwards, its min above its max, while `at` stays in order.
  Area at, ofSprite;
};

class PictureMesh {  // reused from picture to picture
 public:
  // Keeps only a pointer, so the sprite's data must live until DrawOn is done.
  void Begin(const SpriteData& shown) {
    sprite = &shown;
    tiles.clear(), corners.clear(), triangles.clear();
  }
  void AddPlain(const Area& area);
  void AddSlices(const Area& area, float pixel);
  void AddRepeated(const Area& area, float pixel);
  void Flip(const Area& area, bool x, bool y);
  void Cut(const Area& shown);
  void Turn(float amount);  // leaves a part of a circle, clockwise from the top
  void DrawOn(Painter& painter, Blend blend);

  std::vector<Tile> tiles;

 private:
  void AddCorner(Vector2 at, Vector2 onSprite);
  const SpriteData* sprite = nullptr;
  std::vector<Painter::Corner> corners;
  std::vector<int> triangles;
};

// The reverse of PlaceIn. An area without width or height gives 0 there instead of a division by
// zero.
static Vector2 PartOf(const Area& area, Vector2 p) {
  Vector2 size = area.Size();
  return {size.x ? (p.x - area.min.x) / size.x : 0, size.y ? (p.y - area.min.y) / size.y : 0};
}
static Vector2 PlaceIn(const Area& area, Vector2 part) { return area.min + area.Size() * part; }

// `area` stands for the whole sprite, so a kept part from 0.25 to 0.75 fills only 25 to 75 of an
// area 100 wide.
void PictureMesh::AddPlain(const Area& area) {
  const Area& kept = sprite->kept;
  tiles.push_back({{PlaceIn(area, kept.min), PlaceIn(area, kept.max)}, kept});
}

void PictureMesh::AddSlices(const Area& area, float pixel) {
  const Area& b = sprite->borders;
  Vector2 size = area.Size();
  // Borders that don't fit shrink to the room: 30 and 30 at a pixel of 1 in a room of 40 give 40 /
  // 60, about 0.67. Without borders nothing is divided.
  auto fit = [&](float room, float borders) { return borders * pixel > room ? room / borders : pixel; };
  // Both ways by the same measure, so that corners stay round.
  float scale = std::min(fit(size.x, b.min.x + b.max.x), fit(size.y, b.min.y + b.max.y));
  float x[]{area.min.x, area.min.x + b.min.x * scale, area.max.x - b.max.x * scale, area.max.x};
  float y[]{area.min.y, area.min.y + b.min.y * scale, area.max.y - b.max.y * scale, area.max.y};
  float u[]{0, b.min.x / sprite->size.x, 1 - b.max.x / sprite->size.x, 1};
  float v[]{0, b.min.y / sprite->size.y, 1 - b.max.y / sprite->size.y, 1};
  // Of the sprite's middle only as much as there is room for: squeezed, it would be drawn from a smaller copy of the
  // sprite, and its edge wouldn't meet that of the corners.
  auto middle = [scale](const float* onSprite, const float* at, float whole) {
    // Lets the middle show up to 1.5 times the sprite pixels that fit at this scale. With a sprite
    // 100 wide, borders of 20 and room for 20 between them, `most` is 0.3 of the middle's 0.6, so
    // 0.15 goes from each side and 0.35 to 0.65 is shown.
    constexpr float squeeze = 1.5f;
    float most = (at[2] - at[1]) / scale / whole * squeeze;
    float left = std::max(0.0f, (onSprite[2] - onSprite[1] - most) / 2);
    return std::pair(onSprite[1] + left, onSprite[2] - left);
  };
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      // Slices without size come from missing borders, or from corners that take up all the room.
      if (x[column + 1] <= x[column] || y[row + 1] <= y[row]) continue;
      Area ofSprite{{u[column], v[row]}, {u[column + 1], v[row + 1]}};
      if (column == 1) std::tie(ofSprite.min.x, ofSprite.max.x) = middle(u, x, sprite->size.x);
      if (row == 1) std::tie(ofSprite.min.y, ofSprite.max.y) = middle(v, y, sprite->size.y);
      tiles.push_back({{{x[column], y[row]}, {x[column + 1], y[row + 1]}}, ofSprite});
    }
}

void PictureMesh::AddRepeated(const Area& area, float pixel) {
  constexpr int most = 10000;
  Vector2 step = sprite->size * pixel, size = area.Size();
  // The steps are tested first because the count divides by them. Too many tiles draw nothing at
  // all.
  if (step.x <= 0 || step.y <= 0 || size.x / step.x * (size.y / step.y) > most) return;
  // The small allowance keeps rounding from adding a sliver: 3.0004 steps make 3 columns, 3.5 make
  // 4, whose overhang Cut takes off.
  int columns = int(std::ceil(size.x / step.x - 0.001f)), rows = int(std::ceil(size.y / step.y - 0.001f));
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      Vector2 from = area.min + step * Vector2{float(column), float(row)};
      tiles.push_back({{from, from + step}, {{0, 0}, {1, 1}}});
    }
  Cut(area);
}

// Mirrors places about the area's middle: in an area from 0 to 100 a tile at 10 to 30 moves to 70
// to 90. The pair is complete before it is assigned, so neither end reads the other's new value.
void PictureMesh::Flip(const Area& area, bool x, bool y) {
  Vector2 sum = area.min + area.max;
  for (auto& [at, ofSprite] : tiles) {
    if (x) {
      std::tie(at.min.x, at.max.x) = std::pair(sum.x - at.max.x, sum.x - at.min.x);
      std::swap(ofSprite.min.x, ofSprite.max.x);
    }
    if (y) {
      std::tie(at.min.y, at.max.y) = std::pair(sum.y - at.max.y, sum.y - at.min.y);
      std::swap(ofSprite.min.y, ofSprite.max.y);
    }
  }
}

// Shortens what is shown along with the place: a tile from 0 to 100 cut at 40 shows 0 to 0.4 of
// its sprite, or 1 to 0.6 if flipped. `at` changes last because both parts are measured in the old
// one.
void PictureMesh::Cut(const Area& shown) {
  for (auto& tile : tiles) {
    Area left = tile.at.Within(shown);
    tile.ofSprite = {PlaceIn(tile.ofSprite, PartOf(tile.at, left.min)),
                     PlaceIn(tile.ofSprite, PartOf(tile.at, left.max))};
    tile.at = left;
  }
  std::erase_if(tiles, [](auto& tile) { return tile.at.min.x >= tile.at.max.x || tile.at.min.y >= tile.at.max.y; });
}

void PictureMesh::AddCorner(Vector2 at, Vector2 onSprite) { corners.push_back({at, sprite->OnPage(onSprite), White}); }

// Needs a tile, and no corners yet, since its triangles count from corner 0, the centre. It uses
// the first tile only and leaves none, so DrawOn adds nothing to the fan.
void PictureMesh::Turn(float amount) {
  auto [area, ofSprite] = tiles.at(0);
  tiles.clear();
  auto add = [&](Vector2 direction) {  // to the edge of a square that reaches from -1 to 1
    float reach = std::max(std::abs(direction.x), std::abs(direction.y));
    Vector2 part = (direction * (1 / std::max(reach, 1e-6f)) + Vector2{1, 1}) * 0.5f;
    AddCorner(PlaceIn(area, part), PlaceIn(ofSprite, part));
  };
  float end = amount * 360;
  AddCorner(area.Center(), ofSprite.Center());
  add({0, 1});
  // The square's own corners before the end must be in the fan, or it would cut straight across
  // them. For 0.5 these are 45 and 135 degrees, which makes five corners and three triangles.
  for (float corner = 45; corner < end; corner += 90) add(Vector2{0, 1}.Turned(-corner));
  add(Vector2{0, 1}.Turned(-end));
  for (int i = 2; i < int(corners.size()); ++i) triangles.insert(triangles.end(), {0, i - 1, i});
}

void PictureMesh::DrawOn(Painter& painter, Blend blend) {
  for (auto& [at, ofSprite] : tiles) {
    int first = int(corners.size());
    AddCorner(at.min, ofSprite.min);
    AddCorner({at.max.x, at.min.y}, {ofSprite.max.x, ofSprite.min.y});
    AddCorner(at.max, ofSprite.max);
    AddCorner({at.min.x, at.max.y}, {ofSprite.min.x, ofSprite.max.y});
    triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  }
  painter.Mesh(sprite->Texture(), corners, triangles, blend);
}

// Clockwise matches none of these and gets the whole area back.
static Area FilledPart(Area area, Picture::Fill from, float amount) {
  Vector2 size = area.Size() * amount;
  using enum Picture::Fill;
  if (from == FromLeft) area.max.x = area.min.x + size.x;
  if (from == FromRight) area.min.x = area.max.x - size.x;
  if (from == FromBottom) area.max.y = area.min.y + size.y;
  if (from == FromTop) area.min.y = area.max.y - size.y;
  return area;
}

Area Picture::Area(float pixel) const {
  Vector2 own = Sprite.Size() * pixel;
  auto* frame = Layout::FrameOf(*object);
  Vector2 size = Size == Vector2() ? own : Size;
  ::Area area = frame && Size == Vector2() ? frame->Area() : ::Area{size * -0.5f, size * 0.5f};
  if (!KeepAspect || own.x <= 0 || own.y <= 0) return area;
  Vector2 room = area.Size();
  // The largest size of the sprite's shape that fits: 200 by 100 in a room of 100 by 100 is scaled
  // by 0.5, so `half` is 50 by 25.
  Vector2 half = own * (std::min(room.x / own.x, room.y / own.y) / 2);
  return {area.Center() - half, area.Center() + half};
}

Area Picture::Area() const { return Area(object->GetInParents<Canvas>() ? 1 : 0.01f); }

void Picture::Draw(Painter& painter) {
  float amount = std::clamp(FillAmount, 0.0f, 1.0f);
  // A full circle goes the usual way and may be sliced or repeated; a part of one is always laid
  // plainly, as Turn wants a single tile.
  bool isTurned = FillFrom == Fill::Clockwise && amount < 1;
  ::Area area = Area(painter.Pixel()), filled = FilledPart(area, FillFrom, amount);
  if (WayDrawn == Way::Sliced) area = filled;  // so that the end of a bar keeps its shape

  static const SpriteData plain;
  static PictureMesh mesh;
  mesh.Begin(Sprite ? *Sprite.Data() : plain);
  if (WayDrawn == Way::Plain || isTurned) mesh.AddPlain(area);
  else if (WayDrawn == Way::Sliced) mesh.AddSlices(area, painter.Pixel());
  else mesh.AddRepeated(area, painter.Pixel());
  // Before the cut, so that the side it fills from stays the same on the screen when the picture
  // is mirrored.
  if (FlipX || FlipY) mesh.Flip(area, FlipX, FlipY);

  if (isTurned) mesh.Turn(amount);
  else if (filled != area) mesh.Cut(filled);
  mesh.DrawOn(painter, BlendMode);
}
