// Rows with a field and a button: each does one thing with what is written.
#include "devtools/panel/features/TestField.h"
#include "engine/ReadNumber.h"
#include "engine/Text.h"
#include "foundation/text/AnimatedText.h"
#include "foundation/text/Trimmed.h"
#include "level/core/PhysicsSettings.h"
#include "level/files/LevelDataStore.h"
#include "liveops/segments/SegmentationController.h"
#include "map/harvest/HarvestManager.h"

// Joins the button to the subclass: OnStart connects the click once to the virtual OnClick, and
// every enabling writes Default() as the placeholder. A subclass supplies these two and reads its
// input from tmpInput.
class TestRowUI : public Component {
 protected:
  virtual void OnClick() = 0;
  virtual std::string Default() const = 0;
  // Trimmed, so a field with nothing but blanks counts as empty in the rows below.
  std::string Written() const { return std::string(Trimmed(tmpInput->Text)); }

 public:
  Ref<Label> tmpPlaceholder;
  Ref<TextField> tmpInput;
  Ref<::Button> button;

 private:
  void OnStart() override { button->Clicked.Add(this, &TestRowUI::OnClick); }
  void OnEnabled() override { tmpPlaceholder->Text = Default(); }
};
DESCRIBE(TestRowUI, tmpPlaceholder, tmpInput, button)

class HarvestTestUI : public TestRowUI {  // reminds of it after so many seconds
  std::string Default() const override { return "0"; }
  void OnClick() override {
    // A fraction is cut, so 12.7 becomes 12 seconds. An empty field sends nothing: the 0 of
    // Default() is only shown as a placeholder and never read.
    if (auto seconds = CutNumberIn(tmpInput)) HarvestManager::SendHarvestNotification(*seconds);
  }
};
DESCRIBE(HarvestTestUI)

// A value of the whole engine: a blank field puts back its default.
template <class Manager> class PhysicsRow : public TestRowUI {
  // Manager has to offer Instance and RestoreDefault(). The subclass tells how to read the default
  // and how to set a number, since the managers name these differently.
  virtual float DefaultNumber() const = 0;
  virtual void Set(float number) = 0;
  std::string Default() const override { return Printed(DefaultNumber()).text; }
  void OnClick() override {
    // There are three cases: blank restores the default, a number is set, and other text does
    // nothing. Blank has to be tested first, as it would otherwise fail as a number and never
    // restore anything.
    if (Written().empty()) Manager::Instance->RestoreDefault();
    else if (auto number = ReadNumber<float>(Written())) Set(*number);
  }
};
class GravityTestUI : public PhysicsRow<GravityManager> {
  // Gravity is a vector, but the row shows and changes it through one number, the y part of the
  // default.
  float DefaultNumber() const override { return GravityManager::Instance->DefaultValue().y; }
  void Set(float number) override { GravityManager::Instance->UpdateValue(number); }
};
DESCRIBE(GravityTestUI)
class TimeScaleTestUI : public PhysicsRow<TimeScaleManager> {
  float DefaultNumber() const override { return TimeScaleManager::Instance->DefaultValue(); }
  void Set(float number) override { TimeScaleManager::Instance->SetValue(number); }
};
DESCRIBE(TimeScaleTestUI)

class LevelAvailabilityTestRowUI : public TestRowUI {
  std::string Default() const override { return "1"; }
  void OnClick() override {
    // A blank field gets the 1 that the placeholder promises, so the tester sees which level was
    // asked. The text must be read after this, or the answer would be about an empty one.
    if (Written().empty()) tmpInput->Set("1");
    auto text = Written();
    auto level = ReadNumber<int>(text);
    // 0, negative numbers and other text are turned away before the store is asked. The level is
    // tested for presence first, as it can't be read without a value.
    auto answer = level && *level > 0 ? Format("level {0} is {1}", text, LevelDataStore::GetLevelAvailability(*level))
                                      : "invalid level: '" + text + "'";
    Log::Info("{0}", answer);
    AnimatedTextProvider::Instance->Display(answer);
  }
};
DESCRIBE(LevelAvailabilityTestRowUI)

class SegmentationTestUI : public Component {
 public:
  void OnClick() {
    // Each field that can't be read is logged and counts as 0, and the segment is still set: 3 and
    // a blank level give SetSegmentID(3, 0).
    int segment = NumberOrZero(idInputField), level = NumberOrZero(levelInputField);
    SegmentationController::Instance->SetSegmentID(segment, level);
    Show();
  }

 private:
  static int NumberOrZero(const Ref<TextField>& field) {
    auto number = NumberIn(field);
    if (!number) Log::Warning("Segment Tester  | Girdi değeri sayısal değil.");
    return number.value_or(0);
  }
  void OnEnabled() override { Show(); }
  // Asks the controller for the segment and not the field, so after a click the label shows what
  // really applies.
  void Show() { currentSegment->Text = Format("Current Segment : {0}", SegmentationController::CurrentSegmentID()); }

  Ref<TextField> idInputField, levelInputField;
  Ref<Label> currentSegment;
};
DESCRIBE(SegmentationTestUI, idInputField, levelInputField, currentSegment, OnClick)
