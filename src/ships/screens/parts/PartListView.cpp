/*
 * Turns the input vector into rows of PartInfoView and scrolls between them by moving the
 * content's anchored position.
 */
#include "ships/screens/parts/PartListView.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/parts/PartInfoView.h"

ENGINE_COMPONENT(PartListView);

void PartListView::Refresh() {
    HOTFIX(Refresh);
    _rows.Show(*itemTemplate, input, [this](PartInfoView& row, const Part& part) {
        // Handed over during Refresh, so onItemClick and nowType have to be set before it.
        row.onItemClick = onItemClick;
        row.InitView(nowType, part->Id, part->Quality(), part->Level());
    });
}

void PartListView::GoToTop() {
    HOTFIX(GoToTop);
    content->SetAnchoredPosition({});
}

// Works from positions in input, which must be what Refresh last showed. The offset takes every
// row to be as high as the first: index 3 at height 120 scrolls to 360.
bool PartListView::MoveToItem(int partId) {
    HOTFIX(MoveToItem, partId);
    const auto found = std::ranges::find(input, partId, [](const Part& part) { return part->Id; });
    const auto rows = _rows.Shown<PartInfoView>();
    if (found == input.end() || rows.empty()) return false;
    // Rows that were added in this frame have no height yet.
    GetRuntime().Service<Engine::Layout>().RebuildNow(*content);
    content->SetAnchoredPosition({0, float(found - input.begin()) * rows.front()->GetTransform().AsRect()->Height()});
    return true;
}
