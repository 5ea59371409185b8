/*
 * Plays the real map pages and checks what follows from progress: which level window is asked for,
 * where the figure stands, what is paid, how the fields look, and whether things on the page cover
 * each other. Start stores the progress, then loads the menu, from which the map comes. Win plays
 * a level, records it and returns to the map as a winner does. Requests for level windows gather
 * in one string, which Opened hands over and empties. World.Restart keeps what is stored, so some
 * tests use it to begin a new session.
 */
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/goods/Goods.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/Text.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/endings/AfterLevel.h"
#include "level/minigames/MiniGameData.h"
#include "liveops/events/wheel/LuckyWheelMap.h"
#include "map/LevelUnlockManager.h"
#include "map/MapAnimalMovement.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"
#include "map/RoadButtons.h"
#include "map/harvest/HarvestManager.h"
#include "map/harvest/HarvestTimer.h"

// The real pages of the map, below managers that do what is needed here.
struct Map : testing::Test {
  Map() {
    // The menu has just the managers that the map needs here, and a level is no more than a
    // camera, so a win is made by hand in Win.
    world.Define("scenes/MainMenu", R"({ "children": [{
      "name": "Managers", "NetworkTimeManager": {}, "SceneManagement": {}, "LevelUnlockManager": {} }] })");
    world.Define("scenes/LevelCommon", R"({ "children": [{ "Camera": {} }] })");
    // Writes requests down as "13 " or, from a button, "13 tapped ". One for a level that cannot
    // be played is left out.
    LevelSlots::OpenMenuPlay.Add(&owner, [this](int level, bool isPlayable, bool isFromButton) {
      if (isPlayable) opened += Format("{0}{1} ", level, isFromButton ? " tapped" : "");
    });
  }
  void Start(int lastOpenedLevel, int released) {
    loadFirstLevel = 1;
    // Both values are stored before the menu is loaded, because the map is built from them.
    StaticPlayerPref::SetLastOpenedLevel(lastOpenedLevel);
    Storage::Set("unlockedLevel", released);
    Scenes::Load("MainMenu").Forget();
    world.Play(3);
  }
  void PlayOver(int level) {
    StaticPlayerPref::SetCurrentLevel(level);
    SceneChange change(Format("Level{0}", level));
    change.additive = true;
    SceneManagement::Instance->LoadScene(change);
    world.Play(1);
  }
  // What the steps of a won level do.
  void Win(int level) {
    PlayOver(level);
    // A level won before neither moves the figure nor changes the progress; the coins below are
    // owed in both cases.
    if (level > StaticPlayerPref::LastOpenedLevel()) {
      AfterLevel::Instance->playerIconCanMove = true;
      StaticPlayerPref::SetLastOpenedLevel(level);
      PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevelButtonActive, level + 1);
    }
    Goods::Owe("Level", {{GiftType::Coin, 25}});
    SceneChange back(SceneManagement::Instance->CurrentMapSceneName);
    back.previousScene = Format("Level{0}", level);
    back.isFromWin = true;
    SceneManagement::Instance->LoadScene(back);
  }
  void TapLevel(int level) {
    // The tap goes through the map camera to a point on the screen, so it meets what a finger
    // would meet there.
    world.Tap(MapCamera::Instance->Get<Camera>()->ToScreen(Button(level)->object->Position()));
  }
  static Ref<LevelButton> Button(int level) { return MapCamera::Instance->GetLevelButton(level); }
  static float FigureIsFrom(int level) {
    return Distance(PlayerIconMove::Instance->object->Position(), Button(level)->object->Position());
  }
  // The middle of the figure's face when it stands there.
  Vector2 FaceAt(int level) {
    // This really moves the figure and plays time, so a test that calls FaceAt cannot rely on
    // where it stood before.
    PlayerIconMove::Instance->TeleportToLevelButton(level);
    world.Play(0.24f);
    return PlayerIconMove::Instance->PlayerIconVisualObject->ToWorld({0, 1.7f});
  }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); }
  // Emptying the string means that a check sees just the requests made since the last one.
  std::string Opened() { return std::exchange(opened, ""); }

  TestWorld world;
  struct Owner : Entity {
  } owner;
  std::string opened;
};

TEST_F(Map, TheNextLevelOpensByItselfAndWhenItIsTapped) {
  Start(12, 160);
  EXPECT_EQ(Opened(), "13 ");
  for (auto& button : MapCamera::Instance->levelButtons) {
    EXPECT_EQ(button->isPlayable, button->LevelNumber <= 13) << button->LevelNumber;
    // A button that something covers is hidden although its level is released, so both conditions
    // count.
    bool isCovered = MapCamera::IsCovered.Ask(button->LevelNumber);
    EXPECT_EQ(button->object->IsActive(), button->LevelNumber <= 160 && !isCovered) << button->LevelNumber;
  }
  TapLevel(13);
  TapLevel(14);
  EXPECT_EQ(Opened(), "13 tapped ");
  Pressed(Buttons::Button_MenuPlay).Raise(Button(5)->object);
  EXPECT_EQ(Opened(), "5 ");
}

TEST_F(Map, AfterANewWinTheFigureWalksToTheNextLevel) {
  Start(56, 160);
  // Throws away the request for 57 that the start itself makes.
  Opened();
  Win(57);
  // Early on the figure is still near 57 and no window is asked for; that has to wait until it
  // stands at 58.
  world.Play(0.4f);
  EXPECT_LT(FigureIsFrom(57), 0.5f);
  EXPECT_EQ(Opened(), "");
  world.Play(4);
  EXPECT_EQ(FigureIsFrom(58), 0);
  EXPECT_EQ(Opened(), "58 ");

  Win(12);
  world.Play(4);
  EXPECT_EQ(FigureIsFrom(12), 0);
  EXPECT_EQ(Opened(), "") << "an old level leads nowhere";
  // Two wins of 25 coins each, the new level and the old one.
  EXPECT_EQ(Coins(), 50) << "but it pays";
}

TEST_F(Map, CoinsArePaidAfterAnEarlyEndOfTheGame) {
  // The debt is made before the restart and no level is won after it, so the 25 coins can come
  // from storage alone.
  Goods::Owe("Level", {{GiftType::Coin, 25}});
  world.Restart();
  Start(12, 160);
  EXPECT_EQ(Coins(), 25);
}

TEST_F(Map, TheLastLevelOfAPageLeadsToTheNextPage) {
  // A waiting harvest would hold back the window of level 201.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::harvestedFromLevel, 200);
  Start(199, 400);
  Opened();
  Win(200);
  // Twice the time of a plain walk, as the page changes on the way too.
  world.Play(8);
  EXPECT_EQ(SceneManagement::CurrentSceneName(), "Map1");
  EXPECT_EQ(FigureIsFrom(201), 0);
  EXPECT_EQ(Opened(), "201 ");
}

TEST_F(Map, TheLastReleasedLevelLeadsNowhere) {
  Start(199, 200);
  Opened();
  Win(200);
  world.Play(8);
  EXPECT_EQ(SceneManagement::CurrentSceneName(), "Map0");
  EXPECT_EQ(FigureIsFrom(200), 0);
  EXPECT_EQ(Opened(), "");
  // The way to the next page ends early here, and the player must still be able to tap.
  EXPECT_TRUE(Pointer::IsEnabled());
}

TEST_F(Map, CountsTheStarsOfAllThatThereAre) {
  LevelStarController::Instance->LevelStars[1] = 3;
  LevelStarController::Instance->LevelStars[2] = 1;
  Start(2, 160);
  auto stars = world.Load(R"({ "Label": {}, "StarText": { "text": "." } })");
  // 3 + 1 stars are won, out of three for each of the 160 released levels: 3 * 160 = 480.
  EXPECT_EQ(stars->Get<Label>()->Text, "4/480");
}

TEST_F(Map, TheViewStaysOnThePage) {
  Start(30, 160);
  auto& map = *MapCamera::Instance;
  // Far outside the page on purpose; a single frame has to bring the view back to the limit, and
  // to the middle sideways.
  map.object->SetPosition({3, 10000});
  world.Frames(1);
  auto view = map.Get<Camera>()->Seen();
  EXPECT_NEAR(view.max.y, Button(160)->object->Position().y + map.cloudOffset, 0.01f);
  EXPECT_NEAR(view.Center().x, 0, 0.01f);
  map.object->SetPosition({0, -10000});
  world.Frames(1);
  EXPECT_NEAR(map.Get<Camera>()->Seen().min.y, map.Heights.x, 0.01f);
}

TEST_F(Map, ButtonsChangeTheirLookFromFieldToField) {
  Start(145, 145);
  auto look = [](int level) { return Button(level)->face->Sprite; };
  // The look changes every ten levels and returns after twenty: 1 and 10 share one, 11 has
  // another, 21 has the first again.
  EXPECT_EQ(look(1), look(10));
  EXPECT_NE(look(10), look(11));
  EXPECT_EQ(look(21), look(1));
  int highest = 0;
  for (auto& field : Scenes::FindAll<FieldManager>())
    if (field->object->IsActive()) highest = std::max(highest, field->highestLevel);
  // Level 145 belongs to the field that ends at 150, which is shown although its last levels are
  // not released; the field after it is not.
  EXPECT_EQ(highest, 150) << "a field comes with its levels";
}

// Of each bed, from below: its field's last level, and how many of its plants are seeds, grown and ripe.
static std::string Beds() {
  std::string all;
  auto beds = Scenes::FindAll<FieldManager>();
  // Reversed to get the order from below that the expected strings use.
  std::ranges::reverse(beds);
  for (auto& bed : beds) {
    int seeds = 0, grown = 0, ripe = 0;
    for (auto& crop : bed->Crops()) {
      auto& look = crop->Get<Picture>()->Sprite;
      // Whatever is neither the seed nor the plant picture counts as ripe. Hidden crops count
      // nowhere, and a bed without visible ones is left out of the text.
      if (crop->IsActive()) ++(look == bed->Info().Seeds ? seeds : look == bed->Info().Plant ? grown : ripe);
    }
    if (seeds + grown + ripe > 0) all += Format("{0}: {1} {2} {3}; ", bed->highestLevel, seeds, grown, ripe);
  }
  return all;
}

TEST_F(Map, FieldsAreSownLevelByLevelAndHarvestedOnce) {
  Start(13, 160);
  // Two beds share the first field. The three levels won after 10 have brought 4 seeds to the
  // second one.
  EXPECT_EQ(Beds(), "10: 0 12 0; 10: 0 12 0; 20: 4 0 0; ");
  EXPECT_EQ(Opened(), "14 ");

  world.Restart();
  Start(20, 160);
  EXPECT_EQ(Beds(), "10: 0 0 12; 10: 0 0 12; 20: 0 0 12; ");
  EXPECT_EQ(Opened(), "") << "no level's window while a harvest waits";
  HarvestManager::Instance->HarvestObjects(true);
  // Called again at once, before any time has passed. The 168 coins expected below are the sum for
  // both calls.
  HarvestManager::Instance->HarvestObjects(true);
  world.Play(6);
  EXPECT_EQ(Coins(), 2 * 84);
  EXPECT_EQ(Opened(), "21 ");

  world.Restart();
  Start(20, 160);
  // The harvest is remembered across the restart: the plants are grown but no longer ripe, and the
  // coins stay at 168.
  EXPECT_EQ(Beds(), "10: 0 12 0; 10: 0 12 0; 20: 0 12 0; ");
  EXPECT_EQ(Coins(), 2 * 84);
}

TEST_F(Map, ABoostHalvesTheTimeSinceTheLastHarvest) {
  Start(13, 160);
  HarvestTimer::SetDateOfExit(DeviceClock::Now() - TimeSpan::Minutes(20));
  PlayerPrefsActions::HalfTimeFastForwardAvailable.Raise(true);
  world.Play(1);
  // 20 minutes had passed, so half of them, 600 seconds, must remain. The 3 seconds allow for the
  // time that the test itself takes.
  EXPECT_NEAR((DeviceClock::Now() - HarvestTimer::DateOfExit()).TotalSeconds(), 10 * 60, 3);
}

// A road feature whose visibility the test decides, so that buttons can come and go on demand.
struct ShownByTest : Component, IRoadFeature {
  bool IsShown = true;
  bool IsBesideRoad() const override { return IsShown; }
};
// Makes the field known by name, so that the JSON below can set it.
DESCRIBE(ShownByTest, IsShown)

// With buttons of four kinds: their slots, with a bar, with a time.
struct MapWithButtons : Map {
  void Show() {
    // The crown, pass and piggy bank buttons that belong to the page are switched off, and the
    // four below take their part.
    auto root = world.Load(R"({ "children": [
      { "name": "Interface", "layer": "UI", "Camera": { "Order": 10, "Shows": "UI" } },
      { "name": "Canvas", "layer": "UI", "Canvas": { "Camera": "../Interface" }, "children": [
        { "use": "map/home/RoadButtons", "children": [
          { "name": "Crowns", "active": false, "CrownButton": null },
          { "name": "Season pass", "active": false, "BattlePassMapButton": null },
          { "name": "Piggy bank", "active": false, "PiggyMapButton": null },
          { "use": "map/home/RoadButton", "name": "Crown", "ShownByTest": { "IsShown": false } },
          { "use": "map/home/RoadButton", "name": "Event", "ShownByTest": {}, "children": [{ "name": "Time", "active": true }] },
          { "use": "map/home/RoadButton", "name": "Pass", "ShownByTest": {},
            "children": [{ "name": "Bar", "active": true }, { "name": "Time", "active": true }] },
          { "use": "map/home/RoadButton", "name": "Gift", "ShownByTest": {} }] }] }] })");
    buttons = root->GetInChildren<RoadButtons>()->object;
    world.Play(0.5f);
  }
  Area Slot(const char* name) { return buttons->Child(name)->Child("Slot/Ground")->Get<Frame>()->AreaOnScreen(); }
  Ref<Object> buttons;
};

TEST_F(MapWithButtons, CloseRanksBeforeOnesEyes) {
  Start(60, 200);
  Show();
  float top = Screen::Size().y - 392;
  // A hidden button takes no room, so Event is at the top. It has a time and needs 144 pixels;
  // Pass has a bar as well and needs 174.
  EXPECT_NEAR(Slot("Event").Center().y, top, 1);
  EXPECT_NEAR(Slot("Pass").Center().y, top - 144, 1);
  EXPECT_NEAR(Slot("Gift").Center().y, top - 144 - 174, 1);
  buttons->Child("Crown")->Get<ShownByTest>()->IsShown = true;
  for (int frame = 0; frame < 30; ++frame) {
    float before = Slot("Event").Center().y;
    world.Frames(1);
    // Crown needs 126 pixels. At less than 20 a frame, Event must glide down over at least seven
    // frames instead of jumping.
    EXPECT_LT(std::abs(Slot("Event").Center().y - before), 20);
  }
  EXPECT_NEAR(Slot("Event").Center().y, top - 126, 1);
}

// On every page: so no scrolling can bring a level below them, or the figure.
TEST_F(MapWithButtons, LeaveRoadAndFigureFree) {
  // One player on the first page and one on the second, which begins at level 201.
  for (int won : {5, 205}) {
    Start(won, 400);
    Show();
    auto view = MapCamera::Instance->Get<Camera>();
    float edge = Slot("Pass").max.x;
    for (auto& level : MapCamera::Instance->levelButtons) {
      EXPECT_GT(view->ToScreen(level->object->Position()).x - 80, edge) << "level " << level->LevelNumber;
      EXPECT_GT(view->ToScreen(FaceAt(level->LevelNumber)).x - 75, edge) << "the figure at " << level->LevelNumber;
    }
    world.Restart();
  }
}

TEST_F(MapWithButtons, CanBeTappedAndReadOnEveryScreen) {
  Start(5, 200);
  Show();
  auto time = buttons->Child("Pass")->Child("Time/Text")->Get<Label>();
  auto seal = buttons->Child("Bundle/Slot/Sale");
  auto discount = seal->Child("Text")->Get<Label>();
  discount->Text = "-30%";
  static constexpr float outline = 4;  // pixels around the letters
  for (float height : {1440, 1920, 2400}) {
    Screen::SetSize({1080, height});
    world.Frames(3);
    EXPECT_GE(buttons->Child("Pass")->Get<Frame>()->AreaOnScreen().Size().x, 96);
    // The scale of the canvas. Dividing by it turns sizes in the world into units of the canvas,
    // so the limits below hold for each screen height.
    float pixel = buttons->Parent()->Scale().x;
    for (auto text : {"20:48:06", "27 Days"}) {
      time->Text = text;
      world.Frames(1);
      EXPECT_GE(time->Size * time->object->Scale().x / pixel, 27.9f) << "on a screen " << height << " high";
      float left = buttons->Get<Frame>()->Offset.x + time->TextArea().min.x * time->object->Scale().x / pixel;
      EXPECT_GT(left, 2 * outline) << text << " on a screen " << height << " high";
    }
    // The seal's width in the units of its text, so that it can be compared with TextSize; the
    // outline needs room on both sides.
    float room = seal->Get<Frame>()->Size.x * seal->Scale().x / discount->object->Scale().x;
    EXPECT_GT(room, discount->TextSize().x + 2 * outline) << "on a screen " << height << " high";
  }
  // The screen is shared with the tests that follow, so it gets its size back.
  Screen::SetSize({1080, 1920});
}

TEST_F(Map, AnimalsHideNoFieldsSign) {
  auto around = [](const Object& picture, Vector2 at) {
    // The vertical scale serves for both directions, so a picture mirrored sideways does not turn
    // its area inside out.
    Vector2 half = picture.Get<Picture>()->Area().Size() * (picture.Scale().y / 2);
    return Area{at - half, at + half};
  };
  for (int won : {5, 205}) {
    Start(won, 400);
    for (auto& field : Scenes::FindAll<FieldManager>()) {
      auto sign = field->object->Child("Sign");
      for (auto& animal : Scenes::FindAll<MapAnimalMovement>())
        for (auto& place : animal->movePositions->Children())
          EXPECT_FALSE(around(*animal->object->Child("Idle"), place->Position()).Meets(around(*sign, sign->Position())))
              << animal->object->Name << " at the field of level " << field->highestLevel;
    }
    world.Restart();
  }
}

// While the player is on his way to its level.
TEST_F(Map, TheFigureNeverHidesTheNextLuckyWheel) {
  for (int won : {5, 205}) {
    Start(won, 400);
    auto wheels = Scenes::FindAll<LuckyWheelMap>();
    // Makes sure that there are wheels to check; an empty list would pass unseen.
    EXPECT_GE(wheels.size(), 18u);
    for (auto& wheel : wheels)
      for (int level = wheel->parentLevel - 2; level <= wheel->parentLevel; ++level)
        EXPECT_GT(Distance(FaceAt(level), wheel->object->Position()), 1.45f) << "at level " << level;
    world.Restart();
  }
}

TEST_F(Map, WhoCallsForHelpLeavesTheFiguresFaceFree) {
  world.Load(R"({ "FireEventAndRemoteManager": {}, "children": [{ "MiniGameRemoteData": {} }] })");
  static constexpr int levels[] = {8, 15, 25, 35, 45, 55};
  MiniGameDataList games{true, {}, {{GiftType::Coin, 40}}};
  for (int level : levels) games.miniGame.push_back({level, "SaveTheChick", "MiniGameScriptableLevel2", 40});
  // Set before the map is loaded, so that the page can find the games when it is built.
  MiniGameDataHandler::SetMiniGameData(games);
  Start(5, 200);
  for (int level : levels) {
    // For the game at level 8, six levels are won and the figure waits at 7, right before the one
    // who calls.
    StaticPlayerPref::SetLastOpenedLevel(level - 2);
    Vector2 face = FaceAt(level - 1);
    EXPECT_GT(Distance(face, Button(level)->object->Child("Chick/Bubble")->Position()), 0.95f) << "level " << level;
  }
}
