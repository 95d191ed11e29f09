#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// Help and support for one language and platform.
class HelpSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Language = 0;  ///< id of the language the row serves
    int Device = 0;    ///< platform the row serves: 1 iOS (DEVICE_ID_IOS), 2 Android (DEVICE_ID_ANDROID)
    std::string MAIL;  ///< support e-mail address for that language and platform
    std::string Help;
};

class HelpSettings : public Table<HelpSettings, HelpSetting> {
public:
    HelpSettings();
};

/// An achievement of the games service.
class GooglePlayGlorySetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string GloryKey;  ///< id of the Google Play Games achievement that the row completes
    int GloryType = 0;
    int TriggerType = 0;
    int Condition = 0;  ///< condition group id in the Condition table
};

class GooglePlayGlorySettings : public Table<GooglePlayGlorySettings, GooglePlayGlorySetting> {
public:
    GooglePlayGlorySettings();
};

}  // namespace TableManager
