#include "ships/screens/parts/PartListView.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/parts/PartInfoView.h"
#include "ui/lists/LayoutItemBuilder.h"

ENGINE_COMPONENT(PartListView);

void PartListView::Refresh() {
    HOTFIX(Refresh);
    _cellCount = int(input.size());
    itemBuilder->Refresh();
}

void PartListView::GoToTop() {
    HOTFIX(GoToTop);
    content->SetAnchoredPosition({});
}

void PartListView::MoveToItem(int partId) {
    HOTFIX(MoveToItem, partId);
    const auto found = std::ranges::find(input, partId, [](const Part& part) { return part->Id; });
    if (found == input.end() || !_cached) return;
    // Rows that were added in this frame have no height yet.
    GetRuntime().Service<Engine::Layout>().RebuildNow(*content);
    content->SetAnchoredPosition({0, float(found - input.begin()) * _cached->GetTransform().AsRect()->Height()});
}

Engine::SceneObject* PartListView::GetItemGo() {
    HOTFIX(GetItemGo);
    return &itemTemplate->GetObject().Clone(&content->GetObject());
}

void PartListView::RefreshItemView(int index, Engine::SceneObject* itemGo) {
    HOTFIX(RefreshItemView, index, itemGo);
    const PartInfoBind& part = *input.at(std::size_t(index));
    _cached = itemGo->Get<PartInfoView>();
    _cached->onItemClick = onItemClick;
    _cached->InitView(nowType, part.Id, part.Quality(), part.Level());
}
