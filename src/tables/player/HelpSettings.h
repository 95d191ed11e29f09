#pragma once

#include <string>
#include <unordered_map>

#include "core/types/EnumNames.h"
#include "tables/RowGroups.h"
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

    // The platforms.
    static constexpr int DEVICE_ID_IOS = 1;
    static constexpr int DEVICE_ID_ANDROID = 2;

    /// The row of a language on the platform that the game is built for; null without one.
    static const HelpSetting* GetByLang(int langId);

private:
    void OnReload() override;

    std::unordered_map<int, const HelpSetting*> _byLanguage;
};

/// What happened when achievements may have been earned.
NAMED_ENUM(GooglePlayGloryTriggerType, Statistics = 0, Building = 1, Stage = 2, Tech = 3);

/// An achievement of the games service.
class GooglePlayGlorySetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    std::string GloryKey;  ///< id of the Google Play Games achievement that the row completes
    int GloryType = 0;
    int TriggerType = 0;  ///< a GooglePlayGloryTriggerType value
    int Condition = 0;    ///< condition group id in the Condition table
};

class GooglePlayGlorySettings : public Table<GooglePlayGlorySettings, GooglePlayGlorySetting> {
public:
    GooglePlayGlorySettings();

    /// Null when no achievement waits for this.
    static RowList<GooglePlayGlorySetting> GetListByTrigger(GooglePlayGloryTriggerType triggerType) {
        return GetInstance()._byTrigger.Find(int(triggerType));
    }

private:
    void OnReload() override;

    RowGroups<GooglePlayGlorySetting> _byTrigger;
};

}  // namespace TableManager
