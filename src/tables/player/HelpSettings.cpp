/*
 * Sets up the help table and the achievement table, and indexes each on reload: help rows by
 * language, achievements by what triggers them.
 */
#include "tables/player/HelpSettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/player/LanguageSettings.h"

namespace TableManager {

HelpSettings::HelpSettings()
    : Table("Help.bytes", {{"ID", &Row::ID},
                           {"Language", &Row::Language, LanguageSettings::Has},
                           {"Device", &Row::Device},
                           {"MAIL", &Row::MAIL},
                           {"Help", &Row::Help}}) {}

// Gives null as well for a language that has only an iOS row, because OnReload leaves such rows
// out of the index.
const HelpSetting* HelpSettings::GetByLang(int langId) {
    const auto& rows = GetInstance()._byLanguage;
    const auto found = rows.find(langId);
    return found == rows.end() ? nullptr : found->second;
}

void HelpSettings::OnReload() {
    _byLanguage.clear();
    // If a language has two Android rows, the later one replaces the earlier.
    for (const Row& row : GetAll())
        if (row.Device == DEVICE_ID_ANDROID) _byLanguage[row.Language] = &row;
}

GooglePlayGlorySettings::GooglePlayGlorySettings()
    : Table("GooglePlayGlory.bytes", {{"ID", &Row::ID},
                                      {"GloryKey", &Row::GloryKey},
                                      {"GloryType", &Row::GloryType},
                                      {"TriggerType", &Row::TriggerType},
                                      {"Condition", &Row::Condition, ConditionSettings::HasGroup}}) {}

void GooglePlayGlorySettings::OnReload() {
    // The key is the plain number from the table, which GetListByTrigger matches by casting its
    // enum value to int.
    _byTrigger.Rebuild(GetAll(), [](const Row& row) { return row.TriggerType; });
}

}  // namespace TableManager
