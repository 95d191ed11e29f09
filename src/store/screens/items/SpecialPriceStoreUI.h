#pragma once

#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class ItemContinueUseOrBuyView;
class ItemListView;
class StorageItemBind;

namespace Engine {
class Image;
}
namespace TableManager {
class StoreSetting;
}
namespace Utility::UI {
class UIRootHandler;
}

/// Sells the one item that the player lacks, and says how many he needs. It stands beside the window's root, whose
/// events call it. Takes a SpecialPriceInitData.
class SpecialPriceStoreUI : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    void OnBackButton();

    void OnItemUseClick(int itemID);
    void OnItemBuyClick(int goodsID);
    void OnItemBuyClick(const TableManager::StoreSetting& goods, int amount);

private:
    void RefreshContent();
    void RefreshItem();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<Engine::Image> itemIcon{this, "itemIcon", Optional};
    Engine::Field<ItemListView> targetList{this, "targetList"};
    /// Where the dialog goes; without one, beside its template.
    Engine::Field<Engine::SceneObject> dialogParent{this, "dialogParent", Optional};
    Engine::Field<ItemContinueUseOrBuyView> buyOrUseItemTemplate{this, "buyOrUseItemTemplate", Optional};
    StringInvokeEvent itemAmountEvent{this, "itemAmountEvent"};  ///< what he has and what he needs

    Engine::Ref<ItemContinueUseOrBuyView> buyOrUseItemRoot;
    std::vector<std::shared_ptr<StorageItemBind>> _selectedItems;
    int targetItemID = 0, _needAmount = 0;
};
