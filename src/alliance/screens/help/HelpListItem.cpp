/*
 * Draws the request of one member and sends help for it. Data and activation may come in either
 * order: SetData draws at once if the row is active, otherwise OnEnabled makes up for it.
 */
#include "alliance/screens/help/HelpListItem.h"

#include "alliance/screens/help/SelfHelpItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerPositionInfo.h"
#include "protocol/messages/Alliance.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(HelpListItem);

void HelpListItem::SetData(std::shared_ptr<Wire::GuildHelpSchedule> help) {
    HOTFIX(SetData, help);
    _helpInfo = std::move(help);
    // A row that gets a new request must forget that the former one was drawn.
    _isInit = false;
    Draw();
}

void HelpListItem::OnEnabled() {
    HOTFIX(OnEnabled);
    if (!_isInit && _helpInfo) Draw();
}

void HelpListItem::Draw() {
    HOTFIX(Draw);
    // Leaves _isInit false, which is what makes OnEnabled draw later.
    if (!GetObject().IsActiveSelf()) return;
    HelpItemState->SetData(*_helpInfo);
    PositionInfo->SetData(_helpInfo->u64PlayerId.Value());
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto member = guilds ? guilds->GetMemberInfo(_helpInfo->u64PlayerId) : nullptr;
    // The portrait is found by the member's name, so it needs the member's record, and it is set
    // only while it is active and enabled.
    if (member && PlayerHeadImage->GetObject().IsActive() && PlayerHeadImage->IsEnabled())
        PlayerHeadImage->ShowOtherPlayer(member->playerName);
    _isInit = true;
}

void HelpListItem::OnClickHelp() {
    HOTFIX(OnClickHelp);
    auto* const guilds = GetSubsystem<GuildSystem>();
    // The id limits the help to this request; GuildHelpSpeedUpView calls the same method without
    // one to help everybody.
    if (guilds && _helpInfo) guilds->RequestDoHelp(_helpInfo->helpId.Value());
}
