/*
 * Checks LevelRange, a span of levels with both ends included: building it from loose numbers,
 * reading it from text, asking what it holds, and finding the bundle of a level.
 */
#include <gtest/gtest.h>

#include "level/files/LevelRange.h"

static std::string Compressed(std::vector<int> levels) {
  std::string all;
  for (auto& range : LevelRange::CreateFrom(levels)) all += range.ToString('-') + " ";
  return all;
}

TEST(LevelRange, FindsNeighbours) {
  EXPECT_EQ(Compressed({}), "");
  EXPECT_EQ(Compressed({7}), "7-7 ");
  // The numbers may come in any order. A gap ends a range, so 12 stands alone after 10.
  EXPECT_EQ(Compressed({5, 3, 4, 9, 10, 12}), "3-5 9-10 12-12 ");
}

TEST(LevelRange, IsReadFromTexts) {
  EXPECT_EQ(LevelRange::Parse("10_20"), LevelRange(10, 20));
  EXPECT_EQ(LevelRange::Parse("10-20"), LevelRange(10, 20));
  // Reversed ends and level 0 are refused like unreadable text. logic_error is the base of both
  // invalid_argument and out_of_range, so either passes.
  for (auto* wrong : {"1_2_3", "15", "a_5", "5_", "", "5_3", "0_5"})
    EXPECT_THROW(LevelRange::Parse(wrong), std::logic_error) << wrong;
}

TEST(LevelRange, KnowsWhatItHolds) {
  LevelRange range(1, 10);
  EXPECT_TRUE(range.Intersects({3, 5}));
  EXPECT_TRUE(range.Intersects({10, 12}));
  EXPECT_FALSE(range.Intersects({11, 12}));
  // The index counts from 0, so the ten levels have indices 0 to 9.
  EXPECT_EQ(range[9], 10);
  EXPECT_THROW(range[10], std::out_of_range);
  int sum = 0;
  for (int level : range) sum += level;
  EXPECT_EQ(sum, 55);
}

TEST(LevelRange, FollowsTheBundlesOnTheServer) {
  const struct {
    int level;
    LevelRange bundle;
  } cases[] = {{1, {1, 10}}, {10, {1, 10}}, {11, {11, 30}}, {30, {11, 30}}, {31, {31, 50}}};
  // The first bundle has 10 levels and each later one 20, so 11 begins the second and 31 the
  // third.
  for (auto& c : cases) EXPECT_EQ(LevelRange(c.level, 20, 10), c.bundle) << c.level;
}
