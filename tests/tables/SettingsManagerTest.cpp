#include "tables/SettingsManager.h"

#include <gtest/gtest.h>

#include "tables/TestTables.h"
#include "tables/player/WordSettings.h"

namespace TableManager {
namespace {

TEST(SettingsManager, WaitsForAFileThatComesLater) {
    TestTables tables;
    for (const TableBase* table : SettingsManager::SettingsList()) {
        if (table == &KeyWordsSettings::GetInstance()) continue;
        std::string names;
        for (const Column& column : table->Columns()) names += std::string(column.name) + "\t";
        tables.files[table->FileName()] = names + "\n\n";
    }
    Tavrin::Modules::TextCallback answer;
    const Tavrin::Modules::CustomLoadSetting slow([&](const std::string& fileName, const auto& invoke) {
        if (fileName == "KeyWords.bytes") answer = invoke;
    });

    int loads = 0;
    SettingsManager::AllSettingsReload([&] {
        ++loads;
        EXPECT_EQ(KeyWordsSettings::GetInstance().Count(), 1);
    });
    EXPECT_EQ(loads, 0);
    EXPECT_TRUE(SettingsManager::SettingsList().back()->IsLoaded()) << "nobody else waits";
    answer("WordID\tKeyWord\n\n7\ta");
    EXPECT_EQ(loads, 1);
}

}  // namespace
}  // namespace TableManager
