/*
 * Loads the app's window under a canvas and measures where it stands for different heights of
 * content and how its panel grows.
 */
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Test.h"
#include "engine/drawing/Painter.h"

struct WindowTest : testing::Test {
  TestWorld world;
  Ref<Object> Open(int contentHeight) {
    auto canvas = world.Load(Format(R"({ "Camera": {}, "Canvas": {}, "children": [{ "use": "app/Window",
      "children": [{ "name": "Panel", "GrowingPanel": {} },
                   { "name": "Content", "children": [{ "name": "Shown", "Frame": { "Size": [0, {0}] } },
                                                     { "name": "Late", "active": false, "Frame": { "Size": [0, 176] } }] }] }] })",
                                    contentHeight));
    world.Play(0.5f);
    return canvas->Child(0);
  }
  // The screen size is shared by all tests, so it is put back.
  ~WindowTest() override { Screen::SetSize({1080, 1920}); }
};

TEST_F(WindowTest, StandsLowerWhereTheLambWouldLoseItsHead) {
  Screen::SetSize({1080, 1440});
  EXPECT_EQ(Open(300)->Get<Frame>()->Offset.y, -80);
  // Taller content pushes the window further down, until the top of the lamb just touches the
  // upper edge at 1440.
  auto high = Open(700);
  EXPECT_LT(high->Get<Frame>()->Offset.y, -80);
  EXPECT_NEAR(high->Child("Lamb")->Get<Frame>()->AreaOnScreen().max.y, 1440, 1);
}

TEST_F(WindowTest, GrowsDownWhenMoreComes) {
  auto panel = Open(300)->Child("Panel")->Get<Frame>();
  auto height = [&] { return panel->Area().Size().y; };
  float before = height(), top = panel->AreaOnScreen().max.y;
  panel->object->Parent()->Child("Content/Late")->SetActive(true);
  world.Play(1 / 60.0f);
  // One frame must not bring the whole growth: the panel gets there gradually.
  EXPECT_LT(height(), before + 100);
  world.Play(0.5f);
  EXPECT_NEAR(height(), before + 200, 1);
  // Of the 200 gained, half goes up and half down.
  EXPECT_NEAR(panel->AreaOnScreen().max.y, top + 100, 1) << "its middle stays";
}
