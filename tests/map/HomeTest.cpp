/*
 * Turns the pages of the home screen by swipe, by button and by call, and checks which page is
 * reached and which ones are active meanwhile. A turn takes time and first waits for an open popup
 * to close, so the tests play the world for measured spans and look both during and after them.
 * The bars follow the same events: they leave for some pages and windows and come back afterwards.
 */
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/interface/Fingers.h"
#include "engine/world/World.h"
#include "map/MapBarsMovement.h"
#include "map/ScrollMenu.h"

struct Home : testing::Test {
  TestWorld world;
  Ref<Object> root = world.Load(R"({
    "Camera": {}, "WindowManager": {},
    "children": [{ "name": "Canvas", "Canvas": {}, "children": [{ "use": "map/home/Home" }] },
                 { "name": "Popup", "active": false, "PopupEnums": { "OpenMap": true } }] })");
  // Read after root has been loaded, because the pager comes with it; the order of these members
  // matters.
  Ref<ScrollMenu> pager = ScrollMenu::Instance;

  Home() {
    Scenes::Active()->Name = "Map0";
    world.Frames(2);
  }
  int Page() const { return pager->GetCurrentPageNumber(); }
  std::string Shown() const {
    std::string all;
    for (auto& page : pager->ScrollCanvases)
      if (page->IsActive()) all += page->Name + " ";
    return all;
  }
  void Swipe(float way, int frames) {
    auto& fingers = *World::Now().fingers;
    Vector2 from{540, 800};
    fingers.Press(0, from);
    for (int i = 1; i <= frames; ++i) {
      world.Frames();
      fingers.Move(0, from + Vector2{way * float(i) / float(frames), 0});
    }
    fingers.Release(0, from + Vector2{way, 0});
    // Gives the page time to come to rest before its number is read.
    world.Play(1.5f);
  }
};

TEST_F(Home, TurnsAPageForAQuickSwipe) {
  // 150 pixels turn the page in 10 frames (0.2 s) but not in 15, and 90 are too few even in 5. A
  // slow drag of 40 frames falls back at 400 and turns at 540; 700 still turns one page, not two.
  // Pages 0 and 4 are the ends.
  struct Case {
    int from;
    float way;
    int frames;  // of 1/50 s
    int to;
  } cases[] = {
      {2, -150, 10, 3}, {2, -150, 15, 2}, {2, -90, 5, 2},  {2, 150, 10, 1}, {3, -150, 10, 4},
      {0, 150, 10, 0},  {4, -150, 10, 4}, {1, 400, 40, 1}, {2, 540, 40, 1}, {2, -700, 40, 3},
  };
  for (auto& c : cases) {
    pager->LerpToPage(c.from);
    world.Play(1.5f);
    Swipe(c.way, c.frames);
    EXPECT_EQ(Page(), c.to) << "from " << c.from << " by " << c.way << " in " << c.frames << " frames";
  }
}

TEST_F(Home, ShowsOnlyWhatIsSeen) {
  EXPECT_EQ(Shown(), "Map ");
  pager->LerpToPage(4);
  world.Frames();
  // On the way from page 2 to 4 the page between them has to be active as well, since it passes
  // through the view.
  EXPECT_EQ(Shown(), "Map Team Leaderboard ");
  world.Play(1.5f);
  EXPECT_EQ(Shown(), "Leaderboard ");
  EXPECT_EQ(WindowManager::Instance->ScrollRectCanvasIndex, 4);
  pager->LerpToPage(9);
  world.Play(1);
  EXPECT_EQ(Page(), 4);
}

TEST_F(Home, ClosesAPopupBeforeItTurns) {
  auto& windows = *WindowManager::Instance;
  auto popup = root->Child("Popup");
  windows.OpenWindow(popup, WindowOpenOrders::NormalPriority);
  Pressed(Buttons::BarMain_Store).Raise({});
  // After 0.3 seconds the popup is gone but the page has not turned yet; 0.2 seconds later it has.
  world.Play(0.3f);
  EXPECT_EQ(Page(), 2);
  EXPECT_FALSE(popup->IsActive());
  world.Play(0.2f);
  EXPECT_EQ(Page(), 1);
}

TEST_F(Home, TurnsToThePageThatWasChosenLast) {
  auto popup = root->Child("Popup");
  WindowManager::Instance->OpenWindow(popup, WindowOpenOrders::NormalPriority);
  pager->LerpToPage(1);
  // Short enough that the turn to page 1 is still waiting when page 3 is chosen. If it were not
  // dropped, it could run late and win.
  world.Play(0.2f);
  pager->LerpToPage(3);
  world.Play(1);
  EXPECT_EQ(Page(), 3) << "the first turn still waited for the popup";
}

TEST_F(Home, MovesItsBarsOutOfTheWay) {
  auto bars = MapBarsMovement::Instance->mapBarsContainer;
  Vector2 home = bars->LocalPosition();
  pager->LerpToPage(0);
  world.Play(1);
  EXPECT_EQ(bars->LocalPosition().y, home.y + 500);
  pager->LerpToPage(3);
  world.Play(1);
  EXPECT_EQ(bars->LocalPosition(), home);

  auto popup = world.Load(R"({ "AutoMapBarCloseAnimation": {} })");
  world.Play(1);
  EXPECT_EQ(bars->LocalPosition().y, home.y + 500);
  popup->SetActive(false);
  world.Play(1);
  EXPECT_EQ(bars->LocalPosition(), home);

  auto& windows = *WindowManager::Instance;
  auto json = R"({ "active": false, "PopupEnums": { "OpenTeam": true }, "AutoMapBarCloseAnimation": {} })";
  auto first = world.Load(json);
  windows.OpenWindow(first, WindowOpenOrders::NormalPriority);
  windows.OpenWindow(world.Load(json), WindowOpenOrders::NormalPriority);
  world.Play(1);
  // The second window was asked for while the first was open, so this is the moment when the bars
  // could slip back for an instant.
  windows.CloseWindow(first);
  world.Play(0.35f);
  EXPECT_EQ(bars->LocalPosition().y, home.y + 500) << "nor do they come between two such windows";
}
