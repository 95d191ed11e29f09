#pragma once

#include "tables/ReadFile.h"
#include "tables/SettingModule.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"

namespace Standin {

/// The tables of the game's own content, for the length of a test.
struct ContentTables {
    ContentTables() {
        TableManager::TableBase::DropAll();
        const Tavrin::Modules::CustomLoadSetting loader(
            [](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
                invoke(Tavrin::ReadFile("content/TableSetting/" + fileName));
            });
        TableManager::SettingsManager::AllSettingsReload(nullptr);
    }
    ~ContentTables() { TableManager::TableBase::DropAll(); }
};

}  // namespace Standin
