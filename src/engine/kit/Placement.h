#pragma once

#include <string>

#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

namespace Engine::Kit {

/// What a line of the kit says about the room of its object; every object that the kit makes has one.
///
/// Code has the last word: a size that it gives the rectangle or a LayoutElement holds from then on. What shows
/// nothing, such as a disabled picture or a row whose children are all hidden, takes no room.
class Placement final : public Component, public LayoutPart {
public:
    using Requires = Companions<RectTransform>;
    enum class Content {
        Itself,    ///< it always takes its room
        Graphic,   ///< only while its graphic is enabled
        Children,  ///< only while one of them does
    };

    // Sizes below 0 are left to what it shows.
    Field<Vector2> least{this, "least", {-1, -1}};
    Field<Vector2> preferred{this, "preferred", {-1, -1}};
    /// Always said, so that what grows inside does not make this grow.
    Field<Vector2> flexible{this, "flexible"};
    /// Whether the row or column around it leaves it alone.
    Field<bool> isFree{this, "isFree"};
    // Whether it gives itself the size of what it shows.
    Field<bool> fitsWidth{this, "fitsWidth"};
    Field<bool> fitsHeight{this, "fitsHeight"};
    Field<Content> content{this, "content"};

    /// For the checks: file and line, empty inside parts; and the faults that are meant, one bit for each.
    Field<std::string> source{this, "source"};
    Field<int> allowed{this, "allowed"};

    LayoutWish Wish(Axis axis) const override;
    int Rank() const override { return 1; }
    void Arrange(Axis axis) override;
    bool SizesItself() const override { return fitsWidth || fitsHeight; }
    bool IsIgnored() const override { return isFree || ShowsNothing(); }

    void OnFieldsLoaded() override;
    void OnEnabled() override { Layout::Join(GetRect(), *this); }
    void OnDisabled() override { Layout::Leave(GetRect(), *this); }
    void OnFieldSet(std::string_view) override { Layout::Mark(GetRect()); }

private:
    RectTransform& GetRect() const { return *GetTransform().AsRect(); }
    Field<bool>& Fits(Axis axis) { return axis == Axis::Horizontal ? fitsWidth : fitsHeight; }
    bool ShowsNothing() const;
    void OnResized();

    Vector2 _sizeDelta;  ///< of the rectangle, when it was last resized
};

}  // namespace Engine::Kit
