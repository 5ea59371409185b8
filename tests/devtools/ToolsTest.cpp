// What testers and designers calculate, look up and set, feature by feature.
#include "devtools/GameEconomyData.h"
#include "devtools/Timed.h"
#include "devtools/panel/WonByTool.h"
#include "devtools/server/StupidUsernames.h"
#include "engine/Inspect.h"
#include "engine/Interface.h"
#include "engine/Test.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/QelUtil.h"
#include "liveops/events/LifeController.h"
#include "platform/StandIn.h"

struct TestersTools : testing::Test {
  TestWorld world;
};

TEST_F(TestersTools, WhatThingsAreWorthFollowsFromALevel) {
  auto& economy = *GameEconomyData::Instance;
  // Filled twice to show that the second time replaces the bands: there are still three, not six.
  economy.FillConcept();
  economy.FillConcept();
  ASSERT_EQ(economy.Data.Concepts.size(), 3u);
  // Reads one value from each band, so that a row of expected numbers runs from the first band to
  // the last.
  auto expect = [&](int ConceptParams::*value, std::vector<int> wanted) {
    std::vector<int> got;
    for (auto& band : economy.Data.Concepts) got.push_back(band.*value);
    EXPECT_EQ(got, wanted);
  };
  expect(&ConceptParams::Level_Play, {80, 88, 97});
  expect(&ConceptParams::Welcome_Gift, {1000, 0, 0});
  expect(&ConceptParams::Booster_Rake, {3100, 3700, 4400});
  expect(&ConceptParams::Playon2, {1300, 1500, 1800});
  expect(&ConceptParams::Level_Win_Base, {50, 55, 60});
  expect(&ConceptParams::Harvest_Each_Product, {10, 12, 12});
  // 99.5 goes up to 100 but 60.5 down to 60. 98765 loses its last three digits to zeros, -345 goes
  // towards zero to -300, and 1234567 stays as it is.
  for (auto [number, rounded] :
       {std::pair(99.5f, 100), {60.5f, 60}, {1234567.0f, 1234567}, {98765.0f, 98000}, {-345, -300}})
    EXPECT_EQ(GameEconomyData::GetRoundedNumber(number), rounded);
}

TEST_F(TestersTools, MadeUpNamesAreAllowed) {
  auto& names = StupidUsernames();
  // 96 names are left, so one that is added to the list or newly refused changes this number.
  EXPECT_EQ(names.size(), 103u - 7);  // six are too long, one is banned
  for (auto& name : names) EXPECT_TRUE(QelUtil::IsDisplayNameValid(name)) << name;
}

TEST_F(TestersTools, LivesAreAsManyAsWanted) {
  // The popup and its text field sit on one object, and the path "." leads to that object itself.
  world.Load(R"({ "LifeTestPopup": { "_inputField": "." }, "TextField": {} })");
  auto& lives = *LifeController::Instance;
  // Calls a tool of the popup and gives the lives that the player has then. Some calls below are
  // made only for their effect.
  auto after = [&](const char* tool) {
    world.Call(std::string("LifeTestPopup.") + tool);
    return lives.LifeAmount();
  };
  EXPECT_EQ(after("SetLifeToZero"), 0);
  EXPECT_EQ(after("SetLifeToOne"), 1);
  EXPECT_EQ(after("SetLifeFull"), 5);
  // More than full: the tool sets the number to 5 and doesn't merely fill up to it.
  lives.Life = 7;
  EXPECT_EQ(after("SetLifeFull"), 5);
  // The field holds the amount for AddUnlimitedLife, so it has to be set before that call.
  world.Call("TextField.Set 30");
  after("AddUnlimitedLife");
  EXPECT_TRUE(lives.HasUnlimitedLife());
  // While lives are unlimited the amount reads as 5, even right after it was set to zero. Only
  // after the reset does the zero show.
  EXPECT_EQ(after("SetLifeToZero"), 5);  // and comes to an end
  after("ResetUnlimitedLife");
  EXPECT_EQ(after("SetLifeToZero"), 0);
}

TEST_F(TestersTools, PackagesShowWhatTheEconomySays) {
  auto content = [&](const char* name) { return world.Call(std::string("InAppUnitTests.GetContent ") + name); };
  EXPECT_EQ(content("BLANK"), "");
  EXPECT_NE(content("REMOVE_ADS").find("remove ads: True"), std::string::npos);
  EXPECT_NE(content("NORMAL_SMALL"), content("CAMPAIGN_SMALLA"));
  EXPECT_NE(content("CAMPAIGN_LARGEB").find("Booster Type: PickaxeBooster Count: "), std::string::npos);
}

TEST_F(TestersTools, TheInspectorReadsSetsAndCalls) {
  auto all = Inspect("LocalAds");
  // Points into the list of all, which therefore has to live as long as it is used.
  auto offline = std::ranges::find(all.members, "Refuses", &Inspected::Member::name);
  ASSERT_NE(offline, all.members.end());
  EXPECT_EQ(offline->value, "false");
  // Writes to the live object and not to a copy, as reading the member by its name shows. A text
  // that is no truth value throws.
  offline->Set("true");
  EXPECT_EQ(world.Read("LocalAds.Refuses"), "true");
  EXPECT_THROW(offline->Set("perhaps"), std::runtime_error);

  auto object = world.Load(R"({ "name": "Two words", "TextField": {} })");
  auto parts = Inspect("Two words");
  auto set = std::ranges::find(parts.operations, "Set", &Inspected::Operation::name);
  ASSERT_NE(set, parts.operations.end());
  // The parameter's name comes with the operation, so the inspector can show what a call needs.
  EXPECT_EQ(set->parameters, std::vector<std::string>{"text"});
  set->Call("hello");
  EXPECT_EQ(object->Get<TextField>()->Text, "hello");
  EXPECT_THROW(Inspect("Nobody"), std::runtime_error);
}

// They keep the player out of the real rankings.
TEST(LevelsWonByTools, AreNoted) {
  const struct {
    void (*call)();
    bool isNoted;
  } cases[] = {{[] { StaticPlayerPref::SetCurrentLevel(3); }, false},
               {[] { StaticPlayerPref::SetLastOpenedLevel(3); }, true},
               {[] { LevelStarController::Instance->UpdateLevelStar(3, 1); }, true}};
  for (auto& c : cases) {
    // A new world for each case, or the note of one case would still be there in the next.
    TestWorld world;
    NoteIfWonBy(c.call);
    // The difference of the addresses is the number of the case, which tells in a failure which
    // one it was.
    EXPECT_EQ(TestLevels::AreThere(), c.isNoted) << &c - cases;
  }
}

TEST_F(TestersTools, ATimedCallKeepsItsValue) {
  // Moves the device clock by n seconds and then gives 2 * n, so time and value are known exactly:
  // 21 takes 21 seconds and gives 42.
  auto twice = [](int n) { return DeviceClock::Advance(TimeSpan::Seconds(n)), 2 * n; };
  auto timed = Timed<int>::Create(twice, 21);
  EXPECT_EQ(timed.Value, 42);
  EXPECT_EQ(timed.ElapsedTime, TimeSpan::Seconds(21));
  EXPECT_EQ(Timing<>::Measure(twice, 3), TimeSpan::Seconds(3));
  // This measurement runs on another clock, so the hour by which the device clock is moved doesn't
  // show in it.
  EXPECT_LT(Timing<int>::MeasureHighAccuracy(twice, 3600).ElapsedTime, TimeSpan::Seconds(3600))
      << "nobody sets that clock";
}
