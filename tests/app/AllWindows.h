// The game with every window that there is, each alone and where it can be: on the pages of the home screen, else in a
// level.
#pragma once
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "engine/Hand.h"
#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/interface/Aim.h"
#include "engine/scenario/PlayedGame.h"
#include "engine/text/Readable.h"
#include "level/core/GameStateManager.h"

struct AllWindows : testing::Test {
  PlayedGame game{"StartUp"};
  struct Place {
    const char* tab;  // none: in a level
    int page;
  };
  static constexpr Place places[] = {
      {"Bar_Main/Map", MapPage},           {"Bar_Main/Team", TeamPage},   {"Bar_Main/Leaderboard", LeaderboardPage},
      {"Bar_Main/Settings", SettingsPage}, {"Bar_Main/Store", StorePage}, {nullptr, 0}};
  Place place = places[0];

  void Play(float seconds) { game.Play(int(seconds * 60)); }
  bool Until(auto isMet, int seconds = 30) {
    for (int frame = 0; frame < 60 * seconds && !isMet(); ++frame) game.Play(1);
    return isMet();
  }
  static bool IsOnMap() { return Scenes::Active()->Name == "Map0"; }
  static bool IsInLevel() {
    return Scenes::Active()->Name == "LevelCommon" && GameStateManager::Instance &&
           GameStateManager::Instance->HasBegun;
  }
  bool IsThere() const {
    return place.tab ? IsOnMap() && WindowManager::Instance->ScrollRectCanvasIndex == place.page : IsInLevel();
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
      CallOperation("LocalRemoteConfig.Change TeamOpeningLevel 10");
      for (auto login : {"LocalFacebookLogin", "LocalAppleLogin"})  // would bring a name
        WriteMember(Format("{0}.Refuses", login), "true");
    });
    game.Start();
    Until([] { return !ObjectsToRead("MINI GAME").empty() || !ObjectsToRead("PLAY").empty(); });
    Play(0.6f);
  }
  void GoThere() {
    if (IsThere() || IsOnMap()) CloseAll();
    if (IsThere()) return;
    if (!place.tab || !IsOnMap()) Begin(), CloseAll();
    if (place.tab) {
      Press(place.tab);
    } else {
      Press("LevelButton 14");
      Press("PLAY");
      Until([] { return IsInLevel() || (Hand::TryTap("OK") && false); });
    }
    ASSERT_TRUE(Until([this] { return IsThere(); }, 5));
    Play(1);
  }

  static std::vector<Ref<PopupEnums>> Windows() {
    return WindowManager::Instance->object->GetAllInChildren<PopupEnums>();
  }
  void Press(const char* button) {
    ASSERT_TRUE(Until([=] { return Hand::TryTap(button); }, 10)) << button;
    Play(1);
  }
  void CloseAll() {  // also what comes then, such as thanks for a purchase
    auto& windows = *WindowManager::Instance;
    for (int more = 5; more > 0; --more) {
      windows.CloseAllWindows();
      Play(0.7f);
      if (!windows.activeWindow) return;
      if (auto buttons = ButtonsToPress(windows.activeWindow); !buttons.empty())
        Hand::Tap(AimAt(buttons[0]->object).at);
      Play(1);
    }
  }
  // Alone, for a moment already. Below zero: none.
  Ref<Object> Show(int number) {
    GoThere();
    auto window = number < 0 ? Ref<Object>() : Windows()[std::size_t(number)]->object;
    auto& windows = *WindowManager::Instance;
    if (window &&
        (!place.tab || windows.CanOpenWindow(window))) {  // what has been pressed before may still give something
      windows.OpenWindow(window, WindowOpenOrders::Front);
      Until([&] { return window->IsActiveInTree(); }, 3);
    }
    Play(1.2f);
    return window;
  }

  // Those of a window; none: beside all windows. Of the rows of a list only the first one's.
  static std::vector<Ref<Button>> ButtonsToPress(Ref<Object> window) {
    std::vector<Ref<Button>> buttons;
    std::set<std::string> paths;
    for (auto& button : Scenes::Root()->GetAllInChildren<Button>()) {
      auto around = button->object->GetInParents<PopupEnums>();
      bool isPart = window ? around && around->object == window : !around;
      if (isPart && button->IsUsable && AimAt(button->object).Hits() && paths.insert(PathOf(button->object)).second)
        buttons.push_back(button);
    }
    return buttons;
  }
  static std::string PathOf(Ref<Object> object) {
    std::string path;
    for (; object; object = object->Parent()) path = object->Name + "/" + path;
    return path;
  }
};
