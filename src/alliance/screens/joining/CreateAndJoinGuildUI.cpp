/*
 * Runs the window in which a player looks for an alliance. Each show asks GuildSystem for a random
 * list; that list and later search results both go to contentFiller, and once a search has been
 * answered a random list is dropped. The listeners live from OnShow to OnHide. When the join
 * information confirms a membership, the window closes or gives way to the alliance's own.
 */
#include "alliance/screens/joining/CreateAndJoinGuildUI.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/model/InitJoinGuildData.h"
#include "alliance/screens/joining/GuildListContentFiller.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/GuildEvents.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"
#include "tutorial/NewbieSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(CreateAndJoinGuildUI);

void CreateAndJoinGuildUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Registered before the request below goes out, so that its answer finds a listener. OnHide
    // removes them all; otherwise each show would add another set.
    RegisterListener(&CreateAndJoinGuildUI::OnRecvRandomGuildResponseEvent);
    RegisterListener(&CreateAndJoinGuildUI::OnRecvSearchGuildEvent);
    RegisterListener<GuildJoinInfoResponseEvent>(&CreateAndJoinGuildUI::OnRecvJoinGuildInfo);
    // Without such data the flag keeps its value: true at first, later whatever an earlier show
    // has read.
    if (const auto* const data = Engine::DataAs<InitJoinGuildData>(InitData()))
        _isOpenGuildUiAfterJoinGuild = data->IsOpenGuildUiAfterJoinGuild;
    createGuildView->SetActive(false);
    firstJoinHint->SetActive(false);
    // Stays hidden until the first answer arrives, whether random list or search result.
    contentFiller->GetObject().SetActive(false);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return Debug::LogError("GuildSystem doest not ready!");
    if (guilds->IsJoinGuild()) return DestroyUI();  // admitted while he looked at another window
    // Must be cleared on each show, or the list requested next would be dropped as late because of
    // a search from the time before.
    _hasSearched = false;
    guilds->RequestRandomGuild();
    ShowFirstJoinReward();
}

void CreateAndJoinGuildUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void CreateAndJoinGuildUI::ShowFirstJoinReward() {
    HOTFIX(ShowFirstJoinReward);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    // Once the flag for the gift is set there is nothing left to promise. Without a NewbieSystem
    // the hint is still shown.
    if (tutorial && tutorial->GetNewbieFlagState(NewbieFlag::JoinGuildGift)) return;
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    const auto* const reward = TableManager::RewardSettings::Get(constants.FirstTimeJoinGuildReward);
    // Only the first item of the reward is advertised. A gap in the tables leaves the hint off, as
    // OnShow has set it.
    const auto* const item = reward ? TableManager::ItemSettings::Get(reward->ItemIndex1) : nullptr;
    if (!item) return;
    rewardText->SetStringKey("UI_Guild_MainUI37", {reward->ItemAmount1, item->Name});
    firstJoinHint->SetActive(true);
}

void CreateAndJoinGuildUI::OnClickCreateGuild() {
    HOTFIX(OnClickCreateGuild);
    createGuildView->SetActive(true);
    ShowCreateGuildView.Raise();
}

void CreateAndJoinGuildUI::OnRecvRandomGuildResponseEvent(const RandomGuildResponseEvent& event) {
    HOTFIX(OnRecvRandomGuildResponseEvent, event);
    if (_hasSearched) return;  // the first list is late
    contentFiller->GetObject().SetActive(true);
    // Any other result leaves the list visible but its rows untouched.
    if (event.SearchResult != EGuildResultSearch::eGRS_Success &&
        event.SearchResult != EGuildResultSearch::eGRS_Unknown)
        return;
    // An empty list gets a hint and is still passed on, so that the rows match the answer.
    if (event.GuildList.empty()) HintManager::PushHintMessage("UI_Guild_CreateAndJoinGuildUI_3");
    contentFiller->SetData(event.GuildList);
}

void CreateAndJoinGuildUI::OnRecvSearchGuildEvent(const SearchGuildEvent& event) {
    HOTFIX(OnRecvSearchGuildEvent, event);
    using enum EGuildResultSearch;
    // Set whatever the result, so even a failed search keeps a late random list from replacing
    // what the player sees.
    _hasSearched = true;
    SetInitData(Engine::MakeData(true));
    contentFiller->GetObject().SetActive(true);  // also when the first list has failed
    switch (event.SearchResult) {
        case eGRS_Unknown:
        case eGRS_Success:
            if (event.GuildList.empty()) HintManager::PushHintMessage("UI_Guild_CreateAndJoinGuildUI_4");
            return contentFiller->SetData(event.GuildList);
        // Both faults of the search text share one hint, and the rows are replaced by those of the
        // answer. The remaining results change neither rows nor hints.
        case eGRS_StringLengthError:
        case eGRS_StringFormateError:
            HintManager::PushHintMessage("UI_Guild_CreateGuildView_16");
            return contentFiller->SetData(event.GuildList);
        default:
            return;
    }
}

void CreateAndJoinGuildUI::OnRecvJoinGuildInfo() {
    HOTFIX(OnRecvJoinGuildInfo);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // The information may arrive without a membership; then the window stays open.
    if (!guilds || !guilds->IsJoinGuild()) return;
    // The flag read in OnShow decides: false merely closes this window, true leads on to the
    // alliance's window.
    if (!_isOpenGuildUiAfterJoinGuild) return DestroyUI();
    UIManager::Instance()->Show(UIName::GuildUI, false);
    UIManager::Instance()->DestroyAllBacktrack(UIName::GuildUI);
}
