/*
 * Shows a stone's icon, quality, name and amount, and marks when there are enough. The setters
 * choose the item and fill in the stock record, the threshold and the style of the text, from
 * which ShowOwned then draws. OnFrame compares the stock with the amount drawn last and draws
 * again when they differ. A material writes its amount itself and gives up the stock record, which
 * ends that watching.
 */
#include "base/screens/hud/MineIconWithAmountText.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "defences/screens/towers/PowerTowerSubPanel.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/ItemSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/ItemInfoBind.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(MineIconWithAmountText);

namespace {

int StonesForNextQuality() {
    return TableManager::ParameterSettings::SingleSetting().PowerMineUpgrade;
}

// Null without an item system or a record of the item; ShowOwned then counts zero.
std::shared_ptr<ItemInfoBind> OwnedStones(const TableManager::ItemSetting& item) {
    const auto* const items = GetSubsystem<ItemSystem>();
    return items ? items->GetItem(item.ItemID) : nullptr;
}

}  // namespace

void MineIconWithAmountText::SetItemSetting(const TableManager::ItemSetting& item) {
    HOTFIX(SetItemSetting, item);
    ShowItem(item, item.IconResources);
    _itemInfo = OwnedStones(item);
    _specifyAmount = StonesForNextQuality();
    _showSemicolon = false;
    ShowOwned();
}

void MineIconWithAmountText::SetItemSetting(const TableManager::ItemSetting& item, std::optional<int> required) {
    HOTFIX(SetItemSetting, item, required);
    ShowItem(item, item.IconResources2);
    _itemInfo = OwnedStones(item);
    _specifyAmount = required;
    // Without a need only the owned amount is written, and ShowOwned never finds it enough.
    _showSemicolon = required.has_value();
    ShowOwned();
}

void MineIconWithAmountText::SetMaterialSetting(const TableManager::ManufactureMaterialSetting& material) {
    HOTFIX(SetMaterialSetting, material);
    // Cleared first because a material may have no item. Otherwise a click would still offer the
    // stone shown before.
    _itemSetting = nullptr;
    if (const auto* const item = material.ItemSetting()) ShowItem(*item, item->IconResources2);
    // With no stock record OnFrame leaves the fixed amount below alone.
    _itemInfo = nullptr;
    amountText->SetText(Core::Format("{0:#,0}", material.ItemAmount));
    ShowEnough(material.ItemAmount >= StonesForNextQuality());
}

void MineIconWithAmountText::OnClick() {
    HOTFIX(OnClick);
    if (subPanel && _itemSetting) subPanel->ShowTransform(*_itemSetting);
}

void MineIconWithAmountText::OnFrame() {
    HOTFIX(OnFrame);
    if (_itemInfo && _itemInfo->Amount != _lastItemAmount) ShowOwned();
}

void MineIconWithAmountText::ShowItem(const TableManager::ItemSetting& item, int iconId) {
    HOTFIX(ShowItem, item, iconId);
    // Only the address is kept, so the setting must live as long as it can be clicked.
    _itemSetting = &item;
    if (const auto& icons = iconCollection.Get()) iconImage->SetSprite(icons->GetSprite(iconId));
    if (levelText) levelText->SetText(ORVUtility::RomanNumerals(item.Quality));
    if (nameText) nameText->SetStringKey(item.Name);
}

void MineIconWithAmountText::ShowOwned() {
    HOTFIX(ShowOwned);
    // The amount drawn is remembered here, also when it is zero, since OnFrame measures changes
    // against it.
    const int owned = _lastItemAmount = _itemInfo ? _itemInfo->Amount : 0;
    // With 5 needed, 3 owned gives a red 3 before "/5" and no mark, while 5 owned gives a plain
    // "5/5" with it.
    const bool isEnough = _specifyAmount && owned >= *_specifyAmount;
    if (!_showSemicolon)
        amountText->SetText(Core::Format("{0:#,0}", owned));
    else if (isEnough)
        amountText->SetText(Core::Format("{0:#,0}/{1:#,0}", owned, *_specifyAmount));
    else
        amountText->SetText(Core::Format("<color=#F47C7CFF>{0:#,0}</color>/{1:#,0}", owned, *_specifyAmount));
    ShowEnough(isEnough);
}

void MineIconWithAmountText::ShowEnough(bool isEnough) {
    HOTFIX(ShowEnough, isEnough);
    SceneObjectExtensionMethods::SetActiveSafe(VFXObj, isEnough);
    SceneObjectExtensionMethods::SetActiveSafe(canTransformHint, isEnough);
}
