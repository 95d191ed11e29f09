#pragma once

#include "events/component/BaseComponent.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"

class TaxRecordListItem;

/// The warehouse's log, the newest first. Pulling it beyond its end fetches the next page, as far back as three days.
class TaxRecordListScrollView : public BaseComponent {
public:
    void OnStart() override;
    void OnEnabled() override;

    void OnRecvLog();
    void OnValueChange(Engine::Vector2 position);

private:
    Engine::Field<ListScrollRect> _listView{this, "_listView", &TaxRecordListScrollView::OnValueChange};
    Engine::Field<TaxRecordListItem> _listItem{this, "_listItem"};
    Engine::Field<Engine::SceneObject> _emptyText{this, "_emptyText"};

    RecordRows _rows{_listView};
    bool _isEnd = false;      ///< the last entry can be seen
    bool _isWaiting = false;  ///< for a page, or there are none left to ask for
};
