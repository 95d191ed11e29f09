/*
 * Combines the groups around a rectangle into one effect and tells the widgets below a group when
 * their use may have changed. Enabling and disabling enter the group in its rectangle or remove it
 * before the widgets are told, so that On already gives the new answer.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/template/Operations.h"
#include "engine/ui/Selectable.h"

namespace Engine {

ENGINE_COMPONENT(CanvasGroup);
ENGINE_OPERATION(CanvasGroup, SetAlpha);
ENGINE_OPERATION(CanvasGroup, SetInteractable);

void CanvasGroup::SetInteractable(bool interactable) {
    if (_interactable.Change(interactable)) TellWidgets();
}

CanvasGroup::Effect CanvasGroup::On(const RectTransform& rect) {
    Effect effect;
    for (const RectTransform* outer = &rect; outer; outer = outer->ParentRect()) {
        const CanvasGroup* group = outer->parts.group;
        if (!group) continue;
        effect.alpha *= group->_alpha;
        effect.interactable &= group->_interactable;
        effect.blocksRaycasts &= group->blocksRaycasts;
        // The group itself still counts; only those further out are left out.
        if (group->ignoreParentGroups) break;
    }
    return effect;
}

void CanvasGroup::OnEnabled() {
    GetTransform().AsRect()->parts.group = this;
    if (!_interactable) TellWidgets();
}

void CanvasGroup::OnDisabled() {
    GetTransform().AsRect()->parts.group = nullptr;
    if (!_interactable) TellWidgets();
}

void CanvasGroup::TellWidgets() {
    for (Selectable* widget : GetObject().GetAllInChildren<Selectable>()) widget->Refresh();
}

}  // namespace Engine
