// Who taps twice has pressed one thing, and not also what lies behind it or comes next. All buttons are tried, those of
// every window that there is and those beside them.
#include "AllWindows.h"
#include "engine/Input.h"
#include "engine/Text.h"
#include "foundation/prefs/PlayerPrefsManager.h"

struct DoubleTaps : AllWindows {
  // What the player is asked: by the windows that are there, and by the button in one of them.
  static std::string Asked(Ref<Button> button) {
    std::string asked;
    for (auto& window : Windows())
      if (window->IsLive() && !window->isAlreadyClosing) asked += window->object->Name + " ";
    if (!button || !button->object->GetInParents<PopupEnums>()) return asked;
    for (auto& label : button->object->GetAllInChildren<Label>())
      if (label->IsLive()) asked += label->Shown();
    return asked;
  }

  void TapTwice(Ref<Button> button, float pause) {
    Vector2 at = AimAt(button->object).at;
    auto name = button->object->Name, before = Asked(button);
    auto coins = [] { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); };
    Hand::Tap(at);
    Play(pause);
    auto after = Asked(button);
    int left = coins();
    Hand::Tap(at);
    game.Play(1);
    EXPECT_FALSE(after != before && Pointer::IsDown()) << "The second tap on " << name << " after " << pause
                                                       << " s meets " << after << ", the first one met " << before;
    Play(1);
    EXPECT_GE(coins(), left) << name << " takes coins twice";
  }

  int TryAll(int number) {  // returns how many buttons there were
    for (int tried = 0;; ++tried) {
      auto window = Show(number);
      auto buttons = ButtonsToPress(window);
      if (tried >= int(buttons.size())) return tried;
      SCOPED_TRACE(window ? window->Name : "beside windows");
      TapTwice(buttons[std::size_t(tried)], 0.07f + 0.11f * float(tried % 4));
    }
  }
};

TEST_F(DoubleTaps, PressOneThing) {
  Begin();
  std::vector<int> left;  // to be tried; a few have nothing to press without what they are about
  for (int number = 0; number < int(Windows().size()); ++number) left.push_back(number);
  for (auto& next : places) {
    place = next;
    TryAll(-1);
    std::erase_if(left, [this](int number) { return TryAll(number) > 0; });
  }
  EXPECT_LT(left.size(), 10u);
}
