// Who taps twice has pressed one thing, and not also what lies behind it or comes next. All buttons are tried, those of
// every window that there is and those beside them: on the map, and in a level what the map doesn't show.
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "engine/Hand.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/Text.h"
#include "engine/data/Bound.h"
#include "engine/interface/Aim.h"
#include "engine/scenario/PlayedGame.h"
#include "engine/text/Readable.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "level/core/GameStateManager.h"

struct DoubleTaps : testing::Test {
  PlayedGame game{"StartUp"};
  bool isOnMap = true;  // or in a level

  void Play(float seconds) { game.Play(int(seconds * 60)); }
  void Until(bool (*isMet)()) {
    for (int frame = 0; frame < 1800 && !isMet(); ++frame) game.Play(1);
  }
  static bool IsInLevel() { return GameStateManager::Instance && GameStateManager::Instance->HasBegun; }
  bool IsThere() const {
    auto& scene = Scenes::Active()->Name;
    return isOnMap ? scene == "Map0" && WindowManager::Instance->IsMapTabActive()
                   : scene == "LevelCommon" && IsInLevel();
  }

  // A mini game is due, so that its windows have something to show. The level is the one before.
  void Begin() {
    for (auto known : {"loadFirstLevel", "CrownInfoFirstOpen", "IsFirstSessionGiftGiven", "harvestTutorial",
                       "AutopOpenCampaignPopupBySessionCount"})
      game.AtStart(known, [known] { Storage::Set(known, 1); });
    game.AtStart("player", [] {
      Storage::Set("lastOpenedLevel", 14);
      Storage::Set("coinTotal", 5000);
      Storage::Set("lastDailyRewardTimestamp", "253370764800");
      CallOperation(R"(LocalRemoteConfig.Change dailyEventData "")");
    });
    game.Start();
    Until([] { return !ObjectsToRead("MINI GAME").empty(); });
    Play(0.6f);
    if (isOnMap) return;
    for (auto next : {"Button_Close", "LevelButton 14", "PLAY"}) {
      Hand::Tap(Hand::PlaceOf(next));
      Play(1);
    }
    Until([] { return IsInLevel() || (Hand::TryTap("OK") && false); });
  }

  static std::vector<Ref<PopupEnums>> Windows() {
    return WindowManager::Instance->object->GetAllInChildren<PopupEnums>();
  }
  static std::vector<Ref<Button>> ButtonsToPress(Ref<Object> window) {  // none: those beside all windows
    std::vector<Ref<Button>> buttons;
    for (auto& button : Scenes::Root()->GetAllInChildren<Button>()) {
      auto around = button->object->GetInParents<PopupEnums>();
      bool isPart = window ? around && around->object == window : !around;
      if (isPart && button->IsUsable && AimAt(button->object).Hits()) buttons.push_back(button);
    }
    return buttons;
  }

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

  // Below zero: beside all windows. Returns how many buttons there were.
  int TryAll(int number) {
    for (int tried = 0;; ++tried) {
      if (!IsThere()) Begin();
      auto& windows = *WindowManager::Instance;
      windows.CloseAllWindows();
      Play(0.7f);
      auto window = number < 0 ? Ref<Object>() : Windows()[std::size_t(number)]->object;
      if (window) windows.OpenWindow(window, WindowOpenOrders::Front);
      Play(1.5f);
      auto buttons = ButtonsToPress(window);
      if (tried >= int(buttons.size())) return tried;
      SCOPED_TRACE(window ? window->Name : "beside windows");
      TapTwice(buttons[std::size_t(tried)], 0.07f + 0.11f * float(tried % 4));
    }
  }
};

TEST_F(DoubleTaps, PressOneThing) {
  Begin();
  std::vector<int> others{-1};  // a few have nothing to press without what they are about
  int count = int(Windows().size());
  for (int number = -1; number < count; ++number)
    if (TryAll(number) == 0) others.push_back(number);
  EXPECT_LT(int(others.size()), count / 2);
  isOnMap = false;
  for (int number : others) TryAll(number);
}
