#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;
class StorageItemBind;
class StorageItemBindView;
namespace Engine {
class RectTransform;
}

/// A list of items of any length. A tap on a row explains its item; its buttons call what the owner has given the
/// template.
class ItemListView : public Engine::Component, public IContentFiller {
public:
    using Entries = std::vector<std::shared_ptr<StorageItemBind>>;

    Engine::Field<StorageItemBindView> usedTemplate{this, "usedTemplate"};

    /// Shows these from the top.
    void InitDatas(Entries entries);
    /// After amounts have changed; the list stays where it is.
    void RefreshContent();
    void ShowItemHint(int itemId, Engine::RectTransform* target);

    int GetItemCount() override;
    int GetItemType(int index) override;
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

private:
    Engine::Field<ListScrollRect> targetRect{this, "targetRect"};
    /// Shown in place of the rows while there are none.
    Engine::Field<Engine::SceneObject> emptyNotice{this, "emptyNotice", Engine::Unset::StaysEmpty};

    Entries datas;
};
