#include "tables/player/LanguageSettings.h"

namespace TableManager {

LanguageSettings::LanguageSettings()
    : Table("Language.bytes", {{"LanguageID", &Row::LanguageID},
                               {"LanguageCode", &Row::LanguageCode},
                               {"Key", &Row::Key, TextKey},
                               {"Display", &Row::Display}}) {}

MaintenanceSettings::MaintenanceSettings()
    : Table("Maintenance.bytes",
            {{"ID", &Row::ID}, {"Language", &Row::Language}, {"Content", &Row::Content}, {"URL", &Row::URL}}) {}

}  // namespace TableManager
