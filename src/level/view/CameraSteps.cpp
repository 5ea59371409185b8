// Steps that show the player the level before play begins.
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "level/core/TickBase.h"
#include "level/view/CameraRig.h"
#include "level/view/CameraSizeManager.h"
#include "level/view/LevelFieldsManager.h"
#include "level/view/TriggerGamefieldChange.h"

class TickSetCameraStartPosition : public TickBase {
  Routine Tick() override {
    auto camera = CameraSizeManager::Instance;
    // Both instances are checked here because GetGameCameraStartPosition reads LevelFieldsManager
    // without asking whether there is one.
    if (camera && LevelFieldsManager::Instance) camera->Rig()->SetPosition(camera->GetGameCameraStartPosition());
    co_return;
  }
};
DESCRIBE(TickSetCameraStartPosition)

// Up from the lowest game field to the highest one, where play begins. A tap ends it.
class TickSpanWholeLevelBottomToTop : public TickBase {
  void InitTick() override {
    if (!LevelFieldsManager::Instance) return;
    _currentGamefieldChangeTrigger = Scenes::Find<TriggerGamefieldChange>();
    // Off until the view has arrived: what falls into the trigger lowers the current field, and
    // that would start a second camera move against this one.
    SetTriggerActive(false);
  }

  Routine Tick() override {
    auto fields = LevelFieldsManager::Instance;
    auto camera = CameraSizeManager::Instance;
    // With a single field MaxFieldIndex is 0 and there is nowhere to go. The trigger then stays
    // off, which changes nothing, as index 0 can't go lower.
    if (!fields || !camera || fields->MaxFieldIndex() <= 0) co_return;
    co_await Seconds(_waitTimeBeforeMovement);
    camera->Rig()->SetPosition(camera->GetGameCameraStartPosition());
    Vector2 highest = fields->GetFieldPositionByIndex(fields->MaxFieldIndex());
    while (!MoveTowards(*camera->Rig(), highest, _moveSpeed) && !Pointer::WasReleased()) co_await NextFrame();
    // A tap leaves the loop with the rig still on its way, so it is put at the end here.
    // Untouched, 20 metres at 5 metres a second take 4 seconds.
    camera->Rig()->SetPosition(highest);
    SetTriggerActive(true);
  }

  void SetTriggerActive(bool isActive) const {
    if (_currentGamefieldChangeTrigger) _currentGamefieldChangeTrigger->object->SetActive(isActive);
  }
  Ref<TriggerGamefieldChange> _currentGamefieldChangeTrigger;

 public:
  float _waitTimeBeforeMovement = 1;  // seconds
  float _moveSpeed = 5;               // metres a second
};
DESCRIBE(TickSpanWholeLevelBottomToTop, _waitTimeBeforeMovement, _moveSpeed)
