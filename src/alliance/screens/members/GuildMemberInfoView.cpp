/*
 * Shows a member by id even if his data isn't there yet. Refresh marks the row as outdated and
 * tries to fill it at once; while the member is unknown, OnFrame tries again each frame, and it
 * stops stepping once the row is filled.
 */
#include "alliance/screens/members/GuildMemberInfoView.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "core/text/AsWritten.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(GuildMemberInfoView);

void GuildMemberInfoView::Refresh(std::uint64_t memberId) {
    HOTFIX(Refresh, memberId);
    _memberId = memberId;
    _hasUnrefreshData = true;
    if (!Member()) {  // until he is known the row is nobody's
        _portait->ShowPhoto(nullptr);
        if (_name) _name->SetText("");
    }
    SetStepping(true);
    OnFrame();
}

void GuildMemberInfoView::CheckInitialize() {
    HOTFIX(CheckInitialize);
    // The flag is set before the call, so Initialize runs once however often the row is reused.
    if (!std::exchange(_hasInitialized, true)) Initialize();
}

std::shared_ptr<Wire::GuildMemberData> GuildMemberInfoView::Member() const {
    return OwnAlliance::Members().GetMemberInfo(_memberId);
}

void GuildMemberInfoView::OnFrame() {
    HOTFIX(OnFrame);
    if (!_hasUnrefreshData) return SetStepping(false);
    CheckInitialize();
    const auto member = Member();
    // The mark and the stepping stay on, so the next frame looks again.
    if (!member) return;
    _portait->ShowOtherPlayer(member->playerName);
    if (_name) _name->SetText(Core::AsWritten(member->playerName));
    // The icon goes by the level of the member's position, not by the position's id.
    if (_guildRank) _guildRank->Switch(OwnAlliance::Members().GuildAuthority.GetLevel(member->positionId));
    _hasUnrefreshData = false;
    SetStepping(false);
}
