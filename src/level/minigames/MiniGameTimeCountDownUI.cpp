// Shows the clock of a mini game: the seconds that are left, and a ring that empties.
#include "engine/View.h"
#include "foundation/time/TimeUtilities.h"
#include "level/minigames/MiniGameAlarm.h"
#include "level/minigames/MiniGameCountDownManager.h"

class MiniGameTimeCountDownUI : public Component {
  void OnUpdate() override {
    auto clock = MiniGameCountDownManager::Instance;
    timeCountText->Text = TimerText(TimeSpan::Seconds(std::round(clock->CurrentCountdownTime())));
    timeCountPieImage->FillAmount = clock->PartLeft();
    bool isLast = MiniGameAlarm::Instance->IsOn();
    timeCountPieImage->Color = isLast ? Last : clock->PartLeft() > 0.5f ? First : Second;
    timeCountText->Color = isLast ? LastText : UsualText;
  }

 public:
  Ref<Picture> timeCountPieImage;
  Ref<Label> timeCountText;
  Color First, Second, Last;  // of the ring: from half of the time on, and during the alarm
  Color UsualText, LastText;
};
DESCRIBE(MiniGameTimeCountDownUI, timeCountPieImage, timeCountText, First, Second, Last, UsualText, LastText)
