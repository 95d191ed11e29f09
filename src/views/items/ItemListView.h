#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class ListScrollRect;
class StorageItemBind;
class StorageItemBindView;
namespace Engine {
class RectTransform;
}

/// A list of items of any length. A tap on a row explains its item; its buttons call what the owner has given the
/// template.
class ItemListView : public Engine::Component {
public:
    using Entries = std::vector<std::shared_ptr<StorageItemBind>>;

    Engine::Field<StorageItemBindView> usedTemplate{this, "usedTemplate"};

    /// Shows these from the top.
    void InitDatas(const Entries& entries);
    /// After amounts have changed; the list stays where it is.
    void RefreshContent();
    void ShowItemHint(int itemId, Engine::RectTransform* target);

private:
    Engine::Field<ListScrollRect> targetRect{this, "targetRect"};
    /// Shown in place of the rows while there are none.
    Engine::Field<Engine::SceneObject> emptyNotice{this, "emptyNotice", Engine::Unset::StaysEmpty};

    RecordRows _rows{targetRect};
};
