#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class RelationListItem;

/// The list that all tabs of the relations share.
class RelationListContentFiller : public Engine::Component {
public:
    /// The list stays where it is.
    void SetData(const std::vector<std::shared_ptr<Wire::GuildRelation>>& list, bool isApplication);
    /// What comes next begins at the top.
    void Clear();

private:
    Engine::Field<ListScrollRect> scrollRect{this, "ListScrollRect"};
    Engine::Field<RelationListItem> ItemTemplate{this, "ItemTemplate"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};
    RecordRows _listData{scrollRect};
};
