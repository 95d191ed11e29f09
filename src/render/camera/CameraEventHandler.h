#pragma once

#include <vector>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "render/camera/ICameraEventHandler.h"

/// Passes on the moments before and after the camera of its object draws. Only a camera that carries one can be the
/// target of the PostRenderManager.
class CameraEventHandler : public Engine::Component {
public:
    using OnCallPostRenderCB = Engine::Callback<void()>;

    /// Told in this order; those that are gone are passed over.
    std::vector<Engine::Ref<ICameraEventHandler>> EventHandlerList;
    /// Called after all of them.
    OnCallPostRenderCB OnCallPostRender;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnPreRender();
    void OnPostRender();
};
