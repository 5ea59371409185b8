// A pane of glass in front of balls. It takes their taps, but nothing else: they pop by explosions, and with groups
// that begin beside it.
#include "engine/Physics.h"
#include "engine/Shape.h"
#include "level/balls/BallBase.h"
#include "level/files/AdditionalData.h"
#include "level/files/SplineControlPoint.h"
#include "level/obstacles/BaseLevelObject.h"
#include "level/view/LevelFieldsManager.h"

struct LevelObjGlassData {
  SplineControlPoints Spline;
};
DESCRIBE(LevelObjGlassData, Spline)

class LevelObjGlass : public BaseLevelObject {
  // The outline stays where the level file has it, while the object goes to the middle of the lowest field.
  void ReadOwnData(const std::string& json) override {
    auto shape = Get<Shape>();
    CopyTo(*shape, ReadAdditionalData<LevelObjGlassData>(json).Spline);
    for (auto& point : shape->Points) point.at = object->ToWorld(point.at);
    object->SetPosition(LevelFieldsManager::Instance->GetFieldPositionByIndex(0));
    for (auto& point : shape->Points) point.at = object->ToLocal(point.at);
    shape->Rebuild();
  }
  std::string OwnData() const override { return ToJson(LevelObjGlassData{ControlPointsOf(*Get<Shape>())}); }

  void OnOverlapBegin(Ref<Collider> other) override { SetIsBehindGlass(other, true); }
  void OnOverlapEnd(Ref<Collider> other) override { SetIsBehindGlass(other, false); }
  static void SetIsBehindGlass(Ref<Collider> other, bool isBehindGlass) {
    if (auto ball = BallOf(other)) ball->isBehindGlass = isBehindGlass;
  }
};
DESCRIBE(LevelObjGlass)
