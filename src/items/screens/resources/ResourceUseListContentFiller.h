#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/IContentFiller.h"

class ItemInfoBind;
class ListScrollRect;
class StorageItemBindView;

/// Lists the cards of one type, the smallest first: those that the player has, then those that the shop sells.
class ResourceUseListContentFiller : public BaseComponent, public IContentFiller {
public:
    Engine::Callback<void(int goodsId)> onBuyClick;
    Engine::Callback<void(int itemId)> onUseClick;

    /// An EItemType; the list goes to its top.
    void SetTargetType(int type);
    void RefreshContent();

    int GetItemCount() override;
    int GetItemType(int index) override;
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

private:
    using Items = std::vector<std::shared_ptr<ItemInfoBind>>;

    static Items FilterItemInfo(Items items);
    static Items FilterZeroItemInfo(Items items);

    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<StorageItemBindView> rowTemplate{this, "template"};
    /// Shown in place of the rows while there are none.
    Engine::Field<Engine::SceneObject> emptyNotice{this, "emptyNotice", Engine::Unset::StaysEmpty};

    int _currentItemType = 0;
    Items _itemInfoBinds;
};
