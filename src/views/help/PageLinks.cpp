/*
 * Opens a configured page in the web view, with the game id and the session's access key put into
 * its address; an empty format opens nothing.
 */
#include "views/help/PageLinks.h"

#include "account/sdk/OrvGameId.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/web/WebViewManager.h"
#include "services/localisation/LocalizationManager.h"

void OpenPageLink(const std::string& format) {
    using Localization::LocalizationManager;
    if (format.empty()) return;
    const std::uint64_t gameId = OrvSdk::OrvGameId::GetGameId(LocalizationManager::CurrentLanguageId(), false);
    const std::string accessKey = OrvSdk::OrvSdkCross::Instance()->CurrentSession().accessKey;
    // The order counts: placeholder 0 takes the game id, 1 the access key.
    const Core::Argument arguments[] = {gameId, accessKey};
    WebViewManager::Instance()->OpenURL(LocalizationManager::FormatText(format, arguments));
}
