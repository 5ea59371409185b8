// Turns and pushes balls with its wings, unless a lock holds it.
#include "engine/Physics.h"
#include "level/files/AdditionalData.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/LockableLevelObject.h"

struct LevelObjWindMillData {
  float ScaleX = 1, ScaleY = 1;  // kept for tools that read them: its size is that of every obstacle
  float TurnSpeed = 0;           // degrees a second, clockwise
};
DESCRIBE(LevelObjWindMillData, ScaleX, ScaleY, TurnSpeed)

class LevelObjWindmill : public LockableLevelObject {
 public:
  void OnLocked() override { SetCanTurn(false); }
  void OnFreed() override { SetCanTurn(true); }

  Ref<Body> WindmillTransform;  // the wings
  bool canTurn = false;

 private:
  void OnEnabled() override {
    if (auto registry = LevelObjsManager::Instance) registry->OnLevelObjsLoaded.Add(this, &LevelObjWindmill::Begin);
    else Log::Error("NullReference at LevelObjWindmill : LevelObjsManager is null!!");
  }
  void Begin() {
    if (!IsHasLock()) SetCanTurn(true);
  }
  void SetCanTurn(bool can) {
    canTurn = can;
    WindmillTransform->Spin = can ? -WindMillData.TurnSpeed : 0;
  }

  void ReadOwnData(const std::string& json) override { WindMillData = ReadAdditionalData<LevelObjWindMillData>(json); }
  std::string OwnData() const override { return ToJson(WindMillData); }
  LevelObjWindMillData WindMillData;
};
DESCRIBE(LevelObjWindmill, WindmillTransform, canTurn)
