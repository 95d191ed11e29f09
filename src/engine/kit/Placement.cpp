/*
 * Merges an object's own size fields with the wishes of the other layout parts on its rectangle,
 * and turns a resize from outside a layout pass into fixed sizes. Wish and Arrange serve the
 * layout, while OnFieldsLoaded hooks up OnResized for the way back. The size delta last seen tells
 * which axis a resize touched.
 */
#include "engine/kit/Placement.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/ui/Graphic.h"

namespace Engine::Kit {

ENGINE_COMPONENT(Placement);

LayoutWish Placement::Wish(Axis axis) const {
    LayoutWish wish{Along(least, axis), Along(preferred, axis), Along(flexible, axis)};
    for (const LayoutPart* const other : GetRect().parts.layout) {
        if (other == this || other->Rank() < Rank()) continue;
        const LayoutWish set = other->Wish(axis);
        // A part of equal or higher rank that gives either size clears both here, as -1 leaves
        // them open; flexible is cleared separately.
        if (set.least >= 0 || set.preferred >= 0) wish.least = wish.preferred = -1;
        if (set.flexible >= 0) wish.flexible = -1;
    }
    return wish;
}

void Placement::Arrange(Axis axis) {
    if (Fits(axis)) GetRect().SetSize(axis, Layout::WishOf(GetRect(), axis).preferred);
}

bool Placement::ShowsNothing() const {
    if (content == Content::Itself) return false;
    if (content == Content::Graphic) return !Get<Graphic>() || !Get<Graphic>()->IsEnabled();
    return std::ranges::all_of(GetRect().Children(), [](const Transform* child) {
        if (!child->GetObject().IsActiveSelf()) return true;
        const auto* const placement = child->Get<Placement>();
        return placement && placement->ShowsNothing();
    });
}

void Placement::OnFieldsLoaded() {
    _sizeDelta = GetRect().SizeDelta();
    GetRect().onResized.Add(this, &Placement::OnResized);
}

void Placement::OnResized() {
    // Stored before the early return, so that sizes set by a layout pass are not taken later for a
    // change by code.
    const Vector2 before = std::exchange(_sizeDelta, GetRect().SizeDelta());
    if (GetRuntime().Service<Layout>().IsRebuilding()) return;
    for (const Axis axis : BothAxes) {
        if (Along(before, axis) == Along(_sizeDelta, axis)) continue;
        Along(least.Get(), axis) = Along(preferred.Get(), axis) = Along(GetRect().Size(), axis);
        Along(flexible.Get(), axis) = 0;
        Fits(axis) = false;
    }
}

}  // namespace Engine::Kit
