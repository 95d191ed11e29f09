#pragma once

#include <string>

#include "tables/Snapshot.h"
#include "tables/Table.h"

namespace TableManager {

class BattleParameterSettingRemap;

/// One constant of the battle rules.
class BattleParameterSetting : public Tavrin::Table::TableRowParser {
public:
    int ParameterID = 0;
    std::string KeyName;  ///< name of the constant that the row carries: exactly the property name
    std::string Format;   ///< the authors' word for the value's format
    std::string Value1;   ///< the value as text, parsed as float or int by the type of the constant
    int Type = 0;
};

class BattleParameterSettings : public Table<BattleParameterSettings, BattleParameterSetting> {
public:
    BattleParameterSettings();

    /// All constants by name, made on first use after a load. They stay good for ever: a reload makes new ones.
    /// Throws when a row is missing or holds no number.
    static const BattleParameterSettingRemap& SingleSetting();

private:
    void OnReload() override { _singleSetting.Drop(); }

    Snapshot<BattleParameterSettingRemap> _singleSetting;
};

}  // namespace TableManager
