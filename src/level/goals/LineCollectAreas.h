// Where baby animals are collected: at a line that the level file draws, and at one over water.
#pragma once
#include "level/files/SplineControlPoint.h"
#include "level/obstacles/BaseLevelObject.h"

struct LevelObjLineCollectLineData {  // in the level file
  SplineControlPoints Spline;
};

class LevelObjLineCollectLine : public BaseLevelObject {
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void OnOverlapStay(Ref<Collider> other) override;

 public:
  Ref<Shape> ShapeController;
};

// On the area itself.
class LevelObjWaterLineCollect : public Component {
  void OnOverlapStay(Ref<Collider> other) override;
};
