/*
 * Loads worlds from JSON, draws them onto a Device of 108 x 192 pixels and compares the colours
 * found at chosen places. Draw() keeps the pixels that At() reads, so it has to run after each
 * change and before any look. Some tests go around the Painter: they count how often the device
 * has textures filled, compute places through cameras, halve an array of pixels or ask a window
 * for its size.
 */
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Pictures.h"
#include "engine/Test.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/SmallerCopies.h"

// A world, and a small picture of it. Places are those of a 1080 x 1920 screen.
class DrawingTest : public testing::Test {
 protected:
  static constexpr int width = 108, height = 192;

  DrawingTest() {
    setenv("SDL_VIDEODRIVER", "none", 1);  // without OpenGL it starts at once, and is the same everywhere
    device = std::make_unique<Device>(Device::Kind::Picture, width, height, "");
  }
  int Draw() {  // how many calls it took
    Painter(*device).Draw();
    pixels = device->Pixels();
    return device->CallsInFrame();
  }
  std::string At(float x, float y) const {  // "red", or as a number
    static const std::map<std::string, std::string> names{
        {"ff0000", "red"}, {"00ff00", "green"}, {"0000ff", "blue"}, {"000000", "none"}, {"ffffff", "white"}};
    // Ten places make one pixel, and y counts upwards while rows are stored from the top: (540,
    // 960) is column 54 of row 191 - 96 = 95, so its bytes begin at (95 * 108 + 54) * 4 = 41256.
    // Places outside the screen would read beyond the pixels.
    auto* pixel = &pixels[std::size_t((height - 1 - int(y) / 10) * width + int(x) / 10) * 4];
    char text[7];
    std::snprintf(text, sizeof text, "%02x%02x%02x", pixel[0], pixel[1], pixel[2]);
    auto name = names.find(text);
    return name == names.end() ? text : name->second;
  }

  TestWorld world;
  std::unique_ptr<Device> device;
  std::vector<std::uint8_t> pixels;
};

TEST_F(DrawingTest, WhatLiesOnTopDecidedByLayerOrderAndTree) {
  struct Case {
    const char* why;
    const char* things;
    const char* seen;
  };
  for (auto& [why, things, seen] : std::initializer_list<Case>{
           {"later in the tree", R"({"Red": {}}, {"Blue": {}})", "blue"},
           {"the order", R"({"Red": {"Order": 1}}, {"Blue": {}})", "red"},
           {"the layer before the order", R"({"Red": {"Layer": "Game"}}, {"Blue": {"Order": 9}})", "red"},
           {"a sorted group is one thing",
            R"({"Group": {"IsSorted": true, "Order": 1}, "children": [{"Red": {"Order": -5}}]}, {"Blue": {}})", "red"},
           {"inside it the parts are sorted",
            R"({"Group": {"IsSorted": true}, "children": [{"Red": {"Order": 2}}, {"Green": {"Order": 1}}]})", "red"},
           {"a group within a group",
            R"({"Group": {"IsSorted": true}, "children": [
                  {"Group": {"IsSorted": true, "Order": 1}, "children": [{"Red": {}}]}, {"Green": {"Layer": "Default"}}]})",
            "red"},
           {"switched off", R"({"Red": {}}, {"active": false, "children": [{"Blue": {}}]})", "red"}}) {
    std::string json = things;
    // Writes the short names out as pictures: "Red": {"Order": 1} becomes "Picture": {"Color":
    // "#FF0000", "Size": {"x": 1, "y": 1}, "Order": 1}. The inner loop ends because the replaced
    // text no longer holds the name.
    for (auto [name, color] : {std::pair{"Red", "#FF0000"}, {"Green", "#00FF00"}, {"Blue", "#0000FF"}})
      for (std::size_t at; (at = json.find(Format("\"{0}\": {", name))) != json.npos;) {
        // Quotes, colon, blank and brace are five characters more than the name.
        auto end = at + std::strlen(name) + 5;
        // If the braces were empty, a comma after the size would break the JSON.
        json.replace(
            at, end - at,
            Format(R"("Picture": {"Color": "{0}", "Size": {"x": 1, "y": 1}{1} )", color, json[end] == '}' ? "" : ","));
      }
    auto scene = world.Load(R"({"Camera": {}, "children": [)" + json + "]}");
    Draw();
    EXPECT_EQ(At(540, 960), seen) << why;
    // The world lives on through all cases, so the next one would otherwise be drawn together with
    // this one.
    scene->DestroyNow();
  }
}

TEST_F(DrawingTest, GroupsFadeAllBelowThem) {
  world.Load(R"({"Camera": {}, "Group": {"Alpha": 0.5}, "children": [
    {"Group": {"Alpha": 0.4}, "children": [{"Picture": {"Size": {"x": 1, "y": 1}}}]}]})");
  Draw();
  // The alphas multiply: 0.5 * 0.4 = 0.2 of white over black is 51, and the first two digits of
  // At() are the red part.
  EXPECT_NEAR(std::stoi(At(540, 960).substr(0, 2), nullptr, 16), 0.2f * 255, 1);
}

TEST_F(DrawingTest, CamerasShowTheirLayersInTheirPartOfTheScreen) {
  world.Load(R"({"children": [
    {"Camera": {"Shows": "Default"}},
    {"at": [100, 0], "Camera": {"Shows": "Map", "Order": 1, "View": {"min": {"x": 0.5, "y": 0.5}, "max": {"x": 1, "y": 1}},
                                "Clears": true, "Background": "#0000FF"}},
    {"Picture": {"Size": {"x": 8, "y": 16}, "Color": "#FF0000"}},
    {"at": [100, 0], "layer": "Map", "Picture": {"Size": {"x": 2, "y": 2}, "Color": "#00FF00"}}]})");
  Draw();
  EXPECT_EQ(At(300, 300), "red");
  EXPECT_EQ(At(810, 1440), "green") << "the middle of the second view";
  // The second view reaches from (540, 960) to the upper right corner of the screen, so this place
  // is within it, but away from the green picture in its middle.
  EXPECT_EQ(At(600, 1000), "blue") << "its background covers the first";
  // With 100 places to a unit the red picture covers 140 to 940 across and 160 to 1760 up, which
  // leaves the corners free.
  EXPECT_EQ(At(10, 10), "none");
}

TEST_F(DrawingTest, ACanvasCanHaveACameraOfItsOwn) {
  auto scene = world.Load(R"({"children": [
    {"Camera": {}},
    {"name": "Interface", "at": [50, 0], "Camera": {"Order": 1, "Shows": ""}},
    {"name": "Bars", "Canvas": {"Camera": "../Interface"}, "children": [
      {"Frame": {"Size": [200, 200]}, "Picture": {"Color": "#00FF00"}, "Touchable": {}}]},
    {"Picture": {"Size": {"x": 8, "y": 16}, "Color": "#FF0000"}}]})");
  Draw();
  EXPECT_EQ(At(540, 960), "green") << "over all that the other one shows";
  // The green frame covers 440 to 640 across, so here the first camera's picture is still seen.
  EXPECT_EQ(At(300, 300), "red");
  auto button = scene->Child("Bars")->Child(0);
  // Touches have to go through the same camera as the drawing, or the button would be seen in one
  // place and pressed in another.
  EXPECT_EQ(Pointer::At({540, 960}), button);
  EXPECT_EQ(Camera::Of(button)->object->Name, "Interface");
}

TEST_F(DrawingTest, PlacesGoFromCameraToCamera) {
  world.Load(R"({"children": [
    {"name": "World", "at": [3, -2], "Camera": {"Height": 9.6}},
    {"name": "Interface", "at": [5.4, 9.6], "layer": "Interface", "Camera": {"Order": 1, "Shows": "Interface"}},
    {"name": "Turned", "turn": 90, "Camera": {"Order": 2, "View": {"min": {"x": 0, "y": 0}, "max": {"x": 1, "y": 0.5}}}}]})");
  auto cameras = Camera::All();
  ASSERT_EQ(cameras.size(), 3u);
  auto expectNear = [](Vector2 place, float x, float y) {
    EXPECT_NEAR(place.x, x, 0.01f);
    EXPECT_NEAR(place.y, y, 0.01f);
  };
  expectNear(cameras[0]->ToScreen({3, -2}), 540, 960);
  // A Height of 9.6 over 1920 places makes 200 to a unit, so one unit right and up from the camera
  // is 540 + 200 and 960 + 200.
  expectNear(cameras[0]->ToScreen({4, -1}), 740, 1160);
  expectNear(cameras[0]->ToWorld({740, 1160}), 4, -1);
  // Goes by way of the screen: (740, 1160) is 200 right of and above its middle, which is 2 units
  // for the other camera at 100 places each, added to its own place of (5.4, 9.6).
  expectNear(cameras[0]->Convert({4, -1}, cameras[1]), 7.4f, 11.6f);
  // The view is 9.6 high and 9.6 * 1080 / 1920 = 5.4 wide; half of each is taken from (3, -2).
  expectNear(cameras[0]->Seen().min, 0.3f, -6.8f);
  // The lower half of the screen has its middle at (540, 480) and 960 / 19.2 = 50 places to a
  // unit. The quarter turn makes the world's up the screen's right.
  expectNear(cameras[2]->ToScreen({0, 1}), 590, 480);
  // Unturned, the view would be 21.6 wide and 19.2 high; the turn swaps the sides.
  expectNear(cameras[2]->Seen().Size(), 19.2f, 21.6f);
  EXPECT_EQ(Camera::Of(cameras[1]->object), cameras[0]) << "the first that shows all";
}

TEST_F(DrawingTest, MasksCutWhatIsBelowThem) {
  // The canvas's scale of 0.01 makes its units as large as places on the screen. The outer mask
  // leaves 340 to 740 across and 760 to 1160 up, and the inner one narrows this to 440 to 640
  // across.
  world.Load(R"({"Camera": {}, "children": [
    {"scale": [0.01, 0.01], "Canvas": {}, "children": [
      {"Frame": {"Size": {"x": 400, "y": 400}}, "Mask": {}, "children": [
        {"Picture": {"Size": {"x": 1000, "y": 200}, "Color": "#FF0000"}},
        {"Frame": {"Size": {"x": 200, "y": 1000}}, "Mask": {}, "children": [
          {"Picture": {"Size": {"x": 1000, "y": 1000}, "Color": "#00FF00", "Order": -1}}]}]}]}]})");
  world.Frames();
  Draw();
  // The green picture lies here too, but its Order of -1 puts it below the red one.
  EXPECT_EQ(At(540, 960), "red");
  EXPECT_EQ(At(720, 960), "red");
  EXPECT_EQ(At(760, 960), "none");
  EXPECT_EQ(At(540, 1140), "green");
  EXPECT_EQ(At(540, 1180), "none") << "both masks hold";
  EXPECT_EQ(At(660, 1140), "none");
}

TEST_F(DrawingTest, PicturesFillInPart) {
  struct Case {
    const char* fill;
    float amount;
    const char *left, *right, *top, *bottom;
  };
  auto picture = world.Load<Picture>(R"({"Camera": {}, "Picture": {"Size": {"x": 4, "y": 4}}})");
  // Clockwise begins at the top: 0.4 is 144 degrees, past the right side at 90 but short of the
  // bottom at 180, and 0.7 is 252 degrees, short of the left at 270. Whole takes no notice of the
  // amount.
  for (auto& [fill, amount, left, right, top, bottom] :
       std::initializer_list<Case>{{"FromLeft", 0.4f, "white", "none", "none", "none"},
                                   {"FromRight", 0.6f, "none", "white", "white", "white"},
                                   {"FromTop", 0.4f, "none", "none", "white", "none"},
                                   {"FromBottom", 0.4f, "none", "none", "none", "white"},
                                   {"Clockwise", 0.4f, "none", "white", "white", "none"},
                                   {"Clockwise", 0.7f, "none", "white", "white", "white"},
                                   {"Clockwise", 0, "none", "none", "none", "none"},
                                   {"Whole", 0, "white", "white", "white", "white"}}) {
    picture->FillFrom = *ValueOf<Picture::Fill>(fill);
    picture->FillAmount = amount;
    Draw();
    // The picture covers 340 to 740 across and 760 to 1160 up, and these points lie near its four
    // edges. FromLeft with 0.4 ends at 340 + 160 = 500, so the top and bottom points at 545 stay
    // empty.
    auto seen = At(385, 955) + " " + At(695, 955) + " " + At(545, 1105) + " " + At(545, 805);
    EXPECT_EQ(seen, Format("{0} {1} {2} {3}", left, right, top, bottom)) << fill << " " << amount;
  }
}

TEST_F(DrawingTest, SpritesKnowTheirSizeAndMissingOnesAreSeen) {
  // The size of a sprite and the message about a missing one have to come without any device.
  device = nullptr;
  EXPECT_EQ(Sprite("ball_red").Size(), (Vector2{128, 128}));
  auto picture = world.Load<Picture>(R"({"Camera": {}, "Picture": {"Sprite": "ball_red"}})");
  EXPECT_EQ(picture->Area().Size(), (Vector2{1.28f, 1.28f}));

  picture->Sprite = Sprite("no_such_drawing");
  // Asked for a second time, the missing drawing must not be logged again.
  Sprite("no_such_drawing");
  EXPECT_EQ(world.Log(), "there is no drawing content/art/no_such_drawing.svg\n");
  device = std::make_unique<Device>(Device::Kind::Picture, width, height, "");
  Draw();
  EXPECT_NE(At(540, 960), "none");
}

TEST_F(DrawingTest, TexturesThatWerentSeenForLongestMakeRoomAndComeBack) {
  std::array<int, 8> fillings{}, textures{};
  // The device runs the function whenever it has to fill the texture, so fillings[i] tells how
  // often number i was brought in.
  for (int i = 0; i < 8; ++i)
    textures[i] = device->MakeTexture(2048, 2048, Device::Detail::Full, [&fillings, i](int) { ++fillings[i]; });
  auto show = [&](int i) {
    static constexpr Device::Vertex triangle[]{{0, 0, {}, 0, 0}, {9, 0, {}, 1, 0}, {0, 9, {}, 0, 1}};
    static constexpr int corners[]{0, 1, 2};
    device->Begin(Black);
    device->Triangles(textures[i], triangle, corners, Blend::Normal);
  };
  for (int page = 0; page < 5; ++page) device->MakeTexture(2048, 2048);  // of letters: they never go
  EXPECT_EQ(fillings[0], 0) << "nobody has seen it yet";
  for (int i = 0; i < 8; ++i) show(i);
  // Every call begins the picture anew, so these are twenty frames in which the other textures
  // grow older.
  for (int frame = 0; frame < 20; ++frame) show(7);
  // Number 0 was seen longest ago and had to go; its second filling shows that it came back.
  show(0);
  EXPECT_EQ(fillings[0], 2);
  show(6);
  EXPECT_EQ(fillings[6], 1) << "four have room, whatever letters take";
  EXPECT_EQ(fillings[7], 1);

  device->Prepare(textures[1]);
  int before = fillings[1];
  for (int i : {2, 3, 4, 5, 6}) show(i);
  for (int frame = 0; frame < 20; ++frame) show(7);
  show(1);
  EXPECT_EQ(fillings[1], before) << "what was read ahead stays until it is seen";
  for (int i : {2, 3, 4, 5, 6}) show(i);
  for (int frame = 0; frame < 20; ++frame) show(7);
  show(1);
  EXPECT_EQ(fillings[1], before + 1) << "and no longer";

  for (int i : {4, 5, 6, 7}) show(i);
  Pictures::BeginScene();
  before = fillings[4];
  // The four textures shown last would fit by the count above, so number 4 goes because of the new
  // scene and not for want of room.
  for (int frame = 0; frame < 20; ++frame) show(7);
  show(4);
  EXPECT_EQ(fillings[4], before + 1) << "what only a past scene showed goes sooner";
}

TEST(SmallerCopies, MixFourPixelsInEachColour) {
  const std::uint32_t pixels[]{0x00FF0010, 0xFFFF0020, 0xFF000000, 0x01010101, 7,  //
                               0x00FF0030, 0xFFFF0040, 0xFF000000, 0x01010101, 7};
  // Each byte is averaged by itself and halves are rounded up: (0x10 + 0x20 + 0x30 + 0x40) / 4 is
  // 0x28, and (0 + 255 + 0 + 255) / 4 = 127.5 gives 0x80. The fifth column has no partner and is
  // left out.
  EXPECT_EQ(SmallerCopies::Halved(pixels, 5, 2), (std::vector<std::uint32_t>{0x80FF0028, 0x80010101}));
}

TEST_F(DrawingTest, ManyThingsTakeFewCalls) {
  std::string things;
  for (int i = 0; i < 50; ++i)  // their pages differ, but they don't lie over each other
    things += Format(R"({"at": [{0}, {1}], "Picture": {"Sprite": "{2}", "Size": {"x": 0.8, "y": 0.8}}},)", i % 5 - 2,
                     i / 5 - 5, i % 2 ? "ball_red" : "icon_coin");
  // Each thing ends with a comma, so an empty object has to close the list.
  auto scene = world.Load(R"({"Camera": {}, "children": [)" + things + "{}]}");
  // The two sprites alternate in the tree, but things 0.8 wide stand 1 apart, so all of one sprite
  // can be drawn before the other.
  EXPECT_LE(Draw(), 2);
  for (auto& child : scene->Children()) child->SetLocalPosition({50, 0});
  EXPECT_EQ(Draw(), 0) << "out of sight";
}

TEST_F(DrawingTest, ParticlesPlayWithAllBelowAndEnd) {
  auto top = world.Load<Particles>(R"({"Camera": {}, "Particles": {
      "PlaysAtOnce": false, "Burst": 5, "Duration": 0.1, "Life": {"from": 0.2, "to": 0.2}, "DestroysObject": true},
    "children": [{"Particles": {"PlaysAtOnce": false, "Rate": 50, "Duration": 0.5, "Life": {"from": 0.2, "to": 0.2},
                                "Speed": {}, "Turn": {}, "Size": {"from": 1, "to": 1}}}]})");
  // Notes the first number that this seed gives, then seeds again: particles that drew from the
  // same source would change the number at the end.
  Random::Seed(5);
  int expected = Random::Range(0, 1000000);
  Random::Seed(5);

  world.Play(0.2f);
  EXPECT_FALSE(top->IsPlaying());
  top->Play();
  // The upper particles are over after 0.1 + 0.2 seconds, while the lower ones stream for 0.5, so
  // top still counts as playing because of its child.
  world.Play(0.4f);
  Draw();
  EXPECT_EQ(At(540, 960), "white") << "the lower one streams";
  EXPECT_TRUE(top->IsPlaying());
  // At 0.9 seconds the last of the lower ones, born by 0.5 and living for 0.2, are gone too, and
  // DestroysObject takes the object away.
  world.Play(0.5f);
  EXPECT_FALSE(top) << "all is over";
  EXPECT_EQ(Random::Range(0, 1000000), expected) << "looks don't change play";
}

TEST(Window, ShowsTheGameUprightInItsMiddle) {
  // SDL's dummy driver opens windows without a screen; the 1 replaces a driver that the other
  // tests have set.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  auto sizeIn = [](int width, int height) { return Device(Device::Kind::Window, width, height, "").Size(); };
  EXPECT_EQ(sizeIn(540, 960), Vector2(540, 960));
  // A window too wide is used up to 3:4, here 600 of 800 high, and one too high up to 3:7, so 300
  // across gives 700.
  EXPECT_EQ(sizeIn(1600, 800), Vector2(600, 800));
  EXPECT_EQ(sizeIn(300, 900), Vector2(300, 700));
}
