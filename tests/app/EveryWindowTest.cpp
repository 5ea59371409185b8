// Whatever happens while a window is open, the player can go on.
#include "AllWindows.h"
#include "engine/interface/Fingers.h"
#include "engine/world/World.h"

// Try puts one window through the four troubles in turn, and after each one the player must still
// find something to press.
struct EveryWindow : AllWindows {
  // An active window that isn't shown in the tree counts as none. An empty Ref then makes the
  // search look for buttons beside the windows.
  static bool HasButton() {  // in the window that shows, else anywhere
    auto window = WindowManager::Instance ? WindowManager::Instance->activeWindow : Ref<Object>();
    return !ButtonsToPress(window && window->IsActiveInTree() ? window : Ref<Object>()).empty();
  }

  void OpenAnother() {
    auto& windows = *WindowManager::Instance;
    auto other = windows.purchaseNoInternet;
    windows.OpenWindow(other, WindowOpenOrders::Front);
    Play(0.5f);
    windows.CloseWindow(other);
  }
  // The button must come while the network is still away, so the check stands before the line that
  // brings it back.
  void LoseNetwork() {
    WriteMember("LocalConnectivity.IsOffline", "true");
    Play(1);
    EXPECT_TRUE(Until(&HasButton, 15));
    WriteMember("LocalConnectivity.IsOffline", "false");
  }
  void GoAway() { game.Leave(TimeSpan::Hours(1)); }
  void PressBack() { World::Now().fingers->Press(Key::Back); }

  void Try(int number) {
    struct Trouble {
      const char* name;
      void (EveryWindow::*happen)();
    };
    static constexpr Trouble troubles[] = {{"another window", &EveryWindow::OpenAnother},
                                           {"no network", &EveryWindow::LoseNetwork},
                                           {"an hour away", &EveryWindow::GoAway},
                                           {"back key", &EveryWindow::PressBack}};
    auto window = Windows()[std::size_t(number)]->object;
    for (auto& trouble : troubles) {
      SCOPED_TRACE(Format("{0}, {1}", window->Name, trouble.name));
      // The window stays open from one trouble to the next and is shown again only if the last
      // trouble closed it, as the back key may.
      if (!window->IsActiveInTree()) window = Show(number);
      (this->*trouble.happen)();
      Play(0.7f);
      EXPECT_TRUE(Until(&HasButton, 15));
      EXPECT_EQ(game.log.NewErrors(), "");
    }
  }
};

TEST_F(EveryWindow, LeavesAWay) {
  // Both messages are announced before Begin, as Try fails on any new error in the log.
  for (auto missing : {"used a MapGift that isn't there", "Given play on fail count not defined"})
    game.log.Expect(missing);  // what these windows are about
  Begin();
  std::vector<int> left;
  for (int number = 0; number < int(Windows().size()); ++number) left.push_back(number);
  for (auto& next : places) {
    place = next;
    // A window leaves the list at the first place where it has a button, so later places only get
    // those that had none so far.
    std::erase_if(left, [this](int number) {
      if (ButtonsToPress(Show(number)).empty()) return false;
      Try(number);
      return true;
    });
  }
  EXPECT_LT(left.size(), 10u);  // these have nothing to press without what they are about
}
