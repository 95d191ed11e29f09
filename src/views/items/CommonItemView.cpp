/*
 * Fills a tile from an item: SetItemId keeps the item, and RefreshView looks up its table row and
 * hands name, icon, quality and amount to the setters. Without a row, Empty blanks the parts or
 * hides the whole tile. The setters skip parts that the layout lacks, so one class serves tiles of
 * different make.
 */
#include "views/items/CommonItemView.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(CommonItemView);

void CommonItemView::SetItemId(ItemInfo itemInfo) {
    HOTFIX(SetItemId, itemInfo);
    _itemInfo = std::move(itemInfo);
    RefreshView();
}

int CommonItemView::ItemId() const {
    HOTFIX(ItemId);
    return _itemInfo ? int(_itemInfo->id) : 0;
}

void CommonItemView::RefreshView() {
    HOTFIX(RefreshView);
    // ItemId answers 0 for a null item. Past the check below _itemInfo is read without a null
    // test, so id 0 must have no row.
    const auto* const item = TableManager::ItemSettings::Get(ItemId());
    if (!item) return Empty();
    // An earlier Empty may have switched the object off.
    GetObject().SetActive(true);
    SetItemName(item->FullName());
    SetItemIcon(item->IconResourcesPath());
    SetItemType(item->IconResourcesPath());
    SetQuality(item->Quality);
    const auto type = EItemType(item->Type);
    // A ship shows no count, as -1 hides the amount.
    SetItemAmount(type == EItemType::eSHIP ? -1 : int(_itemInfo->amount));
    ShowDetail(type == EItemType::eGIFT || type == EItemType::eCHEST);
}

void CommonItemView::Empty() {
    HOTFIX(Empty);
    // Nothing is blanked on this path; the parts keep their old content while hidden.
    if (_hideIfEmpty) return GetObject().SetActive(false);
    SetItemName("");
    SetItemLevel("");
    SetItemIcon("");
    SetItemType("");
    SetQuality(-1);
    SetItemAmount(-1);
    ShowDetail(false);
}

void CommonItemView::SetItemName(const std::string& name) {
    HOTFIX(SetItemName, name);
    if (_itemName) _itemName->SetText(name);
}

void CommonItemView::SetItemLevel(const std::string& level) {
    HOTFIX(SetItemLevel, level);
    if (!_itemLevel) return;
    _itemLevel->GetObject().SetActive(true);
    _itemLevel->SetText(level);
}

void CommonItemView::SetItemIcon(const std::string& path) {
    HOTFIX(SetItemIcon, path);
    if (_itemIcon) ImageLoader::Load(path, _itemIcon);
}

void CommonItemView::SetItemType(const std::string& path) {
    HOTFIX(SetItemType, path);
    if (_itemType) ImageLoader::Load(path, _itemType);
}

void CommonItemView::SetItemIconById(int id) {
    HOTFIX(SetItemIconById, id);
    if (_itemIcon) ImageLoader::LoadByIconResourceId(id, _itemIcon);
}

void CommonItemView::SetQuality(int quality) {
    HOTFIX(SetQuality, quality);
    // The answer of Switch decides whether the frames show at all, which is how -1 hides them.
    if (_qualitySwitcher) _qualitySwitcher->GetObject().SetActive(_qualitySwitcher->Switch(quality));
}

void CommonItemView::SetItemAmount(int amount) {
    HOTFIX(SetItemAmount, amount);
    if (!_itemAmount) return;
    _itemAmount->GetObject().SetActive(amount != -1);
    // 12500 gives "x12,500", and 0 still shows as "x0".
    if (amount != -1) _itemAmount->SetText("x" + ORVUtility::ConvertIntToStringWithCommas(amount));
}

void CommonItemView::ShowDetail(bool show) {
    HOTFIX(ShowDetail, show);
    if (_detail) _detail->GetObject().SetActive(show);
}

void CommonItemView::OnPointerClick(Engine::PointerEvent& event) {
    HOTFIX(OnPointerClick, event);
    if (_interactable) OnClick(_itemInfo);
}
