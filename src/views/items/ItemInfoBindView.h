#pragma once

#include "views/items/ItemSettingView.h"

class AmountText;
class ItemInfoBind;

/// Shows an item with how many there are, and how many are needed.
class ItemInfoBindView : public ItemSettingView {
public:
    static constexpr int NoNeed = -1;

    int Amount = 0;
    /// Takes the item's id.
    Engine::Callback<void(int id)> onUseClick;

    using ItemSettingView::InitView;
    /// Without an item it hides. The view does not follow later changes of the amount.
    virtual void InitView(const std::shared_ptr<ItemInfoBind>& item, int need, bool forceUse);
    void Clear() override;
    virtual void OnUseClick();

    /// What the player has, in the form that suits the kind of item.
    void SetDetailAmount(const ItemInfoBind& item);
    void SetAmount(int amount);
    void SetAmountText(const std::string& text);
    void SetNeed(int need, int own);

private:
    Engine::Field<AmountText> amountText{this, "amountText", Optional};
    StringInvokeEvent amountDisplay{this, "amountDisplay"};
    BoolInvokeEvent showDetailDisplay{this, "showDetailDisplay"};
    StringInvokeEvent detailAmountDisplay{this, "detailAmountDisplay"};
    StringInvokeEvent needDisplay{this, "needDisplay"};
    Engine::Field<ColorSwitcher> notEnoughDisplay{this, "notEnoughDisplay", Optional};  ///< key 1 for enough, else 0
};
