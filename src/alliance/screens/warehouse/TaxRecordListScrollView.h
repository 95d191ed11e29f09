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
    void StopWaiting();

    Engine::Field<ListScrollRect> _listView{this, "_listView", &TaxRecordListScrollView::OnValueChange};
    Engine::Field<TaxRecordListItem> _listItem{this, "_listItem"};
    Engine::Field<Engine::SceneObject> _emptyText{this, "_emptyText"};

    RecordRows _rows{_listView};
    Engine::Ref<TaxRecordListItem> _lastRow;  ///< of the last entry; hidden while that is out of sight
    bool _isWaiting = false;                  ///< for a page, or there are none left to ask for
    int _timerId = 0;                         ///< ends the wait; 0 when there is nothing to end
};
