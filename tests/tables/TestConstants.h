/*
 * Writes the text of the two constants files from the program's own lists of constants and loads
 * it into the tables, so a test names only the values it cares about. The TestTables passed in
 * must outlive the use of the constants: its loader delivers the text, and its destructor empties
 * the tables.
 */
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "tables/TestTables.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

namespace TableManager {

/// The values of constants by name; all others are 0.
using ConstantValues = std::map<std::string_view, std::string_view>;

// Each row holds id, name, an empty cell and the value, so this order has to agree with that of
// Columns().
template <class Settings, class Constants>
std::string ConstantsFile(const ConstantValues& values) {
    std::string text;
    for (const Column& column : Settings::GetInstance().Columns()) text += std::string(column.name) + "\t";
    text += "\n\n";
    for (const auto& constant : Constants::Header()) {
        // A constant that is not in values gets an empty cell. A name in values that Header()
        // lacks is passed over silently, so a misspelt one has no effect.
        const auto value = values.find(constant.name);
        text += std::to_string(constant.rowId) + "\t" + std::string(constant.name) + "\t\t" +
                std::string(value == values.end() ? "" : value->second) + "\n";
    }
    return text;
}

/// Gives the game its constants: LoadParameters(tables, {{"MaxItemCount", "300"}}).
inline void LoadParameters(TestTables& tables, const ConstantValues& values = {}) {
    // The key must equal the table's FileName(), as text under another name is never delivered.
    tables.files["Parameter.bytes"] = ConstantsFile<ParameterSettings, ParameterSettingRemap>(values);
    ParameterSettings::GetInstance().ReloadAll(nullptr);
}
inline void LoadBattleParameters(TestTables& tables, const ConstantValues& values = {}) {
    tables.files["BattleParameter.bytes"] = ConstantsFile<BattleParameterSettings, BattleParameterSettingRemap>(values);
    BattleParameterSettings::GetInstance().ReloadAll(nullptr);
}

}  // namespace TableManager
