/*
 * Fills a fixed set of badges with the alliance's positions when the component is enabled; a later
 * change shows at the next enabling.
 */
#include "alliance/screens/positions/GuildAuthorityColumn.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerPositionInfo.h"

ENGINE_COMPONENT(GuildAuthorityColumn);

void GuildAuthorityColumn::OnEnabled() {
    HOTFIX(OnEnabled);
    const auto positions = OwnAlliance::Members().GuildAuthority.GetAuthorityList();
    for (std::size_t place = 0; place < PositionList.Size(); ++place) {
        // With 5 badges and 3 positions, 0 to 2 are filled, and 3 and 4 are hidden; positions
        // beyond the last badge are left out.
        PositionList[place]->GetObject().SetActive(place < positions.size());
        if (place < positions.size()) PositionList[place]->SetData(*positions[place].second);
    }
}
