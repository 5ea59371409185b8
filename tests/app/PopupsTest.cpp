/*
 * Drives the window queue through a loaded test world and compares, step by step, the names in the
 * queue and the layers that dim the screen with what is expected. The base fixture loads the
 * manager and answers for the level's state through slots, so a case can pretend to be on the map,
 * in a level or in the menu. Two derived fixtures listen for how an opening ends and for what the
 * back key sets off. A typical case makes an inactive window, opens it, lets time pass with Play
 * or Frames, closes it and reads the queue.
 */
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "engine/interface/Fingers.h"
#include "engine/world/World.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"

using enum WindowOpenOrders;

// world has to be declared before windows, since windows is loaded from it in its own initialiser
// and members are built in the order of declaration.
struct PopupsTest : testing::Test {
  TestWorld world;
  // The three layers start inactive, so Dimming() is empty until a window is shown. Background and
  // Shade come on together; BehindBar takes their place for a window with OpenTeam on page 3.
  Ref<WindowManager> windows = world.Load<WindowManager>(R"({
    "WindowManager": { "background": "Background", "backgrounds": ["Shade"], "backgroundBehindBar": "BehindBar" },
    "DeviceButtonManager": {},
    "children": [{ "name": "Background", "active": false }, { "name": "Shade", "active": false, "Picture": {} },
                 { "name": "BehindBar", "active": false }] })");

  // The level that is played, if there is one.
  struct Level : Entity {
    std::optional<GameState> state;
  } level;

  PopupsTest() {
    // Both slots work on the same field, so a state that the manager sets is also the one it reads
    // next and the one a case can check.
    LevelSlots::CurrentGameState.Add(&level, [this] { return level.state; });
    LevelSlots::SetGameState.Add(&level, [this](GameState state) { level.state = state; });
  }

  // Renames the active scene instead of loading another, so the place changes while the manager
  // and its queue stay as they are.
  static void GoTo(std::string scene) { Scenes::Active()->Name = scene; }
  // The window starts inactive, so IsActive() later tells whether the manager has shown it. It
  // isn't in the queue until a case opens it.
  Ref<Object> Make(std::string name, Popups kind = Popups::Blank) {
    auto window = world.Load(R"({ "active": false, "PopupEnums": { "OpenMap": true } })");
    window->Name = name;
    window->Get<PopupEnums>()->popupEnum = kind;
    return window;
  }
  // Each name is followed by a space, the last one too: two windows give "A B ", an empty queue
  // gives "". Expected texts need that trailing space.
  std::string Queue() {
    std::string all;
    for (auto& window : windows->windows) all += window->Name + " ";
    return all;
  }
  // Looks at the direct children of the manager's object, so the names come in the order of the
  // JSON above, whatever order they were switched on in.
  std::string Dimming() {
    std::string all;
    for (auto& layer : windows->object->Children())
      if (layer->IsActive()) all += layer->Name + " ";
    return all;
  }
};

// C waits at normal priority, A goes ahead of it, and B lines up behind A because equals keep
// their order of arrival. Opening C again adds no second entry. It doesn't raise C either: D,
// opened last at top priority, still goes ahead of it.
TEST_F(PopupsTest, UrgentOnesComeFirst) {
  auto a = Make("A"), b = Make("B"), c = Make("C"), d = Make("D");
  windows->OpenWindow(c, NormalPriority);
  windows->OpenWindow(a, TopPriority);
  windows->OpenWindow(b, TopPriority);
  windows->OpenWindow(c, TopPriority);
  EXPECT_EQ(Queue(), "A B C ");
  EXPECT_TRUE(a->IsActive() && !b->IsActive() && !c->IsActive());

  // B is closed while it waits hidden behind A; it leaves the queue from the middle.
  windows->CloseWindow(b);
  windows->OpenWindow(d, TopPriority);
  EXPECT_EQ(Queue(), "A D C ");
}

TEST_F(PopupsTest, OpenWhereTheyBelong) {
  struct Case {
    const char* scene;
    // map and level become the last two arguments of OpenWindow. With neither set the window opens
    // in all three scenes; map alone admits it to Map0 and refuses it in LevelCommon and MainMenu;
    // level alone does the reverse for Map0 and LevelCommon; both together admit it to either.
    bool map, level, opens;
  } cases[] = {
      {"Map0", false, false, true},       {"Map0", true, false, true},         {"Map0", false, true, false},
      {"Map0", true, true, true},         {"LevelCommon", false, false, true}, {"LevelCommon", true, false, false},
      {"LevelCommon", false, true, true}, {"LevelCommon", true, true, true},   {"MainMenu", false, false, true},
      {"MainMenu", true, false, false},
  };
  for (auto& c : cases) {
    GoTo(c.scene);
    windows->OpenWindow(Make("Popup"), NormalPriority, false, c.map, c.level);
    // A refused window isn't kept for later: it never enters the queue, which the comparison shows
    // right after the call.
    EXPECT_EQ(Queue() == "Popup ", c.opens) << c.scene << " map " << c.map << " level " << c.level;
    windows->CloseAllWindows();
  }
}

TEST_F(PopupsTest, WaitForTheirPageOfTheHomeScreen) {
  GoTo("Map0");
  auto popup = Make("Popup");
  // On page 1 the window is accepted into the queue but not shown, and nothing is dimmed for it,
  // even when DisplayNextWindow is asked directly.
  windows->ScrollRectCanvasIndex = 1;
  windows->OpenWindow(popup, NormalPriority);
  windows->DisplayNextWindow(false);
  EXPECT_EQ(Queue(), "Popup ");
  EXPECT_EQ(Dimming(), "");
  EXPECT_FALSE(popup->IsActive());

  auto answer = Make("Answer");  // to what the player taps meanwhile
  // OpenStore lets this one appear on page 1 although the popup stands ahead of it at the same
  // priority. Closing it must not pull the popup up; the second of play gives a delayed display
  // time to show itself.
  answer->Get<PopupEnums>()->OpenStore = true;
  windows->OpenWindow(answer, NormalPriority);
  EXPECT_TRUE(answer->IsActive());
  windows->CloseWindow(answer);
  world.Play(1);
  EXPECT_FALSE(answer->IsActive() || popup->IsActive());

  windows->ScrollRectCanvasIndex = 2;
  windows->DisplayNextWindow(false);
  EXPECT_TRUE(popup->IsActive());
  EXPECT_EQ(Dimming(), "Background Shade ");

  windows->CloseAllWindows();
  windows->ScrollRectCanvasIndex = 3;
  // Set after the queue is emptied and before the next opening, so the same window now gets the
  // other kind of dimming.
  popup->Get<PopupEnums>()->OpenTeam = true;
  windows->OpenWindow(popup, NormalPriority);
  EXPECT_EQ(Dimming(), "BehindBar ");
}

TEST_F(PopupsTest, FollowEachOtherAfterTheRewardsHaveLanded) {
  world.Load(R"({ "InOutManager": {} })");
  GoTo("Map0");
  auto first = Make("First"), second = Make("Second");
  windows->OpenWindow(first, NormalPriority);
  windows->OpenWindow(second, NormalPriority);
  // Raised after both windows are in the queue. On the map an earlier call would have held back
  // the first window as well, as the next case shows.
  InOutManager::IncreaseInOutCheck();
  windows->CloseWindow(first);
  EXPECT_FALSE(first->IsActive());
  world.Play(2);
  EXPECT_FALSE(second->IsActive());
  // The dimming stays while the second window waits, so the screen doesn't light up between the
  // two.
  EXPECT_EQ(Dimming(), "Background Shade ");

  InOutManager::DecreaseInOutCheck();
  // The next window follows with a short delay after the count drops: it is still hidden at 0.15 s
  // and shown by 0.25 s.
  world.Play(0.15f);
  EXPECT_FALSE(second->IsActive());
  world.Play(0.1f);
  EXPECT_TRUE(second->IsActive());
}

TEST_F(PopupsTest, WaitForRewardsOutsideOfLevelsOnly) {
  world.Load(R"({ "InOutManager": {} })");
  InOutManager::IncreaseInOutCheck();
  // Each window is named after the scene it is opened in. The one from Map0 is held outside the
  // queue while rewards are under way, the one from LevelCommon enters at once. When the count
  // drops, the held one lines up behind it, though the scene is LevelCommon by then.
  for (auto scene : {"Map0", "LevelCommon"}) {
    GoTo(scene);
    windows->OpenWindow(Make(scene), NormalPriority);
    world.Play(1);
  }
  EXPECT_EQ(Queue(), "LevelCommon ");
  InOutManager::DecreaseInOutCheck();
  world.Play(0.1f);
  EXPECT_EQ(Queue(), "LevelCommon Map0 ");
}

TEST_F(PopupsTest, LockedOnesStayUntilTheyCanClose) {
  auto popup = Make("Wheel");
  windows->OpenWindow(popup, NormalPriority);
  // Set after the opening, which shows that the flag is read at the moment of closing. CloseWindow
  // then returns false and leaves the queue untouched.
  popup->Get<PopupEnums>()->deactivateCloseButton = true;
  EXPECT_FALSE(windows->CloseWindow(popup));
  EXPECT_EQ(Queue(), "Wheel ");
  popup->Get<PopupEnums>()->deactivateCloseButton = false;
  EXPECT_TRUE(windows->CloseWindow(popup));
  EXPECT_EQ(Queue() + Dimming(), "");
}

// --- what follows from closing

TEST_F(PopupsTest, ClosingOneLetsPlayGoOn) {
  using enum GameState;
  struct Case {
    Popups kind;
    const char* scene;
    // Equal values mark rows where closing must leave the state alone. Settings resume a paused
    // level but do nothing on Map0; Popup_InApp and Popup_Quit resume from Pause but not from Lose
    // or Win; Popup_LoseLevel does resume from Lose.
    GameState before, after;
  } cases[] = {
      {Popups::Popup_Settings, "LevelCommon", Pause, Resume}, {Popups::Popup_Settings, "Map0", Pause, Pause},
      {Popups::Popup_InApp, "LevelCommon", Pause, Resume},    {Popups::Popup_InApp, "LevelCommon", Lose, Lose},
      {Popups::Popup_Quit, "LevelCommon", Pause, Resume},     {Popups::Popup_Quit, "LevelCommon", Win, Win},
      {Popups::Popup_LoseLevel, "LevelCommon", Lose, Resume}, {Popups::Popup_Confirm, "LevelCommon", Pause, Pause},
  };
  for (auto& c : cases) {
    GoTo(c.scene);
    level.state = c.before;
    auto popup = Make("Popup", c.kind);
    windows->OpenWindow(popup, NormalPriority);
    // CloseMenu is handed the button, not the window, so the button has to be a child of the
    // window that is to close.
    ButtonListenerManager::CloseMenu(Object::Create("Button_Close", popup));
    EXPECT_EQ(NameOf(*level.state), NameOf(c.after)) << NameOf(c.kind) << " in " << c.scene;
    EXPECT_EQ(Queue(), "");
  }
}

TEST_F(PopupsTest, ClosingOneBringsTheNext) {
  windows->levelWinPopup = Make("Win");
  windows->CrownPopup = Make("Crown");
  auto menuPlay = Make("MenuPlay");
  LevelSlots::GetCorrectMenuPlay.Add(&level, [menuPlay](int) { return menuPlay; });
  // Puts the stored level exactly at the limit, for which the Harvest row on Map0 expects the
  // crown window.
  StaticPlayerPref::SetLastOpenedLevel(StaticGameVariables::CrownOpeningLevel());

  struct Case {
    Popups kind;
    const char *scene, *next;
  } cases[] = {
      {Popups::Popup_RateUs, "LevelCommon", "Win "}, {Popups::Popup_BoosterShop, "Map0", "MenuPlay "},
      {Popups::Popup_Harvest, "Map0", "Crown "},     {Popups::Popup_Rewarded_Claim, "Map0", "MenuPlay "},
      {Popups::Popup_Harvest, "LevelCommon", ""},
  };
  // Five kinds are closed in four ways each. The three ways of the player bring the next window;
  // Code leaves the queue empty, so a window closed by the program sets off no chain.
  for (auto& c : cases)
    for (auto how : {WindowEnd::Button, WindowEnd::TapBeside, WindowEnd::BackKey, WindowEnd::Code}) {
      GoTo(c.scene);
      auto popup = Make("Popup", c.kind);
      windows->OpenWindow(popup, NormalPriority);
      windows->CloseWindow(popup, 0, false, how);
      EXPECT_EQ(Queue(), how == WindowEnd::Code ? "" : c.next) << NameOf(c.kind) << " in " << c.scene << NameOf(how);
      // Removes the window that followed, which would otherwise stand in the queue of the next
      // round.
      windows->CloseAllWindows();
    }
}

TEST_F(PopupsTest, ATapBesideClosesThoseThatAllowIt) {
  auto popup = Make("Popup", Popups::Popup_Settings);
  GoTo("LevelCommon");
  level.state = GameState::Pause;
  windows->OpenWindow(popup, NormalPriority);
  // The tap names no window, so the handler has to find the one in front itself. Without
  // Close_Click_Popup nothing happens; with it the window closes and the level resumes as it does
  // with the button.
  ButtonListenerManager::Close_Popups({});
  EXPECT_EQ(Queue(), "Popup ");
  popup->Get<PopupEnums>()->Close_Click_Popup = true;
  ButtonListenerManager::Close_Popups({});
  EXPECT_EQ(Queue(), "");
  EXPECT_EQ(level.state, GameState::Resume);
}

// --- the end of an opening

struct WindowEnds : PopupsTest {
  // Every report for Popup_Event adds a word, so an end that is reported twice shows as two words.
  std::string heard;
  Ref<Object> popup;
  WindowEnds() {
    Closed(Popups::Popup_Event).Add(&level, [this](Ref<Object>, WindowEnd how) { heard += NameOf(how) + " "; });
    GoTo("Map0");
    Renew();
  }
  // Makes a new window only if the last one has been destroyed, which empties the reference. The
  // flag and the button are there so that a tap beside and CloseMenu can close it.
  void Renew() {
    if (popup) return;
    popup = Make("Popup", Popups::Popup_Event);
    popup->Get<PopupEnums>()->Close_Click_Popup = true;
    Object::Create("Button_Close", popup);
  }
};

TEST_F(WindowEnds, ComeOnceInWhateverWay) {
  struct Case {
    WindowEnd how;
    void (*close)(Ref<Object>);
  } cases[] = {
      {WindowEnd::Code, [](Ref<Object> popup) { WindowManager::Instance->CloseWindow(popup); }},
      {WindowEnd::Button, [](Ref<Object> popup) { ButtonListenerManager::CloseMenu(popup->Child("Button_Close")); }},
      {WindowEnd::TapBeside, [](Ref<Object>) { ButtonListenerManager::Close_Popups({}); }},
      {WindowEnd::BackKey, [](Ref<Object>) { World::Now().fingers->Press(Key::Back); }},
      {WindowEnd::AllClosed, [](Ref<Object>) { WindowManager::Instance->CloseAllWindows(); }},
      {WindowEnd::SceneChange, [](Ref<Object>) { SceneSlots::CloseAllWindows.Raise(); }},
      {WindowEnd::Destroyed, [](Ref<Object> popup) { popup->Destroy(); }},
  };
  auto other = Make("Other");
  for (auto& c : cases) {
    heard.clear();
    Renew();
    auto opening = windows->OpenWindow(popup, NormalPriority);
    windows->OpenWindow(other, TopPriority);  // hides it for a while, as another page of the home screen does
    world.Play(1);
    EXPECT_FALSE(popup->IsActive());
    windows->CloseWindow(other);
    // Turning to another page and back must not count as an end either.
    windows->ScrollRectCanvasIndex = StorePage;
    world.Play(1);
    windows->ScrollRectCanvasIndex = MapPage;
    // The window is still in the queue, so this continues the first opening: the result is read
    // from the opening returned above, and nothing has been heard yet.
    windows->OpenWindow(popup, NormalPriority);
    EXPECT_TRUE(popup->IsActive());
    EXPECT_EQ(heard, "");

    c.close(popup);
    // A second close must not report again. The check is needed for the Destroyed row, where the
    // reference is empty by now.
    if (popup) c.close(popup);
    world.Play(1);
    windows->CloseAllWindows();
    EXPECT_EQ(heard, NameOf(c.how) + " ");
    EXPECT_TRUE(opening.IsDone() && opening.Result() == c.how) << NameOf(c.how);
    EXPECT_EQ(Queue() + Dimming(), "");
  }
}

TEST_F(WindowEnds, ComeAlsoToWhatIsNeverShown) {
  // The third row writes to SceneManagement::Instance, so both managers have to be loaded before
  // the rows run.
  world.Load(R"({ "InOutManager": {}, "SceneManagement": {} })");
  auto other = Make("Other");
  struct Case {
    const char* name;
    void (*drop)(TestWorld&, Ref<Object> popup);
  } cases[] = {
      {"closed before the rewards have landed", [](auto&, auto popup) { WindowManager::Instance->CloseWindow(popup); }},
      {"the scene changes", [](auto&, auto) { SceneSlots::CloseAllWindows.Raise(); }},
      {"the scene has begun to change", [](auto&, auto) { SceneManagement::Instance->loadingImageActive = true; }},
      {"another window is in front",
       [](auto& world, auto) {
         // Lets the windows into the queue, where the other one covers the popup, and then closes
         // all. The count is raised again at the end because the loop lowers it once more after
         // each row.
         InOutManager::DecreaseInOutCheck();
         world.Frames(2);
         WindowManager::Instance->CloseAllWindows();
         InOutManager::IncreaseInOutCheck();
       }},
  };
  for (auto& c : cases) {
    heard.clear();
    // With the count raised on Map0 both windows are held back, so the opening is still pending
    // when the row drops it.
    InOutManager::IncreaseInOutCheck();
    windows->OpenWindow(other, NormalPriority);
    auto opening = windows->OpenWindow(popup, NormalPriority);
    EXPECT_FALSE(opening.IsDone()) << c.name;
    c.drop(world, popup);
    InOutManager::DecreaseInOutCheck();
    world.Play(1);
    // The end is NeverShown even in the first row, where CloseWindow is called just as it is for a
    // visible window.
    EXPECT_EQ(heard, "NeverShown ") << c.name;
    EXPECT_TRUE(opening.IsDone()) << c.name;
    EXPECT_FALSE(popup->IsActive()) << c.name;
    // The flag would otherwise stay set for the row after it.
    SceneManagement::Instance->loadingImageActive = false;
    windows->CloseAllWindows();
  }
  // A refused window and an empty reference both give an opening that is done at once, so whoever
  // waits for it isn't left hanging.
  GoTo("LevelCommon");
  EXPECT_TRUE(windows->OpenWindow(popup, NormalPriority, false, true).IsDone()) << "it belongs on the map";
  EXPECT_TRUE(windows->OpenWindow({}, NormalPriority).IsDone()) << "there is none";
}

// The text is written after the wait, so the string behind the pointer has to live until the
// window has ended.
static Routine WaitFor(Ref<WindowManager> windows, Ref<Object> popup, std::string* ends) {
  *ends += NameOf(co_await windows->OpenWindow(popup, NormalPriority));
}
TEST_F(WindowEnds, CanBeWaitedFor) {
  std::string ends;
  windows->Run(WaitFor(windows, popup, &ends));
  world.Play(1);
  EXPECT_EQ(ends, "");
  // The way of closing given here comes out of co_await unchanged; one frame is enough for the
  // routine to go on.
  windows->CloseWindow(popup, 0, false, WindowEnd::BackKey);
  world.Frames();
  EXPECT_EQ(ends, "BackKey");
}

TEST_F(WindowEnds, LeaveTheScreenToTheNext) {
  auto next = Make("Next");
  windows->OpenWindow(popup, NormalPriority);
  windows->OpenWindow(next, NormalPriority);
  // Destroyed without any call to the manager, which has to notice the gap itself and show the
  // next window within two frames.
  popup->Destroy();
  world.Frames(2);
  EXPECT_TRUE(next->IsActive());
}

TEST_F(PopupsTest, OneThatIsOpenedAgainWhileItLeavesStays) {
  auto popup = world.Load(R"({ "active": false, "PopupEnums": { "OpenMap": true }, "TweenSequence": { "sequences": [
    { "name": "Open" }, { "name": "Close", "TweenDatas": [{ "tweenType": "Scale", "duration": 0.3 }] }] } })");
  // The closing tween takes 0.3 s, so 0 and 0.1 reopen the window while it leaves and 0.4 after it
  // has gone. At 0.1 some 0.2 s of leaving remain; if they still ran to their end, the window
  // would go dark within the 100 frames counted below.
  for (float later : {0.0f, 0.1f, 0.4f}) {
    windows->OpenWindow(popup, NormalPriority);
    world.Play(0.5f);
    windows->CloseWindow(popup);
    world.Play(later);
    windows->OpenWindow(popup, NormalPriority);
    int framesSeen = 0;
    for (int i = 0; i < 100; ++i, world.Frames()) framesSeen += popup->IsActive();
    EXPECT_EQ(framesSeen, 100) << later;
    EXPECT_TRUE(windows->CloseWindow(popup));
    world.Play(1);
    EXPECT_FALSE(popup->IsActive()) << later;
  }
}

// --- the back key

struct BackKeyTest : PopupsTest {
  std::string pressed;  // the actions that it led to
  // Buttons and page turns are recorded as text, and the manager gets the windows it may open by
  // itself, so GoBack() can show either kind of reaction.
  BackKeyTest() {
    for (auto value : {Buttons::Button_Game_Settings_Quit_Level, Buttons::Button_Out_Level, Buttons::Button_Win,
                       Buttons::Button_Quit_Game, Buttons::Button_Lose_Level})
      Pressed(value).Add(&level, [this, value](Ref<Object>) { pressed += NameOf(value) + " "; });
    LevelSlots::LerpToPage.Add(&level, [this](int page) { pressed += Format("page {0} ", page); });
    windows->quitAppPopup = Make("QuitApp");
    windows->levelWinPopup = Make("Win", Popups::Popup_GameWin);
    windows->levelWinHardPopup = Make("WinHard", Popups::Popup_GameWin);
    windows->rateUsPopup = Make("RateUs", Popups::Popup_RateUs);
    windows->boosterShop = Make("BoosterShop", Popups::Popup_BoosterShop);
    Object::Create("Button_Close", windows->boosterShop);
  }
  // Actions come first, then the queue: "Button_Win Win " means that the button was triggered and
  // the window Win is still open.
  std::string GoBack() {  // what it led to, and what is open then
    pressed.clear();
    World::Now().fingers->Press(Key::Back);
    world.Frames();
    return pressed + Queue();
  }
};

TEST_F(BackKeyTest, LeavesPageByPage) {
  GoTo("Map0");
  windows->ScrollRectCanvasIndex = 1;
  EXPECT_EQ(GoBack(), "page 2 ");
  // Set by hand, because the slot above just records the page and turns nothing.
  windows->ScrollRectCanvasIndex = 2;
  world.Play(0.5f);
  EXPECT_EQ(GoBack(), "QuitApp ");
  // Presses that follow each other too quickly are ignored: 0.2 s is too short, another 0.5 s is
  // enough. Cases that press several times need such pauses.
  world.Play(0.2f);
  EXPECT_EQ(GoBack(), "QuitApp ") << "of two quick presses one counts";
  world.Play(0.5f);
  EXPECT_EQ(GoBack(), "");
  GoTo("LevelCommon");
  world.Play(0.5f);
  EXPECT_EQ(GoBack(), "Button_Game_Settings_Quit_Level ");
}

TEST_F(BackKeyTest, LeavesPopupsThatHaveNotBeenSeenYet) {
  GoTo("Map0");
  // No frame passes before the first press, yet it closes the first window and leaves the second
  // in the queue.
  for (auto name : {"First", "Second"}) windows->OpenWindow(Make(name), NormalPriority);
  EXPECT_EQ(GoBack(), "Second ");
  world.Play(0.2f);
  EXPECT_EQ(GoBack(), "Second ");
  world.Play(0.5f);
  EXPECT_EQ(GoBack(), "");
}

TEST_F(BackKeyTest, DoesWhatFitsTheLevel) {
  using enum GameState;
  auto wheel = Make("Wheel", Popups::Popup_LuckyWheel), plain = Make("Plain");
  Make("Screen_Inapp");
  // Both are of kind Blank, like plain. The three lead to different actions in a lost level, so
  // the choice there hangs on the name of the window.
  auto playOn = Make("Popup_Normal_PlayOn2_Variant"), bar = Make("Bar_PlayOn");
  // Back closes a window over a paused level and sets Play, not the Resume that CloseMenu sets;
  // the wheel stays and keeps the pause. In a lost or won level it triggers an action and leaves
  // the window open, except that the rating window gives way to Win.
  struct Case {
    GameState before;
    Ref<Object> open;
    const char* leadsTo;
    GameState after;
  } cases[] = {
      {Play, {}, "Button_Game_Settings_Quit_Level ", Play},
      {Tutorial, {}, "", Tutorial},
      {Pause, plain, "", Play},
      {Pause, windows->boosterShop, "", Play},
      {Pause, wheel, "Wheel ", Pause},
      {Lose, playOn, "Button_Out_Level Popup_Normal_PlayOn2_Variant ", Lose},
      {Lose, bar, "Button_Lose_Level Bar_PlayOn ", Lose},
      {Lose, plain, "Button_Game_Settings_Quit_Level Plain ", Lose},
      {Win, windows->rateUsPopup, "Win ", Win},
      {Win, windows->levelWinPopup, "Button_Win Win ", Win},
      {Win, windows->levelWinHardPopup, "Button_Win WinHard ", Win},
  };
  GoTo("LevelCommon");
  for (auto& c : cases) {
    level.state = c.before;
    if (c.open) windows->OpenWindow(c.open, NormalPriority);
    EXPECT_EQ(GoBack(), c.leadsTo) << NameOf(c.before) << " with " << (c.open ? c.open->Name : "nothing");
    EXPECT_EQ(NameOf(*level.state), NameOf(c.after));
    windows->CloseAllWindows();
    // Long enough for the press of the next row to count.
    world.Play(0.5f);
  }
}
