/*
 * Checks how data gets into objects and out again: records as JSON, templates that become objects
 * with components, tables that need a row for each value, and members and operations reached by a
 * path. The types at the top serve as material; DESCRIBE lists the members by which JSON, content
 * and paths find them. Each test of the fixture has its own TestWorld, whose log gathers what is
 * reported. A value that doesn't fit is reported there and leaves the default, while broken JSON
 * and wrong paths throw.
 */
#include <limits>

#include "engine/Complete.h"
#include "engine/Physics.h"
#include "engine/Service.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/data/Check.h"
#include "engine/data/Description.h"

// Unknown makes the values start at -1, so a value and its place in a table are not the same
// number.
enum class Weather : std::int8_t { Unknown = -1, Sun, Rain };
struct Leaf {
  Vector2 at;
  Color color;
};
// Has a member for each kind of value that is read and written, with whole numbers of several
// widths so that their limits can be tried. The defaults matter: misfits are recognised by them.
struct Tree {
  bool isTall = false;
  std::int8_t small = 1;
  std::uint16_t middle = 2;
  int whole = 3;
  std::uint64_t large = 4;
  float height = 0.1f;
  double width = 0.1;
  std::string name;
  Weather weather = Weather::Sun;
  std::vector<Leaf> leaves;
  // Keeps the order in which keys were added: 7 before 2 stays so in the JSON.
  OrderedMap<int, std::vector<std::string>> birds;
  Layers layers;
};
DESCRIBE(Leaf, at, color)
DESCRIBE(Tree, isTall, small, middle, whole, large, height, width, name, weather, leaves, birds, layers)

class Lamp : public Component {
 public:
  // The log line names object and reason, so a test can see which lamp was switched and whether
  // the text arrived in one piece.
  void Switch(bool on, std::string why) {
    IsOn = on;
    Log::Info("{0} {1}: {2}", object->Name, on ? "on" : "off", why);
  }
  // Waits for a frame before each change. A lamp that is on goes off, on, off with Blink 3, and is
  // still on right after the call.
  Routine Blink(int times) {
    for (; times > 0; --times) {
      co_await NextFrame();
      IsOn = !IsOn;
    }
  }
  bool IsOn = false;
  Color Light;
  Event<> Touched;
};
DESCRIBE(Lamp, IsOn, Light, Touched, Switch, Blink)

struct IRings {
  virtual ~IRings() = default;
  int Pitch = 440;
};
// Its description leaves out Light, which content can set nevertheless, through the description of
// Lamp. The address of the Lamp part differs from that of the Bell, so members have to be looked
// up with the right offset.
class Bell : public IRings, public Lamp {};  // what it has of Lamp lies behind the rest
DESCRIBE(Bell, Pitch, IsOn, Switch)

class Room : public Component {
 public:
  Ref<Lamp> Main;
  std::vector<Ref<Lamp>> Lamps;
  std::vector<Tree> Plants;
  Template Guest;
  // Belongs to the class and not to one room, and is still reached by the path "Room.Visits".
  static inline int Visits = 0;
};
DESCRIBE(Room, Main, Lamps, Plants, Guest, Visits)

class Weatherman : public Entity {
 public:
  // Code asks for the base, which has no description, while content and paths name the class
  // derived from it. Both have to lead to the same object.
  static inline Service<Weatherman> Instance;
  virtual std::string Says() = 0;
};
class LocalWeatherman : public Weatherman {
 public:
  Weather Now = Weather::Rain;
  std::string Says() override { return NameOf(Now); }
};
DESCRIBE(LocalWeatherman, Now, Says)

struct DataTest : testing::Test {
  TestWorld world;
};

TEST_F(DataTest, RecordsReadBackAsTheyWere) {
  Tree tree;
  // The lowest and highest values of their types, which must come back without loss or a warning.
  tree.small = -128;
  tree.middle = 65535;
  tree.large = std::numeric_limits<std::uint64_t>::max();
  // 2 to the power of 24, written in full and without an exponent.
  tree.height = 16777216;
  tree.width = 1 / 3.0;
  tree.name = "\"Äste\"\n";
  tree.weather = Weather::Unknown;
  tree.leaves = {{{1, 2.5f}, White}};
  tree.birds[7] = {"owl", ""};
  tree.birds[2];
  auto json = ToJson(tree);
  EXPECT_EQ(json,
            "{\"isTall\":false,\"small\":-128,\"middle\":65535,\"whole\":3,\"large\":18446744073709551615,"
            "\"height\":16777216,\"width\":0.3333333333333333,\"name\":\"\\\"Äste\\\"\\n\",\"weather\":-1,"
            "\"leaves\":[{\"at\":{\"x\":1,\"y\":2.5},\"color\":{\"r\":1,\"g\":1,\"b\":1,\"a\":1}}],"
            "\"birds\":{\"7\":[\"owl\",\"\"],\"2\":[]},\"layers\":\"\"}");
  // Compares the written texts, which covers all described members at once.
  EXPECT_EQ(ToJson(FromJson<Tree>(json)), json);
  // A float is written with the digits that it needs itself. Widened to a double first, it would
  // show as 0.10000000149 or so.
  EXPECT_EQ(ToJson(0.1f), "0.1");
  EXPECT_EQ(world.Log(), "");
}

TEST_F(DataTest, WhatDoesNotFitKeepsItsDefault) {
  // 128 is one more than small can hold, and -1 is below what middle can. Such a record must equal
  // a new one, and the log must say something about it.
  auto untouched = ToJson(Tree());
  for (auto json :
       {R"({"small":128})", R"({"middle":-1})", R"({"whole":3e9})", R"({"whole":1.5})", R"({"whole":"3"})",
        R"({"large":{}})", R"({"height":1e39})", R"({"name":5})", R"({"weather":"Snow"})", R"({"leaves":3})",
        R"({"birds":{"x":[]}})", R"({"isTall":"yes"})", "[1,2,3,4,5,6,7,8,9,10,11,12,13]", "7", "\"oak\""}) {
    EXPECT_EQ(ToJson(FromJson<Tree>(json)), untouched) << json;
    EXPECT_NE(world.News(), "") << json;
  }
  // Unknown members, null, 3.0 for a whole number and 0 for false are accepted in silence.
  EXPECT_EQ(ToJson(FromJson<Tree>(R"({"unknown":{"a":[1]},"leaves":null,"whole":3.0,"isTall":0})")), untouched);
  EXPECT_EQ(world.News(), "") << "what others know more is fine";
  // The 4 is no leaf but keeps its place, so the good one is still at index 1. Its vector is given
  // as a list, x before y.
  EXPECT_EQ(FromJson<Tree>(R"({"leaves":[4,{"at":[8,9]}]})").leaves[1].at.y, 9);

  // Here the text itself is no JSON, so there is no record at all. 1e999 belongs here, being
  // beyond even a double, while 3e9 above is a number that only the member can't hold.
  for (auto broken : {"", "{", "{\"whole\":}", "oak", "{} {}", "\"\xff\"", "{\"whole\":1e999}"})
    EXPECT_THROW(FromJson<Tree>(broken), std::exception) << broken;
  // Nesting this deep has to end in an exception and not in an overflow of the stack.
  EXPECT_THROW(FromJson<Tree>(std::string(1'000'000, '[')), std::exception);

  // A written record with anything in it exchanged or left out gives a record or fails.
  Tree tree;
  tree.leaves.resize(2);
  tree.birds[7] = {"owl"};
  const auto json = ToJson(tree);
  Dice dice;
  // One to three places are damaged in each round, by an exchanged character or by a gap of up to
  // 19.
  for (int round = 0; round < 3000; ++round) {
    auto damaged = json;
    for (int i = dice.Range(1, 4); i > 0; --i) {
      // Counts on Range leaving out its upper end; the size itself would be behind the last
      // character. Of the 14 characters to choose from, the last is the zero that ends the
      // literal.
      auto at = std::size_t(dice.Range(0, int(damaged.size())));
      if (dice.Range(0, 2)) damaged[at] = "0[]{}\",:-e.t\xff"[dice.Range(0, 14)];
      else damaged.erase(at, std::size_t(dice.Range(1, 20)));
    }
    try {
      ToJson(FromJson<Tree>(damaged));
    } catch (const std::exception&) {  // no JSON any more
    }
  }
}

TEST_F(DataTest, TemplatesAreUsedAndChanged) {
  // The lamp on the root is red, the one on Bulb has its defaults. The room uses this template
  // twice and changes each copy in its own way.
  world.Define("test/Lamp", R"({ "name": "Lamp", "at": [1, 2], "Lamp": { "Light": "#FF0000" },
    "children": [{ "name": "Foot" }, { "name": "Bulb", "Lamp": {} }] })");
  world.Define("test/Room", R"({
    "Room": { "Main": "Second/Bulb", "Lamps": ["First", "Second"], "Plants": [{ "height": 3 }], "Guest": "test/Lamp" },
    "children": [
      { "use": "test/Lamp", "name": "First", "Lamp": { "Touched": "../Second/Lamp.Switch true \"two words\"" } },
      { "use": "test/Lamp", "name": "Second", "at": [5, 5], "Lamp": { "Light": { "g": 0.5 } },
        "children": [{ "name": "Bulb", "tag": "bright" }, { "name": "Bulb" }] }] })");
  // Two rooms from one template, so that a reference that leads into the wrong copy is noticed.
  auto first = Template("test/Room").Create<Room>({10, 0}), room = Template("test/Room").Create<Room>({20, 0});
  EXPECT_NE(first->Main, room->Main);
  EXPECT_EQ(room->Main->object->Tag, "bright");
  // Foot and Bulb come from the template. The first "Bulb" of the room changes the one that is
  // there and gives it a tag, the second finds none left and becomes a new child.
  EXPECT_EQ(room->Main->object->Parent()->ChildCount(), 3) << "one was there, the other is new";
  // The room stands at (20, 0) and the template puts the lamp at (1, 2) in it.
  EXPECT_EQ(room->Lamps[0]->object->Position(), Vector2(21, 2));
  // Only g is given, so r and b stay those of the template's red.
  EXPECT_EQ(room->Lamps[1]->Light, Color(1, 0.5f, 0));
  EXPECT_EQ(room->Plants[0].height, 3);
  EXPECT_TRUE(room->Guest.Create<Lamp>({}, room->object));

  // The path starts at First and goes through its parent, so it reaches Second in the same room
  // and not in the other. The inner quotes keep the two words one argument.
  room->Lamps[0]->Touched.Raise();
  EXPECT_TRUE(room->Lamps[1]->IsOn);
  EXPECT_FALSE(first->Lamps[1]->IsOn);
  EXPECT_EQ(world.Log(), "Second on: two words\n");
}

TEST_F(DataTest, ComponentsStandBeforeThoseOfATemplateOrTakeThemAway) {
  // "Lamp 2" is the second component of its type. The number keeps the keys apart and lets a user
  // of the template name that one.
  world.Define("test/Base", R"({ "Lamp": { "IsOn": true }, "Body": {}, "CircleCollider": {}, "Lamp 2": {} })");
  // What is written before "use" stands before the template's components, the rest behind them.
  // Body is in both and becomes one with its mass changed; null takes a component away.
  auto object = world.Load(
      R"({ "Bell": {}, "Body": { "Mass": 3 }, "use": "test/Base", "Room": {}, "CircleCollider": null, "Lamp 2": null })");
  std::string names;
  for (auto& component : object->GetAll<Component>()) names += InfoOf(typeid(*component)).name + " ";
  EXPECT_EQ(names, "Bell Body Lamp Room ");
  EXPECT_EQ(object->Get<Body>()->Mass, 3);
  // A Bell is a Lamp as well and comes first in this list, so the template's lamp is the last.
  EXPECT_TRUE(object->GetAll<Lamp>().back()->IsOn) << "of two the second one went";
}

TEST_F(DataTest, WrongContentIsNamedAndDoesNoHarm) {
  // The lines of this text are counted from its opening brace, and the expected messages name
  // them. A line added here moves the numbers below.
  world.Define("test/Wrong", R"({
    // A line of its own for each mistake.
    "Lampe": {},
    "Lamp": {
      "isOn": true,
      "Light": "red",
      "Touched": ["Lamp.Swich true",
        "Lamp.Switch maybe", "../../Popup/Lamp.Switch true", "Nobody.Waves"]
    },
    "Room": { "Main": "Cellar", "Guest": "test/Ghost",
      "Plants": [{ "weather":
        "Snow", "whole": 1.5
      }] },
    "children": [{ "use": "test/Wrong" },
      7]
  })");
  std::string mistakes;
  // Keeps only the mistakes of this file, as the check goes over other content too.
  for (std::string_view file = "content/test/Wrong.json:"; auto& mistake : CheckContent())
    if (mistake.starts_with(file)) mistakes += mistake.substr(file.size()) + "\n";
  // Mistakes in the values come first, from top to bottom; paths and operations follow, hence 10
  // and 7 after 15. The path to ../../Popup isn't among them, though no such object stands here.
  EXPECT_EQ(mistakes, R"(3: no component Lampe
5: Lamp has no member isOn
6: Light: no colour: red
10: Guest: there is no test/Ghost
12: weather: no value Snow
12: whole: 1.5 doesn't fit
14: there is no template test/Wrong, or it uses itself
15: an object needs { }
10: there is no Lamp at "Cellar"
7: there is no operation Lamp.Swich
8: "maybe" doesn't fit
8: there is no operation Nobody.Waves
)");

  // The object is made in spite of its mistakes: the lamp keeps its white light, and raising the
  // event with its wrong calls must not throw.
  auto lamp = Template("test/Wrong").Create<Lamp>();
  EXPECT_EQ(lamp->Light, White);
  lamp->Touched.Raise();
}

// Days leaves out Unknown and so means Sun and Rain, while Each<Weather> alone has all three.
// Complete names the values for which a table has no row.
struct Forecast {
  using Days = Each<Weather, Weather::Unknown>;
  Complete<OrderedMap<Weather, std::string>, Days> Names;
  // A list has no keys, so its places count from the first value: the first number is for Unknown,
  // and [20] lacks Sun and Rain.
  Complete<std::vector<int>, Each<Weather>> Degrees;
  // Checked in two ways, and each reports its own gaps. A tree may fill a gap in one and not in
  // the other.
  Complete<std::vector<Tree>, By<"weather", Days>, By<"name", Each<Weather>>> Trees;
  // Its rows lie in the record itself, as Wind_Sun and Wind_Rain, and not in an object called
  // Wind.
  Complete<Spread<OrderedMap<Weather, int>>, Days> Wind;
  // Here the place counts too: Rain in the first row is reported, although Sun follows in the
  // second.
  Complete<std::vector<Tree>, InOrder<"weather", Days>> Week;
};
DESCRIBE(Forecast, Names, Degrees, Trees, Wind, Week)

TEST_F(DataTest, ATableNamesTheValuesThatItLacks) {
  // Reads as content, which is stricter than FromJson: unknown members and missing rows are
  // reported. The record is made all the same.
  auto read = [&](std::string_view rows) {
    auto forecast = DataValue::Read(TypeOf<Forecast>::Get(), JsonNode::Parse(rows, "rows"), DataValue::Source::Content);
    EXPECT_TRUE(forecast);
    return world.News();
  };
  // A null counts as a row, and so does a value given by its number. A third row in Week and a
  // second one for Sun in Trees are no mistake.
  EXPECT_EQ(read(R"({ "Names": { "Rain": "wet", "Sun": null }, "Degrees": [20, 10, 5], "Wind_Sun": 1, "Wind_1": 2,
    "Trees": [{ "weather": "Sun", "name": "Rain" }, { "weather": 1, "name": "Sun" }, { "name": "Unknown" }],
    "Week": [{ "weather": "Sun" }, { "weather": 1 }, {}] })"),
            "rows:1: Forecast has no member Wind_1\nrows:1: Wind: there is no row for Rain\n");
  EXPECT_EQ(read(R"({ "Names": { "Rain": "wet" }, "Degrees": [20],
    "Trees": [{ "weather": "Sun", "name": "Rain" }], "Wind_Sun": 1, "Wind_Rain": 5,
    "Week": [{ "weather": "Rain" }, { "weather": "Sun" }] })"),
            "rows:1: Names: there is no row for Sun\nrows:1: Degrees: there is no row for Sun, Rain\n"
            "rows:2: Trees: there is no row for Rain\nrows:2: Trees: there is no row for Unknown, Sun\n"
            "rows:3: Week: this is the place of Sun\n");

  // Read as plain data, the same gaps pass in silence. Wind_Snow is dropped, and the key "0" is
  // Sun, which is written back as a number.
  auto forecast = FromJson<Forecast>(R"({ "Wind_Rain": 5, "Wind_Snow": 7, "Names": { "0": "dry" } })");
  EXPECT_EQ(world.News(), "") << "others may know more or less";
  EXPECT_EQ(ToJson(forecast), R"({"Names":{"0":"dry"},"Degrees":[],"Trees":[],"Wind_Rain":5,"Week":[]})");
}

TEST_F(DataTest, MembersAreFoundByTheirPaths) {
  auto room = world.Load<Room>(R"({ "name": "Living room", "Room": { "Main": "Corner/Lamp", "Plants": [{}, {
    "name": "palm", "weather": 1, "birds": { "3": ["owl"] } }] },
    "children": [{ "name": "Corner", "children": [{ "name": "Lamp", "at": [1, 2], "Lamp": {} }] }] })");
  auto* from = room->object.Get();
  // Played in this order on one room, so a case sees what earlier ones wrote. Those without a
  // third text are only read.
  struct {
    const char *path, *before, *after;
  } cases[] = {
      {"Room.Plants.Count", "2", nullptr},
      {"Room.Plants.1.name", "palm", "fern"},
      {"Room.Plants.1.weather", "Rain", "Sun"},
      {"Room.Plants.1.birds.3.0", "owl", "two owls"},
      {"Room.Main", "Lamp", nullptr},
      {"Room.Main.IsOn", "false", "true"},
      {"Corner/Lamp/Lamp.Light.a", "1", "0.25"},
      {"Corner/Lamp/Position", R"({"x":1,"y":2})", R"({"x":3,"y":2})"},
      {"Corner/Lamp/Position.y", "2", "7.5"},
      {"Corner/Active", "true", "false"},
      {"Corner/Tag", "", "5"},
      {"Room.Visits", "0", "0"},
      {"LocalWeatherman.Now", "Rain", "Sun"},
  };
  for (auto& [path, before, after] : cases) {
    BoundMember member(path, from);
    EXPECT_EQ(member.Read(), before) << path;
    if (after) member.Write(after);
    // Looks the path up again, so that the value comes from the object and not from the binding
    // that wrote it.
    EXPECT_EQ(ReadMember(path, from), after ? after : before) << path;
  }
  // The x is from writing the whole position, the y from writing Position.y after it, which left x
  // alone.
  EXPECT_EQ(room->Main->object->LocalPosition(), Vector2(3, 7.5f));
  EXPECT_EQ(Weatherman::Instance->Says(), "Sun") << "the one made by its name";
  EXPECT_EQ(ReadMember("\"Living room\"/Room.Plants.Count"), "2");

  BoundMember size("Corner/Scale", from), light("Lamp.Light.a", from);
  // One number for a scale goes to both axes.
  size.Set(3), light.Set(0.5f);
  EXPECT_EQ(room->object->Child("Corner")->LocalScale(), Vector2(3, 3));
  EXPECT_EQ(light.Get(), 0.5f);
  for (auto wrong :
       {"Room.Plants.2.name", "Room.Planks", "Rooom.Plants", "Attic/Position", "Weatherman.Now", "", "/", "."})
    EXPECT_THROW(ReadMember(wrong, from), std::exception) << wrong;
  EXPECT_THROW(WriteMember("Room.Plants.0.whole", "many", from), std::exception);
  // Both bindings outlive their object. From then on setting does nothing and reading gives 0.
  room->object->DestroyNow();
  light.Set(1), size.Set(1);
  EXPECT_EQ(light.Get() + size.Get(), 0);
}

TEST_F(DataTest, MembersOfBasesAreFoundWhereTheyLie) {
  // Only r is given for the light, so the other parts stay at the 1 of the default white.
  auto bell = world.Load<Bell>(R"({ "Bell": { "IsOn": true, "Light": { "r": 0 }, "Pitch": 220 } })");
  EXPECT_TRUE(bell->IsOn);
  EXPECT_EQ(bell->Light, Color(0, 1, 1));
  EXPECT_EQ(bell->Pitch, 220);
  world.Call("Bell.Switch false");
  EXPECT_EQ(world.Read("Bell.IsOn"), "false");
}

TEST_F(DataTest, OperationsAreCalledByName) {
  auto lamp = world.Load<Lamp>(R"({ "name": "Lamp", "Lamp": {} })");
  EXPECT_EQ(world.Call("LocalWeatherman.Says"), "Rain");
  CallOperation("Lamp.Switch true");
  // A slash leads to an operation of the object itself, a dot to one of its component.
  CallOperation("Lamp/SetActive true");
  world.Call("Lamp.Blink 3");
  // Blink has been called but waits for its first frame, so the lamp is still on. Three changes
  // later it is off; an even number would end where it began.
  EXPECT_TRUE(lamp->IsOn);
  world.Frames(3);
  EXPECT_FALSE(lamp->IsOn) << "a routine runs on its component";
  // An unknown operation, too many arguments, a word for a number, a number too large for an int,
  // and nothing at all: each has to throw.
  for (auto wrong : {"Lamp.Explode", "Lamp.Switch 3 4 5", "Lamp.Blink often", "Lamp.Blink 99999999999", ""})
    EXPECT_THROW(CallOperation(wrong), std::exception) << wrong;
}
