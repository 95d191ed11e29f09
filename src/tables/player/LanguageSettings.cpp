/*
 * Sets up the language table, with a lookup from code to id, and the table of maintenance
 * messages.
 */
#include "tables/player/LanguageSettings.h"

namespace TableManager {

LanguageSettings::LanguageSettings()
    : Table("Language.bytes", {{"LanguageID", &Row::LanguageID},
                               {"LanguageCode", &Row::LanguageCode},
                               {"Key", &Row::Key, TextKey},
                               {"Display", &Row::Display}}) {}

// Compares the codes row by row and takes the first match, so a language must not use 0 as its own
// id.
int LanguageSettings::GetLanguageIDByCode(std::string_view code) {
    for (const Row& row : GetAll())
        if (row.LanguageCode == code) return row.LanguageID;
    return 0;
}

MaintenanceSettings::MaintenanceSettings()
    : Table("Maintenance.bytes",
            {{"ID", &Row::ID}, {"Language", &Row::Language}, {"Content", &Row::Content}, {"URL", &Row::URL}}) {}

}  // namespace TableManager
