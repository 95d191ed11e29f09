#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBind;
class ListScrollRect;
class StorageItemBindView;

/// Lists the cards of one type, the smallest first: those that the player has, then those that the shop sells.
class ResourceUseListContentFiller : public BaseComponent {
public:
    Engine::Callback<void(int goodsId)> onBuyClick;
    Engine::Callback<void(int itemId)> onUseClick;

    /// An EItemType; the list goes to its top.
    void SetTargetType(int type);
    void RefreshContent();

private:
    using Items = std::vector<std::shared_ptr<ItemInfoBind>>;

    static Items FilterItemInfo(Items items);
    static Items FilterZeroItemInfo(Items items);
    void ShowCard(StorageItemBindView& row, const std::shared_ptr<ItemInfoBind>& card) const;

    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<StorageItemBindView> rowTemplate{this, "template"};
    /// Shown in place of the rows while there are none.
    Engine::Field<Engine::SceneObject> emptyNotice{this, "emptyNotice", Engine::Unset::StaysEmpty};

    int _currentItemType = 0;
    RecordRows _rows{listScrollRect};
};
