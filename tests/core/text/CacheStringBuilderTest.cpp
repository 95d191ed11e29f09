/*
 * Counts the calls of the writer functions to show when a cached text is made again and when the
 * old one serves. A text depends on both the value and the pattern, and a recording handle shows
 * which updates reach a widget.
 */
#include "core/text/CacheStringBuilder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/text/RecordingHandle.h"
#include "core/types/DateTime.h"

namespace ORVUtility {
namespace {

using testing::ElementsAre;

TEST(CacheStringBuilderTest, MakesATextAnewOnlyForAnotherValue) {
    int calls = 0;
    CacheStringBuilder<int> depth(4, [&](std::string& text, int metres) {
        ++calls;
        text += std::to_string(metres) + " m";
    });
    // No value has been set yet, so the writer runs for the default 0.
    EXPECT_EQ(depth.ToString(), "0 m");
    depth.SetValue(5);
    const std::string first = depth.ToString();
    depth.SetValue(5);
    EXPECT_EQ(depth.ToString(), "5 m");
    // One call for 0 and one for 5; setting 5 a second time costs none.
    EXPECT_EQ(calls, 2);
    depth.SetValue(1'000'000);
    EXPECT_EQ(depth.ToString(), "1000000 m");
    // The cache holds just the latest text, so coming back to 5 runs the writer again, the fourth
    // call.
    depth.SetValue(5);
    EXPECT_EQ(depth.ToString(), "5 m");
    EXPECT_EQ(calls, 4);
    // The copy taken earlier is independent of the buffer that has been rewritten since.
    EXPECT_EQ(first, "5 m");
}

TEST(CacheStringBuilderTest, EqualValuesAreThoseThatLookTheSame) {
    int calls = 0;
    const auto count = [&](std::string&, const auto&) { ++calls; };
    CacheStringBuilder<Core::DateTime> date(4, count);
    // Both dates have the same ticks and differ in kind alone, which does not count as a change.
    for (const auto kind : {Core::DateTimeKind::Utc, Core::DateTimeKind::Local}) {
        date.SetValue(Core::DateTime(5, kind));
        date.ToString();
    }
    EXPECT_EQ(calls, 1);
    CacheStringBuilder<float> number(4, count);
    // NaN is unequal to itself under ==, but here the second NaN counts as the same value: the
    // total rises from 1 to 2, not to 3.
    for (int i = 0; i < 2; ++i) {
        number.SetValue(NAN);
        number.ToString();
    }
    EXPECT_EQ(calls, 2);
}

TEST(CacheStringBuilderTest, AnotherPatternChangesTheText) {
    CacheStringBuilder<int> age(4, nullptr, [](std::string& text, int minutes, std::string_view format) {
        text += std::to_string(minutes) + std::string(format);
    });
    age.SetFormat("m");
    EXPECT_EQ(age.ToString(), "0m");
    // The value stays 0, so the new pattern alone makes the old text stale.
    age.SetFormat(" minutes");
    EXPECT_EQ(age.ToString(), "0 minutes");
}

TEST(CacheStringBuilderTest, WritesIntoAHandleWhenAskedOrWhenChanged) {
    CacheStringBuilder<int> value(4, [](std::string& text, int number) {
        if (number != 0) text += std::to_string(number);
    });
    RecordingHandle handle;
    value.SetValue(7);
    value.UpdateTextHandler(&handle, Rewrite::WhenChanged);
    // Nothing changed since the last write, so the handle still holds one entry; without
    // WhenChanged the same text is written again.
    value.UpdateTextHandler(&handle, Rewrite::WhenChanged);
    EXPECT_THAT(handle.texts, ElementsAre("7"));
    value.UpdateTextHandler(&handle);
    EXPECT_THAT(handle.texts, ElementsAre("7", "7"));
    value.SetValue(0);
    value.UpdateTextHandler(nullptr);
    value.UpdateTextHandler(&handle, Rewrite::WhenChanged);
    value.UpdateTextHandler(&handle, Rewrite::WhenChanged);  // an empty text counts as none written
    EXPECT_THAT(handle.texts, ElementsAre("7", "7", "", ""));
}

}  // namespace
}  // namespace ORVUtility
