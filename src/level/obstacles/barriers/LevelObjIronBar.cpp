// A bar that comes out with one tap and goes back with the next, and pushes what is in its way. A lock can hold it.
#include "engine/Physics.h"
#include "engine/View.h"
#include "level/core/Interaction.h"
#include "level/files/AdditionalData.h"
#include "level/obstacles/LockableLevelObject.h"

struct LevelObjIronBarData {
  float _minSize = 0, _maxSize = 0;  // how long it is, in metres
  float _moveSpeed = 0;              // metres a second
  bool _isInEndPosition = false;     // it is out, or on its way there
};
DESCRIBE(LevelObjIronBarData, _minSize, _maxSize, _moveSpeed, _isInEndPosition)

class LevelObjIronBar : public LockableLevelObject {
 public:
  void OnLocked() override {
    canMove = false;
    _currentMoveCor.Stop();
  }
  void OnFreed() override { canMove = true; }

  void ChangeSidesAndStartMoving() {
    if (!canMove) return;
    IronBarData._isInEndPosition = !IronBarData._isInEndPosition;
    _currentMoveCor.Stop();
    _currentMoveCor = Run(Move());
  }

  LevelObjIronBarData IronBarData;

 private:
  void OnStart() override { OnGameTick.Add(this, &LevelObjIronBar::ChangeSidesAndStartMoving); }

  void ReadOwnData(const std::string& json) override {
    IronBarData = ReadAdditionalData<LevelObjIronBarData>(json);
    SetLength(WantedLength());
    bool isUpsideDown = std::cos(Rotation * radiansPerDegree) < 0;
    for (auto& picture : object->GetAllInChildren<Picture>()) picture->FlipY = isUpsideDown;  // light comes from above
  }
  std::string OwnData() const override { return ToJson(IronBarData); }

  float WantedLength() const { return IronBarData._isInEndPosition ? IronBarData._maxSize : IronBarData._minSize; }

  Routine Move() {               // with the steps of physics: so it pushes evenly
    Interaction bar("IronBar");  // what it pushes may still meet a goal
    for (float length = _barSR->Size.x; length != WantedLength(); co_await NextFixedStep()) {
      float step = IronBarData._moveSpeed * Physics::Step();
      length += std::clamp(WantedLength() - length, -step, step);
      SetLength(length);
    }
  }

  void SetLength(float length) {
    static constexpr float underTip = 0.3f;
    _barSR->Size.x = length;
    _barSR->object->SetLocalPosition({length / 2, 0});
    _ironBarCollider->Size.x = length;
    _ironBarCollider->Offset = {length / 2, 0};
    _snowForkTransform->SetLocalPosition({length - underTip, 0});
  }

  bool canMove = true;
  Ref<Picture> _barSR;
  Ref<CapsuleCollider> _ironBarCollider;
  Ref<Object> _snowForkTransform;
  Running _currentMoveCor;
};
DESCRIBE(LevelObjIronBar, IronBarData, canMove, _barSR, _ironBarCollider, _snowForkTransform, ChangeSidesAndStartMoving)
