/*
 * Checks small helpers by their results: names and texts, capped numbers, lists, a two-way
 * dictionary, delayed calls and components that switch, turn or reset something. The tests share
 * no state of their own. Those that need objects, time or storage build a TestWorld first and move
 * it on with Play or Frames, so time passes by a known amount.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/common/DoubleDictionary.h"
#include "foundation/common/Lists.h"
#include "foundation/common/Numbers.h"
#include "foundation/common/Objects.h"
#include "foundation/common/ParentTransform.h"
#include "foundation/common/SingleValueManager.h"
#include "foundation/common/Turning.h"
#include "foundation/text/QelUtil.h"

// Length counts in letters, not bytes: fifteen umlauts pass with their 30 bytes, while 16 letters
// are too many and 2 too few. The second check accepts the empty name but no spaces, so "Al B"
// passes just the first.
TEST(QelUtil, KnowsGoodNames) {
  TestWorld world;
  const struct {
    const char* name;
    bool isValid, isValidWithoutSpaces;
  } cases[] = {
      {"", false, true},
      {"Jo", false, false},
      {"Al B", true, false},
      {"Zoë_7", true, true},
      {"Иван", false, false},
      {"a-b-c", false, false},
      {"my Shit", false, false},  // a short banned word, alone
      {"Shitake", true, true},
      {"Sir_BASTARDO", false, false},  // a longer one within
      {"Warschau", true, true},
      {"äöüäöüäöüäöüäöü", true, true},
      {"sixteen_letters_", false, false},
      {"bad\xff\xffname", false, false},
      {"a\u00a0\u00a0b", false, false},  // signs that nobody sees
      {"Sh\u00adit", false, false},
  };
  for (auto& c : cases) {
    EXPECT_EQ(QelUtil::IsDisplayNameValid(c.name), c.isValid) << c.name;
    EXPECT_EQ(QelUtil::IsDisplayNameValidAllowEmpty(c.name), c.isValidWithoutSpaces) << c.name;
  }
}

TEST(QelUtil, TidiesTexts) {
  // A run of white space, the no-break space included, becomes one space; the ends keep theirs
  // too.
  EXPECT_EQ(QelUtil::CleanUpWhiteSpace("  ä\tb\xc2\xa0\r\n"), " ä b ");
  try {
    try {
      throw std::runtime_error("no network");
    } catch (...) {
      std::throw_with_nested(std::runtime_error("no rank"));
    }
  } catch (const std::exception& e) {
    EXPECT_EQ(QelUtil::GetDeepExceptionMessage(e), "no rank\nno network\n");
  }
}

TEST(Numbers, StopAtTheirLimit) {
  EXPECT_EQ(IncrementUpTo(4, 5), 5);
  EXPECT_EQ(IncrementUpTo(5, 5), 5);
  int n = 4;
  // 4 + 3 is cut to 5 and still counts as a success because n has changed; at the limit the same
  // call reports false.
  EXPECT_TRUE(TryIncreaseUpTo(n, 3, 5));
  EXPECT_EQ(n, 5);
  EXPECT_FALSE(TryIncreaseUpTo(n, 3, 5));
  IncreaseUpTo(n, -2, 9);
  EXPECT_EQ(n, 5);
  // Start, step, result: a multiple stays itself, 21 goes up to 30, and a negative start gives 0,
  // not -3.
  const int multiples[][3]{{20, 10, 20}, {21, 10, 30}, {0, 10, 0}, {-5, 3, 0}};
  for (auto [from, of, next] : multiples) EXPECT_EQ(ToNextMultipleOf(from, of), next) << from;
}

TEST(Lists, ChooseAndPrint) {
  TestWorld world;
  std::vector<int> list{1, 2, 3};
  EXPECT_EQ(ToPrettyString(list), "[1, 2, 3]");
  // The element comes back by reference, so the 7 lands in the list itself.
  RandomElement(list) = 7;
  EXPECT_EQ(std::count(list.begin(), list.end(), 7), 1);
  list.clear();
  EXPECT_EQ(ToPrettyString(list), "[]");
  EXPECT_THROW(RandomElement(list), std::out_of_range);
}

TEST(DoubleDictionary, IsReadFromBothSides) {
  DoubleDictionary<int, std::string> names;
  names.Set(1, "one");
  names.Set(2, "two");
  names.Set(1, "uno");
  EXPECT_EQ(names.Count(), 2u);
  EXPECT_EQ(*names.Find(1), "uno");
  EXPECT_EQ(*names.Find("two"), 2);
  EXPECT_FALSE(names.Find(3));
}

TEST(Objects, CallBackLater) {
  TestWorld world;
  auto owner = Object::Create("Owner")->Add<Rotator>();
  std::string calls;
  // A delay of 0 runs at once, before any frame. The one of 1 second is still waiting when its
  // owner is switched off at 0.6, and that cancels it.
  RunDelayed(*owner, 0, [&] { calls += "now "; });
  RunDelayed(*owner, 0.5f, [&] { calls += "later "; });
  RunDelayed(*owner, 1, [&] { calls += "never"; });
  EXPECT_EQ(calls, "now ");
  world.Play(0.6f);
  owner->object->SetActive(false);
  world.Play(1);
  EXPECT_EQ(calls, "now later ");
}

TEST(ParentTransform, ShowsOneChild) {
  TestWorld world;
  auto tabs =
      world.Load(R"({ "ParentTransform": {}, "children": [{ "name": "a" }, { "name": "b", "active": false }] })");
  tabs->Get<ParentTransform>()->EnableSingleChild(tabs->Child("b"));
  EXPECT_FALSE(tabs->Child("a")->IsActive());
  EXPECT_TRUE(tabs->Child("b")->IsActive());
}

TEST(Turning, FollowsGameTime) {
  TestWorld world;
  auto wheel = world.Load(R"({ "Rotator": {}, "children": [{ "FixedRotation": {} }] })");
  world.Play(1);
  EXPECT_NEAR(wheel->Rotation(), -60, 0.01f);
  EXPECT_NEAR(wheel->Child(0)->Rotation(), 0, 0.01f);
  Time::SetScale(0);
  world.Frames(5);
  EXPECT_NEAR(wheel->Rotation(), -60, 0.01f);
}

// The storage key is known just here, so the base class can reach the value only through these two
// overrides.
class Brightness : public SingleValueManager<Brightness, float> {
 public:
  float Value() const override { return Storage::Get("brightness", 0.0f); }
  void SetValue(float value) override { Storage::Set("brightness", value); }
};
DESCRIBE(Brightness, defaultValue)

TEST(SingleValueManager, PutsTheDefaultBack) {
  TestWorld world;
  world.Load(R"({ "Brightness": { "defaultValue": 0.5 } })");
  // Moves the value off 0.5 first, so that the default can't be there by accident.
  Brightness::Instance->SetValue(1);
  Brightness::Instance->RestoreDefault();
  EXPECT_EQ(Brightness::Instance->Value(), 0.5f);
}
