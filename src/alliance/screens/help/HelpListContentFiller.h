#pragma once

#include "ui/lists/RecordRows.h"

class HelpListItem;

/// The members who want help.
class HelpListContentFiller : public Engine::Component {
public:
    /// Reads them anew.
    void Reload();

private:
    Engine::Field<ListScrollRect> scrollRect{this, "ListScrollRect"};
    Engine::Field<HelpListItem> ItemTemplate{this, "ItemTemplate"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};
    RecordRows _listData{scrollRect};
};
