/*
 * Relays the drawing moments of one camera to a list of handlers. While enabled, it sits on the
 * moments shared by all cameras and compares the object of each drawn camera with its own; a match
 * runs the list, and after drawing also the closing callback.
 */
#include "render/camera/CameraEventHandler.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"

ENGINE_COMPONENT(CameraEventHandler);

void CameraEventHandler::OnEnabled() {
    HOTFIX(OnEnabled);
    // It listens to all cameras, since its own may be attached later than itself.
    Engine::CameraMoments& moments = Engine::Service<Engine::Cameras>().moments;
    moments.beforeDrawing.Add(this, [this](Engine::Camera& camera) {
        if (&camera.GetObject() == &GetObject()) OnPreRender();
    });
    moments.afterDrawing.Add(this, [this](Engine::Camera& camera) {
        if (&camera.GetObject() == &GetObject()) OnPostRender();
    });
}

void CameraEventHandler::OnDisabled() {
    HOTFIX(OnDisabled);
    Engine::CameraMoments& moments = Engine::Service<Engine::Cameras>().moments;
    moments.beforeDrawing.RemoveOwnedBy(this);
    moments.afterDrawing.RemoveOwnedBy(this);
}

void CameraEventHandler::OnPreRender() {
    HOTFIX(OnPreRender);
    // Going by index, with the size read anew each turn, keeps the loop valid if a handler adds to
    // the list during its call; an iterator would dangle once the vector grew.
    for (std::size_t i = 0; i < EventHandlerList.size(); ++i)
        if (ICameraEventHandler* const handler = EventHandlerList[i]) handler->OnCallPreRender();
}

void CameraEventHandler::OnPostRender() {
    HOTFIX(OnPostRender);
    for (std::size_t i = 0; i < EventHandlerList.size(); ++i)
        if (ICameraEventHandler* const handler = EventHandlerList[i]) handler->OnCallPostRender();
    OnCallPostRender();
}
