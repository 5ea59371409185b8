/*
 * Turns the object tree into triangles once per Draw and replays them for each camera in joined
 * device calls. Collect hands groups, masks and alpha down through `above`, and each visible thing
 * appends to shared vertices, corners and pieces; an item keeps only the range of its pieces.
 * After sorting, DrawFor picks a camera's items, Put and BatchFor gather their pieces into
 * batches, and Flush turns these into pixels and sends them. `sorted` and the batches point into
 * `items` and `pieces`, so neither may grow once sorting has begun.
 */
#include "engine/drawing/Painter.h"

#include "engine/Interface.h"
#include "engine/drawing/Projection.h"
#include "engine/interface/Layout.h"
#include "engine/world/World.h"

void Painter::Draw() {
  Layout::Still still;
  items.clear(), sorted.clear(), clips.clear(), pieces.clear(), vertices.clear(), corners.clear();
  groups = 0;
  Collect(World::Now().root, Above());
  PutInOrder(items, sorted);

  device.Begin(Black);
  for (auto* camera : Camera::All()) DrawFor(*camera);
}

// --- what there is
void Painter::Collect(const Object* object, Above from) {
  // Enter changes `above` and Add reads it. The copy in `from` outlives the children, which
  // overwrite `above`, so a mask or group in one child doesn't reach its siblings.
  above = from;
  Enter(object);
  from = above;
  // Its own things get lower numbers than its children's: with equal group, layer and order,
  // parents lie behind.
  for (auto* component : object->RawComponents()) {
    auto* thing = component->AsDrawn();
    if (thing && thing->IsLive()) Add(*thing);
  }
  for (auto* child : object->RawChildren())
    if (child->IsActiveInTree()) Collect(child, from);
}

void Painter::Enter(const Object* object) {
  for (auto* component : object->RawComponents()) {
    if (!component->IsLive()) continue;
    if (IsExactly<Canvas>(*component)) {
      above.pixel = 1;
      if (auto& camera = static_cast<const Canvas&>(*component).Camera) above.camera = camera.Get();
    } else if (IsExactly<Group>(*component)) {
      auto& group = static_cast<const Group&>(*component);
      above.alpha *= group.Alpha;
      if (!group.IsSorted) continue;
      // Without pieces of its own, this item marks where PutInOrder inserts the new group's
      // members. It must be added while `above.group` is still the outer group.
      items.push_back({{above.group, group.Layer.Number(), group.Order, int(items.size()), ++groups}});
      above.group = groups;
    } else if (IsExactly<Mask>(*component)) {
      Clip(object);
    }
  }
}

void Painter::Clip(const Object* by) {
  auto* frame = Layout::FrameOf(*by);
  if (!frame) return;
  Area area = frame->Area().Mapped([by](Vector2 place) { return by->ToWorld(place); });
  clips.push_back(above.clip < 0 ? area : area.Within(clips[above.clip]));
  above.clip = int(clips.size()) - 1;
}

void Painter::Add(Drawn& thing) {
  color = thing.Color.Faded(above.alpha);
  // What is fully faded isn't asked to draw, so a SetColor in its Draw can't bring it back.
  if (color.a <= 0) return;
  object = thing.object.Get();
  SetInWorld(false);
  int firstPiece = int(pieces.size());
  World::Guard(&thing, "Draw", [&] { thing.Draw(*this); });
  if (firstPiece == int(pieces.size())) return;
  items.push_back({{above.group, thing.Layer.Number(), thing.Order, int(items.size())},
                   above.camera,
                   object->Layer.Number(),
                   above.clip,
                   firstPiece,
                   int(pieces.size())});
}

// --- what a thing is made of
void Painter::SetInWorld(bool isInWorld) {
  // Mesh computes origin + axisX * x + axisY * y. At position (10, 5) with scale (2, 3) and no
  // rotation, (1, 1) becomes (12, 8).
  origin = {}, axisX = {1, 0}, axisY = {0, 1};
  if (isInWorld) return;
  auto& place = object->Place();
  origin = place.position;
  axisX = Vector2{place.scale.x, 0}.Turned(place.rotation);
  axisY = Vector2{0, place.scale.y}.Turned(place.rotation);
}

static std::uint8_t Byte(float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

void Painter::Mesh(int texture, std::span<const Corner> places, std::span<const int> triangles, Blend blend) {
  if (triangles.empty()) return;
  int firstVertex = int(vertices.size()), firstCorner = int(corners.size());
  // The bounds start at a real corner, so `places` must not be empty when there are triangles.
  Vector2 first = origin + axisX * places[0].at.x + axisY * places[0].at.y;
  Area bounds{first, first};
  for (auto& corner : places) {
    Vector2 at = origin + axisX * corner.at.x + axisY * corner.at.y;
    bounds = bounds.With(at);
    ::Color c = color * corner.color;
    // SDL_RenderGeometry rejects a whole call if a texture coordinate lies outside 0 to 1.
    vertices.push_back({at.x,
                        at.y,
                        {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)},
                        std::clamp(corner.onTexture.x, 0.0f, 1.0f),
                        std::clamp(corner.onTexture.y, 0.0f, 1.0f)});
  }
  corners.insert(corners.end(), triangles.begin(), triangles.end());
  pieces.push_back({texture, blend, firstVertex, int(vertices.size()), firstCorner, int(corners.size()), bounds});
}

void Painter::Sprite(const SpriteData& sprite, Area at, ::Color tint, Blend blend) {
  auto corner = [&](float x, float y) {
    return Corner{at.min + at.Size() * Vector2{x, y}, sprite.OnPage({x, y}), tint};
  };
  // `at` is the place of the whole sprite, though only the kept part is drawn: with kept.min.x
  // 0.25 and `at` 40 wide from 10, the quad begins at 20.
  auto& kept = sprite.kept;
  Corner quad[]{corner(kept.min.x, kept.min.y), corner(kept.max.x, kept.min.y), corner(kept.max.x, kept.max.y),
                corner(kept.min.x, kept.max.y)};
  static constexpr int triangles[]{0, 1, 2, 0, 2, 3};
  Mesh(sprite.Texture(), quad, triangles, blend);
}

// --- for each camera
class Picturing {  // of the world by one camera, in the device's pixels, which count from the upper left corner
 public:
  Picturing(const Camera& camera, Vector2 screen) : screen{{}, screen}, projection(camera, screen) {
    // Top and bottom change places, as the projection counts upwards: on a screen 800 high, a view
    // from 0 to 600 becomes 200 to 800.
    view = {{projection.view.min.x, screen.y - projection.view.max.y},
            {projection.view.max.x, screen.y - projection.view.min.y}};
  }
  Vector2 ToPixels(Vector2 world) const {
    Vector2 place = projection.ToScreen(world);
    return {place.x, screen.max.y - place.y};
  }
  Area ToPixels(const Area& world) const {
    return world.Mapped([this](Vector2 place) { return ToPixels(place); });
  }

  Area screen, view;
  Projection projection;
};

void Painter::DrawFor(const Camera& camera) {
  Picturing picturing(camera, device.Size());
  Area seen = picturing.projection.Seen();
  if (camera.Clears) Fill(picturing.view, camera.Background);
  for (auto* item : sorted) {
    // A canvas's camera shows its things whatever `Shows` says; the rest goes by the object's
    // layer.
    if (item->camera ? item->camera != &camera : !camera.Shows.HasNumber(item->objectLayer)) continue;
    for (int i = item->firstPiece; i < item->endPiece; ++i)
      if (pieces[i].bounds.Meets(seen)) Put(pieces[i], item->clip, picturing);
  }
  // Batches don't know their camera, so they must be gone before the next one, whose Fill also
  // goes straight to the device.
  Flush(picturing);
}

void Painter::Fill(const Area& view, ::Color c) {
  Device::Vertex quad[4];
  for (int i = 0; i < 4; ++i)
    quad[i] = {i == 1 || i == 2 ? view.max.x : view.min.x,
               i >= 2 ? view.max.y : view.min.y,
               {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)},
               0,
               0};
  static constexpr int triangles[]{0, 1, 2, 0, 2, 3};
  device.SetClip(nullptr);
  device.Triangles(0, quad, triangles, Blend::Normal);
}

static bool IsEmpty(const Area& area) { return area.min.x >= area.max.x || area.min.y >= area.max.y; }

void Painter::Put(const Piece& piece, int clip, const Picturing& camera) {
  Area bounds = camera.ToPixels(piece.bounds).Within(camera.screen);
  Area allowed = clip < 0 ? camera.view : camera.ToPixels(clips[clip]).Within(camera.view);
  // With bounds from 100 to 300 and a mask from 150 to 400, 150 to 300 shows, so the piece is
  // clipped. The clip passed on is `allowed`, not `shown`, so that pieces under one mask can share
  // a batch.
  Area shown = bounds.Within(allowed);
  if (IsEmpty(shown)) return;

  // What lies wholly within its mask needs no clipping, and so shares a batch with things outside.
  BatchFor(piece, shown, shown == bounds ? nullptr : &allowed).parts.push_back({&piece, shown});
}

bool Painter::Batch::Covers(const Area& area) const {
  return bounds.Meets(area) &&
         std::any_of(parts.begin(), parts.end(), [&](auto& part) { return part.shown.Meets(area); });
}

// One of the last batches will do if nothing drawn since lies under the piece.
Painter::Batch& Painter::BatchFor(const Piece& piece, const Area& area, const Area* clip) {
  constexpr std::size_t most = 8;
  Batch* found = nullptr;
  // With 20 batches this looks at the 20th down to the 13th.
  for (std::size_t i = batchCount; i > 0 && i + most > batchCount; --i) {
    Batch& batch = batches[i - 1];
    bool isAlike = batch.texture == piece.texture && batch.blend == piece.blend && batch.isClipped == bool(clip) &&
                   (!clip || batch.clip == *clip);
    // An alike batch takes the piece even where it covers the place, since parts are drawn in the
    // order they came. Another batch that covers it ends the search: the piece must lie above that
    // one.
    if (isAlike) found = &batch;
    if (isAlike || batch.Covers(area)) break;
  }
  if (!found) {
    // Batches from batchCount on are idle and are used again with the memory of their parts, which
    // Flush has emptied.
    if (batchCount == batches.size()) batches.emplace_back();
    found = &batches[batchCount++];
    found->texture = piece.texture;
    found->blend = piece.blend;
    found->isClipped = clip;
    if (clip) found->clip = *clip;
    found->bounds = area;
  }
  found->bounds = found->bounds.With(area.min).With(area.max);
  return *found;
}

void Painter::Flush(const Picturing& camera) {
  for (std::size_t i = 0; i < batchCount; ++i) {
    Batch& batch = batches[i];
    for (auto& part : batch.parts) AddToCall(*part.piece, camera);
    device.SetClip(batch.isClipped ? &batch.clip : nullptr);
    device.Triangles(batch.texture, callVertices, callCorners, batch.blend);
    callVertices.clear(), callCorners.clear(), batch.parts.clear();
  }
  batchCount = 0;
}

void Painter::AddToCall(const Piece& piece, const Picturing& camera) {
  int first = int(callVertices.size());
  for (int i = piece.firstVertex; i < piece.endVertex; ++i) {
    auto& vertex = callVertices.emplace_back(vertices[i]);
    Vector2 at = camera.ToPixels(Vector2{vertex.x, vertex.y});
    vertex.x = at.x, vertex.y = at.y;
  }
  // If the call already has 8 vertices, corners 0, 1, 2 become 8, 9, 10.
  for (int i = piece.firstCorner; i < piece.endCorner; ++i) callCorners.push_back(corners[i] + first);
}
