/*
 * Lets a TableLoader read files from a test folder and judges it by the complaints, the log lines
 * and the rows that arrive. Tables are shared by the whole process, so the fixture drops them
 * before and after each test.
 */
#include "tables/TableLoader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestFolder.h"
#include "engine/TestWorld.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"
#include "tables/player/WordSettings.h"

namespace GameLogic {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class TableLoaderTest : public testing::Test {
protected:
    TableLoaderTest() {
        TableManager::TableBase::DropAll();
        world.GetLog().AddListener([this](Engine::LogLevel, std::string_view text) { lines.emplace_back(text); });
    }
    ~TableLoaderTest() override { TableManager::TableBase::DropAll(); }

    // The slash is needed because the loader puts the file name straight behind the folder it is
    // given.
    std::string Root() const { return folder.path.string() + "/"; }
    static void ReloadWords() { TableManager::KeyWordsSettings::GetInstance().ReloadAll(nullptr); }

    Engine::TestFolder folder;
    Engine::TestWorld world;
    std::vector<std::string> lines;
    TableLoader loader;
};

TEST_F(TableLoaderTest, KeepsTheFolderOnceAFileWasRead) {
    folder.Write("KeyWords.bytes", "\xEF\xBB\xBFWordID\tKeyWord\n\n7\t艦");
    // Without the slash no file is found, so this folder is not kept and the next Initialize can
    // still replace it.
    loader.Initialize(folder.path.string(), TableLoader::Reload::Nothing);
    ReloadWords();
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("Load TableSetting Fail, FilePath:" + folder.path.string() + "KeyWords.bytes")));

    loader.Initialize(Root(), TableLoader::Reload::Nothing);
    ReloadWords();
    // A file has been read by now, so this folder is ignored. If it were taken, the reload below
    // would add a second complaint.
    loader.Initialize("elsewhere/", TableLoader::Reload::AllTables);
    ReloadWords();
    EXPECT_EQ(world.complaints.size(), 1u);
    EXPECT_EQ(TableManager::KeyWordsSettings::Get(7)->KeyWord, "艦");
}

TEST_F(TableLoaderTest, TellsTheSizeOfEachTable) {
    for (const TableManager::TableBase* table : TableManager::SettingsManager::SettingsList()) {
        std::string text;
        // Writing the header from the table's own columns lets each file load without complaint.
        // The tab after the last name only makes a nameless column.
        for (const TableManager::Column& column : table->Columns()) text += std::string(column.name) + "\t";
        text += table->FileName() == "KeyWords.bytes" ? "\n\n7\ta\n8\tb\n" : "\n\n";
        folder.Write(table->FileName(), text);
    }
    loader.Initialize(Root(), TableLoader::Reload::AllTables);
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_THAT(lines, Contains(HasSubstr("121 Setting files are loaded completely.")));
    EXPECT_THAT(lines, Contains(HasSubstr("Table KeyWordsSettings : 2 entries.")));
}

}  // namespace
}  // namespace GameLogic
