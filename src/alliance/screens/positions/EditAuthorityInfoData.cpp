/*
 * Picks what the editor starts from: a clone of the given position for Edit, or for another action
 * a default made with the icon for that position's level.
 */
#include "alliance/screens/positions/EditAuthorityInfoData.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "engine/script/Hotfix.h"

std::shared_ptr<GuildAuthorityInfo> EditAuthorityInfoData::Clone() const {
    HOTFIX(Clone);
    if (Action == AuthorityEditAction::Edit) return Info->Clone();
    return Info->CreateDefault(OwnAlliance::Members().GuildAuthority.GetDefaultIcon(Info->Level()));
}
