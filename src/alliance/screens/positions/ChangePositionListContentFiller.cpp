/*
 * Lists the positions of the player's alliance as rows to choose from and marks the one that the
 * member holds. A choice comes to OnValueChange, which keeps it, tells the callback given to
 * SetData and refreshes the rows, so SetData has to come first.
 */
#include "alliance/screens/positions/ChangePositionListContentFiller.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/PositionListItem.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ChangePositionListContentFiller);

void ChangePositionListContentFiller::SetData(ToggleCallback toggleCallback, std::uint64_t playerId) {
    HOTFIX(SetData, toggleCallback, playerId);
    constexpr int LeaderLevel = 5;
    _toggleCallback = std::move(toggleCallback);
    _playerId = playerId;
    const GuildMemberInfo& members = OwnAlliance::Members();
    auto authorityList = members.GuildAuthority.GetAuthorityList();
    const auto leading = std::ranges::find_if(
        authorityList, [](const GuildAuthority::Entry& entry) { return entry.second->Level() == LeaderLevel; });
    // The list is a local copy, so taking out the first position of level 5 leaves the model as it
    // is.
    if (leading != authorityList.end()) authorityList.erase(leading);
    const auto member = members.GetMemberInfo(playerId);
    // A member who isn't found gets 0, which marks a row only if a position has that id.
    _currentPosition = member ? member->positionId.Value() : 0;
    _rows.Show(*Template, authorityList, [this](PositionListItem& row, const GuildAuthority::Entry& entry) {
        row.SetData(*entry.second, _playerId, {this, [this](int positionId) { OnValueChange(positionId); }},
                    entry.first == _currentPosition);
    });
}

void ChangePositionListContentFiller::OnValueChange(int positionId) {
    HOTFIX(OnValueChange, positionId);
    // Stored before the refresh, because the row function from SetData compares with it.
    _currentPosition = positionId;
    _toggleCallback(positionId);
    _rows.Refresh();
}
