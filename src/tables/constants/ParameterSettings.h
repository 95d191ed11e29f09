#pragma once

#include <string>

#include "tables/Snapshot.h"
#include "tables/Table.h"

namespace TableManager {

class ParameterSettingRemap;

/// One game constant.
class ParameterSetting : public Tavrin::Table::TableRowParser {
public:
    int ParameterID = 0;
    std::string KeyName;  ///< name of the constant
    std::string Format;
    std::string Value1;
};

class ParameterSettings : public Table<ParameterSettings, ParameterSetting> {
public:
    ParameterSettings();

    /// All constants by name, made on first use after a load. They stay good for ever: a reload makes new ones.
    /// Throws when a row is missing or holds no number.
    static const ParameterSettingRemap& SingleSetting();

private:
    void OnReload() override { _singleSetting.Drop(); }

    Snapshot<ParameterSettingRemap> _singleSetting;
};

}  // namespace TableManager
