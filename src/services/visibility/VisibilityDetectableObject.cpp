#include "services/visibility/VisibilityDetectableObject.h"

#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"

ENGINE_COMPONENT(VisibilityDetectableObject);

void VisibilityDetectableObject::OnCreated() {
    HOTFIX(OnCreated);
    if (auto* const renderer = Get<Engine::Renderer>())
        renderer->onVisibleChanged.Add(this, &VisibilityDetectableObject::OnVisibleChanged);
}

void VisibilityDetectableObject::OnStart() {
    HOTFIX(OnStart);
    // Controllers attach it in their first frame, when the renderer may have told of its coming already.
    const auto* const renderer = Get<Engine::Renderer>();
    if (renderer && renderer->IsVisible() && !_isVisible) OnVisibleChanged(true);
}

void VisibilityDetectableObject::OnVisibleChanged(bool isVisible) {
    HOTFIX(OnVisibleChanged, isVisible);
    _isVisible = isVisible;
    (isVisible ? onVisible : onInvisible).Raise();
}
