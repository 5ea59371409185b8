// Whatever happens while a window is open, the player can go on.
#include "AllWindows.h"
#include "engine/interface/Fingers.h"
#include "engine/world/World.h"

struct EveryWindow : AllWindows {
  // In the window that shows, else anywhere.
  static bool HasButton() {
    auto window = WindowManager::Instance ? WindowManager::Instance->activeWindow : Ref<Object>();
    return !ButtonsToPress(window && window->IsActiveInTree() ? window : Ref<Object>()).empty();
  }

  void PressBack() {
    World::Now().fingers->Press(Key::Back);
    Play(1);
  }
  void OpenAnother() {
    auto& windows = *WindowManager::Instance;
    auto other = windows.purchaseNoInternet;
    windows.OpenWindow(other, WindowOpenOrders::Front);
    Play(1);
    windows.CloseWindow(other);
    Play(1);
  }
  void LoseNetwork() {
    WriteMember("LocalConnectivity.IsOffline", "true");
    Play(3);
    EXPECT_TRUE(Until(&HasButton, 20)) << "offline";
    WriteMember("LocalConnectivity.IsOffline", "false");
    Play(1);
  }
  void GoAway() {
    game.Leave(TimeSpan::Hours(1));
    Play(1);
  }
  void Kill() {
    game.Kill();
    Begin();
  }
};

TEST_F(EveryWindow, LeavesAWay) {
  Begin();
  struct Trouble {
    const char* name;
    void (EveryWindow::*happen)();
  };
  static constexpr Trouble troubles[] = {{"back key", &EveryWindow::PressBack},
                                         {"another window", &EveryWindow::OpenAnother},
                                         {"no network", &EveryWindow::LoseNetwork},
                                         {"an hour away", &EveryWindow::GoAway},
                                         {"kill", &EveryWindow::Kill}};
  std::vector<int> left;
  for (int number = 0; number < int(Windows().size()); ++number) left.push_back(number);
  for (auto& next : places) {
    place = next;
    std::erase_if(left, [&](int number) {
      for (auto& trouble : troubles) {
        auto window = Show(number);
        if (!window->IsActiveInTree()) return false;
        SCOPED_TRACE(Format("{0}, {1}", window->Name, trouble.name));
        (this->*trouble.happen)();
        bool ok = Until(&HasButton, 20);
        EXPECT_TRUE(ok);
        if (!ok) game.TakePicture(Format("stuck-{0}-{1}.png", number, trouble.name));
        EXPECT_EQ(game.log.NewErrors(), "");
      }
      return true;
    });
  }
  for (int number : left) std::printf("NEVER %s\n", Windows()[std::size_t(number)]->object->Name.c_str());
}
