/*
 * Checks which special day a date leads to and how that day changes the objects that carry one of
 * its keys. The date test loads a new manager for each date and reads its greeting. The others
 * load one made-up day first and then the objects, because these take their changes from the
 * manager that is already there.
 */
#include "engine/Drawing.h"
#include "engine/Test.h"
#include "liveops/days/SpecialDays.h"

struct DaysOfTheYear : testing::Test {
  TestWorld world;

  // Gives an empty text when the day has no greeting. The manager is destroyed at once, so the
  // next date gets one of its own.
  std::string GreetingOn(const char* day) {
    DeviceClock::Set(DateTime::FromText(std::string(day) + "T12:00:00Z"));
    auto manager = world.Load<SpecialDayManager>(R"({ "use": "liveops/days/SpecialDays" })");
    auto* greeting = manager->currentSpecialDay.localizationKeys.Find("greeting");
    std::string text = greeting ? greeting->ToText() : "";
    manager->object->DestroyNow();
    return text;
  }

  // A day with everything that can change, and the object that it changes.
  Ref<Object> Dressed(std::string_view json) {
    // Defined first, as the day below names it as its prefab.
    world.Define("Hat", R"({ "name": "Hat" })");
    world.Load(R"({ "SpecialDayManager": { "specialDays": { "specialDays": [{
      "images": { "tree": "map_fir_snow" }, "imageLists": { "tree": [["map_snowman"]] },
      "localizationKeys": { "greeting": "merryChristmas" }, "objectToggles": { "sun": false }, "prefab": { "hat": "Hat" }
    }] } } })");
    return world.Load(json);
  }
};

TEST_F(DaysOfTheYear, AreChosenByTheDate) {
  // The dates lie at the edges: Halloween starts on 24 October, Christmas ends on 26 December, and
  // New Year runs from the 27th over the turn of the year to 3 January. The row for 2030 shows
  // that the rule isn't tied to one year.
  struct {
    const char *day, *greeting;
  } cases[]{
      {"2026-06-24", ""},
      {"2026-10-23", ""},
      {"2026-10-24", "happyHalloween"},
      {"2026-11-01", "happyHalloween"},
      {"2026-12-14", ""},
      {"2026-12-24", "merryChristmas"},
      {"2026-12-26", "merryChristmas"},
      {"2026-12-27", "happyNewYear"},
      {"2027-01-03", "happyNewYear"},
      {"2027-01-04", ""},
      {"2030-12-31", "happyNewYear"},
  };
  for (auto& c : cases) EXPECT_EQ(GreetingOn(c.day), c.greeting) << c.day;
}

TEST_F(DaysOfTheYear, ChangeWhatHasAKeyOfTheirsBeforeItIsSeen) {
  // No frame runs between loading and the checks, so the changes have to be made during loading.
  // The random list has one picture, which makes the result for C certain.
  auto object = Dressed(R"({ "children": [
    { "name": "A", "Picture": { "Sprite": "map_tree" }, "SpecialDayImage": { "key": "tree" } },
    { "name": "B", "Picture": { "Sprite": "map_tree" }, "SpecialDaySpriteRenderer": { "key": "bush" } },
    { "name": "C", "Picture": { "Sprite": "map_tree" }, "SpecialDayRandomImage": { "key": "tree" } },
    { "name": "D", "Label": { "Text": "Tip" }, "SpecialDayText": { "key": "greeting" } },
    { "name": "E", "SpecialDayObject": { "key": "sun", "target": "Sun" }, "children": [{ "name": "Sun" }] }
  ] })");
  auto shown = [&](const char* name) { return object->Child(name)->Get<Picture>()->Sprite.ToText(); };
  EXPECT_EQ(shown("A"), "map_fir_snow");
  EXPECT_EQ(shown("B"), "map_tree") << "the day has no such key";
  EXPECT_EQ(shown("C"), "map_snowman");
  EXPECT_EQ(object->Child("D")->Get<Label>()->Shown(), "Merry Christmas!");
  EXPECT_FALSE(object->Child("E/Sun")->IsActive());
  // A key that the day lacks, like "bush", is normal and must not be logged as an error.
  EXPECT_EQ(world.News().find("ERROR"), std::string::npos);
}

TEST_F(DaysOfTheYear, PutAnotherObjectInTheSamePlace) {
  auto object = Dressed(R"({ "children": [
    { "name": "Head" }, { "name": "Nothing", "at": [1, 2], "turn": 30, "SpecialDayPrefab": { "key": "hat" } }, { "name": "Front" }
  ] })");
  // The exchange is complete after these frames. Three children with the hat at index 1 mean that
  // it took over the place between Head and Front, and so the drawing order, too.
  world.Frames();
  ASSERT_EQ(object->ChildCount(), 3);
  auto hat = object->Child(1);
  EXPECT_EQ(hat->Name, "Hat");
  EXPECT_EQ(hat->LocalPosition(), Vector2(1, 2));
  EXPECT_FLOAT_EQ(hat->LocalRotation(), 30);
}
