/*
 * Opens the windows and web pages that the settings page leads to, and builds buttons from table
 * rows of links. On show it decides whether the forum entry is visible and fills the fan group
 * list; both kinds of link pass the same language filter. ShowLinks takes the button to copy and
 * the list of rows from its caller, so it can fill lists outside this window too.
 */
#include "player/screens/profile/PlayerInfoSettingUI.h"

#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/TidemootCross.h"
#include "account/sdk/TidemootEvents.h"
#include "account/social/SocialCenter.h"
#include "app/CommonNames.h"
#include "app/web/WebViewManager.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/LinkSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/FiniteStateChanger.h"
#include "ui/windows/UIManager.h"
#include "views/language/LanguageSelectionListView.h"

using Utility::SocialCenter::SocialCenter;

ENGINE_COMPONENT(PlayerInfoSettingUI);

namespace {

// The two values of a row that a button needs, so that both link tables yield the same type.
struct PageLink {
    int style;
    std::string url;
};

/// Those in the player's language that have a button.
template <class Table>
std::vector<PageLink> PageLinksOf() {
    std::vector<PageLink> links;
    // A row whose Content is 0 is passed over whatever its language; the others keep the table's
    // order.
    for (const auto& row : Table::GetAll())
        if (row.Content != 0 && row.Language == LocalizationManager::CurrentLanguageId())
            links.push_back({row.Content, row.URL});
    return links;
}

// The screen to open comes as a member pointer, so achievements and leader boards share one path
// through the checks and the sign-in.
void ShowOfGamesService(void (SocialCenter::*show)()) {
    SocialCenter* const service = SocialCenter::Instance();
    if (!service->IsEnable()) return HintManager::PushHintMessage("{UI_PlayerInfo_NoGamesService}");
    if (service->IsAuthenicated()) return (service->*show)();
    // The callback holds copies of both pointers, so it does not depend on this call's locals.
    // When the sign-in fails, nothing more is shown from here.
    service->SignIn({service, [service, show](bool isSuccess) {
                         if (isSuccess) (service->*show)();
                     }});
}

}  // namespace

void PlayerInfoSettingUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The event covers an SDK that gets ready while the window is open, and the direct call below
    // covers one that already is.
    RegisterListener<Tidemoot::OnTidemootInitializedEvent>(&PlayerInfoSettingUI::CheckForum);
    CheckForum();
    ShowLinks(Links::FanGroups, *_button, _buttonList);
    _stateChanger->Change("Android");
}

void PlayerInfoSettingUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
}

void PlayerInfoSettingUI::CheckForum() {
    HOTFIX(CheckForum);
    // Either source is enough for the entry to show; the table is only searched when Tidemoot
    // cannot be used.
    _anyForum =
        Tidemoot::TidemootCross::Instance()->CanUseTidemoot || !PageLinksOf<TableManager::ForumSettings>().empty();
    _forumObj->SetActive(_anyForum);
}

const PlayerInfoSettingUI::ButtonStyle* PlayerInfoSettingUI::GetButtonStyle(int type) const {
    HOTFIX(GetButtonStyle, type);
    // If two styles share a type, the first in the list wins. The pointer leads into the list, so
    // the caller does not own it.
    for (const auto& style : _buttonStyleList)
        if (style->Type == type) return &*style;
    return nullptr;
}

void PlayerInfoSettingUI::ShowLinks(Links kind, PlayerInfoSettingButtonUI& original, RecordRows& buttons) const {
    HOTFIX(ShowLinks, kind, original, buttons);
    const bool isForum = kind == Links::Forums;
    const auto links =
        isForum ? PageLinksOf<TableManager::ForumSettings>() : PageLinksOf<TableManager::FanGroupSettings>();
    buttons.Show(original, links, [this, isForum](PlayerInfoSettingButtonUI& button, const PageLink& link) {
        if (const ButtonStyle* const style = GetButtonStyle(link.style))
            button.Init(style->Icon, style->Name, link.url, isForum);
    });
}

void PlayerInfoSettingUI::OnClickOptions() {
    HOTFIX(OnClickOptions);
    UIManager::Instance()->Show(UIName::SettingUI);
}

void PlayerInfoSettingUI::OnClickNotifications() {
    HOTFIX(OnClickNotifications);
    UIManager::Instance()->Show(UIName::NotificationSwitchUI);
}

void PlayerInfoSettingUI::OnClickLanguage() {
    HOTFIX(OnClickLanguage);
    UIManager::Instance()->Show(UIName::LanguageSelectionUI, std::make_shared<LanguageInitData>());
}

void PlayerInfoSettingUI::OnClickBlackList() {
    HOTFIX(OnClickBlackList);
    UIManager::Instance()->Show(UIName::BlackListUI);
}

void PlayerInfoSettingUI::OnHelpClick() {
    HOTFIX(OnHelpClick);
    // The address is asked for at each click, and an empty one opens nothing.
    const std::string url = OrvSdk::OrvSdkCross::Instance()->GetServiceURL();
    if (!url.empty()) WebViewManager::Instance()->OpenURL(url);
}

void PlayerInfoSettingUI::ShowAchievementUI() {
    HOTFIX(ShowAchievementUI);
    ShowOfGamesService(&SocialCenter::ShowAchievementUI);
}

void PlayerInfoSettingUI::ShowLeaderBoardUI() {
    HOTFIX(ShowLeaderBoardUI);
    ShowOfGamesService(&SocialCenter::ShowLeaderBoardUI);
}
