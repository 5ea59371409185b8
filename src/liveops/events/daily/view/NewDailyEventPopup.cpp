// The windows that tell how far the player is: the ladder of steps with what they pay, and one after the last of them.
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "liveops/events/daily/NewDailyEventController.h"
#include "liveops/events/daily/view/EventLook.h"
#include "liveops/events/daily/view/NewDailyEventStageView.h"
#include "liveops/events/daily/view/NewDailyEventTargetPopup.h"

class NewDailyEventPopup : public PopupEnums {
 public:
  void OpenInfo() {
    WindowManager::Instance->CloseWindow(object);
    NewDailyEventTargetPopup::Open();
  }

 private:
  void OnAwake() override {
    stages->RowNeeded.Add(
        this, [](Ref<Object> row, int index) { row->Get<NewDailyEventStageView>()->ScrollCellIndex(index); });
  }
  void OnShown() override {
    NewDailyEventController::OnPlayerDataReset.Add(this, &NewDailyEventPopup::ShowSteps);
    ShowSteps();
  }
  // The last step is the big prize, the others follow below it from the top.
  void ShowSteps() {
    auto& steps = NewDailyEventController::Instance->CurrentEvent().eventSteps;
    headerText->Key = EventLook::Current().Title;
    if (steps.empty()) return;
    bigPrizeGift->Show(steps.back());
    int count = int(steps.size()) - 1, current = NewDailyEventController::Instance->PlayerData().currentStep;
    ground->Size.y = std::min(float(count) * (stages->RowHeight + stages->Spacing) + stages->Spacing, highest);
    stages->Refill(count, std::max(0, count - 1 - current));
  }

  Ref<Label> headerText;
  Ref<StepReward> bigPrizeGift;
  Ref<ScrollList> stages;
  Ref<Frame> ground;    // of the list, as high as it needs
  float highest = 600;  // pixels
};
DESCRIBE(NewDailyEventPopup, headerText, bigPrizeGift, stages, ground, highest, OpenInfo)

class NewDailyEventCompletedPopup : public PopupEnums {
  void OnShown() override { headerText->Key = EventLook::Current().Title; }
  Ref<Label> headerText;
};
DESCRIBE(NewDailyEventCompletedPopup, headerText)
