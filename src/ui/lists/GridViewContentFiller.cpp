/*
 * Lets a list show a grid by making each of its entries a row of up to numPerRow cells. Rebuild
 * finds the object that supplies the cells' contents, hands this filler to the list and allows
 * scrolling along one axis only. GetItemCount tells the number of rows, and GetListItem returns a
 * filled row, reusing the given one or making a new one, with FillPlace called for each place. The
 * views come from the supplier; only the rows and the cells around the views are made here.
 */
#include "ui/lists/GridViewContentFiller.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/SizeFitter.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GridViewContentFiller);

GridViewContentFiller::IGridViewContentFiller* GridViewContentFiller::FindCells() const {
    HOTFIX(FindCells);
    return gridViewContentFillerSceneObject
               ? gridViewContentFillerSceneObject->Get<IGridViewContentFiller>()
               : GetObject().GetInParents<IGridViewContentFiller>(Engine::Inactive::Include);
}

void GridViewContentFiller::Rebuild() {
    HOTFIX(Rebuild);
    _gridViewContentFiller = FindCells();
    const bool isVertical = direction == Direction::Vertical;
    using ListDirection = ListScrollRect::ScrollDirection;
    listView->RebuildContent(this, isVertical ? ListDirection::Vertical : ListDirection::Horizontal, 0, 0, 0, 0, 0);
    listView->horizontal = !isVertical;
    listView->vertical = isVertical;
}

void GridViewContentFiller::Refresh() {
    HOTFIX(Refresh);
    if (listView->Initialized())
        listView->RefreshContent();
    else
        Rebuild();
}

void GridViewContentFiller::Refresh(const Padding& newPadding) {
    HOTFIX(Refresh, newPadding);
    *padding = newPadding;
    Refresh();
}

int GridViewContentFiller::GetItemCount() {
    HOTFIX(GetItemCount);
    // The list may start before the first rebuild.
    if (!_gridViewContentFiller) _gridViewContentFiller = FindCells();
    // A row length below 1 gives no rows, which also keeps the division below from dividing by
    // zero.
    if (!_gridViewContentFiller || numPerRow < 1) return 0;
    // Rounds up: 7 items at 3 per row give (7 + 2) / 3 = 3 rows.
    return (_gridViewContentFiller->GetItemCount() + numPerRow - 1) / numPerRow;
}

Engine::SceneObject* GridViewContentFiller::GetListItem(int index, int itemType, Engine::SceneObject* row) {
    HOTFIX(GetListItem, index, itemType, row);
    if (!row) row = &MakeRow();
    auto& group = *row->Get<Engine::LineLayoutGroup>();
    // Set on reused rows too, so that a padding changed through Refresh reaches them.
    group.SetPadding({float(padding->left), float(padding->right), float(padding->top), float(padding->bottom)});
    group.SetSpacing(float(padding->gap));
    for (int place = 0; place < numPerRow; ++place)
        FillPlace(*row->GetTransform().AsRect(), place, index * numPerRow + place);
    return row;
}

Engine::SceneObject& GridViewContentFiller::MakeRow() const {
    HOTFIX(MakeRow);
    Engine::SceneObject& row = Engine::SceneObject::Create("row");
    auto& rect = row.UseTransform<Engine::RectTransform>();
    // In a list that scrolls sideways a row is really a column, with its cells one below the
    // other.
    const bool isColumn = direction == Direction::Horizontal;
    if (isColumn)
        row.Add<Engine::VerticalLayoutGroup>();
    else
        row.Add<Engine::HorizontalLayoutGroup>();
    const Engine::Vector2 corner{0, isColumn ? 0.0f : 1.0f};
    rect.SetPivot(corner);
    rect.SetAnchors(corner, corner);
    auto& fitter = row.Add<Engine::ContentSizeFitter>();
    fitter.SetHorizontalFit(Engine::ContentSizeFitter::Fit::MinSize);
    fitter.SetVerticalFit(Engine::ContentSizeFitter::Fit::MinSize);
    return row;
}

void GridViewContentFiller::FillPlace(Engine::RectTransform& row, int place, int index) {
    HOTFIX(FillPlace, row, place, index);
    // Items fill a row from its first place without gaps, so a new cell, added behind the present
    // ones, lands at its own place.
    Engine::Transform* cell = place < row.ChildCount() ? row.Child(place) : nullptr;
    Engine::Transform* const before = cell && cell->ChildCount() > 0 ? cell->Child(0) : nullptr;
    // Past the last item only the view is hidden; the cell stays and can be filled again when the
    // row is reused.
    if (index >= _gridViewContentFiller->GetItemCount()) {
        if (before) before->GetObject().SetActive(false);
        return;
    }
    if (!cell) {
        Engine::SceneObject& made = Engine::SceneObject::Create("ceil", &row.GetObject());
        cell = &made.UseTransform<Engine::RectTransform>();
        made.Add<Engine::LayoutElement>().SetMinSize(_gridViewContentFiller->GetMinWidthAndHeight(index));
    }
    Engine::RectTransform* const view = _gridViewContentFiller->GetListItem(index, before ? before->AsRect() : nullptr);
    if (!view) return;
    view->GetObject().SetActive(true);
    if (view->Parent() != cell) view->SetParent(cell, Engine::Keep::LocalPlacement);
}
