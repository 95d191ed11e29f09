/*
 * Feeds tab-separated text to a TableFile and checks the rows, cells and errors that come out.
 * Many tests flatten rows with Read, so that one string shows the row number, the cell count and
 * the content. A file built from content is streamed and yields its rows once, while one loaded
 * from disk keeps them for GetRow and GetByPrimaryKey and follows other rules for spaces, signs
 * and booleans. Errors show up as exceptions, whose text MessageOf returns, as calls of
 * OnExceptionEvent, or as complaints in a TestWorld.
 */
#include "tables/TableFile.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/TestWorld.h"

namespace Tavrin::Table {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Takes the file by non-const reference because iterating can use it up: a second call on a
// streamed file returns nothing. The brackets make empty cells and leftover spaces visible, as in
// "1:[5][][]".
std::vector<std::string> Read(TableFile& file) {
    std::vector<std::string> rows;
    for (const TableRow& row : file) {
        std::string text = std::to_string(row.RowNumber()) + ":";
        for (int i = 0; i < row.Count(); ++i) text += "[" + std::string(row.Get(i)) + "]";
        rows.push_back(text);
    }
    return rows;
}

// The fixed header has three columns, so each expected row shows three cells, however many the
// line holds.
std::vector<std::string> ReadRows(const std::string& lines) {
    TableFile file("ID\tName\tLevel\nint\tstring\tint\n" + lines);
    return Read(file);
}

std::string MessageOf(const std::function<void()>& function) {
    try {
        function();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "no error";
}

TEST(TableFile, CutsLinesIntoCells) {
    struct Case {
        const char *name, *lines;
        std::vector<std::string> expected;
    };
    // Cells are trimmed one by one, but the no-break space \xC2\xA0 survives, and a CR vanishes
    // even from the middle of "a\rbc". Lines with nothing but spaces and tabs take no row number,
    // so the row with key 2 is still number 2 after a blank line.
    for (const auto& c : {
             Case{"plain", "3\tabc\t1\n4\td\t2", {"1:[3][abc][1]", "2:[4][d][2]"}},
             Case{"CR counts for nothing", "3\ta\rbc\t1\r\n4\td\t2\r\n", {"1:[3][abc][1]", "2:[4][d][2]"}},
             Case{"only outer spaces go", "  7 \t  big ship  \t\xC2\xA0 ", {"1:[7][big ship][\xC2\xA0]"}},
             Case{"missing cells are empty", "5", {"1:[5][][]"}},
             Case{"further cells are ignored", "3\tabc\t1\t9\t9", {"1:[3][abc][1]"}},
             Case{"a key may be empty", "\tx", {"1:[][x][]"}},
             Case{"empty lines have no number", "\n   \n\t\t\n1\ta\n \t \t \n2\tb", {"1:[1][a][]", "2:[2][b][]"}},
         })
        EXPECT_EQ(ReadRows(c.lines), c.expected) << c.name;
}

TEST(TableFile, WarnsOfAShortLineWithoutText) {
    Engine::TestWorld world;
    ReadRows("\n  \n\t\t\n");
    // ElementsAre with one matcher also demands that only one of the three blank lines leads to a
    // complaint. The 3 is the column count of the header in ReadRows.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("index != col: 2 != 3, id = ")));
}

TEST(TableFile, ReadsTheCellsOfAStreamedRowTolerantly) {
    // Bad numbers become 0 here instead of throwing: "+3", "1.0", "12a", "5-" and the too large
    // 99999999999 all do, while "0012" is 12. For booleans "1x" and "10" are true, but the word
    // "true" is false.
    TableFile file("A\tB\n\n-12\t1x\n0012\t0\n+3\ttrue\n1.0\t\n12a\t\n5-\t\n99999999999\t10\n");
    std::vector<int> numbers;
    std::vector<bool> booleans;
    for (const TableRow& row : file) {
        numbers.push_back(row.GetField_int(0));
        booleans.push_back(row.GetField_Boolean("B"));
    }
    EXPECT_THAT(numbers, ElementsAre(-12, 12, 0, 0, 0, 0, 0));
    EXPECT_THAT(booleans, ElementsAre(true, false, false, false, false, false, true));
}

TEST(TableFile, ReadsTheHeader) {
    // The byte order mark must not stick to the first name, or "ID" would not match below. A lone
    // CR ends the header line here, although it is dropped inside rows. Columns without a name do
    // not count, which leaves two.
    TableFile file("\xEF\xBB\xBFID\tName\t\t\rint\tstring\tx\ty\r\n3\tabc\t\t");
    EXPECT_EQ(file.GetColumnCount(), 2);
    EXPECT_EQ(file.Headers()[1].HeaderMeta, "string");
    using Names = std::vector<std::string_view>;
    // The given names must be the leading columns in the same order. None at all or just the first
    // will do; a swapped pair or one name too many will not.
    EXPECT_TRUE(file.IsParserIndexMatchHeader(Names{}));
    EXPECT_TRUE(file.IsParserIndexMatchHeader(Names{"ID"}));
    EXPECT_FALSE(file.IsParserIndexMatchHeader(Names{"Name", "ID"}));
    EXPECT_FALSE(file.IsParserIndexMatchHeader(Names{"ID", "Name", "Level"}));
    EXPECT_THAT(Read(file), ElementsAre("1:[3][abc]"));
    EXPECT_THAT(Read(file), IsEmpty()) << "a streamed file is read once";

    TableFile twice("A\tB\tA\n\n1\t2\t3");
    EXPECT_EQ(twice.begin()->GetField_int("A"), 3) << "the later of two columns is found";
}

TEST(TableFile, ReportsWhatIsMissing) {
    Engine::TestWorld world;
    // A header without a second line is refused by the constructor, whereas wholly empty content
    // passes as a file without rows.
    EXPECT_EQ(MessageOf([] { TableFile("ID\tName"); }), "MetaLineNull - ");
    TableFile empty("");
    EXPECT_THAT(Read(empty), IsEmpty());
    EXPECT_EQ(MessageOf([&] { empty.GetRow(1); }), "NotFoundRow - 1");

    TableFile file("ID\n\n1");
    const TableRow& row = *file.begin();
    EXPECT_EQ(MessageOf([&] { row.GetField_int("Name"); }), "not found header: Name");
    // Must stand before the two calls of Get: an unknown column name only throws, but an index out
    // of range throws and complains as well.
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_EQ(MessageOf([&] { row.Get(1); }), "Overflow index `1`");
    EXPECT_EQ(MessageOf([&] { row.Get(-1); }), "Overflow index `-1`");
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("TableRowParser out of range!"), testing::_));

    std::vector<TableFileExceptionType> heard;
    // With OnExceptionEvent set, the error goes to the handler and the constructor returns
    // normally.
    TableFile patient(
        TableFileConfig{.Content = "ID", .OnExceptionEvent = [&](auto type, auto) { heard.push_back(type); }});
    EXPECT_THAT(heard, ElementsAre(TableFileExceptionType::MetaLineNull));
}

TEST(TableFile, KeepsAllRowsOfAFileOnDisk) {
    const auto path = std::filesystem::path(testing::TempDir()) / "KeepsAllRows.bytes";
    // The temporary stream is closed at the end of this statement, so the whole text is on disk
    // before LoadFromFile opens it. The row whose key is a mere space is skipped without taking a
    // number, and the second " 1" is reported as a duplicate while the first row stays.
    std::ofstream(path) << "ID\tName\nint\tstring\r 1\ttrue\textra\n \tskipped\n+2\t1\n 1\tagain\n";
    std::vector<std::string> duplicates;
    TableFileConfig config;
    config.OnExceptionEvent = [&](auto, auto arguments) { duplicates.emplace_back(arguments[0]); };
    TableFile file = TableFile::LoadFromFile(path, config);

    EXPECT_THAT(Read(file), ElementsAre("1:[ 1][true][extra]", "2:[+2][1]"));
    EXPECT_THAT(duplicates, ElementsAre(" 1"));
    // Keys are compared as raw text, so the sign belongs to the key, although the same cell reads
    // as the number 2.
    const TableRow* second = file.GetByPrimaryKey("+2");
    ASSERT_EQ(second, file.GetRow(2));
    EXPECT_EQ(second->GetField_int(0), 2);
    EXPECT_FALSE(second->GetField_Boolean("Name")) << "only the word counts";
    EXPECT_TRUE(file.GetRow(1)->GetField_Boolean("Name"));
    std::filesystem::remove(path);
    EXPECT_THROW(TableFile::LoadFromFile(path), std::system_error);
}

}  // namespace
}  // namespace Tavrin::Table
