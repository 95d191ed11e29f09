/*
 * Follows tables from file text to rows, indexes and references between tables. A test stores text
 * in tables.files under the table's file name; ReloadAll or ReplaceAll then gets it through the
 * loader inside TestTables, finds the cells by column name and calls back when the table is done.
 * If reading fails, the callback stays out and the error lands in world.complaints. tables.Load
 * does the same for a few named columns, with cells divided by "|". Tables live as long as the
 * process, so TestTables empties them around each test.
 */
#include "tables/Table.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/TestWorld.h"
#include "tables/SettingsManager.h"
#include "tables/TableFile.h"
#include "tables/TestTables.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/player/WordSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The order of the members matters: world is made before tables and destroyed after it, so it is
// there whenever TestTables drops the tables.
class TableTest : public testing::Test {
protected:
    /// Answers whether the table reported that it is done.
    bool Reload(TableBase& table, const std::string& text, Duplicates duplicates = Duplicates::Overwrite) {
        tables.files[table.FileName()] = text;
        bool loaded = false;
        // TestTables hands over the text within this call, so the callback may capture a local by
        // reference and the flag is final on return.
        table.ReloadAll([&] { loaded = true; }, duplicates);
        return loaded;
    }
    bool ReloadWords(const std::string& text, Duplicates duplicates = Duplicates::Overwrite) {
        return Reload(KeyWordsSettings::GetInstance(), text, duplicates);
    }
    // Joins key and word, as in "7c", and keeps the order of GetAll, so the tests also check where
    // a row stands.
    static std::vector<std::string> Words() {
        std::vector<std::string> words;
        for (const KeyWordsSetting& row : KeyWordsSettings::GetAll())
            words.push_back(std::to_string(row.WordID) + row.KeyWord);
        return words;
    }

    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(TableTest, AReloadRefillsRowsAndRemovesNone) {
    EXPECT_EQ(KeyWordsSettings::Get(7), nullptr);
    EXPECT_THAT(Words(), IsEmpty());
    // The second 7 overwrites the first in its place, which gives "7c" at the front rather than a
    // fourth row. The last line has an empty key, which reads as 0.
    EXPECT_TRUE(ReloadWords("WordID\tKeyWord\n\n7\ta\n3\tb\n7\tc\n\td"));
    const KeyWordsSetting* row = KeyWordsSettings::Get(7);
    EXPECT_THAT(Words(), ElementsAre("7c", "3b", "0d"));

    // Row 7 is refilled where it stands, 9 is added at the end, and 3 and 0 stay although the new
    // file lacks them. The unknown column More is ignored.
    EXPECT_TRUE(ReloadWords("WordID\tKeyWord\tMore\n\n9\te\tx\n7\tf\tx"));
    EXPECT_THAT(Words(), ElementsAre("7f", "3b", "0d", "9e"));
    // The address is unchanged, so code that holds a row across a reload sees its new content.
    EXPECT_EQ(KeyWordsSettings::Get(7), row);
    EXPECT_TRUE(ReloadWords("WordID\tKeyWord\n\n")) << "a file without rows is a file";
    EXPECT_EQ(KeyWordsSettings::GetInstance().Count(), 4);
}

TEST_F(TableTest, AReplacementLeavesTheRowsOfItsFileAlone) {
    EXPECT_TRUE(ReloadWords("WordID\tKeyWord\n\n7\ta\n3\tb\n5\tc"));
    const KeyWordsSetting *kept = KeyWordsSettings::Get(7), *gone = KeyWordsSettings::Get(3);
    tables.files["KeyWords.bytes"] = "WordID\tKeyWord\n\n9\td\n5\te\n7\tf";
    // Unlike ReloadAll, this drops rows that the file lacks and takes over the file's order. Rows
    // found in both, such as 7, keep their address.
    KeyWordsSettings::GetInstance().ReplaceAll(nullptr);
    EXPECT_THAT(Words(), ElementsAre("9d", "5e", "7f"));
    EXPECT_EQ(KeyWordsSettings::Get(7), kept);
    EXPECT_EQ(KeyWordsSettings::Get(3), nullptr);
    EXPECT_EQ(gone->KeyWord, "b") << "for those who still hold it";
}

// Rows were once told apart by the first cell of the file, whatever it held.
TEST_F(TableTest, TheKeyIsFoundByItsName) {
    EXPECT_TRUE(ReloadWords("Extra\tKeyWord\tWordID\n\n1\ta\t7\n1\tb\t8"));
    EXPECT_THAT(Words(), ElementsAre("7a", "8b"));
    // "+7" is read as 7, so the existing row is refilled and "8b" stays. Were the key compared as
    // text or read as 0, a third row would appear.
    EXPECT_TRUE(ReloadWords("KeyWord\tWordID\n\nc\t+7"));
    EXPECT_THAT(Words(), ElementsAre("7c", "8b")) << "a key is read strictly, also into the row";
}

TEST_F(TableTest, AnErrorNamesFileAndRowAndLeavesTheTableUnfinished) {
    struct Case {
        const char *text, *complaint;
    };
    // Reading stops at the first bad row: "x" fails in row 2, so "2c" is never reached. The table
    // is not emptied between the cases, so in the second one "1a" is the row left by the first.
    for (const auto& c : {Case{"WordID\tKeyWord\n\n1\ta\nx\tb\n2\tc", "KeyWords.bytes, row 2: \"x\" is not a number"},
                          Case{"WordID\tOther\n\n1\ta", "KeyWords.bytes, row 1: not found header: KeyWord"}}) {
        // Complaints pile up over the cases, and ElementsAre below accepts just one.
        world.complaints.clear();
        EXPECT_FALSE(ReloadWords(c.text));
        EXPECT_THAT(world.complaints, ElementsAre(HasSubstr(c.complaint)));
        EXPECT_THAT(Words(), ElementsAre("1a")) << "rows before the error stay";
    }
    // The same kind of text loads under Overwrite; with Refuse, a key that occurs twice is an
    // error and the table does not report that it is done.
    EXPECT_FALSE(ReloadWords("WordID\tKeyWord\n\n7\ta\n7\tb", Duplicates::Refuse));
    EXPECT_THAT(world.complaints.back(),
                HasSubstr("DuplicateKey, Class: KeyWordsSettings, File: KeyWords.bytes, Key: 7"));
}

TEST_F(TableTest, ReportsBeforeItBuildsItsIndexes) {
    ConditionSettings& conditions = ConditionSettings::GetInstance();
    // The id without its last two digits names the group: 501 to 503 belong to 5, and 601 to 6. A
    // row of Type 0 opens its group but is not listed, so group 6 exists with an empty list while
    // 7 gives null.
    tables.Load<ConditionSettings>("ConditionID|Type", {"501|2", "502|0", "503|1", "601|0"});
    const RowList<ConditionSetting> before = ConditionSettings::GetConditionByOtherId(5);
    ASSERT_TRUE(before);
    EXPECT_THAT(*before, ElementsAre(ConditionSettings::Get(501), ConditionSettings::Get(503)));
    EXPECT_THAT(*ConditionSettings::GetConditionByOtherId(6), IsEmpty());
    EXPECT_EQ(ConditionSettings::GetConditionByOtherId(7), nullptr);

    // Set by hand because tables.Load passes no callback, and the callback is what this test looks
    // into.
    tables.files["Condition.bytes"] = "ConditionID\tType\tValue1\tValue2\n\n504\t1\t0\t0";
    // While the callback runs, the index is still the old one. Afterwards group 5 has a new list
    // of three rows, and the old list keeps its two, so lists are replaced and not altered.
    conditions.ReloadAll([&] { EXPECT_EQ(ConditionSettings::GetConditionByOtherId(5), before); });
    EXPECT_EQ(before->size(), 2u) << "who holds a list keeps it";
    EXPECT_EQ(ConditionSettings::GetConditionByOtherId(5)->size(), 3u);
}

TEST_F(TableTest, ARowKeepsWhatItFoundElsewhere) {
    tables.Load<ManufactureSettings>("ManufactureID", {"10"});
    const ManufactureSetting& row = *ManufactureSettings::Get(10);
    EXPECT_EQ(row.GetConditionList(), nullptr);
    // Both conditions belong to manufacture 10, but 1002 has 0 in both values and is left out of
    // the list.
    tables.Load<ManufactureConditionSettings>("ConditionID|Type|Value1|Value2", {"1001|3|0|5", "1002|3|0|0"});
    const auto found = row.GetConditionList();
    ASSERT_TRUE(found) << "what was missing is looked up again";
    EXPECT_THAT(*found, ElementsAre(ManufactureConditionSettings::Get(1001)));
    // Rebuilds the index, so the table now answers with a new list, while the row goes on
    // returning the one it found first.
    tables.Load<ManufactureConditionSettings>("ConditionID|Type|Value1", {"1003|3|1"});
    EXPECT_EQ(row.GetConditionList(), found);
    EXPECT_NE(ManufactureConditionSettings::GetConditionByManufactureId(10), found);
}

// A duplicate once ended the index, so that all later rows were lost.
TEST_F(TableTest, KeepsTheFirstOfTwoEffectsForOneCapitalBuff) {
    // Effects 1 and 2 both claim buff 70: the first is kept and the second costs one complaint.
    // The effect with 72 has Type 2 and is not found by its buff.
    tables.Load<ItemEffectSettings>("ItemEffectID|Type|Value1", {"1|1|70", "2|1|70", "3|1|71", "4|2|72"});
    EXPECT_EQ(ItemEffectSettings::GeyEffectByCapitalBuffId(70), ItemEffectSettings::Get(1));
    EXPECT_EQ(ItemEffectSettings::GeyEffectByCapitalBuffId(71), ItemEffectSettings::Get(3));
    EXPECT_EQ(ItemEffectSettings::GeyEffectByCapitalBuffId(72), nullptr);
    EXPECT_EQ(world.complaints.size(), 1u);
}

TEST_F(TableTest, FindsReferencesThatLeadNowhere) {
    // An id of 0 means no reference. Condition 5 is good because 501 belongs to group 5; quest 9
    // and group 6 do not exist. References are checked when asked for, so the conditions may be
    // loaded after the quests.
    tables.Load<QuestSettings>("QuestID|PreposedID|Condition", {"1|0|5", "2|1|0", "3|9|6"});
    tables.Load<ConditionSettings>("ConditionID|Type", {"501|2"});
    std::vector<std::string> broken;
    for (const auto& reference : QuestSettings::GetInstance().BrokenReferences())
        broken.push_back(std::to_string(reference.key) + std::string(reference.column) + std::to_string(reference.id));
    EXPECT_THAT(broken, ElementsAre("3PreposedID9", "3Condition6"));
}

TEST_F(TableTest, AnotherColumnMayDecideWhatAnIdMeans) {
    tables.Load<BuildingCitySettings>("SpaceID", {"1"});
    // Both rows carry the value 10001, which no loaded table holds, so BuildingType alone makes
    // the difference: with 1 the value is followed and reported, with 2 it is not.
    tables.Load<AvailableBuildingSettings>("AvailableBuildingID|SpaceID|BuildingType|BuildingValue",
                                           {"101|1|1|10001", "102|1|2|10001"});
    std::vector<int> broken;
    for (const auto& reference : AvailableBuildingSettings::GetInstance().BrokenReferences())
        broken.push_back(reference.key);
    EXPECT_THAT(broken, ElementsAre(101)) << "only the first space names a building";
}

TEST_F(TableTest, TellsTheTextsThatRowsName) {
    // Empty cells and the plain text in Version are passed over; the braces stay part of the key
    // that is returned.
    tables.Load<QuestSettings>("QuestID|Name|Info|Version", {"1|{Build}||1.0", "2||{Build_Info}|1.0"});
    std::vector<std::string> texts;
    for (const auto& text : QuestSettings::GetInstance().TextReferences())
        texts.push_back(std::to_string(text.key) + std::string(text.column) + std::string(text.textKey));
    EXPECT_THAT(texts, ElementsAre("1Name{Build}", "2Info{Build_Info}"));
}

TEST_F(TableTest, EveryTableLoadsWhateverTheOrderOfItsColumns) {
    const std::vector<TableBase*> all = SettingsManager::SettingsList();
    for (const bool reversed : {false, true}) {
        int loads = 0;
        for (TableBase* table : all) {
            std::string names, cells;
            for (const Column& column : table->Columns()) {
                const std::string name = std::string(column.name) + "\t";
                names = reversed ? name + names : names + name;
                // names equals name only for the first column listed, so that one gets 1000104 in
                // the first pass and 1000105 in the second, and the others get 4 or 5. As a reload
                // keeps old rows, the second pass must end with two rows in each table.
                const std::string cell = std::string(names == name ? "100010" : "") + (reversed ? "5\t" : "4\t");
                cells = reversed ? cell + cells : cells + cell;
            }
            tables.files[table->FileName()] = names + "\n\n" + cells + "\n";
        }
        SettingsManager::AllSettingsReload([&] { ++loads; });
        // The callback comes once for all tables together, not once for each.
        EXPECT_EQ(loads, 1);
        EXPECT_THAT(world.complaints, IsEmpty());
        for (TableBase* table : all) EXPECT_EQ(table->Count(), reversed ? 2 : 1) << table->FileName();
    }
    EXPECT_EQ(tables.files.size(), 121u) << "each table has a file of its own";
}

TEST_F(TableTest, OneFailedTableLeavesTheOthersLoaded) {
    for (TableBase* table : SettingsManager::SettingsList()) {
        std::string names;
        for (const Column& column : table->Columns()) names += std::string(column.name) + "\t";
        tables.files[table->FileName()] = names + "\n\n";
    }
    // Has no second header line, so the file itself is refused, while KeyWords fails later, at its
    // first row.
    tables.files["Ability.bytes"] = "one line";
    tables.files["KeyWords.bytes"] = "WordID\tKeyWord\n\nx";
    // Appends a row to the header written by the loop. The table stands near the end of the list,
    // so its one row shows that loading went on after both failures.
    tables.files["WorldBuildingLevel.bytes"] += "101\t1";
    SettingsManager::AllSettingsReload([] { FAIL() << "two tables are not loaded"; });
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Ability.bytes"), HasSubstr("KeyWords.bytes, row 1")));
    EXPECT_EQ(SettingsManager::SettingsList()[119]->Count(), 1);
}

TEST_F(TableTest, ManyThreadsMayAskFirst) {
    tables.Load<ManufactureConditionSettings>("ConditionID|Type|Value1", {"1001|3|1"});
    tables.Load<ManufactureSettings>("ManufactureID", {"10"});
    std::vector<std::thread> threads;
    // Sized before the threads start, since each of them writes through a reference to its own
    // element and growing the vector would invalidate these.
    std::vector<std::pair<const void*, const void*>> seen(8);
    for (auto& result : seen)
        threads.emplace_back([&result] {
            // The row is freshly loaded and has not looked up its list yet, so the eight calls
            // compete for that first lookup and must all get the same list.
            result = {&KeyWordsSettings::GetInstance(), ManufactureSettings::Get(10)->GetConditionList()};
        });
    // The results may be read only after all threads have been joined.
    for (std::thread& thread : threads) thread.join();
    for (const auto& result : seen) EXPECT_EQ(result, seen[0]);
    EXPECT_NE(seen[0].second, nullptr);
}

}  // namespace
}  // namespace TableManager
