// Puts all that is drawn into one sorted stream and joins it into few calls.
//
// Draw walks the tree once and asks each thing for its triangles, in the world. These are sorted; then each camera
// takes those that it sees.
#pragma once
#include <span>

#include "engine/Drawing.h"
#include "engine/drawing/Atlas.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/InOrder.h"

class Painter {
 public:
  explicit Painter(Device& device) : device(device) {}
  void Draw();  // all that the cameras of the world show

  // --- for Drawn::Draw. Places are those of the object that is drawn; its colour, groups and masks are taken care of.
  struct Corner {
    Vector2 at, onTexture;
    ::Color color;
  };
  void Mesh(int texture, std::span<const Corner> corners, std::span<const int> triangles, Blend blend = Blend::Normal);
  void Sprite(const SpriteData& sprite, Area at, ::Color color = White, Blend blend = Blend::Normal);
  void SetInWorld(bool isInWorld);                                // from now on, for this thing, places are the world's
  void SetColor(::Color own) { color = own.Faded(above.alpha); }  // from now on, in place of the thing's
  float Pixel() const { return above.pixel; }  // how large one is here: 1 below a canvas, a hundredth elsewhere
  Device& device;

 private:
  struct Above {  // what the objects above say of those below
    int group = 0;
    int clip = -1;
    float alpha = 1, pixel = 0.01f;
    const Camera* camera = nullptr;  // the only one that shows them, if there is one
  };
  struct Item : Ordered {
    const Camera* camera = nullptr;
    int objectLayer = 0, clip = -1;
    int firstPiece = 0, endPiece = 0;
  };
  struct Piece {  // triangles of one thing with one texture
    int texture;
    Blend blend;
    int firstVertex, endVertex, firstCorner, endCorner;
    Area bounds;
  };
  struct Batch {  // pieces of several things that can be drawn at once
    int texture = 0;
    Blend blend = Blend::Normal;
    bool isClipped = false;
    Area clip, bounds;
    struct Part {
      const Piece* piece;
      Area shown;  // within bounds
    };
    std::vector<Part> parts;
    bool Covers(const Area& area) const;
  };

  void Collect(const Object* object, Above above);
  void Enter(const Object* object);
  void Clip(const Object* by);
  void Add(Drawn& thing);
  void DrawFor(const Camera& camera);
  void Fill(const Area& view, ::Color background);
  void Put(const Piece& piece, int clip, const class Picturing& camera);
  Batch& BatchFor(const Piece& piece, const Area& area, const Area* clip);
  void Flush(const class Picturing& camera);
  void AddToCall(const Piece& piece, const class Picturing& camera);

  Above above;
  int groups = 0;

  // The thing that is asked for its triangles now, and where its own axes lead.
  const Object* object = nullptr;
  ::Color color;
  Vector2 origin, axisX, axisY;

  std::vector<Item> items;
  std::vector<const Item*> sorted;  // without groups
  std::vector<Area> clips;          // in the world
  std::vector<Piece> pieces;
  std::vector<Device::Vertex> vertices;  // in the world
  std::vector<int> corners;
  std::vector<Batch> batches;
  std::vector<Device::Vertex> callVertices;  // of the batch that is drawn now, in pixels
  std::vector<int> callCorners;
  std::size_t batchCount = 0;
};
