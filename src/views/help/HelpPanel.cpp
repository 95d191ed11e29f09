/*
 * Looks up the help entry for the current language once, at creation, and opens mail, customer
 * service or guide on request. Only the mail needs that entry; the others ask the SDK for their
 * address at each call.
 */
#include "views/help/HelpPanel.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/HelpSettings.h"
#include "views/help/PageLinks.h"

using OrvSdk::OrvSdkCross;

ENGINE_COMPONENT(HelpPanel);

void HelpPanel::OnCreated() {
    HOTFIX(OnCreated);
    const std::int32_t languageId = Localization::LocalizationManager::CurrentLanguageId();
    _setting = TableManager::HelpSettings::GetByLang(languageId);
    // Only logged: `_setting` stays null and ShowMail then does nothing.
    if (!_setting) Debug::LogErrorFormat("沒有這個語言ID({0})", languageId);
}

void HelpPanel::ShowMail() {
    HOTFIX(ShowMail);
    if (!_setting) return;
    const std::string address = "mailto:" + _setting->MAIL;
    Debug::Log("Show Mail -> " + address);
    OrvSdkCross::Instance()->MailTo(address);
}

void HelpPanel::ShowQuestion() {
    HOTFIX(ShowQuestion);
    const std::string address = OrvSdkCross::Instance()->GetServiceURL();
    // Without an address the web view is not opened.
    if (!address.empty()) WebViewManager::Instance()->OpenURL(address);
}

void HelpPanel::ShowGuide() {
    HOTFIX(ShowGuide);
    // The configured text is a format, which OpenPageLink fills in.
    OpenPageLink(OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().PageLink.projectGuide);
}
