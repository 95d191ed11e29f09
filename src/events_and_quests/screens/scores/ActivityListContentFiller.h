#pragma once

#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class ActivityStatusChangeEvent;

/// The rows of ActivityUI.
class ActivityListContentFiller : public BaseComponent {
public:
    void OnCreated() override;

    void Show();
    void Refresh();
    /// The rows no longer follow their activities.
    void Hide();

private:
    enum Template : std::size_t { NewsRow, ActivityRow };

    void PrepareListData();
    void OnStatusChange(const ActivityStatusChangeEvent& event);

    Engine::FieldList<Engine::SceneObject> ItemTemplate{this, "ItemTemplate"};  ///< as Template numbers them
    Engine::Field<ListScrollRect> ListScroll{this, "ListScroll"};

    RecordRows _itemList{ListScroll};
};
