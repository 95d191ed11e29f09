/*
 * Feeds the member list and carries out what a row's button asks for. The own alliance's members
 * are taken from local data, and their changing values are requested again on a schedule; another
 * alliance's are requested once and shown when the answer arrives. The window calls OnShow to
 * start this and UnRegister to end both the listening and the schedule.
 */
#include "alliance/screens/members/GuildMemberView.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/members/GuildMemberListContentFiller.h"
#include "alliance/screens/members/ManagerMemberPanel.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/windows/UIManager.h"
#include "world/screens/troops/ReinforcementAmountUI.h"
#include "world/screens/troops/TransportUI.h"

ENGINE_COMPONENT(GuildMemberView);

void GuildMemberView::OnCreated() {
    HOTFIX(OnCreated);
    if (ManagerPanel) ManagerPanel->Hide();
}

void GuildMemberView::OnShow(const GuildMemberUIInitData& data) {
    HOTFIX(OnShow, data);
    const DetailGuildInfo* const own = OwnAlliance::Info();
    _openType = data.listType;
    // An id of 0 stands for the player's own alliance: 0 becomes 57 if he belongs to alliance 57.
    // Without an alliance it stays 0, and no members are requested below.
    _guildId = data.guildId == 0 && own ? own->GuildId : data.guildId;
    const bool isOwn = OwnAlliance::Is(_guildId);
    // Called for another alliance too, with no members, because this is where the list learns how
    // it was opened; UpdateData doesn't pass that on.
    ContentFiller->SetData(_guildId, isOwn ? own->MembersInfo() : GuildMemberInfo(), _openType);
    if (!isOwn) ContentFiller->Clear();  // until its members arrive
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (guilds && !isOwn && _guildId != 0) guilds->RequestGuildMember(_guildId);
    Register();
}

void GuildMemberView::Register() {
    HOTFIX(Register);
    // Starting from nothing lets OnShow run repeatedly without an event being handled twice.
    UnregisterAllEvent();
    RegisterListener(&GuildMemberView::OnRecvMemberListEvent);
    RegisterListener<MemberDataModifyEvent>(&GuildMemberView::OnRecvMemberDataModifyEvent);
    // The id goes back to 0 along with the cancelling, so the same schedule isn't cancelled twice.
    if (_scheduleId != 0) Unschedule(std::exchange(_scheduleId, 0));
    if (!OwnAlliance::Is(_guildId)) return;
    // Asked for right away, and from then on by the schedule, every 30 seconds unless the field is
    // set otherwise.
    RequestGuildMemberVariation();
    _scheduleId = Schedule(float(GuildVariationFrequency), &GuildMemberView::RequestGuildMemberVariation);
}

void GuildMemberView::UnRegister() {
    HOTFIX(UnRegister);
    if (_scheduleId != 0) Unschedule(std::exchange(_scheduleId, 0));
    UnregisterAllEvent();
    ContentFiller->Clear();
}

void GuildMemberView::RequestGuildMemberVariation() {
    HOTFIX(RequestGuildMemberVariation);
    // Checked on each run, since the player may have left the alliance after the schedule began.
    if (OwnAlliance::Is(_guildId)) NeedSubsystem<GuildSystem>().RequestGuildMemberVariation();
}

void GuildMemberView::OnRecvMemberListEvent(const GuildMemberListEvent& event) {
    HOTFIX(OnRecvMemberListEvent, event);
    // An answer for an alliance shown earlier may arrive late and mustn't replace the present
    // list.
    if (event.GuildId != _guildId) return;
    if (event.Result == EGuildResultGetData::eGRG_Success)
        return ContentFiller->UpdateData(event.GuildId, *event.MemberInfo);
    // Other failures leave the list as it is; just an alliance that no longer exists closes the
    // window.
    if (event.Result != EGuildResultGetData::eGRG_GuildNotExist) return;
    HintManager::PushHintMessage("UI_Guild_Feedback_5");
    UIManager::Instance()->DestroyUI(UIName::GuildMemberUI);
}

void GuildMemberView::OnRecvMemberDataModifyEvent() {
    HOTFIX(OnRecvMemberDataModifyEvent);
    if (!GetSubsystem<GuildSystem>()) return Debug::LogError("GuildSystem doesn't ready!");
    // The event brings no data along, so the members are read afresh from the own alliance. A list
    // of another alliance isn't touched.
    if (OwnAlliance::Is(_guildId)) ContentFiller->UpdateData(_guildId, OwnAlliance::Members());
}

// The item must be a member's, not a heading's, as its member data is dereferenced unchecked. What
// happens depends on the mode stored in the item, not on the view's own.
void GuildMemberView::OnClickManager(const MemberItemData& data) {
    HOTFIX(OnClickManager, data);
    const Wire::GuildMemberData& member = *data.MemberInfo;
    using enum GuildMemberUIInitData::OpenListType;
    switch (data.OpenType) {
        case GuildManage:
            if (ManagerPanel) ManagerPanel->Show(member.u64PlayerId);
            return;
        case Reinforcement:
            return OpenReinforcement(member);
        case Supply:
            return UIManager::Instance()->Show(
                UIName::TransportUI, std::make_shared<TransportUI::TransportUIInitData>(
                                         member.areaObjectId, member.positionX, member.positionY, member.playerName));
    }
}

void GuildMemberView::OpenReinforcement(const Wire::GuildMemberData& member) {
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const capital = TableManager::WorldBuildingSettings::CapitalSetting();
    // The troop check stands last, so it is skipped when the player or the capital's settings are
    // missing.
    if (!player || !capital || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    // The member's two coordinates are completed with a value from the player's own position.
    const WorldMapPosition place(player->PlayerPosition().Value().k, member.positionX, member.positionY);
    UIManager::Instance()->Show(UIName::ReinforcementAmountUI,
                                std::make_shared<ReinforcementAmountUI::ReinforceInitData>(
                                    member.areaObjectId, place, capital->Size, member.playerName));
}
