/*
 * Keeps its section open when selected and asks it to close when deselected; without a section
 * only the ButtonScale behaviour remains.
 */
#include "ui/scroll/CollapseItem.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(CollapseItem);

void CollapseItem::OnSelect() {
    HOTFIX(OnSelect);
    ButtonScale::OnSelect();
    if (_belongSection) _belongSection->SetIsCollapsing(false);
}

void CollapseItem::OnDeselect() {
    HOTFIX(OnDeselect);
    ButtonScale::OnDeselect();
    if (_belongSection) _belongSection->Collapse();
}
