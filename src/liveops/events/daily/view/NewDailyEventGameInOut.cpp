// In a level, "+1" rises where something has counted for the daily event. What counts there in the same moment is one
// number.
#include "app/flyins/InOutManager.h"
#include "engine/Tween.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/view/NewDailyEventInOut.h"

class NewDailyEventGameInOut : public NewDailyEventInOut {
 public:
  static void Show(NewEventType type, Vector2 inWorld) {
    static const Template rising{"liveops/events/daily/PlusOne"};
    Vector2 place = UIAndWorldCameraPosExchanger::ConvertWorldToUIWorldCameraPos(inWorld);
    bool isSame = latest && latest->frame == Time::Frame() && latest->place == place;
    if (!isSame) {
      latest = rising.Create<NewDailyEventGameInOut>(place, InOutManager::Instance->ItemParent);
      latest->place = place;
    }
    latest->SetEventType(type, ++latest->count);
  }

 private:
  void OnStart() override {
    Tween::MoveLocal(object, object->LocalPosition() + Vector2{0, inOutOffSetY}, inOutDuration).Ease(Ease::OutQuad);
    Tween::Fade(object, fadeValue, inOutDuration).Ease(Ease::InQuad).Then([this] { object->Destroy(); });
  }

  static inline Ref<NewDailyEventGameInOut> latest;
  Vector2 place;
  int count = 0, frame = Time::Frame();

 public:
  float inOutDuration = 1;  // seconds
  float inOutOffSetY = 60;  // pixels
  float fadeValue = 0.2f;   // what is left of it at the end
};
DESCRIBE(NewDailyEventGameInOut, inOutDuration, inOutOffSetY, fadeValue)

static auto show = NewDailyEventController::Counted.Always(&NewDailyEventGameInOut::Show);
