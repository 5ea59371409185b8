// The daily event: how far the player is with it, and what it counts.
#include "devtools/panel/Dropdown.h"
#include "devtools/panel/features/TestField.h"
#include "engine/Text.h"
#include "liveops/events/daily/NewDailyEventController.h"

class DailyEventTestPopup : public Component {
 public:
  void SetProgress() { Take(&NewDailyEventController::AddProgress); }
  void SetStage() { Take(&NewDailyEventController::SetStep); }
  void ResetData() { Events().ResetData(); }
  void SetEventType() {
    auto type = ValueOf<NewEventType>(dropdown->Text());
    // A text that names no type changes nothing. The label is written in both cases, from what the
    // controller says and not from the choice in the dropdown.
    if (type) Events().SetEventType(*type);
    ShowEvent();
  }

 private:
  static NewDailyEventController& Events() { return *NewDailyEventController::Instance; }
  // Shared by progress and stage, which differ only in the controller's method that gets the
  // number. Unreadable text stays in the field for correction and calls nothing; a readable number
  // is cleared first and then handed on, with no check of its range here.
  void Take(void (NewDailyEventController::*change)(int)) {
    auto number = NumberIn(inputField);
    if (!number) return;
    inputField->Set("");
    (Events().*change)(*number);
  }
  void OnStart() override {
    std::vector<std::string> types;
    // The options are the enum's own names, because SetEventType turns the chosen text back into a
    // value by name. The blank type is left out, so it can't be chosen.
    for (auto& type : AllOf<NewEventType>())
      if (type.value != int(NewEventType::blank)) types.push_back(type.name);
    dropdown->SetOptions(std::move(types));
  }
  void OnEnabled() override { ShowEvent(); }
  void ShowEvent() { currentEvent->Text = "Current Event = " + Events().CurrentEvent().eventTypeString; }

  Ref<TextField> inputField;
  Ref<Dropdown> dropdown;
  Ref<Label> currentEvent;
};
DESCRIBE(DailyEventTestPopup, inputField, dropdown, currentEvent, SetProgress, SetStage, ResetData, SetEventType)
