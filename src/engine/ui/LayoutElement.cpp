/*
 * Keeps fixed sizes and offers them to the layout as wishes: each setter passes width and height
 * to Set, and Wish picks out the values of one axis.
 */
#include "engine/ui/LayoutElement.h"

namespace Engine {

ENGINE_COMPONENT(LayoutElement);

void LayoutElement::SetMinSize(Vector2 size) {
    Set(_minWidth, size.x);
    Set(_minHeight, size.y);
}

void LayoutElement::SetPreferredSize(Vector2 size) {
    Set(_preferredWidth, size.x);
    Set(_preferredHeight, size.y);
}

void LayoutElement::SetFlexibleSize(Vector2 size) {
    Set(_flexibleWidth, size.x);
    Set(_flexibleHeight, size.y);
}

LayoutWish LayoutElement::Wish(Axis axis) const {
    return {Along(MinSize(), axis), Along(PreferredSize(), axis), Along(FlexibleSize(), axis)};
}

}  // namespace Engine
