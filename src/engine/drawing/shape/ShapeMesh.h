// What a shape is drawn from: triangles, made once. The pictures of a material share a page of the atlas: then there is
// one piece, and all such shapes together take one call.
#pragma once
#include "engine/drawing/Painter.h"
#include "engine/drawing/shape/Edge.h"
#include "engine/drawing/shape/Material.h"
#include "engine/drawing/shape/Outline.h"

struct ShapeMesh {
  struct Piece {
    Sprite onPage;  // any that lies on its page
    std::vector<Painter::Corner> corners;
    std::vector<int> triangles;
  };
  Vector2 scale;              // of the object it was made for
  std::vector<Piece> pieces;  // later ones lie over earlier ones
};

// Lengths are in pixels here, and y points up.
class MeshMaker {
 public:
  // How a shape's colours run from its top to its foot.
  struct Slope {
    Vector2 up{0, 1};
    float top = 0, height = 1;
    static Slope Over(std::span<const Vector2> line, Vector2 up, float leastHeight);
    float Down(Vector2 at) const;  // 0 at the top, 1 at the foot
  };

  explicit MeshMaker(ShapeMesh& mesh) : mesh(mesh) {}

  // A closed outline with all its bands. One that crosses itself is filled somehow, and the answer is false.
  bool Plate(std::span<const Vector2> outline, const EdgeBands& bands, const Slope& slope, Color color = White);
  // Bands along the left side of an open line. Its heights scale them.
  void Strip(std::span<const OutlinePoint> line, const EdgeBands& bands, const Slope& slope);
  // `foot` is where the picture stands; so much of its height is below.
  void Picture(const Sprite& picture, Vector2 foot, float below, float degrees, Vector2 scale);

  // --- by hand: first the picture, then corners with their places on it (0 to 1, from its upper left corner)
  void Use(const Sprite& picture);
  int Add(Vector2 at, Vector2 onPicture, Color color = White);
  void AddFan(int first, int count);  // fills a convex outline of corners that were added one after the other

 private:
  void AddRibs(std::span<const Rib> ribs, Side side, const EdgeBands& bands, const Slope& slope, Color color);
  ShapeMesh& mesh;
  Area part;  // of the page, that the picture in use takes
};
