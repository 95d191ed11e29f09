/*
 * Pins down the exact texts that the helpers produce for numbers, times, names, items and
 * versions, mostly by running tables of arguments and expected texts through one function. Tests
 * that need a clock, a device, text sources or the list of reported errors first create a test
 * world and then change its services. As long as a text source is not set, the helpers fall back
 * to keys, enum names or fixed texts, so some tests check a result before and after setting one.
 * Tests of local dates share a fixture that fixes the time zone.
 */
#include "core/text/ORVUtility.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <fstream>

#include "core/text/RecordingHandle.h"
#include "core/types/TimeZone.h"
#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "tables/items/ItemTypes.h"

namespace ORVUtility {
namespace {

using testing::ElementsAre;

// One table row: an argument and its expected text. Naming the type on the first row lets the
// other rows be plain braces.
template <class Argument>
struct Case {
    Argument value;
    const char* text;
};

// Below ten units two decimals are kept, from ten on one, and zeros at the end are dropped. So
// 10,050 is 10.05 thousands, cut to 10.0 and shown as 10K, and 999,999 stays 999.9K instead of
// becoming 1M. B is the largest unit, and negative numbers are written out in full.
TEST(ORVUtilityTest, ShortFormsAreCutAndNeverRounded) {
    for (const auto& c : std::initializer_list<Case<std::int64_t>>{
             {0, "0"},
             {999, "999"},
             {1'000, "1K"},
             {1'050, "1.05K"},
             {1'999, "1.99K"},
             {10'050, "10K"},
             {999'999, "999.9K"},
             {1'000'000, "1M"},
             {1'234'567, "1.23M"},
             {2'100'000'000, "2.1B"},
             {10'000'000'000, "10B"},
             {INT64_MAX, "9223372036.8B"},
             {-5'000, "-5000"},
             {INT64_MIN, "-9223372036854775808"},
         })
        EXPECT_EQ(ConvertToKmb(c.value), c.text);
    EXPECT_EQ(ConvertToKmb(std::uint64_t(1'050)), "1.05K");
    // This value does not fit a signed 64-bit number, so it needs the unsigned form; as a signed
    // one it would turn negative.
    EXPECT_EQ(ConvertToKmb(UINT64_MAX), "18446744073.7B");
    // This form stays in thousands however large the number is.
    EXPECT_EQ(ConvertToK(2'500'000), "2500K");
    EXPECT_EQ(ConvertToK(999), "999");
    // Commas serve up to one below a billion, the cut short form from there on. A negative number
    // keeps its commas whatever its size.
    EXPECT_EQ(ConvertToBOrAddCommas(999'999'999), "999,999,999");
    EXPECT_EQ(ConvertToBOrAddCommas(1'234'567'890), "1.23B");
    EXPECT_EQ(ConvertToBOrAddCommas(-1'234'567'890), "-1,234,567,890");
}

TEST(ORVUtilityTest, NumbersInFull) {
    EXPECT_EQ(ConvertIntToStringWithCommas(0), "0");
    EXPECT_EQ(ConvertIntToStringWithCommas(-1'234'567), "-1,234,567");
    EXPECT_EQ(ConvertIntToStringWithCommas(UINT64_MAX), "18,446,744,073,709,551,615");
    // The text names the upper end of a band, and a limit belongs to the band above it: 4,999 is
    // "<5K", but 5,000 is already "~10K".
    for (const auto& c : {Case<std::int64_t>{-1, "<5K"},
                          {4'999, "<5K"},
                          {5'000, "~10K"},
                          {10'000, "~50K"},
                          {50'000, "~100K"},
                          {100'000, "~500K"},
                          {999'999, "~1M"},
                          {1'000'000, ">1M"}})
        EXPECT_EQ(BigNumberExpress(c.value), c.text);
    // Zero and negative numbers give an empty text. M is the largest numeral, so 4001 repeats it
    // four times.
    for (const auto& c : {Case<int>{0, ""}, {-3, ""}, {4, "IV"}, {1994, "MCMXCIV"}, {4001, "MMMMI"}})
        EXPECT_EQ(RomanNumerals(c.value), c.text);
    // Rank 0 means no rank. The second argument is the highest rank to show, and the forms with a
    // built-in limit add the plus at the limit itself, as 100 and 50 show.
    EXPECT_EQ(RankString(0, 5), "-");
    EXPECT_EQ(RankString(4, 5), "4");
    EXPECT_EQ(RankString(7, 5), "5+");
    EXPECT_EQ(RankString100(99), "99");
    EXPECT_EQ(RankString100(100), "100+");
    EXPECT_EQ(RankString50(50), "50+");
}

TEST(ORVUtilityTest, DecimalsAreShownAllOrNotAtAll) {
    struct Rounded {
        float number;
        int digits;
        const char* text;
    };
    // A whole number loses its decimals, while others get the full count: 12 stays "12", but 16.7
    // becomes "16.70". With no digits asked for, halves go to the even neighbour, so 2.5 gives 2
    // and 3.5 gives 4.
    for (const Rounded& c : {Rounded{16.7f, 2, "16.70"},
                             {12, 2, "12"},
                             {2.5f, 0, "2"},
                             {3.5f, 0, "4"},
                             {0.05f, 2, "0.05"},
                             {1.5f, 1, "1.5"},
                             {100'000, 2, "100000"},
                             {-1.5f, 1, "-1.5"},
                             {1.23456f, 4, "1.2346"},
                             {INFINITY, 2, "Infinity"},
                             {NAN, 2, "NaN"}}) {
        // The text starts with a mark, so the comparison fails if the function replaces the text
        // instead of appending to it.
        std::string text = ">";
        RoundDigits(text, c.number, c.digits);
        EXPECT_EQ(text, std::string(">") + c.text);
    }
}

TEST(ORVUtilityTest, ANumberOutsideATableIsAnErrorOnlyBelowIt) {
    const Engine::TestWorld world;
    EXPECT_EQ(VIPString(7), "VIP 7");
    EXPECT_EQ(VIPString(100), "VIP 100");
    EXPECT_EQ(DigiTable2[7], "07");
    EXPECT_THAT(world.complaints, testing::IsEmpty());
    // A bad index is reported and the bare number still returned, without the "VIP" before it. For
    // the two-digit table 100 is already too large, although VIPString accepts it.
    EXPECT_EQ(VIPString(-1), "-1");
    EXPECT_EQ(DigiTable2[100], "100");
    EXPECT_THAT(world.complaints, ElementsAre("Error Index -1", "Error Index 100"));
}

TEST(ORVUtilityTest, RemainingTimes) {
    struct Remaining {
        std::int64_t seconds;
        const char *full, *schedule;
    };
    // 90,061 seconds are 86,400 + 3,600 + 60 + 1, hence "1d 01:01:01". The schedule form drops the
    // clock part once there is a full day, and a negative time gives dashes.
    for (const Remaining& c : {Remaining{0, "00:00:00", "00:00:00"},
                               {86'399, "23:59:59", "23:59:59"},
                               {90'061, "1d 01:01:01", "1d"},
                               {8'640'000, "100d 00:00:00", "100d"},
                               {-1, "---", "---"}}) {
        // A new handle for each row keeps the list to the two texts of that row, in the order of
        // the calls.
        RecordingHandle handle;
        EXPECT_EQ(SecondsToRemainingTimeString(c.seconds), c.full);
        SecondsToRemainingTimeString(c.seconds, &handle);
        EXPECT_EQ(TimeSpanToScheduleRemainingTimeString(c.seconds), c.schedule);
        TimeSpanToScheduleRemainingTimeString(c.seconds, &handle);
        EXPECT_THAT(handle.texts, ElementsAre(c.full, c.schedule));
    }
    struct Short {
        std::int64_t seconds;
        int limit;
        const char* text;
    };
    // The largest unit that fits is shown and the rest cut: 5,000 seconds are 1 hour and 23
    // minutes, shown as "1h". The limit caps the days, so ten days become "7d" under a limit of 7,
    // while a limit of 0 sets no cap. Less than a minute, or a negative time, gives "0m".
    for (const Short& c : {Short{30, 0, "0m"},
                           {5'000, 0, "1h"},
                           {864'000, 7, "7d"},
                           {864'000, 0, "10d"},
                           {8'640'000, 0, "100d"},
                           {-100, 0, "0m"}})
        EXPECT_EQ(SecondsToShortTimeString(c.seconds, c.limit), c.text);
}

TEST(ORVUtilityTest, DurationsOfItemsStayInTheSmallerUnitBelowTwo) {
    // Hours start at two full hours and days at two full days, so 7,140 is still "119m" and 86,400
    // is "24h". A single full minute is already "1m", whereas 90 seconds stay "90s".
    for (const auto& c : {Case<int>{0, "0s"},
                          {30, "30s"},
                          {90, "90s"},
                          {60, "1m"},
                          {3'600, "60m"},
                          {5'400, "90m"},
                          {7'140, "119m"},
                          {7'200, "2h"},
                          {86'400, "24h"},
                          {90'000, "25h"},
                          {172'800, "2d"}})
        EXPECT_EQ(ItemSecondsString(c.value), c.text);
    // Leaving out the letter does not change the choice of unit: 7,200 seconds still count as 2
    // hours.
    EXPECT_EQ(ItemSecondsString(7'200, UnitLetter::Omit), "2");
}

TEST(ORVUtilityTest, FullTimesAreTranslatedUnitByUnit) {
    const Engine::TestWorld world;
    EXPECT_EQ(SecondsToFullTimeString(60), "TimeInfo_02");  // a key without a translation stands for itself
    // Plays the translator: the key selects the unit and the first parameter brings its number.
    // The blank at the end of each unit stays in the joined text.
    Engine::Service<TextSources>().getTextValue = [](std::string_view key, std::span<const std::string> parameters) {
        return parameters[0] + (key == "TimeInfo_04" ? " d " : key == "TimeInfo_01" ? " h " : " min ");
    };
    // Units that come to zero are left out, as in "1 d ", and leftover seconds are dropped. If no
    // unit remains, or the time is negative, "0 min " stands in so that the text is not empty.
    for (const auto& c : {Case<std::int64_t>{90'061, "1 d 1 h 1 min "},
                          {86'400, "1 d "},
                          {7'200, "2 h "},
                          {59, "0 min "},
                          {-60, "0 min "}})
        EXPECT_EQ(SecondsToFullTimeString(c.value), c.text);
}

// Holds one time zone while a test runs, so that the expected local dates do not depend on the
// machine.
class ORVUtilityDateTest : public testing::Test {
protected:
    // A POSIX zone counts hours west of Greenwich as positive, hence the minus for a zone to the
    // east.
    const TimeZone zone{"TST-8"};  // 8 hours ahead of UTC
    const Core::DateTime march{2019, 3, 7, 9, 5, 3, Core::DateTimeKind::Local};
};

TEST_F(ORVUtilityDateTest, Dates) {
    EXPECT_EQ(DateTimeToTimeString(march), "09:05:03");
    EXPECT_EQ(DateTimeToDateString(march), "2019/3/7");
    // English puts the month first; the other code and an empty one put the year first.
    EXPECT_EQ(GetCultureDateTimeString(march, "en"), "03/07/2019 09:05");
    EXPECT_EQ(GetCultureDateTimeString(march, "zh-TW"), "2019/03/07 09:05");
    EXPECT_EQ(GetCultureDateTimeString(march, ""), "2019/03/07 09:05");
}

TEST_F(ORVUtilityDateTest, MessagesShowTheirAgeForADay) {
    Engine::TestWorld world;
    const Core::DateTime sent = Core::DateTime::Now();
    // The sending time stays fixed while the clock moves, so each call shows a greater age: 59
    // minutes, then 59 + 61 = 120 minutes or "2 h". At exactly 24 hours the date takes the place
    // of the age.
    const auto age = [&] { return DateTimeToHistoryMessageString(sent, "{0} h", "{0} min"); };
    EXPECT_EQ(age(), "0 min");
    world.GetClock().Advance(std::chrono::minutes(59));
    EXPECT_EQ(age(), "59 min");
    world.GetClock().Advance(std::chrono::minutes(61));
    EXPECT_EQ(age(), "2 h");
    world.GetClock().Advance(std::chrono::hours(22));
    EXPECT_EQ(age(), sent.ToString("MM/dd HH:mm"));
}

// Tags are replaced from left to right up to the first bad one; from there on the text stays as it
// is, good tags included. Blanks and a plus around the number are accepted. For example,
// 1551920700 is 01:05 in universal time and shows as 09:05 in the fixture's zone.
TEST_F(ORVUtilityDateTest, TimeTagsBecomeLocalDatesUntilOneIsBad) {
    for (const auto& c : {
             Case<const char*>{"no tag > here", "no tag > here"},
             {"<%t1551920700>", "03/07/2019 09:05"},
             {"a <%t 0 > b <%t+60>!", "a 01/01/1970 08:00 b 01/01/1970 08:01!"},
             {"<%tsoon> <%t0>", "<%tsoon> <%t0>"},
             {"<%t0> <%t0", "01/01/1970 08:00 <%t0"},
             {"<%t0> <%t999999999999> <%t0>", "01/01/1970 08:00 <%t999999999999> <%t0>"},  // beyond the year 9999
             {"<%t-9223372036854775808>", "<%t-9223372036854775808>"},
             {"<%t99999999999999999999>", "<%t99999999999999999999>"},
         })
        EXPECT_EQ(ParseTimeTag(c.value, "en"), c.text);
}

TEST(ORVUtilityTest, MarkUpGoesFromColourOverStyleToSize) {
    EXPECT_EQ(RichTextEffect("a", COLOR_CODE_RED), "<color=#F99898FF>a</color>");
    // A colour value is written with six digits, without its alpha of 0.2, and 0.5 becomes 80 in
    // hexadecimal. A colour code given as text is taken over as it stands.
    EXPECT_EQ(RichTextEffect("a", Engine::Color{1, 0.5f, 0, 0.2f}, TextStyle::Italic),
              "<i><color=#FF8000>a</color></i>");
    // Braces in the text are not treated as a placeholder. A size adds the outermost tag and a
    // blank after it.
    EXPECT_EQ(RichTextEffect("{0}", "AB", TextStyle::Both, 20),
              "<size=20><b><i><color=#AB>{0}</color></i></b></size> ");
}

TEST(ORVUtilityTest, QualitiesCountFromOne) {
    const Engine::Color green{0x7e / 255.f, 0xec / 255.f, 0x91 / 255.f, 1}, gold = CaptainQualityColor(5);
    // 0 is accepted and looks like 1, and numbers past 5 keep the colour of 5.
    EXPECT_EQ(CaptainQualityColor(0), Engine::Color::White());
    EXPECT_EQ(CaptainQualityColor(1), Engine::Color::White());
    EXPECT_EQ(CaptainQualityColor(2), green);
    EXPECT_EQ(gold, (Engine::Color{0xe6 / 255.f, 0xde / 255.f, 0x86 / 255.f, 1}));
    EXPECT_EQ(CaptainQualityColor(6), gold);
}

TEST(ORVUtilityTest, NamesAndPlaces) {
    EXPECT_EQ(NameWithGuildName("ABC", "Bob"), "[ABC]Bob");
    EXPECT_EQ(NameWithGuildName("", "Bob"), "Bob");
    EXPECT_EQ(NameWithColoringGuildName("ABC", "Bob"), "<color=#C9F7FFFF>[ABC]</color>Bob");
    EXPECT_EQ(NameWithKingdomAndGuild(12, "ABC", "Bob"), "#12 [ABC]Bob");
    // Kingdom 0 and an empty guild are both left out, but the blank that separates them from the
    // name remains.
    EXPECT_EQ(NameWithKingdomAndGuild(0, "", "Bob"), " Bob");
    // A zero-width space after the opening bracket keeps a player's text from being read as a tag
    // while it looks unchanged, and a line break becomes a blank. The colouring form below breaks
    // up the opening brace in the same way.
    EXPECT_EQ(NameWithGuildName("<b>", "{Key}\n<i>"), "[<\u200Bb>]{Key} <\u200Bi>") << "no markup of theirs";
    EXPECT_EQ(NameWithColoringGuildName("", "{Key}\n<i>"), "{\u200BKey} <\u200Bi>");
    EXPECT_EQ(NameWithGuildName("", "Map_Port"), "Map_Port") << "buildings are named by keys";
    EXPECT_EQ(CoordinateString(5, 7), "X:5 Y:7");
    EXPECT_EQ(CoordinateString(3, 5, 7), "K:3 X:5 Y:7");
    EXPECT_EQ(DistanceString(500), "500M");
    EXPECT_EQ(DistanceString(12'345), "12.3KM");
    // The points are 3.9 map units apart; a unit counts as a kilometre and the fraction is cut.
    EXPECT_EQ(DistanceString({1, 1}, {4.9f, 1}), "3KM");
}

TEST(ORVUtilityTest, AmountsOfItems) {
    const Engine::TestWorld world;
    // The owned amount is coloured while it is below the need; having exactly enough leaves it
    // plain.
    EXPECT_EQ(ItemNeedAmountText(3, 5), "<color=#F47C7CFF>3</color> / 5");
    EXPECT_EQ(ItemNeedAmountText(5, 5), "5 / 5");
    EXPECT_EQ(ItemAmountText(EItemType::eGOLD, 1'000), "1,000 eGOLD");
    // Until this source is set, an item goes by its enum name. Once set, an id it has no name for
    // is shown as a number, as 999 is below.
    Engine::Service<TextSources>().itemName = [](std::int32_t id) {
        return id == 999 ? std::nullopt : std::optional("item " + std::to_string(id));
    };
    EXPECT_EQ(ItemAmountText(EItemType::eGOLD, 1'000), "<color=#FFEB04>1,000 item 31</color>");
    EXPECT_EQ(ItemAmountText(EItemType::eDIAMOND, 1), "<color=#5defc8ff>1 item 33</color>");
    EXPECT_EQ(ItemAmountText(EItemType::eFOOD, 1), "1 item 21");
    EXPECT_EQ(ItemAmountText(EItemType(999), 1), "1 999");
}

TEST(ORVUtilityTest, VersionsAreReadPartByPart) {
    const Engine::TestWorld world;
    struct Version {
        const char* text;
        ApplicationVersion version;
    };
    // A part that cannot be read, or does not fit its number, becomes 0 without spoiling the parts
    // after it. Missing parts are 0 too, a fourth is ignored, and blanks around a number do no
    // harm.
    for (const Version& c : {Version{"1.2", {1, 2, 0}},
                             {"1.x.3", {1, 0, 3}},
                             {"1.2.3.4", {1, 2, 3}},
                             {"", {}},
                             {"1.99999999999. 3 ", {1, 0, 3}}})
        EXPECT_EQ(ConvertToVersion(c.text), c.version) << c.text;
    Engine::Service<Engine::Device>().facts.applicationVersion = "3.1.4";
    // A caller's own version type, which the template fills from the device's version text:
    // "3.1.4" gives patch 4.
    struct Record {
        std::uint32_t major, minor, patch;
    };
    EXPECT_EQ(GetApplicationVersion<Record>().patch, 4u);
    Engine::Service<Engine::Device>().facts.platform = Engine::Platform::IOS;
    EXPECT_EQ(GetRuntimePlatform(), RuntimePlatform::IOSPlayer);
}

TEST(ORVUtilityTest, HigherAreasAnswerOnceTheyAreThere) {
    const Engine::TestWorld world;
    TextSources& sources = Engine::Service<TextSources>();
    EXPECT_EQ(GetErrorCodeDescription(EErrorCode(1)), "unknown error code: 1");
    EXPECT_EQ(GetHelpURL(), "");
    sources.errorCodeDescription = [](EErrorCode code) {
        return code == EErrorCode(1) ? std::optional<std::string>("success") : std::nullopt;
    };
    sources.getLivechatURL = [] { return "chat"; };
    sources.getServiceURL = [] { return "service"; };
    EXPECT_EQ(GetErrorCodeDescription(EErrorCode(1)), "success");
    // A source that knows no text for a code leads to the same fallback as having no source.
    EXPECT_EQ(GetErrorCodeDescription(EErrorCode(0)), "unknown error code: 0");
    // Both addresses are available here, yet the service one is given until the current language
    // is known to be English.
    EXPECT_EQ(GetHelpURL(), "service");
    sources.currentLanguageCode = [] { return "en"; };
    EXPECT_EQ(GetHelpURL(), "chat");
}

TEST(ORVUtilityTest, PathsAndNamesOfValues) {
    const Engine::TestWorld world;
    Engine::SceneObject& canvas = Engine::SceneObject::Create("Canvas");
    EXPECT_EQ(PathOfSceneObject(Engine::SceneObject::Create("Title", &canvas)), "Canvas/Title");
    EXPECT_EQ(GetCurrentEnumValueFromString<EItemType>("eGOLD"), EItemType::eGOLD);
    // Names are compared with their case, and a name or number that matches nothing gives eUNKNOWN
    // instead of an error.
    EXPECT_EQ(GetCurrentEnumValueFromString<EItemType>("egold"), EItemType::eUNKNOWN);
    EXPECT_EQ(GetCurrentEnumValueFromIntValue<EItemType>(31), EItemType::eGOLD);
    EXPECT_EQ(GetCurrentEnumValueFromIntValue<EItemType>(30), EItemType::eUNKNOWN);
}

TEST(ORVUtilityTest, LinkerTimesAreReadOnlyFromInsideTheFile) {
    const std::string path = testing::TempDir() + "linker_time.dll";
    const auto write = [&](char headerPlace) {
        std::string bytes(200, '\0');
        // A Windows executable keeps the place of its header at byte 60 and the link time 8 bytes
        // into that header, so a header at 100 puts the time at byte 108.
        bytes[60] = headerPlace;
        bytes[108] = 60;  // a minute after 1970
        // The temporary stream closes at the end of this statement, so the whole file is on disk
        // before it is read.
        std::ofstream(path, std::ios::binary) << bytes;
    };
    write(100);
    EXPECT_EQ(GetLinkerTime(path), Core::DateTime(1970, 1, 1, 8, 1));
    // The byte becomes 255, which places the header beyond the 200 bytes of the file.
    write(char(-1));
    EXPECT_THROW(GetLinkerTime(path), std::runtime_error);
    std::remove(path.c_str());
    EXPECT_THROW(GetLinkerTime(path), std::runtime_error);
}

}  // namespace
}  // namespace ORVUtility
