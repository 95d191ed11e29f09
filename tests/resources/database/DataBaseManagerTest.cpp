/*
 * Exercises the SQLite store of the players through its table operations, on real files in the
 * data folder of a test world. The helpers build columns, rows and conditions, and Fleets reads
 * the table back as short texts, so most tests change something and compare the rows.
 * InitDataBaseManager decides which file is open, and later calls work on that file. Operations on
 * a missing table or without an open file report false or read as empty, while raw queries and
 * unknown columns throw SqliteError.
 */
#include "resources/database/DataBaseManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Utility::Database {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum SqliteTableName;

class DataBaseManagerTest : public testing::Test {
protected:
    DataBaseManager& Base() { return *DataBaseManager::Instance(); }
    // Asked for on each call, because a test may point the folder elsewhere.
    std::filesystem::path DataFolder() { return world.Service<Engine::Folders>().data; }

    static SqliteArrayCreate Columns(const std::vector<std::string>& names) {
        SqliteArrayCreate columns;
        // Only "ID" holds numbers, which matters where conditions compare by size.
        for (const std::string& name : names)
            columns.AddContent(name, name == "ID" ? SqliteDataType::Integer : SqliteDataType::Text);
        return columns;
    }
    // Values go in by position, so their order must be that of the table's columns.
    static SqliteArrayInsert Row(int id, SqliteValue name) {
        SqliteArrayInsert row;
        row.AddContent(id);
        row.AddContent(std::move(name));
        return row;
    }
    static SqliteOperates Where(const std::string& column, SqliteOperate operate, SqliteValue value) {
        SqliteOperates operates;
        operates.AddOperation(column, operate, std::move(value));
        return operates;
    }
    /// "1 Hood"
    std::vector<std::string> Fleets() {
        std::vector<std::string> rows;
        // Read moves on to the next row and is false at the end. A table that cannot be read gives
        // no rows, so the result is empty then.
        auto fleets = Base().ReadAllTableData(FleetTable);
        while (fleets.Read()) rows.push_back(std::to_string(fleets.GetInt("ID")) + " " + fleets.GetString("Name"));
        return rows;
    }
    void AddFleets() {
        Base().CreateTable(FleetTable, Columns({"ID", "Name"}), true);
        // The last argument is false because a unique insert is refused once the table has a row.
        for (int id = 1; id <= 3; ++id) Base().InsertTable(FleetTable, Row(id, "F" + std::to_string(id)), false);
    }

    Engine::TestWorld world;
};

TEST_F(DataBaseManagerTest, EachPlayerHasAFile) {
    AddFleets();
    // No file was chosen, so the rows went into the default one.
    EXPECT_TRUE(exists(DataFolder() / "Bowsprit.s3db"));
    Base().InitDataBaseManager("42_Inner");
    EXPECT_TRUE(exists(DataFolder() / "42_Inner.s3db"));
    EXPECT_THAT(Fleets(), IsEmpty());
    Base().InitDataBaseManager();
    // The open file has no FleetTable, so the reader is false. Had the call without a name gone
    // back to the default file, the three rows would be found.
    EXPECT_FALSE(Base().ReadAllTableData(FleetTable)) << "the player's file stays open";
    Base().InitDataBaseManager("Bowsprit");
    EXPECT_THAT(Fleets(), ElementsAre("1 F1", "2 F2", "3 F3"));
}

TEST_F(DataBaseManagerTest, WithoutAFileNothingIsKept) {
    // Each name contains a folder or leads out of the data folder. No file is opened for it, and
    // the file that was open before is not used in its place.
    for (const char* const name : {"../42_Inner", "/tmp/42_Inner", "a/b"}) {
        Base().InitDataBaseManager(name);
        EXPECT_FALSE(Base().CreateTable(FleetTable, Columns({"ID"}), true)) << name;
        EXPECT_FALSE(Base().InsertTable(FleetTable, Row(1, "Hood"), false));
        EXPECT_THAT(Fleets(), IsEmpty());
        // A raw query has no result that could stand for failure, so it throws.
        EXPECT_THROW(Base().ExecuteQuery("SELECT 1"), SqliteError);
    }
    // The place to which the first name would have led.
    EXPECT_FALSE(exists(DataFolder().parent_path() / "42_Inner.s3db"));
}

TEST_F(DataBaseManagerTest, ADamagedFileIsPutAside) {
    // Five thousand letters are no SQLite file, since its header is missing.
    world.folder.Write("data/Hurt.s3db", std::string(5000, 'x'));
    Base().InitDataBaseManager("Hurt");
    EXPECT_TRUE(Base().CreateTable(FleetTable, Columns({"ID"}), true));
    // The damaged file keeps its content under the new name, and a fresh database takes the old
    // one.
    EXPECT_EQ(file_size(DataFolder() / "Hurt.s3db.broken"), 5000);
}

TEST_F(DataBaseManagerTest, RowsOutliveAnEndWithoutWarning) {
    AddFleets();
    const auto kept = world.folder.path / "kept";
    // The database is still open here, so rows that were not yet on disk would be missing in the
    // copy.
    copy(DataFolder(), kept);  // as a process that is killed now leaves it
    // Changed before the file is opened again, so that the same name now leads to the copy.
    world.Service<Engine::Folders>().data = kept;
    Base().InitDataBaseManager("Bowsprit");
    EXPECT_THAT(Fleets(), ElementsAre("1 F1", "2 F2", "3 F3"));
}

TEST_F(DataBaseManagerTest, ATableGetsTheColumnsThatItLacks) {
    // A table needs at least one column.
    EXPECT_FALSE(Base().CreateTable(FleetTable, {}, true));
    AddFleets();
    // Neither this call nor the next alters the table, though both succeed: this one names no more
    // columns than the table has, and the next passes false.
    EXPECT_TRUE(Base().CreateTable(FleetTable, Columns({"ID", "Other"}), true));
    EXPECT_TRUE(Base().CreateTable(FleetTable, Columns({"ID", "Name", "Port"}), false));
    EXPECT_THAT(Base().ReadAllTableData(FleetTable).GetStructName(), ElementsAre("ID", "Name"));
    // Three columns against two, with true, add the missing one. It goes to the end whatever its
    // place in the list, as SQLite appends new columns.
    EXPECT_TRUE(Base().CreateTable(FleetTable, Columns({"ID", "Port", "Name"}), true));
    auto fleets = Base().ReadAllTableData(FleetTable);
    EXPECT_THAT(fleets.GetStructName(), ElementsAre("ID", "Name", "Port"));
    // Values can be read before the first Read and then come from the first row.
    EXPECT_EQ(fleets.GetString("Name"), "F1");
    // The old rows have no value for the new column, which reads as an empty text or as 0.
    EXPECT_EQ(fleets.GetString("Port"), "");
    EXPECT_EQ(fleets.GetInt("Port"), 0);
    EXPECT_THROW(fleets.GetInt("Depth"), SqliteError);
    // Here the table itself is missing, which gives -1 and does not throw.
    EXPECT_EQ(Base().ReadAllTableData(MailGroupTable).GetInt("ID"), -1);
}

TEST_F(DataBaseManagerTest, ARowFindsItsColumnsWhereverTheyWereAdded) {
    AddFleets();
    Base().CreateTable(FleetTable, Columns({"ID", "Port", "Name"}), true);
    SqliteArrayUpdate fleet;
    // The table's order is now ID, Name, Port. Written by position, "Leith" would end up in Name;
    // the names must decide.
    fleet.AddContent("ID", 4);
    fleet.AddContent("Port", "Leith");
    fleet.AddContent("Name", "Hood");
    EXPECT_TRUE(Base().ReplaceTable(FleetTable, fleet, Where("ID", SqliteOperate::Equal, 4)));
    EXPECT_THAT(Fleets(), ElementsAre("1 F1", "2 F2", "3 F3", "4 Hood"));
}

TEST_F(DataBaseManagerTest, TextsAreKeptAsTheyAre) {
    AddFleets();
    // The quotes and the statement inside the text would break a query that was put together from
    // plain strings.
    const std::string text = "O'Brien\"; DROP TABLE FleetTable; -- \u8230";
    EXPECT_TRUE(Base().InsertTable(FleetTable, Row(4, text), false));
    SqliteArrayRead id;
    id.AddContent("ID");
    // The text is used as a condition as well, so it must survive there unchanged too.
    auto found = Base().ReadTableData(FleetTable, id, Where("Name", SqliteOperate::Equal, text));
    ASSERT_TRUE(found.Read());
    EXPECT_EQ(found.GetInt("ID"), 4);
    EXPECT_FALSE(found.Read());
    // Reading on past the end stays false.
    EXPECT_FALSE(found.Read());
}

TEST_F(DataBaseManagerTest, ConditionsCompareNumbersAsNumbers) {
    AddFleets();
    // Compared as text, "10" comes before "3", and this row would be missing from the larger ones.
    Base().InsertTable(FleetTable, Row(10, "F10"), false);
    const auto found = [this](SqliteOperate operate) {
        SqliteArrayRead name;
        name.AddContent("Name");
        std::string names;
        auto fleets = Base().ReadTableData(FleetTable, name, Where("ID", operate, 3));
        while (fleets.Read()) names += fleets.GetString("Name") + " ";
        return names;
    };
    EXPECT_EQ(found(SqliteOperate::BigEqual), "F3 F10 ");
    EXPECT_EQ(found(SqliteOperate::Big), "F10 ");
    EXPECT_EQ(found(SqliteOperate::Equal), "F3 ");
    EXPECT_EQ(found(SqliteOperate::Small), "F1 F2 ");
    EXPECT_EQ(found(SqliteOperate::SmallEqual), "F1 F2 F3 ");
}

TEST_F(DataBaseManagerTest, RowsAreReplacedOrAdded) {
    AddFleets();
    const auto replace = [this](int id, const char* name) {
        SqliteArrayUpdate fleet;
        fleet.AddContent("ID", id);
        fleet.AddContent("Name", name);
        return Base().ReplaceTable(FleetTable, fleet, Where("ID", SqliteOperate::Equal, id));
    };
    // A row with this ID exists and is changed; the next call finds none and adds it.
    EXPECT_TRUE(replace(2, "Hood"));
    EXPECT_TRUE(replace(4, "Nelson"));
    EXPECT_THAT(Fleets(), ElementsAre("1 F1", "2 Hood", "3 F3", "4 Nelson"));

    SqliteArrayUpdate name;
    name.AddContent("Name", "Rodney");
    // No row has the ID 5, so one would have to be added, and that fails because only the name is
    // given.
    EXPECT_THROW(Base().ReplaceTable(FleetTable, name, Where("ID", SqliteOperate::Equal, 5)), SqliteError);
    // Without conditions nothing is replaced, where an update could otherwise touch the whole
    // table.
    EXPECT_FALSE(Base().ReplaceTable(FleetTable, name, {}));
    EXPECT_FALSE(Base().ReplaceTable(MailGroupTable, name, Where("ID", SqliteOperate::Equal, 5)));
    // An update changes all rows that match, here 1 and 2, and adds none.
    EXPECT_TRUE(Base().UpdateTable(FleetTable, name, Where("ID", SqliteOperate::Small, 3)));
    EXPECT_THAT(Fleets(), ElementsAre("1 Rodney", "2 Rodney", "3 F3", "4 Nelson"));
}

TEST_F(DataBaseManagerTest, AUniqueRowNeedsAnEmptyTable) {
    AddFleets();
    EXPECT_FALSE(Base().InsertTable(FleetTable, Row(9, "Hood"), true));
    Base().DeleteAllTables();
    // The insert works without creating the table again, so only the rows were deleted.
    EXPECT_TRUE(Base().InsertTable(FleetTable, Row(9, "Hood"), true));
    EXPECT_THAT(Fleets(), ElementsAre("9 Hood"));
}

TEST_F(DataBaseManagerTest, RowsThatMeetAllOrAnyConditionsAreDeleted) {
    AddFleets();
    SqliteOperates operates = Where("ID", SqliteOperate::Equal, 1);
    operates.AddOperation("Name", SqliteOperate::Equal, "F2");
    // With true a row must meet all conditions. None has both the ID 1 and the name "F2", so
    // nothing goes, and the call still succeeds.
    EXPECT_TRUE(Base().DeleteTableData(FleetTable, operates, true));
    EXPECT_EQ(Fleets().size(), 3u);
    // With false one condition is enough: row 1 meets the first and row 2 the second.
    EXPECT_TRUE(Base().DeleteTableData(FleetTable, operates, false));
    EXPECT_THAT(Fleets(), ElementsAre("3 F3"));
    EXPECT_FALSE(Base().DeleteTableData(MailDataTable));
}

TEST_F(DataBaseManagerTest, ASimulatedPlayerHasADatabaseOfItsOwn) {
    AddFleets();
    DataBaseManager& other = DataBaseManager::Allocate();
    other.InitDataBaseManager("7_Public");
    // A frame passes first, to show that the second manager outlives it.
    world.Step();
    ASSERT_TRUE(other.IsAlive());
    EXPECT_NE(&other, &Base());
    EXPECT_TRUE(other.CreateTable(FleetTable, Columns({"ID", "Name"}), true));
    // The table is there but empty, so the rows of the main database have not leaked into it.
    EXPECT_FALSE(other.ReadAllTableData(FleetTable).Read());
    other.DataBaseOnDestroy();
    EXPECT_FALSE(other.ReadAllTableData(FleetTable));
    // Closing the second database leaves the main one open.
    EXPECT_EQ(Fleets().size(), 3u);
}

}  // namespace
}  // namespace Utility::Database
