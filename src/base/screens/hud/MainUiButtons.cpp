// What the buttons of the main HUD do.

#include "alliance/GuildInitData.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/MainSceneUtility.h"
#include "base/model/BuildingSystem.h"
#include "base/screens/hud/HudWindows.h"
#include "base/screens/hud/MainUi.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/WorldMapEvents.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Session.h"
#include "services/settings/GameConfig.h"
#include "social/chat/ChatSystem.h"
#include "social/mail/MailSystem.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/chat/ChatUI.h"
#include "tutorial/NewbieSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/sync/WorldMapSystem.h"

// The gold display and the shop button lead to the same window, so a change to one target usually
// belongs in ShowShopUi as well.
void MainUi::ClickGold() {
    HOTFIX(ClickGold);
    HudWindows::Open(UIName::StoreUI);
}

void MainUi::ShowShopUi() {
    HOTFIX(ShowShopUi);
    HudWindows::Open(UIName::StoreUI);
}

void MainUi::ShowVip() {
    HOTFIX(ShowVip);
    HudWindows::Open(UIName::VipWelfareUI);
}

void MainUi::ShowSignInUi() {
    HOTFIX(ShowSignInUi);
    HudWindows::Open(UIName::SignInUI);
}

// Opens the same window as ShowSignInUi. The button for it is one of the three that
// RefreshSubButton slides in and out.
void MainUi::ClickDailyReward() {
    HOTFIX(ClickDailyReward);
    HudWindows::Open(UIName::SignInUI);
}

void MainUi::ShowQuickBuffUi() {
    HOTFIX(ShowQuickBuffUi);
    HudWindows::Open(UIName::CapitalBuffMenuUI);
}

void MainUi::ShowQuestUi() {
    HOTFIX(ShowQuestUi);
    HudWindows::Open(UIName::GovermentUI);
}

void MainUi::ShowBookmark() {
    HOTFIX(ShowBookmark);
    HudWindows::Open(UIName::BookmarkUI);
}

void MainUi::ShowWorldMiniMapUi() {
    HOTFIX(ShowWorldMiniMapUi);
    HudWindows::Open(UIName::WorldSceneMiniMapUI);
}

void MainUi::ShowAidUi() {
    HOTFIX(ShowAidUi);
    HudWindows::Open(UIName::AidUI);
}

void MainUi::ShowCaptainUi() {
    HOTFIX(ShowCaptainUi);
    HudWindows::OpenCaptains();
}

void MainUi::ShowAvatarUi() {
    HOTFIX(ShowAvatarUi);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // The player is looked up under his own name. When nothing is found, a record that holds only
    // that name stands in for it, so the window still opens.
    auto info = player->GetLocalPlayerInfo(player->PlayerName().Value());
    if (!info) {
        info = std::make_shared<PlayerMiniInfo>();
        info->name = player->PlayerName().Value();
    }
    UIManager::Instance()->Show(UIName::PlayerInfoUI,
                                std::make_shared<PlayerInfoUI::PlayerInfoInitData>(info, true, true));
}

void MainUi::ShowChatUi() {
    HOTFIX(ShowChatUi);
    auto* const chat = GetSubsystem<ChatSystem>();
    if (!chat) return;
    // The window opens on the channel that is current in the chat system. Whatever is not the
    // world channel opens the guild side.
    const bool isWorld = chat->CurChannelType() == ChatSystem::ChannelType::World;
    const auto type = isWorld ? ChatUI::ChatType::World : ChatUI::ChatType::Guild;
    UIManager::Instance()->Show(UIName::ChatUI, std::make_shared<ChatUI::ChatUIInitData>(type, chat->ChatModelInst()));
}

void MainUi::ShowGuildUi() {
    HOTFIX(ShowGuildUi);
    // A member gets the guild's own window, anybody else the one for founding or joining a guild.
    if (const auto* const guild = GetSubsystem<GuildSystem>())
        HudWindows::Open(guild->IsJoinGuild() ? UIName::GuildUI : UIName::CreateAndJoinGuildUI);
}

void MainUi::ShowSystemMailUi() {
    HOTFIX(ShowSystemMailUi);
    if (auto* const mail = GetSubsystem<MailSystem>())
        UIManager::Instance()->Show(UIName::SystemMailBoxUI,
                                    std::make_shared<SystemMailInitData>(mail->MailModelInst()));
}

void MainUi::ShowWorld() {
    HOTFIX(ShowWorld);
    const auto* const player = GetSubsystem<PlayerSystem>();
    auto* const map = GetSubsystem<WorldMapSystem>();
    if (!player || !map) return;
    // A press before the last answer has come drops the listener still waiting, so that one answer
    // does not open the window twice.
    if (_kindomListListener) _kindomListListener->Unregister();
    // Listening starts before the request goes out, so the answer finds its listener whenever it
    // comes. The member is cleared when it does, which leaves the next press nothing to
    // unregister.
    _kindomListListener = RegisterListener<OnRecvKingdomListEvent>([this](const OnRecvKingdomListEvent& event) {
        _kindomListListener = nullptr;
        // The window gets its own copy of the message, so its data does not hang on the event.
        UIManager::Instance()->Show(UIName::KingdomSelectUI,
                                    std::make_shared<Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE>(*event.Info));
    });
    _kindomListListener->IsOnce = true;
    constexpr int PageSize = 50;
    const int kingdom = player->PlayerPosition().Value().k;
    // Kingdoms count from 1 and are asked for in pages of fifty. The whole-number division finds
    // the first of the page: kingdom 50 gives 49 / 50 * 50 + 1 = 1, kingdom 51 gives 51, and
    // kingdom 120 gives 101.
    map->RequestKingdomList((kingdom - 1) / PageSize * PageSize + 1, PageSize, true);
}

void MainUi::ShowNewbieQuestUi() {
    HOTFIX(ShowNewbieQuestUi);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    if (!tutorial) return;
    // The requirement starts empty, so text in it afterwards comes from the check and tells the
    // player what he still lacks. A refusal without text passes silently.
    if (std::string requirement; tutorial->NewbieQuests().IsChapterEnable(requirement))
        HudWindows::Open(UIName::NewbieQuestUI);
    else if (!requirement.empty())
        HintManager::PushHintMessage(HintType::System, requirement);
}

void MainUi::OnClickUnlock() {
    HOTFIX(OnClickUnlock);
    // The camera goes to the first area in the list. The test for an empty list must come before
    // front(), which has no meaning without an element.
    if (const auto* const buildings = GetSubsystem<BuildingSystem>();
        buildings && !buildings->UnlockableAreaIds().empty())
        MainSceneUtility::MoveCameraToAreaByAreaID(buildings->UnlockableAreaIds().front());
}

void MainUi::ClickSchedule(int index) {
    HOTFIX(ClickSchedule, index);
    // The choice is stored first and then read back, so the schedule on display is the one the
    // settings hold.
    GameConfig::SetShowScheduleIndex(index);
    ShowSchedule(GameConfig::ShowScheduleIndex());
}

void MainUi::ClickGuildHelp() {
    HOTFIX(ClickGuildHelp);
    if (auto* const guild = GetSubsystem<GuildSystem>()) guild->RequestDoHelp();
    // The buttons are looked at again right after the request. They may slide, but without force a
    // button whose state stays the same is left alone.
    RefreshSubButton(true, false);
}

void MainUi::ClickGuildGift() {
    HOTFIX(ClickGuildGift);
    // The guild window is opened directly instead of through HudWindows, because it needs data
    // that names the gift page.
    const auto data = std::make_shared<GuildUIInitData>();
    data->UiType = GuildUIType::Gift;
    UIManager::Instance()->Show(UIName::GuildUI, data);
}

// This handler and the five after it push the same text, so changing HudWindows::NoFeature changes
// all six.
void MainUi::ClickDiamond() {
    HOTFIX(ClickDiamond);
    HintManager::PushHintMessage(HudWindows::NoFeature);
}

void MainUi::ClickStamina() {
    HOTFIX(ClickStamina);
    HintManager::PushHintMessage(HudWindows::NoFeature);
}

void MainUi::ClickEnergy() {
    HOTFIX(ClickEnergy);
    HintManager::PushHintMessage(HudWindows::NoFeature);
}

void MainUi::ShowEventUi() {
    HOTFIX(ShowEventUi);
    HintManager::PushHintMessage(HudWindows::NoFeature);
}

void MainUi::ReportMission() {
    HOTFIX(ReportMission);
    HintManager::PushHintMessage(HudWindows::NoFeature);
}

void MainUi::QuickReward() {
    HOTFIX(QuickReward);
    HintManager::PushHintMessage(HudWindows::NoFeature);
}
