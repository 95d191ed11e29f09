/*
 * Collects the rectangles whose layout changed and lays them out, one axis after the other. Mark
 * climbs from a changed rectangle through the groups directly around it and queues the outermost;
 * the step in Stage::Layout places the canvases and then lets Update work through the queue in
 * passes. Rebuild measures upwards and arranges downwards. Two flags guard this: _rebuilding keeps
 * Update from nesting, and _placing keeps size changes that the pass under way will reach from
 * being queued again.
 */
#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

namespace {

/// Handlers of a size change may mark more. What never comes to rest goes on in the next frame.
constexpr int MostPasses = 16;

bool ArrangesChildren(const RectTransform& rect) {
    return std::ranges::any_of(rect.parts.layout, [](const LayoutPart* part) { return part->ArrangesChildren(); });
}

bool HasOwnLayout(const RectTransform& rect) {
    return std::ranges::any_of(rect.parts.layout,
                               [](const LayoutPart* part) { return part->ArrangesChildren() || part->SizesItself(); });
}

int Depth(const Transform& transform) {
    return transform.Parent() ? Depth(*transform.Parent()) + 1 : 0;
}

/// Sets a flag for a while.
class During {
public:
    // Remembers the value before, so uses can nest, and the destructor brings it back even when an
    // exception leaves the scope.
    During(bool& flag, bool value) : _flag(flag), _before(std::exchange(flag, value)) {}
    ~During() { _flag = _before; }
    During(const During&) = delete;
    During& operator=(const During&) = delete;

private:
    bool& _flag;
    bool _before;
};

}  // namespace

Layout::Layout(Runtime& runtime) {
    runtime.AddStep(Stage::Layout, [this, &runtime] {
        runtime.Service<Canvases>().Place();
        Update();
    });
}

void Layout::Join(RectTransform& rect, LayoutPart& part) {
    rect.parts.layout.push_back(&part);
    Mark(rect);
}

void Layout::Leave(RectTransform& rect, LayoutPart& part) {
    std::erase(rect.parts.layout, &part);
    Mark(rect);
}

void Layout::Mark(RectTransform& rect) {
    RectTransform* root = &rect;
    for (RectTransform* outer = rect.ParentRect(); outer && ArrangesChildren(*outer); outer = outer->ParentRect())
        root = outer;
    // A marked root is already in the queue. A rectangle with no group above and no layout of its
    // own has nothing to work out.
    if (root->parts.isMarked || (root == &rect && !HasOwnLayout(rect))) return;
    root->parts.isMarked = true;
    rect.GetRuntime().Service<Layout>()._marked.push_back(Ref<RectTransform>::Lasting(root));
}

void Layout::OnResized(RectTransform& rect) {
    if (rect.parts.layout.empty() && rect.onResized.Empty()) return;
    Layout& layout = rect.GetRuntime().Service<Layout>();
    // The pass under way still comes to what lies in a group.
    const RectTransform* outer = rect.ParentRect();
    if (!layout._placing || !outer || !HasOwnLayout(*outer)) Mark(rect);
    // What the receivers do to other rectangles is news to the layout.
    const During outside(layout._placing, false);
    rect.onResized.Raise();
}

void Layout::RebuildNow(RectTransform& rect) {
    const During rebuilding(_rebuilding, true);
    Rebuild(rect);
}

void Layout::Update() {
    if (_rebuilding) return;
    const During rebuilding(_rebuilding, true);
    for (int pass = 0; pass < MostPasses && !_marked.empty(); ++pass) {
        // Marks made during the pass go into the other list, so the loop below does not walk a
        // vector that grows.
        std::swap(_marked, _underWay);
        // Outer rectangles first, since they give the inner ones their room.
        if (_underWay.size() > 1) {
            // Depth follows the references, so the empty ones must go first.
            std::erase_if(_underWay, [](const Ref<RectTransform>& rect) { return !rect; });
            std::ranges::stable_sort(_underWay, {}, [](const Ref<RectTransform>& rect) { return Depth(*rect); });
        }
        for (const Ref<RectTransform>& rect : _underWay) {
            if (!rect) continue;
            // Cleared before the rebuild, so that a change made during it can queue the rectangle
            // again for the next pass.
            rect->parts.isMarked = false;
            rect->GetRuntime().Guard("a layout", [&] { Rebuild(*rect); });
        }
        _underWay.clear();
    }
}

void Layout::Rebuild(RectTransform& root) {
    const During placing(_placing, true);
    for (const Axis axis : BothAxes) {
        Measure(root, axis);
        Arrange(root, axis);
    }
}

void Layout::Measure(RectTransform& rect, Axis axis) {
    // A rectangle without parts ends the descent here, so wishes below it are not worked out.
    if (rect.parts.layout.empty()) return;
    for (Transform* child : rect.Children())
        if (RectTransform* inner = child->AsRect()) Measure(*inner, axis);
    for (LayoutPart* part : rect.parts.layout) part->Measure(axis);
}

void Layout::Arrange(RectTransform& rect, Axis axis) {
    if (!HasOwnLayout(rect)) return;
    // Sizes may change what the receivers of size changes attach or remove, so the lists are walked by index.
    const auto& parts = rect.parts.layout;
    // Parts that do not arrange children come first, so a group places its children in a rectangle
    // that already has its new size.
    for (const bool groups : {false, true})
        for (std::size_t i = 0; i < parts.size(); ++i)
            if (parts[i]->ArrangesChildren() == groups) parts[i]->Arrange(axis);
    for (int i = 0; i < rect.ChildCount(); ++i)
        if (RectTransform* inner = rect.Child(i)->AsRect()) Arrange(*inner, axis);
}

LayoutWish Layout::WishOf(const RectTransform& rect, Axis axis) {
    LayoutWish result;
    int ranks[3] = {};
    for (const LayoutPart* part : rect.parts.layout) {
        const LayoutWish wish = part->Wish(axis);
        // Each of the three values is decided on its own, and the first one not below 0 is taken
        // whatever its rank. Preferred 80 at rank 0 and 50 at rank 1 give 50; at equal ranks 80
        // wins.
        const auto take = [rank = part->Rank()](float value, float& best, int& bestRank) {
            if (value < 0 || (best >= 0 && (rank < bestRank || (rank == bestRank && value <= best)))) return;
            best = value;
            bestRank = rank;
        };
        take(wish.least, result.least, ranks[0]);
        take(wish.preferred, result.preferred, ranks[1]);
        take(wish.flexible, result.flexible, ranks[2]);
    }
    result.least = std::max(result.least, 0.0f);
    // A least of 100 with a preferred of 60 gives a preferred of 100.
    result.preferred = std::max(result.preferred, result.least);
    result.flexible = std::max(result.flexible, 0.0f);
    return result;
}

}  // namespace Engine
