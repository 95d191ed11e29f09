/*
 * Looks up a member of the player's alliance by id or name and shows his name, portrait and the
 * marks of his position. Both lookups end in UpdateView, which finds the position by its id and
 * hands it to the overload that sets only the marks.
 */
#include "player/screens/profile/PlayerPositionInfo.h"

#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "ui/images/SpriteSwitcher.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(PlayerPositionInfo);

namespace {

/// Nobody outside an alliance.
const GuildMemberInfo& AllianceMembers() {
    // Static, because the function returns a reference that must outlive the call; lookups in it
    // find no member.
    static const GuildMemberInfo nobody;
    const auto* const alliances = GetSubsystem<GuildSystem>();
    return alliances && alliances->IsJoinGuild() ? alliances->GuildInfo()->MembersInfo() : nobody;
}

}  // namespace

void PlayerPositionInfo::SetData(std::uint64_t playerId) {
    HOTFIX(SetData, playerId);
    if (const auto member = AllianceMembers().GetMemberInfo(playerId)) UpdateView(*member);
}

void PlayerPositionInfo::SetData(const std::string& playerName) {
    HOTFIX(SetData, playerName);
    if (const auto member = AllianceMembers().GetMemberInfo(playerName)) UpdateView(*member);
}

void PlayerPositionInfo::SetData(const GuildAuthorityInfo& position) {
    HOTFIX(SetData, position);
    LevelSwitcher->Switch(position.Level());
    // The result of the switch decides whether the icon is shown at all.
    SubIconSwitcher->GetObject().SetActive(SubIconSwitcher->Switch(position.IconId));
}

void PlayerPositionInfo::UpdateView(const Wire::GuildMemberData& member) {
    HOTFIX(UpdateView, member);
    // A position that is not found leaves the earlier marks in place, while name and portrait
    // still change.
    if (const auto position = AllianceMembers().GuildAuthority.GetAuthorityInfo(member.positionId)) SetData(*position);
    if (NameText) NameText->SetText(Core::AsWritten(member.playerName));
    PlayerPortraitIcon->ShowOtherPlayer(member.playerName);
}
