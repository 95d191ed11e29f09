/*
 * Shows one row per entry, with usedTemplate serving both as the pattern of the rows and as the
 * holder of their callbacks. The owner sets the use and buy callbacks there, and InitDatas passes
 * them on as rows are filled.
 */
#include "views/items/ItemListView.h"

#include "engine/script/Hotfix.h"
#include "tables/StorageItemBind.h"
#include "views/items/ItemActions.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(ItemListView);

void ItemListView::InitDatas(const Entries& entries) {
    HOTFIX(InitDatas, entries);
    // Replaces whatever onClick the template had, on each call.
    usedTemplate->onClick = {this, &ItemListView::ShowItemHint};
    if (emptyNotice) emptyNotice->SetActive(entries.empty());
    _rows.Show(*usedTemplate, entries, [this](StorageItemBindView& row, const std::shared_ptr<StorageItemBind>& entry) {
        row.onClick = usedTemplate->onClick;
        row.onUseClick = usedTemplate->onUseClick;
        row.onBuyClick = usedTemplate->onBuyClick;
        row.InitView(entry, false);
    });
}

void ItemListView::RefreshContent() {
    HOTFIX(RefreshContent);
    _rows.Refresh();
}

void ItemListView::ShowItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemId, target);
    ItemActions::ShowHint(itemId, target);
}
