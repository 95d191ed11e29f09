/*
 * Holds the sizes that a rectangle wishes for and gives them to Layout through the LayoutPart
 * interface. Enabling joins the element to its RectTransform and disabling takes it out again.
 * Changes to the fields mark the rectangle for a new layout.
 */
#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

/// Says what its rectangle wants in place of what it shows. A size below 0 leaves the say to the others.
class LayoutElement final : public Component, public LayoutPart {
public:
    using Requires = Companions<RectTransform>;

    void SetIgnoresLayout(bool ignores) { Set(_ignoreLayout, ignores); }
    Vector2 MinSize() const { return {_minWidth, _minHeight}; }
    void SetMinSize(Vector2 size);
    Vector2 PreferredSize() const { return {_preferredWidth, _preferredHeight}; }
    void SetPreferredSize(Vector2 size);
    /// Shares of the room that is left over.
    Vector2 FlexibleSize() const { return {_flexibleWidth, _flexibleHeight}; }
    void SetFlexibleSize(Vector2 size);

    LayoutWish Wish(Axis axis) const override;
    int Rank() const override { return 1; }
    bool IsIgnored() const override { return _ignoreLayout; }

    void OnEnabled() override { Layout::Join(*GetTransform().AsRect(), *this); }
    void OnDisabled() override { Layout::Leave(*GetTransform().AsRect(), *this); }
    // Does not ask which field it was, since each of them counts in the layout.
    void OnFieldSet(std::string_view) override { Layout::Mark(*GetTransform().AsRect()); }

private:
    template <class T>
    void Set(Field<T>& field, T value) {
        // Only a real change marks the rectangle, so setting the same value again causes no new
        // layout.
        if (field.Change(value)) Layout::Mark(*GetTransform().AsRect());
    }

    Field<bool> _ignoreLayout{this, "ignoreLayout"};
    // With -1 everywhere, a new element has no say on any size until one is set.
    Field<float> _minWidth{this, "minWidth", -1}, _minHeight{this, "minHeight", -1};
    Field<float> _preferredWidth{this, "preferredWidth", -1}, _preferredHeight{this, "preferredHeight", -1};
    Field<float> _flexibleWidth{this, "flexibleWidth", -1}, _flexibleHeight{this, "flexibleHeight", -1};
};

}  // namespace Engine
