#pragma once

#include <algorithm>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>

#include "tables/SettingModule.h"
#include "tables/Table.h"

namespace TableManager {

/// The game's tables, all empty, to be filled with a few rows:
///
///     TestTables tables;
///     tables.Load<ConditionSettings>("ConditionID|Type|Value1", {"501|2|10001", "502|0|0"});
///
/// Columns that are not named are empty; optional ones are not there.
class TestTables {
public:
    TestTables() { TableBase::DropAll(); }
    ~TestTables() { TableBase::DropAll(); }

    /// Loads the table as the game does, through its file and with its indexes.
    template <class Settings>
    void Load(std::string_view columns, std::initializer_list<std::string_view> rows) {
        TableBase& table = Settings::GetInstance();
        std::string names(columns), rest;
        for (const Column& column : table.Columns()) {
            if (column.IsOptional()) continue;
            if (("|" + names + "|").find("|" + std::string(column.name) + "|") != names.npos) continue;
            names += "|" + std::string(column.name);
            rest += column.CanFail() ? "|0" : "|";
        }
        std::string text = names + "\n\n";
        for (const std::string_view row : rows) text += std::string(row) + rest + "\n";
        std::ranges::replace(text, '|', '\t');
        files[table.FileName()] = text;
        // An earlier test may have left a loader of real files in the process.
        const Loader alone([&](const std::string&, const auto& invoke) { invoke(text); },
                           Loader::Place::InsteadOfOthers);
        table.ReloadAll(nullptr);
    }

    std::map<std::string, std::string> files;  ///< by name; a missing one is never delivered

private:
    using Loader = Tavrin::Modules::CustomLoadSetting;

    const Loader _loader{[this](const std::string& fileName, const Tavrin::Modules::TextCallback& invoke) {
        if (const auto file = files.find(fileName); file != files.end()) invoke(file->second);
    }};
};

}  // namespace TableManager
