#include "level/goals/LineCollectAreas.h"

#include "engine/Shape.h"
#include "level/files/AdditionalData.h"
#include "level/goals/BallMissionLineCollect.h"

DESCRIBE(LevelObjLineCollectLineData, Spline)
DESCRIBE(LevelObjLineCollectLine, ShapeController)
DESCRIBE(LevelObjWaterLineCollect)

void LevelObjLineCollectLine::ReadOwnData(const std::string& json) {
  CopyTo(*ShapeController, ReadAdditionalData<LevelObjLineCollectLineData>(json).Spline);
}
std::string LevelObjLineCollectLine::OwnData() const {
  return ToJson(LevelObjLineCollectLineData{ControlPointsOf(*ShapeController)});
}

static Ref<BallMissionLineCollect> AnimalOf(const Ref<Collider>& collider) {
  return dynamic_cast<BallMissionLineCollect*>(BallOf(collider).Get());
}

// One that a lock holds there is collected when the lock opens: so it isn't enough to see it come.
void LevelObjLineCollectLine::OnOverlapStay(Ref<Collider> other) {
  auto animal = AnimalOf(other);
  if (!animal) return;
  animal->SetIsInteractable(true);  // a tool that is being chosen doesn't keep it
  animal->Explode();
}
void LevelObjWaterLineCollect::OnOverlapStay(Ref<Collider> other) {
  if (auto animal = AnimalOf(other)) animal->Explode();
}
