/*
 * Forwards the renderer's signal before drawing to the tracked listener. An object that has no
 * renderer when it is created never subscribes, and an empty listener is skipped.
 */
#include "render/ocean/WillRenderEvent.h"

#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"

ENGINE_COMPONENT(WillRenderEvent);

void WillRenderEvent::OnCreated() {
    HOTFIX(OnCreated);
    if (auto* const renderer = Get<Engine::Renderer>())
        renderer->beforeDrawing.Add(this, &WillRenderEvent::OnWillRenderObject);
}

void WillRenderEvent::OnWillRenderObject() {
    HOTFIX(OnWillRenderObject);
    if (RenderEventInterface) RenderEventInterface->HappenWillRenderObject();
}
