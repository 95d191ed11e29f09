#pragma once

#include <memory>
#include <vector>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "tables/RowGroups.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBind;
class ListScrollRect;
class StorageItemBind;
class StorageItemBindView;
enum class EItemType : int;
namespace TableManager {
class ItemSetting;
}

/// Lists what can be used on something: finishing it for gold and for nothing, the player's items of one type and of a
/// general one, and offers of those that he lacks.
class UseItemContentFiller : public BaseComponent {
public:
    using Items = std::vector<std::shared_ptr<ItemInfoBind>>;
    using Offers = std::vector<std::shared_ptr<StorageItemBind>>;
    using Settings = TableManager::RowList<TableManager::ItemSetting>;

    /// As a check value: all items are listed.
    static constexpr int NoCheck = -1;

    Engine::Callback<void(int goodsId)> onBuyClick;
    Engine::Callback<void(int itemId)> onUseClick;
    // The number means nothing.
    Engine::Callback<void(int)> onFinishClick;
    Engine::Callback<void(int)> onVIPFreeClick;

    /// Of the items whose effect reaches the check value only the smallest is listed. With a general type other than
    /// eUNKNOWN the offers are of that type, from the usual shop.
    void Refresh(EItemType itemType, int storeNumber, bool canVIP, bool canFinish, int checkValue,
                 EItemType generalItemType);
    bool IsEmpty() const { return _rows.Count() == 0; }
    // Both append, and then sort: the player's items by their effect, and offers of what he lacks by their weight.
    static void FilterItemSetting(int value, Settings settings, Items& output);
    static void FilterStoreSetting(int value, int storeNumber, Settings settings, Offers& output);

private:
    void AddItems(const Items& items);
    void ShowAction(StorageItemBindView& row, bool isFree);

    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<StorageItemBindView> rowTemplate{this, "template"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> goldSprite{this, "goldSprite"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> vipSprite{this, "vipSprite"};

    RecordRows _rows{listScrollRect};
};
