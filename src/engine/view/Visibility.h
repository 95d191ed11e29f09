#pragma once

#include <vector>

#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// Finds out which renderers cameras see: `runtime.Service<Visibility>()`.
class Visibility {
public:
    explicit Visibility(Runtime& runtime) : _runtime(runtime) {}

    std::span<Renderer* const> Enabled() const { return _enabled.All(); }
    /// Fills the list with the enabled renderers on the camera's layers and in its view, in no order.
    void FindSeen(const Camera& camera, std::vector<Renderer*>& seen) const;

private:
    friend class Cameras;
    friend class Renderer;

    struct View {
        explicit View(const Camera& seeing)
            : camera(&seeing), frustum(seeing.GetFrustum()), layers(seeing.cullingMask) {}
        bool Sees(const Renderer& renderer, const Bounds& bounds) const;

        const Camera* camera;
        Frustum frustum;
        LayerMask layers;
    };

    void Join(Renderer& renderer) { _enabled.Add(renderer); }
    void Leave(Renderer& renderer);
    /// Tells all renderers whose visibility has changed.
    void Update(std::span<Camera* const> cameras);

    Runtime& _runtime;
    ActiveList<Renderer> _enabled;
    std::vector<Ref<Renderer>> _left;  ///< switched off while visible and not yet told
    std::vector<View> _views;
    std::vector<Renderer*> _changed;
};

}  // namespace Engine
