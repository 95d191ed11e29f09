#pragma once

#include <vector>

#include "engine/object/Tracked.h"
#include "engine/ui/Alignment.h"

namespace Engine {

class RectTransform;
class Runtime;

/// How much room something wants along one axis. What is below 0 is left to others.
struct LayoutWish {
    float least = -1;
    float preferred = -1;
    float flexible = -1;  ///< its share of the room that is left over
};

/// A component that takes part in laying out its rectangle. It joins (Layout::Join) when it is enabled and leaves when
/// it is disabled.
class LayoutPart {
public:
    virtual LayoutWish Wish(Axis) const { return {}; }
    /// Of several parts with a wish, the one with the highest rank decides; of equals the greatest wish.
    virtual int Rank() const { return 0; }

    /// Works out the own wish from those of the children, which have theirs by then.
    virtual void Measure(Axis) {}
    /// Sizes the own rectangle, then places the children, whose turn comes next.
    virtual void Arrange(Axis) {}

    /// Whether a change below reaches up to this rectangle.
    virtual bool ArrangesChildren() const { return false; }
    virtual bool SizesItself() const { return false; }
    /// Whether the parent's group leaves this rectangle alone.
    virtual bool IsIgnored() const { return false; }

protected:
    ~LayoutPart() = default;
};

/// Lays out what changed, once a frame in Stage::Layout or at once on request: `runtime.Service<Layout>()`.
///
/// Widths come first, from the innermost wishes outwards and then sizes from the outermost inwards; then heights, which
/// may depend on the widths. Rectangles that nothing marked cost nothing.
class Layout {
public:
    explicit Layout(Runtime& runtime);

    static void Join(RectTransform& rect, LayoutPart& part);
    static void Leave(RectTransform& rect, LayoutPart& part);
    /// The rectangle, what it shows or what lies below it changed.
    static void Mark(RectTransform& rect);
    /// Lays out this rectangle and all below it now.
    void RebuildNow(RectTransform& rect);
    /// Lays out all that is marked now.
    void Update();
    bool IsRebuilding() const { return _rebuilding; }

    /// What all parts of a rectangle want together.
    static LayoutWish WishOf(const RectTransform& rect, Axis axis);

private:
    friend class RectTransform;
    static void OnResized(RectTransform& rect);

    void Rebuild(RectTransform& root);
    void Measure(RectTransform& rect, Axis axis);
    void Arrange(RectTransform& rect, Axis axis);

    std::vector<Ref<RectTransform>> _marked, _underWay;
    bool _rebuilding = false;
    bool _placing = false;  ///< the layout itself changes sizes, which needs no further pass
};

}  // namespace Engine
