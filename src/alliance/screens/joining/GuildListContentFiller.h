#pragma once

#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class GuildInfo;
class GuildListItem;

/// The list of alliances to join. Those whose demands the player does not meet look different.
class GuildListContentFiller : public BaseComponent {
public:
    void SetData(const std::vector<std::shared_ptr<GuildInfo>>& guildList);

private:
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<GuildListItem> AvaliableItemTemplate{this, "AvaliableItemTemplate"};
    Engine::Field<GuildListItem> UnAvaliableItemTemplate{this, "UnAvaliableItemTemplate"};
    RecordRows _guildList{list};
};
