// A wall of any outline, open or closed. Nothing passes it, not even rockets and explosions.
#include "engine/Physics.h"
#include "engine/Shape.h"
#include "level/files/AdditionalData.h"
#include "level/files/SplineControlPoint.h"
#include "level/obstacles/BaseLevelObject.h"

struct LevelObjImpenetrableWallData {
  SplineControlPoints Spline;
  bool isOpenEnded = false;
  float PixedPerUnit = 100;  // of the filling, for the level editor
};
DESCRIBE(LevelObjImpenetrableWallData, Spline, isOpenEnded, PixedPerUnit)

// Takes so many metres off the beginning.
static void Shorten(std::vector<Vector2>& line, float by) {
  while (line.size() > 2 && Distance(line[0], line[1]) <= by) {
    by -= Distance(line[0], line[1]);
    line.erase(line.begin());
  }
  float length = Distance(line[0], line[1]);
  if (length > by) line[0] = Mix(line[0], line[1], by / length);
}

class LevelObjImpenetrableWall : public BaseLevelObject {
  void ReadOwnData(const std::string& json) override {
    ImpenetrableWallData = ReadAdditionalData<LevelObjImpenetrableWallData>(json);
    auto shape = Get<Shape>();
    shape->IsClosed = !ImpenetrableWallData.isOpenEnded;
    CopyTo(*shape, ImpenetrableWallData.Spline);
    ForceCalculateEdgeCollider(*shape);
  }
  std::string OwnData() const override {
    auto data = ImpenetrableWallData;
    data.Spline = ControlPointsOf(*Get<Shape>());
    return ToJson(data);
  }

  // The solid line is as thick as the drawn one, with round ends: so it is shorter.
  void ForceCalculateEdgeCollider(const Shape& shape) const {
    auto edge = Get<EdgeCollider>();
    edge->IsClosed = shape.IsClosed;
    edge->Points = shape.Outline();
    if (edge->IsClosed || edge->Points.size() < 2) return;
    for (int end = 0; end < 2; ++end) {
      Shorten(edge->Points, edge->Radius);
      std::ranges::reverse(edge->Points);
    }
  }

  LevelObjImpenetrableWallData ImpenetrableWallData;
};
DESCRIBE(LevelObjImpenetrableWall)
