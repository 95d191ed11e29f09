/*
 * Checks the strict conversion of cell text to typed values. Apart from outer white space the
 * whole text must fit the type: malformed text throws invalid_argument, and a number too large for
 * its type throws out_of_range. Empty text is no error for single values.
 */
#include "tables/TableRowParser.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Tavrin::Table {
namespace {

using testing::ElementsAre;
using testing::Pair;
using Parser = TableRowParser;

TEST(TableRowParser, ReadsWholeNumbersStrictly) {
    struct Case {
        const char *value, *defaultValue;
        int expected;
    };
    // The default is text as well and is parsed in place of an empty value: "" with "7" gives 7,
    // and "" with "" gives 0.
    for (const auto& c : {Case{"", "", 0}, Case{"", "7", 7}, Case{" 12\t", "7", 12}, Case{"+5", "", 5},
                          Case{"-2147483648", "", INT32_MIN}})
        EXPECT_EQ(Parser::Get_int(c.value, c.defaultValue), c.expected) << c.value;
    // A single space is not an empty cell: it throws where "" gives the default.
    for (const char* text : {"1.5", "12a", "+-5", "- 5", " ", "-"})
        EXPECT_THROW(Parser::Get_int(text), std::invalid_argument) << text;
    // One more than the largest int; the same text fits Int64 below.
    EXPECT_THROW(Parser::Get_int("2147483648"), std::out_of_range);
    EXPECT_EQ(Parser::Get_Int64("2147483648"), 2147483648);
    EXPECT_EQ(Parser::Get_uint("4294967295"), 4294967295u);
}

TEST(TableRowParser, ReadsFractionsWithAFullStop) {
    EXPECT_EQ(Parser::Get_float(" +0.25"), 0.25f);
    EXPECT_EQ(Parser::Get_double("-1.5e3"), -1500);
    EXPECT_EQ(Parser::Get_float(""), 0);
    // The words for infinity and not-a-number are refused, though the standard library's own
    // parsers accept them.
    for (const char* text : {"inf", "nan", "-inf", "1,5", "x"})
        EXPECT_THROW(Parser::Get_float(text), std::invalid_argument) << text;
}

TEST(TableRowParser, ReadsBooleanWordsAndNumbers) {
    // Any number other than 0 seen here is true, even -3, and the case of the words does not
    // matter.
    for (const char* text : {"True", " true ", "1", "-3"}) EXPECT_TRUE(Parser::Get_bool(text)) << text;
    for (const char* text : {"FALSE", "0", ""}) EXPECT_FALSE(Parser::Get_bool(text)) << text;
    EXPECT_THROW(Parser::Get_bool("yes"), std::invalid_argument);
}

TEST(TableRowParser, ReadsLists) {
    EXPECT_THAT(Parser::Get_string_array("a,,b"), ElementsAre("a", "", "b"));
    EXPECT_THAT(Parser::Get_string_array(""), ElementsAre(""));
    EXPECT_THAT(Parser::Get_int_array("1, 2,-3"), ElementsAre(1, 2, -3));
    // Each element must be a number, so an empty list throws, although Get_int gives 0 for the
    // same text.
    EXPECT_THROW(Parser::Get_int_array(""), std::invalid_argument);
    EXPECT_THROW(Parser::Get_int_array("1,,2"), std::invalid_argument);
    // Empty parts between commas are skipped, and the later "a:3" replaces "a:1".
    EXPECT_THAT(Parser::Get_Dictionary_string_int("a:1,,b:2,a:3"), ElementsAre(Pair("a", 3), Pair("b", 2)));
    EXPECT_THROW(Parser::Get_Dictionary_string_int("a:"), std::invalid_argument);
}

}  // namespace
}  // namespace Tavrin::Table
