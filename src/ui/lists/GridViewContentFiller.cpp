#include "ui/lists/GridViewContentFiller.h"

#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/SizeFitter.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GridViewContentFiller);

void GridViewContentFiller::Rebuild() {
    _gridViewContentFiller =
        gridViewContentFillerSceneObject ? gridViewContentFillerSceneObject->Get<IGridViewContentFiller>() : nullptr;
    const bool isVertical = direction == Direction::Vertical;
    using ListDirection = ListScrollRect::ScrollDirection;
    listView->RebuildContent(this, isVertical ? ListDirection::Vertical : ListDirection::Horizontal, 0, 0, 0, 0, 0);
    listView->horizontal = !isVertical;
    listView->vertical = isVertical;
}

void GridViewContentFiller::Refresh() {
    if (listView->Initialized())
        listView->RefreshContent();
    else
        Rebuild();
}

void GridViewContentFiller::Refresh(const Padding& newPadding) {
    *padding = newPadding;
    Refresh();
}

int GridViewContentFiller::GetItemCount() {
    if (!_gridViewContentFiller || numPerRow < 1) return 0;
    return (_gridViewContentFiller->GetItemCount() + numPerRow - 1) / numPerRow;
}

Engine::SceneObject* GridViewContentFiller::GetListItem(int, int, Engine::SceneObject* row) {
    return row;
}
