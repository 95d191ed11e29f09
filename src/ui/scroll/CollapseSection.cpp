/*
 * Opens its content at once but closes it in two steps: Collapse sets a flag, and the next
 * OnFixedFrame hides the content. In between, a newly selected item of the section can clear the
 * flag and keep it open.
 */
#include "ui/scroll/CollapseSection.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(CollapseSection);

void CollapseSection::OnCreated() {
    HOTFIX(OnCreated);
    _content->SetActive(false);
}

void CollapseSection::Expand() {
    HOTFIX(Expand);
    if (_isExpanded || _content->GetTransform().ChildCount() == 0) return;
    _isExpanded = true;
    _content->SetActive(true);
    _onExpanded.Raise();
}

void CollapseSection::Collapse() {
    HOTFIX(Collapse);
    if (_isExpanded) _isCollapsing = true;
}

void CollapseSection::OnFixedFrame() {
    HOTFIX(OnFixedFrame);
    if (!_isCollapsing) return;
    _isExpanded = false;
    _isCollapsing = false;
    _content->SetActive(false);
    _onCollapsed.Raise();
}
