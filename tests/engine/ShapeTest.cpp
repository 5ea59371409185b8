/*
 * Tests the geometry behind drawn shapes, from control points to a finished terrain mesh.
 * SmoothOutline turns points with handles into a line that follows their bends, Resample spaces
 * its points, and Triangulate, MakeRibs and FindSurface work on the bare positions that Places
 * takes from it. BuildTerrain takes the smoothed outline itself and fills a mesh. Many checks
 * compare areas instead of corners, so they hold for whatever triangles or ribs are chosen, as
 * long as these cover the right ground.
 */
#include "engine/Shape.h"
#include "engine/Test.h"
#include "engine/drawing/shape/Edge.h"
#include "engine/drawing/shape/Outline.h"
#include "engine/drawing/shape/Terrain.h"

using Points = std::vector<Shape::Point>;

static Line Sharp(const Points& points) { return Places(SmoothOutline(points, true)); }

// A gap makes the sum smaller than the outline's own area and an overlap makes it larger, so
// equality with SignedArea shows that the triangles fill the outline exactly.
static float Covered(const Line& outline) {  // by the triangles, overlaps counted twice
  auto corners = Triangulate(outline).corners;
  float sum = 0;
  for (std::size_t i = 0; i < corners.size(); i += 3)
    sum += std::abs(SignedArea(Line{outline[corners[i]], outline[corners[i + 1]], outline[corners[i + 2]]}));
  return sum;
}

TEST(Shape, RunsSmoothlyThroughItsPoints) {
  constexpr float k = 0.5523f;  // four such bends make a circle
  // Each point holds its place, the handle towards the point before it and the handle towards the
  // next one, both relative to the place. The last one also has a height of 2.
  Points clockwise{
      {{1, 0}, {0, k}, {0, -k}}, {{0, -1}, {k, 0}, {-k, 0}}, {{-1, 0}, {0, -k}, {0, k}}, {{0, 1}, {-k, 0}, {k, 0}, 2}};
  auto circle = SmoothOutline(clockwise, true);
  float mostHeight = 0;
  for (auto& point : circle) {
    EXPECT_NEAR(point.at.Length(), 1, 0.003f);
    mostHeight = std::max(mostHeight, point.height);
  }
  EXPECT_EQ(mostHeight, 2);
  // The points run clockwise, yet the area comes out positive: a closed outline is turned round to
  // run counter-clockwise.
  EXPECT_NEAR(SignedArea(Places(circle)), 3.14f, 0.03f) << "counter-clockwise";

  EXPECT_EQ(Sharp({{{0, 0}}, {{4, 0}}, {{4, 1}}}).size(), 3u) << "straight pieces need no more points";
  // An open line keeps its direction. Closed, these same corners would run clockwise and be turned
  // round.
  EXPECT_EQ(Places(SmoothOutline(Points{{{4, 1}}, {{4, 0}}, {{0, 0}}}, false)), (Line{{4, 1}, {4, 0}, {0, 0}}));
}

TEST(Shape, TrianglesFillAnySimpleOutline) {
  Line comb;  // with long thin teeth
  for (int i = 0; i < 40; ++i) comb.push_back({float(i), i % 2 ? 5.0f : 0.1f});
  comb.insert(comb.end(), {{39, -1}, {0, -1}});
  // Besides the comb these are a shape with a dent at (1, 0.5) and a square with a needless corner
  // at (1, 0) on a straight side. Reversing them below tries both directions.
  for (Line outline :
       {comb, Line{{0, 0}, {2, 0}, {2, 2}, {1, 0.5f}, {0, 2}}, Line{{0, 0}, {1, 0}, {2, 0}, {2, 1}, {0, 1}}}) {
    EXPECT_TRUE(Triangulate(outline).isSimple);
    EXPECT_NEAR(Covered(outline), std::abs(SignedArea(outline)), 0.001f);
    std::reverse(outline.begin(), outline.end());
    EXPECT_NEAR(Covered(outline), std::abs(SignedArea(outline)), 0.001f);
  }
}

TEST(Shape, OddOutlinesAreHarmless) {
  EXPECT_FALSE(Triangulate(Line{{0, 0}, {2, 2}, {2, 0}, {0, 3}}).isSimple);
  // Repeated points and those that aren't numbers must be dropped, which leaves one point at most.
  EXPECT_TRUE(Sharp({{{3, 3}}, {{3, 3}}, {{NAN, 1}}}).size() < 2);
  for (Line outline : {Line{}, Line{{1, 1}}, Line{{0, 0}, {1, 0}, {2, 0}, {1, 0}}, Line(50, Vector2{1, 1})}) {
    EXPECT_EQ(Covered(outline), 0);
    // Nothing is expected of these two results; the calls just have to return for empty, flat and
    // single-point lines.
    MakeRibs(outline, true, Side::Left, 5);
    FindSurface(outline, {0, 1}, 65, 1);
  }
}

TEST(Shape, GrassGrowsWhereTheGroundLooksUp) {
  // A hill with one gentle and one steep side, on a block.
  auto points =
      Resample(SmoothOutline(Points{{{0, 0}}, {{10, 0}}, {{10, 3}}, {{9, 8}}, {{4, 3}}, {{0, 3}}}, true), true, 0.1f);
  Line outline = Places(points);
  // The side from (10, 3) to (9, 8) climbs at about 79 degrees and the one from (9, 8) to (4, 3)
  // at 45, so with 65 the run starts at the peak and goes on over the flat top to (0, 3).
  auto runs = FindSurface(outline, {0, 1}, 65, 0.2f);
  ASSERT_EQ(runs.size(), 1u);
  // A run may go past the end of the closed outline and on from its start, hence the remainder.
  Vector2 first = outline[runs[0].first], last = outline[(runs[0].first + runs[0].count - 1) % outline.size()];
  EXPECT_NEAR(Distance(first, {9, 8}), 0, 0.3f);
  EXPECT_NEAR(Distance(last, {0, 3}), 0, 0.3f);
}

TEST(Shape, StripsFollowCornersWithoutFolding) {
  Line square;
  for (auto& point : Resample(SmoothOutline(Points{{{0, 0}}, {{100, 0}}, {{100, 100}}, {{0, 100}}}, true), true, 10))
    square.push_back(point.at);
  // Sums the pieces between neighbouring ribs. The loop doesn't join the last rib to the first, so
  // for a closed outline MakeRibs has to end where it began, or a piece would be lacking from the
  // sum.
  auto stripArea = [&](Side side, float width) {
    auto ribs = MakeRibs(square, true, side, width);
    float sum = 0;
    for (std::size_t i = 1; i < ribs.size(); ++i) {
      float area = SignedArea(Line{ribs[i - 1].at, ribs[i].at, ribs[i].tip, ribs[i - 1].tip});
      // The square runs counter-clockwise, so its left is the inside. Pieces there have a positive
      // area and those outside a negative one; the other sign means that two ribs cross.
      EXPECT_GE(side == Side::Left ? area : -area, -0.01f) << "a folded piece";
      sum += std::abs(area);
    }
    return sum;
  };
  EXPECT_NEAR(stripArea(Side::Left, 20), 100 * 100 - 60 * 60, 1) << "inner corners meet in a mitre";
  // Four sides of 100 by 20 make 8000, and the four quarter circles at the corners add about 1257.
  EXPECT_NEAR(stripArea(Side::Right, 20), 4 * 100 * 20 + 3.14f * 20 * 20, 30) << "outer ones are round";
  EXPECT_NEAR(stripArea(Side::Left, 500), 100 * 100, 1) << "no more than there is room for";
}

TEST(Shape, TerrainIsTheSameForTheSamePoints) {
  TestWorld world;
  struct Case {
    Points points;
    bool isSimple;
  };
  // The cases are a smooth hill, a triangle so flat that its corners are very sharp, and an
  // outline that crosses itself. The last returns false but must still give a mesh.
  for (auto& [points, isSimple] : std::vector<Case>{
           {{{{0, 0}}, {{900, 0}}, {{900, 500}, {100, 300}, {-100, 300}, 2}, {{0, 400}}}, true},
           {{{{0, 0}}, {{900, 0}}, {{450, 3}}}, true},
           {{{{0, 0}}, {{900, 900}}, {{900, 0}}, {{0, 800}}}, false},
       }) {
    auto outline = SmoothOutline(points, true);
    ShapeMesh first, second;
    for (auto* mesh : {&first, &second})
      EXPECT_EQ(BuildTerrain(*mesh, ShapeMaterial::Get("farm"), outline, {0, 1}), isSimple);
    ASSERT_EQ(first.pieces.size(), 1u) << "all on one page of the atlas";
    auto &corners = first.pieces[0].corners, &again = second.pieces[0].corners;
    ASSERT_EQ(corners.size(), again.size());
    for (std::size_t i = 0; i < corners.size(); ++i) {
      EXPECT_EQ(corners[i].at, again[i].at);
      // Sharp corners mustn't send long spikes outwards: nothing may lie more than 100 beyond the
      // 900 wide outline.
      EXPECT_TRUE((Area{{-100, -100}, {1000, 1000}}).Has(corners[i].at));
    }
  }
  EXPECT_EQ(world.Log(), "");
}

TEST(Shape, IsMadeFromData) {
  TestWorld world;
  auto shape = world.Load<Shape>(
      R"({ "Shape": { "Material": "farm", "Points": [{ "at": { "x": 1 } }, { "at": { "y": 1 } }, { "height": 0.5 }] } })");
  EXPECT_EQ(shape->Outline(), (std::vector<Vector2>{{1, 0}, {0, 1}, {0, 0}}));
  EXPECT_EQ(world.Log(), "");
}
