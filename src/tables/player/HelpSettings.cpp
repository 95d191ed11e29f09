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

GooglePlayGlorySettings::GooglePlayGlorySettings()
    : Table("GooglePlayGlory.bytes", {{"ID", &Row::ID},
                                      {"GloryKey", &Row::GloryKey},
                                      {"GloryType", &Row::GloryType},
                                      {"TriggerType", &Row::TriggerType},
                                      {"Condition", &Row::Condition, ConditionSettings::HasGroup}}) {}

}  // namespace TableManager
