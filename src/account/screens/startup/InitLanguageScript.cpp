/*
 * Loads the texts of the current language on each InitLanguageEvent and passes some of them on to
 * the device through the SDK. The steps are chained: the event starts the loading, its result
 * arrives in OnLoadResult, and only a success leads to the export. That order matters because
 * ExportText looks up each key in the loaded texts.
 */
#include "account/screens/startup/InitLanguageScript.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/tables/TableEvents.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/NotificationSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(InitLanguageScript);

void InitLanguageScript::OnCreated() {
    HOTFIX(OnCreated);
    EventSystem::Instance().RegisterListenerWithObject<InitLanguageEvent>(&InitLanguageScript::OnRecvInitEvent, this);
}

void InitLanguageScript::OnRecvInitEvent() {
    HOTFIX(OnRecvInitEvent);
    LocalizationManager::LoadCustomResource(LocalizationManager::CurrentLanguage(),
                                            {this, &InitLanguageScript::OnLoadResult});
}

void InitLanguageScript::OnLoadResult(bool success, const std::string& language) {
    HOTFIX(OnLoadResult, success, language);
    // A failure tells the player which language did not load and exports nothing.
    if (!success) return HintManager::PushHintMessage(HintType::System, "UI_PlayerSwitchLanguage_Fail", {language});
    for (const auto& notification : TableManager::NotificationSettings::GetAll()) {
        ExportText(notification.Info);
        ExportText(notification.Title);
    }
    for (const auto& building : TableManager::WorldBuildingSettings::GetAll()) ExportText(building.Name);
}

void InitLanguageScript::ExportText(const std::string& key) {
    HOTFIX_STATIC(InitLanguageScript, ExportText, key);
    // The device gets the key together with its text in the current language.
    OrvSdk::OrvSdkCross::Instance()->ExportLanguageTextToDevice(key, LocalizationManager::GetTextValue(key));
}
