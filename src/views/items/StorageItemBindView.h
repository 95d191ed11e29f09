#pragma once

#include "views/items/ItemInfoBindView.h"

class StorageItemBind;

/// A row of a list of items: what the player has of one, and what a store asks for it.
class StorageItemBindView : public ItemInfoBindView {
public:
    enum class EOwnState { Own = 0, NotOwn = 1 };
    enum class EButtonState { None = 0, Lock = 1, Free = 2 };

    Engine::Callback<void(int goodsID)> onBuyClick;
    int goodsID = 0;  ///< 0 without an offer

    using ItemInfoBindView::InitView;
    /// Without an entry it hides.
    virtual void InitView(const std::shared_ptr<StorageItemBind>& input, bool forceUse);
    /// Keeps `goodsID`.
    void Clear() override;
    virtual void OnBuyClick();

    /// An EOwnState; any other number shows neither.
    void SwitchOwnState(int state);
    /// An EButtonState.
    void SetButtonState(int state);
    void SetButtonStringDisplay(const std::string& caption);
    void SetPrice(int price);
    void SetStoreAmount(const std::string& text);
    void SetProperty(const std::string& property);

private:
    StringInvokeEvent priceDisplay{this, "priceDisplay"};
    StringInvokeEvent storeAmountDisplay{this, "storeAmountDisplay"};
    Engine::Field<SceneObjectSwitch> ownSwitch{this, "ownSwitch", Optional};
    Engine::Field<std::string> ownString{this, "ownString"};
    Engine::Field<std::string> notOwnString{this, "notOwnString"};
    StringInvokeEvent ownDisplay{this, "ownDisplay"};  ///< the caption of the button
    Engine::Field<SceneObjectSwitch> buttonSwitch{this, "buttonSwitch", Optional};
    BoolInvokeEvent buttonInteractable{this, "buttonInteractable"};
    StringInvokeEvent setPluginName{this, "setPluginName"};  ///< the name by which the tutorial finds the row
    StringInvokeEvent propertyContentDisplay{this, "propertyContentDisplay"};
    BoolInvokeEvent offerDisplay{this, "offerDisplay"};                  ///< a store sells the item
    StringInvokeEvent currencyIconDisplay{this, "currencyIconDisplay"};  ///< the path of the icon of what pays for it
};
