/*
 * Runs scenarios, which are lists of written steps, against a small scene with a door, and checks
 * that they pass or fail with an exact message. Door gives the steps something to act on: members
 * to read and set, methods to call, a stored counter, log lines and reactions to focus, the back
 * key and quitting. Play() turns the exception of a failed step into its text, so most tests just
 * compare strings that begin with the number of the failing line.
 */
#include <fstream>

#include "engine/Input.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/View.h"
#include "engine/data/Bound.h"
#include "engine/data/Folders.h"
#include "engine/data/Templates.h"
#include "engine/scenario/Scenario.h"
#include "engine/world/World.h"

static Stored<int> opened{"opened"};

class Door : public Component {  // what the journeys here are about
 public:
  bool IsOpen = false;
  int Dice = 0;
  DateTime Back;
  std::string Guest;
  void Open() {
    // An error in the log fails the scenario unless a step expects it, so a second opening shows
    // up even where no step looks at the door.
    if (IsOpen) return Log::Error("the door is open already");
    IsOpen = true;
    // Stored with the assignment itself: the long journey kills the game right after a call of
    // Open and still finds the new number.
    opened = opened + 1;
    Run(Welcome());
  }
  void Greet(std::string guest, int times) {
    Guest = Format("{0} x{1}", guest, times);
    // A warning doesn't fail a scenario, but it is added to the message when a later step fails.
    if (times > 2) Log::Warning("{0} is greeted {1} times", guest, times);
  }
  bool HasGuest() const { return !Guest.empty(); }
  void OnFocus(bool hasFocus) override {
    if (hasFocus) Back = DeviceClock::UtcNow();
  }
  void OnAwake() override { Dice = Random::Range(0, 1'000'000); }
  void OnUpdate() override {
    // Lets a journey close the door between two taps, since opening it twice logs an error.
    if (Pointer::WasBackPressed()) IsOpen = false;
  }
  // Counts only orderly endings. Starting anew over a running game brings one farewell, a kill
  // brings none.
  void OnQuit() override { Log::Info("closing time"), Storage::Set("farewells", Storage::Get("farewells", 0) + 1); }

 private:
  Routine Welcome() {
    co_await Seconds(1);
    // The number is read after the wait, so until a second has passed the sign keeps its old text.
    Sign->Text = Format("Guest no. {0}", opened.Get());
    Log::Info("welcome");
  }
  Ref<Label> Sign;
};
DESCRIBE(Door, IsOpen, Dice, Back, Guest, Sign, Open, Greet, HasGuest)

struct Doorbell {  // that is nowhere in the house
  template <class Count> static std::string Ring(std::string_view sound, Count times) {
    return Format("{0} x{1}", sound, times);
  }
};
// Names one instance of the template. Steps call it as Doorbell.Ring, and being static it needs no
// object in the scene.
DESCRIBE(Doorbell, Ring<int>)

struct ScenarioTest : testing::Test {
  // Front Door and Cat share the default position, so the Cat lies over the door, but it has no
  // button and must not catch the taps. The Mouse at offset 300 is 50 wide and clears the door,
  // which reaches 200 to each side. The Cellar is hidden from the start.
  ScenarioTest() {
    DefineTemplate("scenes/House", R"({ "Canvas": {}, "children": [
      { "Camera": {} },
      { "name": "Front Door", "Frame": { "Size": [400, 600] }, "Button": { "Clicked": ["Door.Open"] },
        "Door": { "Sign": "Sign" }, "children": [{ "name": "Sign", "Frame": { "Size": [300, 80] }, "Label": { "Text": "Please knock" } }] },
      { "name": "Cellar", "active": false, "Frame": { "Size": [400, 600] }, "Button": {} },
      { "name": "Cat", "Frame": { "Size": [50, 50] } },
      { "name": "Mouse", "Frame": { "Offset": [300, 0], "Size": [50, 50] }, "Button": { "Clicked": ["./SetActive false"] } }
    ] })");
  }
  // Templates are defined globally, so they are dropped here to keep them out of other tests.
  ~ScenarioTest() override { ForgetDefinedTemplates(); }
  static std::string Play(const std::string& steps) {
    try {
      Scenario("House").Play(steps);
      return "passed";
    } catch (const std::exception& e) {
      return e.what();
    }
  }
};

TEST_F(ScenarioTest, PlaysWholeJourneys) {
  // The counter starts at 4, and six taps open the door: by name, by position, by text, by member,
  // by component and, after the time away, by the first of a double tap. That makes 10, and the
  // call before the kill makes 11. "Guest no. 5" can still be tapped after the sixth opening
  // because the sign changes only a second later.
  EXPECT_EQ(Play(R"(# A guest comes twice.
given pref opened 4
given pref book '{"guests": 4}'
given clock 2026-12-18T11:00:00Z
start
until scene House within 2
expect text "knock"
expect no text "Guest"
expect object "Front Door" active
expect no object Cellar
tap "Front Door"                    # a button
expect Door.IsOpen == true
expect pref opened 5
expect pref opened > 4
expect pref book '{"guests": 4}'
expect no pref closed
expect pref closed 0                # what isn't stored is read as 0
expect object "Front Door"
expect no log "welcome"
until text "Guest no. 5" within 1.1
expect log "welcome"
back
expect "Front Door"/Door.IsOpen == false
tap at 540 960
expect Door.IsOpen != false
back
tap "Guest no. 5"                   # what can be read on it
back
tap Door.Sign                       # what a member refers to
expect Door.IsOpen == true
back
tap Door                            # what has such a component
expect Door.IsOpen == true
tap Mouse
tap Mouse                           # an impatient finger
expect no object Mouse
call Door.Greet "Aunt May" 2
expect Door.Guest == "Aunt May x2"
expect "Front Door"/Door.HasGuest == true
set Door.Dice 7
expect Door.Dice <= 7
expect Doorbell.Ring "Ding dong" 3 == "Ding dong x3"
away +2h
expect Door.Back >= 2026-12-18T13:00:00Z
set Door.Back 2026-12-18T13:00:00.5Z
expect Door.Back > 2026-12-18T13:00:00Z
back
tap "Front Door" twice in 0.3       # a finger that slips
expect log "open already"
clock +15m

start
until object "Front Door" active within 1
expect pref opened 10
expect pref farewells 1
call Door.Open
kill
clock +2h
start
until object "Front Door" active within 1
expect pref opened 11               # stored, though no frame came between
expect pref farewells 1
drag 540 1200 to 540 600 in 0.2
wait 0.5
shot ../house.png
)"),
            "passed");
  // The step asked for ../house.png, yet the picture has to land inside the shots folder.
  EXPECT_TRUE(std::filesystem::exists(BuiltFolder() / "shots/house.png"));
}

TEST_F(ScenarioTest, PlaysTheStepsOfOtherFiles) {
  TemporaryFolder folder;
  auto journey = [&](const char* steps) {
    std::filesystem::path path = folder.path;
    std::filesystem::create_directories(path / "steps");
    // Both streams are temporaries, closed at the end of their statements, so the files are
    // complete before they are played.
    std::ofstream(path / "steps/enter.txt") << "start\nuntil object Cat active within 1\n" << steps;
    std::ofstream(path / "visit.txt") << "given pref opened 4\nsteps enter.txt\nexpect pref opened 5\n";
    try {
      Scenario("House").PlayFile(path / "visit.txt");
      return std::string("passed");
    } catch (const std::exception& error) {
      return std::string(error.what());
    }
  };
  EXPECT_EQ(journey("call Door.Open"), "passed");
  EXPECT_EQ(journey("tap Dog"), "2: enter.txt: 3: there is no object or text \"Dog\"");
  // Of the three warnings the message carries the first and the last.
  EXPECT_EQ(journey("call Door.Greet Ann 3\ncall Door.Greet Bob 3\ncall Door.Greet Bob 4\ntap Dog"),
            "2: enter.txt: 6: there is no object or text \"Dog\"\n  warning in the log: Ann is greeted 3 times"
            "\n  warning in the log: Bob is greeted 4 times");
  EXPECT_TRUE(journey("steps enter.txt").starts_with("2: enter.txt: 3: enter.txt: there is no file")) << "no circles";
}

TEST_F(ScenarioTest, SaysWhatItSawInstead) {
  const std::pair<const char*, const char*> cases[] = {
      {"expect text knocks", "\"knocks\" can't be read, only \"Please knock\""},
      {"expect object Cellar active", "\"Cellar\" is hidden"},
      {"expect no object Cat", "\"Cat\" is active"},
      {"tap Cellar", "\"Cellar\" can't be seen"},
      {"tap Dog", "there is no object or text \"Dog\""},
      {"until Door.IsOpen == true within 0.5", "Door.IsOpen is false"},
      {"expect pref opened 1", "opened isn't stored"},
      {"call Door.Open\nexpect no pref opened", "opened is 1"},
      {"expect log welcome", "no new line in the log has \"welcome\""},
      {"set Door.Windows 4", "there is no member Door.Windows"},
      {"call Door.Open\ncall Door.Open",
       "\n  error in the log, for which no \"expect log\" stands here: the door is open already"},
  };
  for (auto& [step, seen] : cases) {
    auto line = std::string(step).find('\n') == std::string::npos ? 3 : 4;
    EXPECT_EQ(Play(Format("start\nwait 0.2\n{0}\nwait 1", step)), Format("{0}: {1}", line, seen));
  }
  EXPECT_EQ(Play("start\nwait 0.2\ncall Door.Open\ncall Door.Open\nexpect log \"open already\""), "passed");
}

TEST_F(ScenarioTest, FindsWrongWordsBeforeItPlays) {
  const std::pair<const char*, const char*> cases[] = {
      {"jump", "there is no step \"jump\""},
      {"wait long", "\"long\" stands where a number of seconds should be"},
      {"until text Hello", "\"within\" is missing at the end"},
      {"tap \"Front Door", "a quote doesn't end"},
      {"expect Door.IsOpen = true", "\"=\" is no comparison"},
      {"start now", "\"now\" is too much"},
      {"tap Cat twice", "\"in\" is missing at the end"},
      {"given folder attic", "there is no folder attic"},
      {"clock 15m", "\"15m\" is no span of time like +15m"},
  };
  for (auto& [step, problem] : cases)
    EXPECT_EQ(Play(Format("expect text Nothing\n\n{0}", step)), Format("3: {0}", problem));
  EXPECT_EQ(Play("given Window.IsOpen true\nstart"), "2: given Window.IsOpen: there is no class Window");
  EXPECT_EQ(Play("wait 1"), "1: no game runs: \"start\" comes first");
}

TEST_F(ScenarioTest, EveryRunIsTheSame) {
  auto dice = [] {
    Scenario scenario("House");
    scenario.Do("start");
    scenario.Do("until object Cat active within 1");
    // Puts the frame and the dice into one number, so that a difference in either shows: frame 12
    // with dice 345 gives 12000345.
    return World::Now().frame * 1'000'000 + std::stoi(ReadMember("Door.Dice"));
  };
  EXPECT_EQ(dice(), dice());
}

TEST_F(ScenarioTest, WorksInAGameThatRuns) {
  TestWorld world;
  world.Load(R"({ "Door": {}, "children": [{ "Label": {} }] })");
  // Without a scene of its own the scenario acts on the world that already runs. Steps that act at
  // once work there, while one that has to wait is refused.
  Scenario console;
  console.Do("call Door.Open");
  console.Do("expect Door.IsOpen == true");
  console.Do("clock -1h");
  EXPECT_EQ(DeviceClock::UtcNow().Hour(), 8);
  EXPECT_THROW(console.Do("wait 1"), std::runtime_error);
}
