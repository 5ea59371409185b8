/*
 * Loads frames, buttons, lists and fields beneath a canvas and checks where they lie and how they
 * answer fingers, wheel and keys. Input given to Fingers is handled in the world's next frame, so
 * tests run one before they look at its effects, while areas can be read right after a change.
 * Places count from the lower left corner of a screen that is 1080 across, whatever its pixels.
 */
#include <SDL.h>

#include "engine/Input.h"
#include "engine/Test.h"
#include "engine/Tween.h"
#include "engine/View.h"
#include "engine/Wheel.h"
#include "engine/interface/Aim.h"
#include "engine/interface/Fingers.h"
#include "engine/world/World.h"

// GoogleTest calls PrintTo to show such values when a check fails.
static void PrintTo(const Vector2& v, std::ostream* out) { *out << v.x << ", " << v.y; }
static void PrintTo(const Area& a, std::ostream* out) {
  *out << a.min.x << ", " << a.min.y << " to " << a.max.x << ", " << a.max.y;
}

// A screen of 1080 x 1920 pixels, filled by a canvas. What a test loads lies on it.
struct Interface : testing::Test {
  TestWorld world;
  Ref<Object> canvas = world.Load(R"({ "name": "Canvas", "Canvas": {}, "children": [{ "Camera": {} }] })");

  Ref<Object> Show(std::string json) {
    auto loaded = world.Load(json);
    loaded->SetParent(canvas, false);
    return loaded;
  }
  Fingers& Finger() { return *World::Now().fingers; }
  // Leaves the finger down, so that a test can look at the pull itself and then let go anywhere
  // with Drop(). The way is cut into equal steps: five frames from 540 to 760 move it by 44 each.
  void Drag(Vector2 from, Vector2 to, int frames = 5) {
    Finger().Press(0, from);
    world.Frames();
    for (int i = 1; i <= frames; ++i) {
      Finger().Move(0, Mix(from, to, float(i) / float(frames)));
      world.Frames();
    }
  }
  void Drop(Vector2 at) {
    Finger().Release(0, at);
    world.Frames();
  }
};

TEST_F(Interface, FramesHangOnTheirAnchors) {
  struct Case {
    const char* frame;
    Area onScreen;
  } cases[] = {
      {R"("Size": [200, 100])", {{440, 910}, {640, 1010}}},
      {R"("Anchor": "Left Top", "Pivot": [0, 1], "Offset": [24, -60], "Size": [200, 100])", {{24, 1760}, {224, 1860}}},
      {R"("Anchor": "Wide Bottom", "Pivot": [0.5, 0], "Size": [-48, 200])", {{24, 0}, {1056, 200}}},
      {R"("Anchor": "Fill")", {{0, 0}, {1080, 1920}}},
      {R"("Anchor": [[1, 0], [2, 1]])", {{1080, 0}, {2160, 1920}}},  // the next page of a pager
  };
  // In the second case the pivot [0, 1] is the frame's upper left corner, which hangs at (0 + 24,
  // 1920 - 60). A wide frame adds its size to the width between its anchors: 1080 - 48 = 1032,
  // which leaves 24 free at each side.
  for (auto& c : cases) {
    auto frame = Show(Format("{ \"Frame\": { {0} } }", c.frame))->Get<Frame>();
    auto area = frame->AreaOnScreen();
    EXPECT_NEAR(Distance(area.min, c.onScreen.min) + Distance(area.max, c.onScreen.max), 0, 0.01)
        << c.frame << " lies at " << testing::PrintToString(area);
  }
}

TEST_F(Interface, CanvasFollowsTheScreen) {
  Screen::SetSize({540, 1200});
  Screen::SetSafeArea({{0, 0.05f}, {1, 0.95f}});
  auto top = Show(R"({ "Frame": { "Anchor": "Top" } })")->Get<Frame>();
  world.Frames();
  // The canvas stays 1080 wide, so 540 x 1200 pixels make it 2400 high. The safe area ends at 0.95
  // of that, which is 2280.
  EXPECT_FLOAT_EQ(top->AreaOnScreen().min.y, 2400);
  canvas->Get<Canvas>()->IsInSafeArea = true;
  EXPECT_FLOAT_EQ(top->AreaOnScreen().min.y, 2280);
}

TEST_F(Interface, ACanvasShowsAllSmallerOnALowScreen) {
  Screen::SetSize({1536, 2048});
  canvas->Get<Canvas>()->LeastHeight = 1920;
  auto window = Show(R"({ "Frame": { "Anchor": "Top", "Size": [960, 1000] } })")->Get<Frame>();
  world.Frames();
  // This screen is 1440 high at 1080 across, so fitting in a height of 1920 shrinks everything by
  // 0.75. The window becomes 720 x 750: it begins at (1080 - 720) / 2 = 180 and reaches 375 below
  // the top.
  EXPECT_FLOAT_EQ(window->AreaOnScreen().min.x, 180);
  EXPECT_FLOAT_EQ(window->AreaOnScreen().min.y, 1440 - 375);
  Screen::SetSize({1080, 2400});
  // A high screen needs no shrinking, so the full 960 leave 60 at each side.
  EXPECT_FLOAT_EQ(window->AreaOnScreen().min.x, 60);
}

TEST_F(Interface, TweenedFramesStayAwayUntilTheirPlaceChanges) {
  auto o = Show(R"({ "Frame": { "Offset": [10, 0], "Size": [100, 100] } })");
  world.Frames();
  EXPECT_EQ(o->LocalPosition(), Vector2(10, 0));
  o->SetLocalPosition({500, 0});
  // Another size doesn't move Home(), so the object has to stay where it was put.
  o->Get<Frame>()->Size = {200, 100};
  world.Frames();
  EXPECT_EQ(o->LocalPosition(), Vector2(500, 0));
  EXPECT_EQ(o->Get<Frame>()->Home(), Vector2(10, 0));
  // A new home does call the object back, and the place set by hand is lost.
  o->Get<Frame>()->Offset = {20, 0};
  world.Frames();
  EXPECT_EQ(o->LocalPosition(), Vector2(20, 0));
}

TEST_F(Interface, MovementsKeepTheirWayWhenTheWindowGetsAnotherSize) {
  auto o = Show(R"({ "Frame": { "Anchor": "Top" } })");
  auto frame = o->Get<Frame>();
  // Home() is (0, 960), half the canvas's height above its middle, so the way goes to 1260. At a
  // height of 2400 home rises by 240, and both ends of the way have to rise with it, to 1200 and
  // 1500.
  auto movement = Tween::MoveLocal(o, frame->Home() + Vector2{0, 300}, 1);
  world.Frames(30);
  Screen::SetSize({1080, 2400});
  world.Frames(40);
  EXPECT_EQ(frame->Home(), Vector2(0, 1200));
  EXPECT_EQ(o->LocalPosition(), Vector2(0, 1500));
  // While it is hidden the height shrinks back; the object has to make up for those 240 once it is
  // shown again.
  o->SetActive(false);
  Screen::SetSize({1080, 1920});
  world.Frames();
  o->SetActive(true);
  world.Frames();
  EXPECT_EQ(o->LocalPosition(), Vector2(0, 1260));
  // The beginning of the way has moved along as well, so it starts from the present home.
  movement.Restart();
  EXPECT_EQ(o->LocalPosition(), Vector2(0, 960));
}

TEST_F(Interface, StacksPlaceWhatIsInThem) {
  struct Case {
    const char* stack;
    std::vector<Area> children;  // of 100 x 40, 60 x 80 and a hidden one, within a frame of 400 x 300
  } cases[] = {
      {R"("Spacing": [0, 10])", {{{-50, 25}, {50, 65}}, {{-30, -65}, {30, 15}}}},
      {R"("Goes": "Right", "Align": "Left Top", "Padding": [[5, 0], [0, 7]])",
       {{{-195, 103}, {-95, 143}}, {{-95, 63}, {-35, 143}}}},
      {R"("Columns": 2, "Spacing": [20, 0], "Align": "Right Bottom")",
       {{{20, -150}, {120, -110}}, {{140, -150}, {200, -70}}}},
      {R"("Goes": "Right", "FillsWidth": true, "FillsHeight": true, "Spacing": [40, 0])",
       {{{-200, -150}, {-110, 150}}, {{-70, -150}, {200, 150}}}},  // by weights of 1 and 3
      {R"("FitsSize": true, "Padding": [[10, 20], [30, 40]])", {{{-60, 10}, {40, 50}}, {{-40, -70}, {20, 10}}}},
  };
  // The first stack is 40 + 10 + 80 = 130 high and so reaches from 65 down to -65. Padding names
  // left and bottom, then right and top: the second begins at -200 + 5 and ends at 150 - 7.
  // Weights share the whole width without the spacing: 360 becomes 90 and 270, whatever the
  // children's own sizes. The last stack fits itself to 140 x 180, which is 100 x 120 and its
  // padding.
  for (auto& c : cases) {
    // The hidden child is larger than the stack, so any room given to it would show in the others'
    // places.
    auto stack = Show(Format(R"({ "Frame": { "Size": [400, 300] }, "Stack": { {0} }, "children": [
      { "Frame": { "Size": [100, 40] } }, { "Frame": { "Size": [60, 80] }, "StackItem": { "Weight": 3 } },
      { "Frame": { "Size": [900, 900] }, "active": false } ] })",
                             c.stack));
    world.Frames();
    for (int i = 0; i < 2; ++i) {
      auto child = stack->Child(i);
      Area area = child->Get<Frame>()->Area();
      // An area is measured from the frame's own place, so the local position is added to get the
      // place within the stack.
      EXPECT_EQ(Area(area.min + child->LocalPosition(), area.max + child->LocalPosition()), c.children[i])
          << c.stack << ", child " << i;
    }
  }
}

TEST_F(Interface, TheLastRowOfAGridIsAlignedLikeTheOthers) {
  // Two columns of 100 with 20 between them reach from -110 to 110. The third child is alone in
  // its row and begins at -50, -110 or 10.
  for (auto& [align, left] : {std::pair{"Center", -50.0f}, {"Left", -110.0f}, {"Right", 10.0f}}) {
    auto grid =
        Show(Format(R"({ "Frame": {}, "Stack": { "FitsSize": true, "Columns": 2, "Spacing": [20, 0], "Align": "{0}" },
      "children": [{ "Frame": { "Size": [100, 40] } }, { "Frame": { "Size": [100, 40] } }, { "Frame": { "Size": [100, 40] } }] })",
                    align));
    world.Frames();
    EXPECT_EQ(grid->Child(0)->LocalPosition().x, -60) << align;
    // The table gives left edges but positions are middles, hence half of the width of 100.
    EXPECT_EQ(grid->Child(2)->LocalPosition().x, left + 50) << align;
  }
}

TEST_F(Interface, BubblesGrowWithTheirTexts) {
  auto bubble = Show(
      R"({ "Frame": { "Size": [400, 0] }, "Stack": { "FitsSize": true, "FillsWidth": true, "Padding": [[20, 10], [20, 10]] },
    "children": [{ "Label": { "Size": 40, "Text": "Hello" } }] })");
  auto frame = bubble->Get<Frame>();
  float oneLine = frame->Area().Size().y;
  bubble->GetInChildren<Label>()->Text = "Hello, does anybody have a life to spare for me?";
  // oneLine is a line and 20 of padding, so two lines would make oneLine * 2 - 20; the long text
  // has to take more than that.
  EXPECT_GT(frame->Area().Size().y, oneLine * 2 - 20);
  EXPECT_EQ(frame->Area().Size().x, 400);
}

// Where Show() puts it, the button covers 440 to 640 across and 910 to 1010 up: middle lies on it,
// and x = 760 beside it.
static const char* button = R"({ "Frame": { "Size": [200, 100] }, "Button": {} })";
constexpr Vector2 middle{540, 960};

TEST_F(Interface, ClicksRunTheirHandlersInOrder) {
  auto b = Show(button)->Get<Button>();
  std::string said;
  auto say = [&said](const char* word) { return [&said, word] { said += word; }; };
  b->Pressed.Add(b.Get(), say("down "));
  b->Released.Add(b.Get(), say("up "));
  b->Clicked.Add(b.Get(), say("a "));
  b->Clicked.Add(b.Get(), say("b "));
  // A handler added twice runs twice, in its turn.
  b->Clicked.Add(b.Get(), say("a "));
  // The commas clear, act and then give the text. It is returned as a copy, so the next clearing
  // doesn't touch it.
  auto after = [&](auto act) { return said.clear(), act(), said; };
  EXPECT_EQ(after([&] { world.Tap(middle); }), "down up a b a ");
  EXPECT_EQ(after([&] { world.Tap({760, 960}); }), "") << "beside it";
  // Coming back to the button before letting go doesn't make a click of it again, but Released is
  // still told.
  EXPECT_EQ(after([&] { Drag(middle, {760, 960}), Drop(middle); }), "down up ") << "it had left";
  EXPECT_EQ(after([&] {
              Finger().Press(0, middle), Finger().Release(0, middle);
              world.Frames(2);
            }),
            "down up a b a ")
      << "both between two frames";
  b->IsUsable = false;
  // Click() called from code is held back just like a tap.
  EXPECT_EQ(after([&] { world.Tap(middle), b->Click(); }), "");
  b->IsUsable = true;
  Pointer::SetEnabled(false);
  EXPECT_EQ(after([&] { world.Tap(middle), b->Click(); }), "");
}

TEST_F(Interface, ButtonsSinkAndSpringBack) {
  auto b = Show(button);
  b->SetLocalScale({2, 2});
  world.Frames();
  Finger().Press(0, middle);
  world.Frames(4);
  // Sinking multiplies the scale that the button had: 2 * 0.94 = 1.88. Springing back swings to
  // about 2 * 1.05 = 2.1 before it rests at 2.
  EXPECT_FLOAT_EQ(b->LocalScale().x, 1.88f);
  Finger().Release(0, middle);
  float largest = 0;
  for (int i = 0; i < 10; ++i) {
    world.Frames();
    largest = std::max(largest, b->LocalScale().x);
  }
  EXPECT_NEAR(largest, 2.1f, 0.02f);
  EXPECT_EQ(b->LocalScale(), Vector2(2, 2));

  Finger().Press(0, middle);
  world.Frames(4);
  b->SetActive(false);
  EXPECT_EQ(b->LocalScale(), Vector2(2, 2)) << "as it will be shown again";
}

TEST_F(Interface, TouchesReachWhatLiesOnTop) {
  auto below = Show(button), above = Show(button);
  EXPECT_EQ(Pointer::At(middle), above);
  // Without TakesTouches the upper button lets touches through to what lies below it.
  above->Add<Group>()->TakesTouches = false;
  EXPECT_EQ(Pointer::At(middle), below);
  below->SetLocalScale({0, 0});
  EXPECT_FALSE(Pointer::At(middle));
  below->SetLocalScale({1, 1});
  // The mask leaves 595 to 645 across, so the middle of the button is cut away while x = 620 can
  // still be touched.
  auto mask = Show(R"({ "Frame": { "Size": [50, 50], "Offset": [80, 0] }, "Mask": {} })");
  below->SetParent(mask);
  EXPECT_FALSE(Pointer::At(middle));
  EXPECT_EQ(Pointer::At({620, 960}), below);
  EXPECT_TRUE(AimAt(below).Hits()) << "on the part that shows";
  // Moved 500 aside, the button has no part left within the mask, so there is nowhere to aim.
  below->Get<Frame>()->Offset = {500, 0};
  EXPECT_FALSE(AimAt(below).Hits());
}

TEST_F(Interface, TouchesFollowTheOrderOfDrawing) {
  auto show = [&](const char* more) {
    return Show(Format(R"({ "Frame": { "Size": [200, 100] }, "Button": {}, {0} })", more));
  };
  show(R"("Picture": {})");
  auto cover = show(R"("name": "Cover")");
  EXPECT_EQ(Pointer::At(middle), cover) << "also without a picture";
  auto high = show(R"("Picture": { "Order": 5 })");
  // Comes later in the tree, but its lower Order keeps it below the one with 5.
  show(R"("Picture": { "Order": 4 })");
  EXPECT_EQ(Pointer::At(middle), high);
  // Seen from outside, the sorted group counts with its own 6; the picture's -1 matters only
  // within it.
  auto inGroup = show(R"("Group": { "IsSorted": true, "Order": 6 }, "Picture": { "Order": -1 })");
  show(R"("Picture": { "Order": 5 })");
  EXPECT_EQ(Pointer::At(middle), inGroup);
  auto popup = show(R"("children": [{ "Picture": { "Layer": "Popup" } }])");
  EXPECT_EQ(Pointer::At(middle), popup) << "where the picture below it lies";

  // The ball is 2 units or 200 places high, from 860 to 1060, while the buttons end at 1010. So
  // its rim can be touched at y = 1050, but its middle can't.
  auto ball = world.Load(R"({ "layer": "Ball", "Picture": { "Size": [2, 2] }, "Touchable": {} })");
  // Child 0 is the camera that the fixture has loaded; limited to this layer, it leaves the ball
  // to the lower camera.
  canvas->Child(0)->Get<Camera>()->Shows = {"Default"};
  world.Load(R"({ "Camera": { "Order": -1, "Shows": "Ball" } })");
  EXPECT_EQ(Pointer::At(middle), popup) << "the upper camera's";
  EXPECT_EQ(Pointer::At({540, 1050}), ball);
  EXPECT_EQ(AimAt(ball).coveredBy, Ref<Object>()) << "its edge is free";
  EXPECT_NE(AimAt(ball).at, middle);
}

TEST_F(Interface, WhatGoesWhilePressedIsLetGo) {
  auto hidden = Show(button), gone = Show(button);
  int clicks = 0, releases = 0;
  hidden->Get<Button>()->Clicked.Always([&] { ++clicks; });
  hidden->Get<Button>()->Released.Always([&] { ++releases; });
  Finger().Press(0, middle);
  world.Frames();
  // The other button lies right below, but the finger went down on this one, so letting go must
  // not click what is left.
  gone->DestroyNow();
  Drop(middle);
  EXPECT_TRUE(Pointer::IsOverInterface());

  Finger().Press(0, middle);
  world.Frames();
  // Hiding ends the press, and showing the button again doesn't resume it: in the end there is one
  // release and no click.
  hidden->SetActive(false);
  world.Frames();
  hidden->SetActive(true);
  Drop(middle);
  EXPECT_EQ(clicks, 0);
  EXPECT_EQ(releases, 1);
  EXPECT_TRUE(Pointer::WasReleased() && Pointer::IsOverInterface()) << "no tap for the world behind it";
  EXPECT_EQ(world.Log(), "");
}

TEST_F(Interface, ASecondTapMeansWhatWasThere) {
  auto clicksOn = [this](Vector2 offset) {
    auto shown = Show(button);
    shown->Get<Frame>()->Offset = offset;
    // The handler goes on counting after clicksOn has returned, so both sides share the number.
    auto clicks = std::make_shared<int>(0);
    shown->Get<Button>()->Clicked.Always([clicks] { ++*clicks; });
    return std::pair(shown, clicks);
  };
  auto [below, clicksBelow] = clicksOn({});
  auto [above, clicksAbove] = clicksOn({});
  auto [other, clicksOnOther] = clicksOn({300, 0});
  // This click uncovers the button below, where a quick second tap meant for this one would now
  // land.
  above->Get<Button>()->Clicked.Always([above = above] { above->SetActive(false); });
  world.Tap(middle);
  // 50 places away from the first tap still counts as the same spot.
  world.Tap(middle + Vector2(40, 30));
  EXPECT_EQ(*clicksBelow, 0);
  world.Tap({840, 960});
  EXPECT_EQ(*clicksOnOther, 1) << "anywhere else taps count at once";
  world.Tap(middle);
  world.Tap(middle);
  EXPECT_EQ(*clicksBelow, 2) << "nothing has changed since";
  // Declares the last tap answered although nothing has changed on the screen. A tap on the same
  // spot is then ignored after 0.35 seconds but not 0.1 seconds later, so an ignored tap doesn't
  // start the wait anew.
  Pointer::TapIsAnswered();
  world.Play(0.35f);
  world.Tap(middle);
  EXPECT_EQ(*clicksBelow, 2);
  world.Play(0.1f);
  world.Tap(middle);
  EXPECT_EQ(*clicksBelow, 3);
}

TEST_F(Interface, WhatIsDeafStillCovers) {
  auto below = Show(button), window = Show(button);
  int clicks = 0;
  for (auto& one : {below, window}) one->Get<Button>()->Clicked.Always([&] { ++clicks; });
  // Unlike a group that takes no touches, a deaf one still stops them: neither its own button nor
  // the one below is clicked.
  window->Add<Group>()->IsDeaf = true;
  world.Tap(middle);
  EXPECT_EQ(clicks, 0);
  EXPECT_TRUE(Pointer::IsOverInterface());
}

TEST_F(Interface, ListsScrollUnderTheirButtons) {
  // A row of pages, the first with a list that goes down.
  auto pages =
      Show(
          R"({ "Frame": { "Anchor": "Fill" }, "ScrollView": { "IsHorizontal": true, "IsVertical": false, "IsPaged": true },
    "children": [{ "Frame": { "Size": [3240, 1920] }, "children": [
      { "Frame": { "Anchor": "Left", "Offset": [540, 0], "Size": [1080, 1000] }, "ScrollView": {}, "children": [
        { "Frame": { "Size": [1080, 3000] }, "children": [{ "Frame": { "Anchor": "Fill" }, "Button": {} }] }] }] }] })")
          ->Get<ScrollView>();
  auto list = pages->object->Child("")->Child("")->Get<ScrollView>();
  int clicks = 0;
  list->object->GetInChildren<Button>()->Clicked.Always([&] { ++clicks; });
  world.Frames();
  EXPECT_EQ(list->Position(), Vector2(0, 1));

  Drag(middle, {540, 1260}, 15);
  // Let go while moving, the list would glide on and its end place would depend on the speed.
  world.Frames(10);  // the finger rests
  Drop({540, 1260});
  world.Play(1);
  // Of 3000 the frame shows 1000, so 2000 are left to scroll, and 1 is the top. The check allows
  // 20 places either way.
  EXPECT_NEAR(list->Position().y, 1 - 280 / 2000.0, 0.01);
  EXPECT_FLOAT_EQ(pages->Position().x, 0);

  // The list is about 280 below its top and is pulled back by 500, which takes it past the end;
  // after the drop it springs back.
  Drag(middle, {540, 460}, 15);
  EXPECT_GT(list->Position().y, 1) << "pulled over its end";
  Drop({540, 460});
  world.Play(1);
  EXPECT_FLOAT_EQ(list->Position().y, 1);

  // The wheel turns what lies under the pointer, so the pointer is put on the list first.
  Finger().Move(0, middle);
  Finger().TurnWheel(-200);
  float leftOver = 0;
  // What the list has used must not show up in Turned() in any of the frames.
  for (int i = 0; i < 90; ++i) world.Frames(1), leftOver += Wheel::Turned();
  EXPECT_NEAR(list->Position().y, 1 - 200 / 2000.0, 0.03);
  EXPECT_EQ(leftOver, 0) << "only for what isn't a list";
  list->SetPosition({0, 1});

  Drag({900, 960}, {600, 960});
  Drop({600, 960});
  world.Play(1);
  // Three pages leave two widths to scroll, so the second lies at 0.5. A quick pull of 300, less
  // than half a page, is enough to turn it.
  EXPECT_FLOAT_EQ(pages->Position().x, 0.5f) << "the second of three";
  EXPECT_EQ(clicks, 0);
  // The button is on the first page, so the row has to go back before the tap.
  pages->SetPosition({0, 0});
  world.Tap(middle);
  EXPECT_EQ(clicks, 1);
}

TEST_F(Interface, LongListsUseFewRows) {
  world.Define("test/Row", R"({ "Frame": { "Anchor": "Wide Top", "Size": [0, 100] }, "Label": {} })");
  auto list = Show(R"({ "Frame": { "Size": [800, 950] }, "ScrollList": { "Row": "test/Row", "Spacing": 20 } })")
                  ->Get<ScrollList>();
  int filled = 0;
  list->RowNeeded.Always([&](Ref<Object> row, int index) {
    row->Get<Label>()->Text = Format("{0}", index);
    ++filled;
  });
  auto shown = [&] {
    std::string all;
    for (auto& row : list->Content()->object->Children())
      if (row->IsActive()) all += row->Get<Label>()->Text + " ";
    return all;
  };
  list->Refill(500);
  // Rows begin 120 apart: number 7 begins at 840, within the 950 of the list, and number 8 at 960,
  // just outside.
  EXPECT_EQ(shown(), "0 1 2 3 4 5 6 7 ");
  EXPECT_EQ(filled, 8);
  list->Refill(500, 250);
  EXPECT_EQ(shown(), "250 251 252 253 254 255 256 257 ");
  list->SetPosition({0, 0});
  world.Frames();
  // All rows take 500 * 120 - 20 = 59980, so the view begins at 59030. Row 491 ends at 59020 and
  // is just out of sight.
  EXPECT_EQ(shown(), "492 493 494 495 496 497 498 499 ");
  EXPECT_EQ(list->RowAt(499)->Get<Label>()->Text, "499");
  EXPECT_FALSE(list->RowAt(0));
  // Scrolled by 90, for example, the list shows parts of rows 0 to 8; more than nine can't be seen
  // at once.
  EXPECT_LE(list->Content()->object->ChildCount(), 9);
  auto area = list->RowAt(499)->Get<Frame>()->AreaOnScreen();
  EXPECT_NEAR(area.min.y, 960 - 475, 0.5);
  EXPECT_NEAR(area.Size().x, 800, 0.5);
  // With -1 the list isn't sent to a certain row; two rows fill less than the frame, so it ends up
  // at the beginning.
  list->Refill(2, -1);
  EXPECT_EQ(shown(), "0 1 ");

  // New rows don't stop a list that glides.
  list->Refill(500);
  Drag({540, 700}, {540, 1000});
  Drop({540, 1000});
  float before = list->Content()->object->LocalPosition().y;
  list->Refill(400, -1);
  EXPECT_EQ(list->Content()->object->LocalPosition().y, before);
  world.Frames(10);
  EXPECT_GT(list->Content()->object->LocalPosition().y, before + 50);
}

TEST_F(Interface, TextFieldsCountLetters) {
  auto field = Show(R"({ "Frame": { "Size": [200, 100] }, "TextField": { "MaxLength": 4 } })")->Get<TextField>();
  // No field is being written in yet, so this letter must be lost.
  Finger().Write("x");
  world.Tap(middle);
  EXPECT_TRUE(field->IsWriting());
  // The line break is dropped and the rest cut at four letters, which are seven bytes in UTF-8;
  // counting bytes would cut too early.
  Finger().Write("Żół\nwie");
  world.Frames();
  EXPECT_EQ(field->Text, "Żółw");
  // Each press takes away a whole letter, two bytes for some, so that just the first is left.
  Finger().Press(Key::Erase), Finger().Press(Key::Erase), Finger().Press(Key::Erase);
  Finger().Write("🐑");
  world.Frames();
  EXPECT_EQ(field->Text, "Ż🐑");
  Finger().Press(Key::Back);
  world.Frames();
  EXPECT_FALSE(field->IsWriting() || Pointer::WasBackPressed()) << "it only closed the keyboard";
  Finger().Press(Key::Back);
  world.Frames();
  EXPECT_TRUE(Pointer::WasBackPressed());
}

TEST_F(Interface, TogglesAndSlidersTellTheirChanges) {
  auto toggle =
      Show(R"({ "Frame": { "Size": [200, 100] }, "Toggle": { "ShownWhenOn": "On" }, "children": [{ "name": "On" }] })")
          ->Get<Toggle>();
  std::string said;
  toggle->Changed.Always([&](bool isOn) { said += isOn ? "on " : "off "; });
  EXPECT_FALSE(toggle->object->Child("On")->IsActive());
  world.Tap(middle);
  // It is on already, so Changed must not run a second time.
  toggle->Set(true);
  EXPECT_TRUE(toggle->object->Child("On")->IsActive());
  world.Tap(middle);
  EXPECT_EQ(said, "on off ");

  auto slider =
      Show(R"({ "Frame": { "Size": [400, 100] }, "Slider": { "Min": 2, "Max": 6, "IsWhole": true } })")->Get<Slider>();
  slider->Changed.Always([&](float value) { said += Format("{0} ", value); });
  said.clear();
  Drag({450, 960}, {900, 960});
  // The slider covers 340 to 740, 100 places for each whole number: 450 is 3.1 and gives 3. The
  // finger moves by 90 a frame, and past 740 the value stays at 6 and isn't told again.
  EXPECT_EQ(said, "3 4 5 6 ");
}

TEST_F(Interface, TheDeviceCountsFromTheTop) {
  SDL_Event e{};
  e.type = SDL_MOUSEBUTTONDOWN;
  e.button.button = SDL_BUTTON_LEFT;
  e.button.x = 100, e.button.y = 20;
  Finger().Take(e);
  // SDL also reports touches as mouse events with this id; taken as a press of its own, it would
  // move the pointer to x = 500.
  e.button.which = SDL_TOUCH_MOUSEID;  // the echo of a finger
  e.button.x = 500;
  Finger().Take(e);
  world.Frames();
  EXPECT_TRUE(Pointer::WasPressed());
  // SDL counts y from the top, so 20 becomes 1920 - 20 = 1900.
  EXPECT_EQ(Pointer::Position(), Vector2(100, 1900));
  e = {};
  e.type = SDL_FINGERDOWN;
  // Fingers come as parts of the screen, from 0 to 1: 0.25 from the top is 1920 * 0.75 = 1440. The
  // mouse is still down and is the first of the two touches.
  e.tfinger.x = 0.5f, e.tfinger.y = 0.25f;
  Finger().Take(e);
  world.Frames();
  ASSERT_EQ(Pointer::Touches().size(), 2u);
  EXPECT_EQ(Pointer::Touches()[1].position, Vector2(540, 1440));
}
