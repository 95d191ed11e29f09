/*
 * Checks formatting against the conventions of .NET format strings, then the placeholders, date
 * parsing and zone conversion that build on the same types. A single table mixes numbers, enums
 * and dates, because FormatValue takes them all as one argument type. Tests that depend on local
 * time or on the current time fix the zone or the clock first.
 */
#include "core/types/Format.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/TimeZone.h"
#include "engine/TestWorld.h"

namespace Core {
namespace {

using testing::HasSubstr;

// Two names share the value 3, so the table can show that the name declared first is printed.
NAMED_ENUM(Quality, Low = 1, High = 3, Best = High);

// In a number pattern # leaves out a zero that 0 would keep, so 0 gives an empty text under "#,#".
// Rounding takes halves away from zero as they read in decimal: 1.005 gives 1.01, although the
// nearest double lies slightly below. A result rounded to zero loses its minus. An escaped percent
// sign is plain text, whereas a bare one multiplies by 100.
TEST(FormatTest, PatternsGiveTheTextsThatPlayersAndFilesExpect) {
    const DateTime date(2019, 3, 7, 9, 5, 30);
    // Without a pattern a double shows up to 15 digits, while "R" shows as many as reading the
    // same value back takes. The odd "5592405.5" comes from float steps: 16777217 is stored as
    // 16777216, and a third of it is rounded to the nearest half.
    for (const auto& [pattern, value, expected] : std::initializer_list<std::tuple<const char*, Argument, const char*>>{
             {"#,0", 1234567, "1,234,567"},
             {"#,0", 0, "0"},
             {"#,#", 0, ""},
             {"#,#", -1234567, "-1,234,567"},
             {"0,#", 12345, "12,345"},
             {"#,0", std::uint64_t(18446744073709551615u), "18,446,744,073,709,551,615"},
             {"#,0", std::numeric_limits<std::int64_t>::min(), "-9,223,372,036,854,775,808"},
             {"00", 7, "07"},
             {"000", 1234, "1234"},
             {"00", -7, "-07"},
             {"D4", 42, "0042"},
             {"X2", 10, "0A"},
             {"X", -1, "FFFFFFFF"},
             {"#.##", 1.05, "1.05"},
             {"#.##", 2.0, "2"},
             {"##.#", 12.34f, "12.3"},
             {"0.##", 0.005, "0.01"},
             {"0.##", -0.001, "0"},
             {"#0.##%", 0.12345f, "12.35%"},
             {"0.## \\%", 12.5, "12.5 %"},
             {"0.00%", 0.5, "50.00%"},
             {"0.0", 9.96, "10.0"},
             {"0.", 59.94, "60"},
             {"p2", 0.12345, "12.35 %"},
             {"p0", 1.0, "100 %"},
             {"F1", 0.25, "0.3"},
             {"F2", 1.005, "1.01"},
             {"F8", 1.5f, "1.50000000"},
             {"N0", 1234.5, "1,235"},
             {"C", 1234.5, "¤1,234.50"},
             {"c0", -1234, "(¤1,234)"},
             {"E", 1234.5, "1.234500E+003"},
             {"e2", -0.0009996, "-1.00e-003"},
             {"E1", 0, "0.0E+000"},
             {"E0", 1500, "2E+003"},
             {"R", 0.1f, "0.1"},
             {"R", 16777217.0f / 3, "5592405.5"},
             {"R", 1.0 / 3, "0.3333333333333333"},
             {"r", -42, "-42"},
             {"", 0.1f, "0.1"},
             {"", 1.0 / 3, "0.333333333333333"},
             {"", 1e16, "1E+16"},
             {"", 0.00001f, "1E-05"},
             {"", -0.0, "0"},
             {"", true, "True"},
             {"", Quality::Best, "High"},
             {"", Quality(9), "9"},
             {"00", Quality::High, "03"},
             {"yyyy-MM-dd HH:mm:ss", date, "2019-03-07 09:05:30"},
             {"yyyy/M/d h:mm", date, "2019/3/7 9:05"},
             {"", date, "03/07/2019 09:05:30"},
         })
        EXPECT_EQ(FormatValue(value, pattern), expected) << "in the pattern " << pattern;
    EXPECT_EQ(TimeSpan(std::chrono::seconds(90)).ToString(), "00:01:30");
    // 93,784.5 seconds are a day of 86,400, then 2 hours, 3 minutes and 4.5 seconds; a fraction is
    // written with seven digits.
    EXPECT_EQ(TimeSpan(-std::chrono::milliseconds(93784500)).ToString(), "-1.02:03:04.5000000");
}

TEST(FormatTest, PlaceholdersTakePlaceWidthAndPattern) {
    // Doubled braces stand for single ones, so the inner pair of the three is the placeholder and
    // the outer ones are printed.
    EXPECT_EQ(Format("{1:#,0}/{0} {{{0}}}", "a", 1500), "1,500/a {a}");
    // A negative width aligns to the left. Width counts characters, not bytes, so "né" gets three
    // blanks, and a longer text is not cut.
    EXPECT_EQ(Format("[{0,-5}|{1,4}|{2,2}]", "né", 7, "long"), "[né   |   7|long]");
    for (const auto& [format, complaint] :
         {std::pair{"{2}", "argument 2"}, {"{0", "brace"}, {"}", "brace"}, {"{x}", "no number"}}) {
        try {
            Format(RuntimeFormat{format}, 1, 2);
            // Reached just when no exception came, so a bad format that is accepted fails the
            // test.
            ADD_FAILURE() << format;
        } catch (const FormatError& error) {
            EXPECT_THAT(error.what(), HasSubstr(complaint));
        }
    }
}

TEST(DateTimeTest, ReadsWhatConfigurationsHold) {
    EXPECT_EQ(DateTime::Parse("2019/3/7 09:05"), DateTime(2019, 3, 7, 9, 5));
    EXPECT_EQ(DateTime::Parse("2019-03-07T09:05:30.25Z"),
              DateTime(2019, 3, 7, 9, 5, 30) + std::chrono::milliseconds(250));
    // The whole text must form a real date; a valid beginning with something left over is refused
    // as well.
    for (const char* bad : {"", "tomorrow", "2019-02-30", "2019-03-07 25:00", "2019-03-07 10:00 later"})
        EXPECT_FALSE(DateTime::Parse(bad)) << bad;
}

TEST(DateTimeTest, ConvertsBetweenTheDevicesZoneAndUniversalTime) {
    const TimeZone zone("XYZ-8");
    const DateTime utc(2019, 3, 7, 20, 0, 0, DateTimeKind::Utc);
    // 20:00 plus eight hours crosses midnight, so the local date is a day later.
    EXPECT_EQ(utc.ToLocalTime(), DateTime(2019, 3, 8, 4));
    EXPECT_EQ(utc.ToLocalTime().ToUniversalTime(), utc);
    EXPECT_EQ(utc.UnixSeconds(), 1551988800);
    EXPECT_EQ(DateTime::FromUnixSeconds(1551988800), utc);
    // Days count from Sunday as 0, which makes this Thursday 4.
    EXPECT_EQ(utc.DayOfWeek(), 4);
    // A time beyond the range of dates throws instead of wrapping round, both in conversion and in
    // addition.
    EXPECT_THROW(DateTime::FromUnixSeconds(std::numeric_limits<std::int64_t>::max()), std::out_of_range);
    EXPECT_THROW(utc + TimeSpan(std::numeric_limits<std::int64_t>::max()), std::out_of_range);

    Engine::TestWorld world;
    world.GetClock().SetToday(Engine::Clock::Date(std::chrono::seconds(1551988800)));
    EXPECT_EQ(DateTime::UtcNow(), utc);
    // The clock holds 20:00 of the 7th in universal time, but Today goes by the zone set above.
    EXPECT_EQ(DateTime::Today(), DateTime(2019, 3, 8));
}

}  // namespace
}  // namespace Core
