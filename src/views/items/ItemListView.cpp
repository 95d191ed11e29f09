#include "views/items/ItemListView.h"

#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"
#include "views/items/ItemActions.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(ItemListView);

void ItemListView::InitDatas(Entries entries) {
    HOTFIX(InitDatas, entries);
    datas = std::move(entries);
    usedTemplate->onClick = {this, &ItemListView::ShowItemHint};
    if (emptyNotice) emptyNotice->SetActive(datas.empty());
    targetRect->RebuildContent();
}

void ItemListView::RefreshContent() {
    HOTFIX(RefreshContent);
    targetRect->RefreshContent();
}

void ItemListView::ShowItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemId, target);
    ItemActions::ShowHint(itemId, target);
}

int ItemListView::GetItemCount() {
    HOTFIX(GetItemCount);
    return int(datas.size());
}

int ItemListView::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* ItemListView::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    StorageItemBindView& row = usedTemplate->ReuseOrCopy(obj, targetRect->content->GetObject());
    row.onClick = usedTemplate->onClick;
    row.onUseClick = usedTemplate->onUseClick;
    row.onBuyClick = usedTemplate->onBuyClick;
    row.InitView(datas.at(std::size_t(index)), false);
    return &row.GetObject();
}
