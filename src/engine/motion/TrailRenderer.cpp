#include "engine/motion/TrailRenderer.h"

#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"

namespace Engine {

ENGINE_COMPONENT(TrailRenderer);
ENGINE_OPERATION(TrailRenderer, Clear);

void TrailRenderer::Clear() {
    _cleared = GetRuntime().Time().now;
}

float TrailRenderer::Seconds() const {
    return IsActiveAndEnabled() ? std::min(float(GetRuntime().Time().now - _cleared), lifetime.Get()) : 0;
}

void TrailRenderer::OnEnabled() {
    Renderer::OnEnabled();
    Clear();
}

}  // namespace Engine
