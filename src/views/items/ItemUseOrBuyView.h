#pragma once

#include "views/items/StorageItemBindView.h"

/// A panel with one item: its button uses one that the player has, or else buys one and uses it.
class ItemUseOrBuyView : public StorageItemBindView {
public:
    /// Takes how many he has, and acts in place of the panel.
    using UseCallback = Engine::Callback<void(int ownAmount)>;

    using StorageItemBindView::InitView;
    /// Without an offer in this store the price is the item's own value. False when there is nothing to show.
    bool InitView(int itemID, const std::string& title, UseCallback callback, int storeID);
    void InitView(const std::shared_ptr<StorageItemBind>& input, bool forceUse) override;
    void OnBuyClick() override;
    void Hide() override;

private:
    StringInvokeEvent titleDisplay{this, "titleDisplay"};

    std::shared_ptr<StorageItemBind> _nowItem;
    UseCallback _onUseOrBuyAndUse;
};
