/*
 * Checks the engine's value types against worked numbers: curves between keys, colours from hex,
 * exact decimals and calendar time. The tests share no state, so they can run in any order. Text
 * that can't be read and results out of range have to throw, not give a near value.
 */
#include <gtest/gtest.h>

#include "engine/DateTime.h"
#include "engine/Decimal.h"
#include "engine/Math.h"

TEST(Curve, GoesThroughItsKeysByTheirSlopesAndWeights) {
  Curve curve;
  EXPECT_EQ(curve.At(1), 0);
  curve.Keys = {{0, 2}, {4, 10}};
  EXPECT_EQ(curve.At(-1), 2);
  EXPECT_EQ(curve.At(2), 6);
  EXPECT_EQ(curve.At(9), 10);
  EXPECT_EQ(curve.At(NAN), 10);
  curve.Keys[0].out = curve.Keys[1].in = 2;
  EXPECT_FLOAT_EQ(curve.At(1), 4) << "a straight line";
  curve.Keys[0].outWeight = curve.Keys[1].inWeight = 0.9f;
  EXPECT_NEAR(curve.At(1), 4, 1e-4) << "weights bend no line";
  curve.Keys[0].out = curve.Keys[1].in = 0;
  // Flat slopes alone would give 2 + 8 * 0.15625 = 3.25 here; the weights of 0.9 hold the curve
  // nearer to 2. Both ends mirror each other, so the middle stays at 6.
  EXPECT_LT(curve.At(1), 2.5f) << "it stays long at the keys";
  EXPECT_NEAR(curve.At(2), 6, 1e-4);
}

TEST(Color, IsReadFromHex) {
  EXPECT_EQ(Color::FromText("#00ff0080").g, 1);
  EXPECT_NEAR(Color::FromText("#00ff0080").a, 0.5f, 0.01f);
  // The last one has the right length, and a number parser that takes signs would accept each
  // "-1".
  for (auto wrong : {"", "#12345", "#12345g", "red", "#-1-1-1"}) EXPECT_THROW(Color::FromText(wrong), std::exception);
}

TEST(Decimal, AddsUpExactly) {
  auto amount = [](auto text) { return Decimal::FromText(text); };
  EXPECT_EQ(amount("0.1") + amount("0.2"), amount("0.30"));
  EXPECT_EQ((amount("4.99") * 3).ToText(), "14.97");
  EXPECT_EQ((Decimal(-1) / 3).ToText(), "-0.333333");
  EXPECT_EQ(Decimal(4.99), amount("4.99"));
  // Halves go to the even digit, and what rounds to zero loses its minus.
  EXPECT_EQ(amount("-0.125").ToText(2), "-0.12");
  EXPECT_EQ(amount("0.135").ToText(2), "0.14");
  EXPECT_EQ(amount("-0.001").ToText(2), "0.00");
  // This is the largest 64-bit integer, counted in millionths: one millionth more must throw, not
  // wrap round.
  EXPECT_EQ(amount("9223372036854.775807").ToText(), "9223372036854.775807");
  EXPECT_THROW(amount("9223372036854.775807") + amount("0.000001"), std::exception);
  EXPECT_THROW(Decimal(1) / 0, std::exception);
  EXPECT_THROW(Decimal(NAN), std::exception);
  for (auto wrong : {"", "-", ".5", "5.", "1,5", "1.2.3", "0.1234567", "99999999999999", "1e3", " 1"})
    EXPECT_THROW(amount(wrong), std::exception) << wrong;
}

TEST(DateTime, KnowsTheCalendar) {
  DateTime leap(2024, 2, 29, 23, 59, 59, DateTime::Kind::Utc);
  EXPECT_EQ(leap.UnixSeconds(), 1709251199);
  EXPECT_EQ(leap.DayOfWeek(), 4);
  auto next = leap + TimeSpan::Seconds(1);
  EXPECT_EQ(next.ToText(), "2024-03-01T00:00:00Z");
  EXPECT_EQ((next - leap).TotalSeconds(), 1);
  EXPECT_EQ(DateTime::FromUnixSeconds(1709251199), leap);
  // Seconds round down: a fraction before 1970 lies in second -1, where cutting it off would give
  // 0.
  EXPECT_EQ((DateTime::FromUnixSeconds(0) - TimeSpan{1}).UnixSeconds(), -1);
  EXPECT_EQ(DateTime().ToText(), "0001-01-01T00:00:00");
  EXPECT_EQ(DateTime::Max().ToText(), "9999-12-31T23:59:59.9999999");
  for (auto text : {"2026-12-18T11:00:00Z", "2026-12-18T11:00:00.05"})
    EXPECT_EQ(DateTime::FromText(text).ToText(), text);

  EXPECT_THROW(DateTime::Max() + TimeSpan{1}, std::exception);
  EXPECT_THROW(DateTime() - TimeSpan::Days(1), std::exception);
  EXPECT_THROW(DateTime::FromUnixSeconds(std::numeric_limits<std::int64_t>::min()), std::exception);
  EXPECT_THROW(DateTime(2023, 2, 29), std::exception);
  for (auto wrong : {"", "2026-13-01T00:00:00Z", "2026-12-18", "2026-12-18T11:00:00Z ", "18/12/2026 11:00:00"})
    EXPECT_THROW(DateTime::FromText(wrong), std::exception) << wrong;
}
