#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class RelationListItem;

/// The list that all tabs of the relations share.
class RelationListContentFiller : public Engine::Component {
public:
    void SetData(const std::vector<std::shared_ptr<Wire::GuildRelation>>& list, bool isApplication);

private:
    Engine::Field<ListScrollRect> scrollRect{this, "ListScrollRect"};
    Engine::Field<RelationListItem> ItemTemplate{this, "ItemTemplate"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};
    RecordRows _listData{scrollRect};
};
