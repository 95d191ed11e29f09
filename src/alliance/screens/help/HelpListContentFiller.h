#pragma once

#include "ui/lists/RecordRows.h"

class HelpListItem;

/// The members who want help.
class HelpListContentFiller : public Engine::Component {
public:
    /// Reads them anew. The list stays where it is.
    void Reload();
    /// What comes next begins at the top.
    void Clear();

private:
    Engine::Field<ListScrollRect> scrollRect{this, "ListScrollRect"};
    Engine::Field<HelpListItem> ItemTemplate{this, "ItemTemplate"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};
    RecordRows _listData{scrollRect};
};
