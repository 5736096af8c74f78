/*
 * Tests the small value types: rounding, colors, matrices, dates and the clock. Most tests send a
 * value through its text or an inverse and back, and list malformed texts that have to be refused.
 * Fixed dates and a held clock keep the results independent of the day they run.
 */
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/color.h"
#include "engine/base/math.h"

namespace {

using engine::DateTime;
using engine::DateTimeKind;

TEST(Values, RoundsHalvesToTheEvenNeighbour) {
  // Halves go to the even side, so 60.5 and 59.5 both give 60; 3.49 is no half and rounds as
  // usual.
  const std::pair<double, double> cases[] = {{0.5, 0}, {1.5, 2}, {2.5, 2}, {-0.5, 0}, {-1.5, -2},
                                             {3.49, 3}, {60.5, 60}, {59.5, 60}};
  for (const auto& [value, rounded] : cases) EXPECT_EQ(engine::RoundHalfEven(value), rounded) << value;
}

TEST(Values, ReadsColors) {
  EXPECT_EQ(engine::Color::Parse("#FFC247"), engine::Color::FromRgb(0xFFC247));
  EXPECT_EQ(engine::Color::Parse("#10272B 48%"), engine::Color::FromRgb(0x10272B, 0.48f));
  // Four short digits are red, green, blue and alpha, each doubled: f, 0, 0, 8 become FF, 00, 00,
  // 88. Text is written in capitals.
  EXPECT_EQ(engine::Color::Parse("#f008")->ToText(), "#FF000088");
  for (const char* bad : {"", "#", "red", "#12345", "#GGGGGG", "#FFFFFF 4", "#FFFFFF%"})
    EXPECT_FALSE(engine::Color::Parse(bad)) << bad;
}

TEST(Values, AMatrixLeadsThereAndBack) {
  // The scale of -2 mirrors, which makes the determinant negative (-2 * 3 = -6); the inverse has
  // to cope with that.
  const auto matrix = engine::Matrix::Move({10, 20}) * engine::Matrix::Turn(30) *
                      engine::Matrix::Scale({-2, 3});
  const engine::Vec2 back = matrix.Inverse() * (matrix * engine::Vec2{5, 7});
  EXPECT_NEAR(back.X, 5, 1e-4);
  EXPECT_NEAR(back.Y, 7, 1e-4);
}

TEST(Values, DatesSurviveTheirText) {
  // The first day of the calendar, a leap day with a fraction of seven digits, and a second before
  // the Unix epoch. With or without Z, the same text must return.
  for (const char* text : {"2026-12-22T18:30:05Z", "0001-01-01T00:00:00", "2024-02-29T00:00:00.0000001Z",
                           "1969-12-31T23:59:59Z"}) {
    const auto time = DateTime::Parse(text);
    ASSERT_TRUE(time) << text;
    EXPECT_EQ(time->ToText(), text);
  }
  for (const char* bad : {"2026-02-29", "2026-13-01", "26-1-1", "2026-12-22T25:00:00", "2026-12-22T1"})
    EXPECT_FALSE(DateTime::Parse(bad)) << bad;
  // 20:30 at +02:00 is 18:30 in UTC. ToLocal may change how the time reads but not the moment it
  // means.
  EXPECT_EQ(DateTime::Parse("2026-12-22T20:30:00+02:00")->UnixSeconds(),
            DateTime::FromParts(2026, 12, 22, 18, 30).ToLocal().UnixSeconds());
}

TEST(Values, DatesAreOneNumberForThoseWhoStoreThemSo) {
  const DateTime day = DateTime::FromParts(2000, 1, 1);
  const DateTime utc{day.Ticks, DateTimeKind::Utc};
  EXPECT_EQ(day.ToBinaryText(), "630822816000000000");
  // The ticks plus 2^62, which marks UTC: 630822816000000000 + 4611686018427387904.
  EXPECT_EQ(utc.ToBinaryText(), "5242508834427387904");
  // The same ticks minus 2^63. As the UTC ticks are stored, the number does not depend on the time
  // zone of the machine.
  EXPECT_EQ(utc.ToLocal().ToBinaryText(), "-8592549220854775808") << "a local time stands in UTC";
  for (const DateTime& time : {day, utc, utc.ToLocal()}) {
    const auto read = DateTime::ParseBinary(time.ToBinaryText());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Ticks, time.Ticks);
    EXPECT_EQ(read->Kind, time.Kind);
  }
  // 3155378976000000000 is the first tick of the year 10000, one too many; the last text does not
  // even fit 64 bits.
  for (const char* bad : {"", "x", "12 ", "3155378976000000000", "99999999999999999999"})
    EXPECT_FALSE(DateTime::ParseBinary(bad)) << bad;
}

TEST(Values, MonthsEndWhereTheyEnd) {
  const DateTime january = DateTime::FromParts(2024, 1, 31, 12);
  // There is no 31 February, so the day is cut to the last of the month, 29 in a leap year; the
  // hour stays.
  EXPECT_EQ(january.AddMonths(1), DateTime::FromParts(2024, 2, 29, 12));
  EXPECT_EQ(january.AddMonths(-2), DateTime::FromParts(2023, 11, 30, 12));
  // A Tuesday, with Sunday counted as 0.
  EXPECT_EQ(DateTime::FromParts(2026, 12, 22).DayOfWeek(), 2);
}

TEST(Clock, PlayTimeIgnoresTheWallAndLongStopsCountLittle) {
  engine::Clock clock;
  clock.Hold(DateTime::FromParts(2026, 1, 1));
  clock.NextFrame();
  const double start = clock.PlaySeconds();
  // The wall jumps back six years, yet play time may only grow by the 0.1 that Advance adds.
  clock.SetWall(DateTime::FromParts(2020, 1, 1));
  clock.Advance(0.1);
  clock.TimeScale = 0.5f;
  clock.NextFrame();
  EXPECT_NEAR(clock.PlaySeconds() - start, 0.1, 1e-9);
  EXPECT_NEAR(clock.UnscaledDelta(), 0.1, 1e-6);
  // TimeScale halves Delta alone; the unscaled delta and PlaySeconds still see the full 0.1.
  EXPECT_NEAR(clock.Delta(), 0.05, 1e-6);
  clock.Advance(60);
  clock.NextFrame();
  // A stop of 60 seconds is cut to LongestDelta.
  EXPECT_FLOAT_EQ(clock.UnscaledDelta(), engine::Clock::LongestDelta);
}

}  // namespace
