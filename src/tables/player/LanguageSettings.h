#pragma once

#include <string>
#include <string_view>

#include "tables/Table.h"

namespace TableManager {

/// A language of the game.
class LanguageSetting : public Tavrin::Table::TableRowParser {
public:
    int LanguageID = 0;
    std::string LanguageCode;  ///< the language's code as the localisation service names it
    std::string Key;           ///< the language's name
    bool Display = false;      ///< whether the language is offered in the language selection list
};

class LanguageSettings : public Table<LanguageSettings, LanguageSetting> {
public:
    LanguageSettings();

    /// 0 for an unknown code. The case of letters matters.
    static int GetLanguageIDByCode(std::string_view code);
};

/// What the maintenance dialog shows in one language.
class MaintenanceSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Language = 0;  ///< LanguageID of the language the row is for
    int Content = 0;   ///< id of the picture that the maintenance dialog shows
    std::string URL;   ///< web page opened by the maintenance dialog's forum button
};

class MaintenanceSettings : public Table<MaintenanceSettings, MaintenanceSetting> {
public:
    MaintenanceSettings();
};

}  // namespace TableManager
