#pragma once

#include "engine/device/Folders.h"
#include "tables/ReadFile.h"
#include "tables/SettingModule.h"
#include "tables/SettingsManager.h"
#include "tables/Table.h"

namespace TableManager {

/// The tables of the game's own content, for the length of a test.
struct ContentTables {
    ContentTables() {
        TableBase::DropAll();
        const Tavrin::Modules::CustomLoadSetting loader(
            [](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
                invoke(Tavrin::ReadFile((Engine::Folders().content / "TableSetting" / fileName).string()));
            });
        SettingsManager::AllSettingsReload(nullptr);
    }
    ~ContentTables() { TableBase::DropAll(); }
};

}  // namespace TableManager
