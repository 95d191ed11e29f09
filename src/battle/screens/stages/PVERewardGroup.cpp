/*
 * Turns rewards from the server into item icons with amounts, and decides what a tap on one does.
 * Both forms of SetData go through RefreshData and differ only in the callback: one shows the hint
 * through ItemActions, the other through the given ItemDisplayer. RefreshData looks each item up
 * in the tables and binds the callback to every row.
 */
#include "battle/screens/stages/PVERewardGroup.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "protocol/messages/Records.h"
#include "tables/ItemInfoBind.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemDisplayer.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(PVERewardGroup);

void PVERewardGroup::SetData(const Rewards& reward) {
    HOTFIX(SetData, reward);
    RefreshData(reward, {this, &PVERewardGroup::OnClickDetial});
}

void PVERewardGroup::SetData(const Rewards& reward, ItemDisplayer* itemDisplayer) {
    HOTFIX(SetData, reward, itemDisplayer);
    // Kept for later, because the tap that needs it comes long after this call. The other SetData
    // leaves it alone, as its callback does not read it.
    _itemDisplayer = itemDisplayer;
    RefreshData(reward, {this, &PVERewardGroup::OnItemClick});
}

// A caller with its own idea of a tap can use this directly.
void PVERewardGroup::RefreshData(const Rewards& reward, ClickCallback onItemClick) {
    HOTFIX(RefreshData, reward, onItemClick);
    std::vector<std::shared_ptr<ItemInfoBind>> items;
    for (const auto& info : reward) {
        // The server sends only id and amount; what else the icon needs comes from the table
        // setting.
        const auto* const setting = TableManager::ItemSettings::Get(info->id);
        if (!setting) {
            Debug::LogFormat("Item Setting not found Id:{0}", info->id.Value());
            continue;
        }
        items.push_back(std::make_shared<ItemInfoBind>(*setting));
        items.back()->Amount = info->amount;
    }
    // The callback is captured by value, so the row function does not depend on this call's
    // parameter staying alive.
    ItemList.Show(*ItemInfoTemplate, items, [onItemClick](ItemInfoBindView& view, const auto& item) {
        view.InitView(item, ItemInfoBindView::NoNeed, false);
        // The format groups thousands, so 1500 reads x1,500.
        view.SetAmountText(Core::Format("x{0:#,0}", item->Amount));
        view.onClick = onItemClick;
    });
}

void PVERewardGroup::OnClickDetial(int itemID, Engine::RectTransform* target) {
    HOTFIX(OnClickDetial, itemID, target);
    ItemActions::ShowHint(itemID, target);
}

void PVERewardGroup::OnClickDetialWindow(int itemID, Engine::RectTransform* target) {
    HOTFIX(OnClickDetialWindow, itemID, target);
    const auto* const items = GetSubsystem<ItemSystem>();
    // Unlike the plain hint, this needs the item from ItemSystem, not just its id. Without the
    // system or the item no window opens.
    if (const auto item = items ? items->GetItem(itemID) : nullptr)
        UIManager::Instance()->Show(
            UIName::ItemHintUI, std::make_shared<ItemDetailData>(std::make_shared<StorageItemBind>(item, nullptr, "")));
}

void PVERewardGroup::OnItemClick(int itemID, Engine::RectTransform* target) {
    HOTFIX(OnItemClick, itemID, target);
    // A null displayer is allowed in SetData; a tap then does nothing.
    if (_itemDisplayer) _itemDisplayer->ShowItemHint(itemID, target);
}
