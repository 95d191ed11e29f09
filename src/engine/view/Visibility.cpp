#include "engine/view/Visibility.h"

#include "engine/loop/Runtime.h"

namespace Engine {

bool Visibility::View::Sees(const Renderer& renderer, const Bounds& bounds) const {
    return Holds(layers, renderer.GetObject().layer) && frustum.Touches(bounds) && renderer.IsInDetailFor(*camera);
}

void Visibility::FindSeen(const Camera& camera, std::vector<Renderer*>& seen) const {
    seen.clear();
    const View view(camera);
    if (view.layers == 0) return;
    for (Renderer* renderer : Enabled()) {
        // Many views draw few layers, and bounds take long to find.
        if (!Holds(view.layers, renderer->GetObject().layer)) continue;
        if (view.Sees(*renderer, renderer->WorldBounds())) seen.push_back(renderer);
    }
}

void Visibility::Leave(Renderer& renderer) {
    _enabled.Remove(renderer);
    if (renderer.IsVisible() && !renderer.IsEnding()) _left.push_back(Ref<Renderer>::Lasting(&renderer));
}

void Visibility::Update(std::span<Camera* const> cameras) {
    _views.clear();
    for (const Camera* camera : cameras)
        if (camera->cullingMask != 0) _views.emplace_back(*camera);

    _changed.clear();
    const auto change = [this](Renderer& renderer, bool visible) {
        if (std::exchange(renderer._visible, visible) != visible) _changed.push_back(&renderer);
    };
    // One that was switched off, on and off again is listed twice.
    for (const Ref<Renderer>& renderer : _left)
        if (renderer && !renderer->IsActiveAndEnabled()) change(*renderer, false);
    _left.clear();
    for (Renderer* renderer : Enabled()) {
        const Bounds bounds = renderer->WorldBounds();
        change(*renderer, std::ranges::any_of(_views, [&](const View& view) { return view.Sees(*renderer, bounds); }));
    }
    // What ends in a callback keeps its memory until the frame is over.
    for (Renderer* renderer : _changed)
        if (renderer->IsAlive())
            _runtime.Guard("a change of visibility", [&] { renderer->onVisibleChanged.Raise(renderer->IsVisible()); });
}

}  // namespace Engine
