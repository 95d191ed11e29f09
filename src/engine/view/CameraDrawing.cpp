/*
 * Translates one camera's view into an ordered run of commands for the graphics device. Draw sets
 * the targets and the view, clears, lets Collect gather everything visible into one sorted list,
 * and then passes the items to Run in two halves, opaque and transparent, with the camera's own
 * commands between. The list is a member that is refilled for each drawing, so its pointers matter
 * only until that drawing ends.
 */
#include "engine/view/CameraDrawing.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/ui/CanvasDrawing.h"
#include "engine/view/Camera.h"
#include "engine/view/Lighting.h"
#include "engine/view/Renderer.h"

namespace Engine {

namespace {

/// Materials in queues up to this one hide what lies behind them.
constexpr int LastOpaqueQueue = 2500;

// Slot 0 belongs to the target texture, even when that is null. Further targets follow from slot
// 1, and those beyond the last slot are left out.
RenderTargets TargetsOf(const Camera& camera) {
    RenderTargets targets;
    targets.colors[0] = camera.targetTexture;
    std::copy_n(camera.furtherTargets.begin(), std::min(camera.furtherTargets.size(), targets.colors.size() - 1),
                targets.colors.begin() + 1);
    targets.depth = camera.depthTarget;
    return targets;
}

}  // namespace

CameraDrawing::CameraDrawing(Runtime& runtime)
    : _graphics(runtime.Service<Graphics>()),
      _lighting(runtime.Service<Lighting>()),
      _layers(runtime.Service<SortingLayers>()),
      _canvases(runtime.Service<CanvasDrawing>()) {}

UseView CameraDrawing::ViewOf(const Camera& camera) {
    return {camera.WorldToCamera(), camera.Projection(), camera.PixelRect(), camera.replacementShader,
            camera.replacementTag};
}

void CameraDrawing::Draw(Camera& camera) {
    using To = ClearTargets::To;
    _lighting.Prepare(camera);
    // Targets come before the clearing, which would otherwise hit the picture of whatever was
    // drawn last.
    _graphics.Run(TargetsOf(camera));
    _graphics.Run(ViewOf(camera));
    switch (camera.clearMode) {
        case ClearMode::Sky:
            _graphics.Run(ClearTargets{To::Sky, camera.backgroundColor});
            break;
        case ClearMode::Color:
            _graphics.Run(ClearTargets{To::Color, camera.backgroundColor});
            break;
        case ClearMode::DepthOnly:
            _graphics.Run(ClearTargets{To::NoColor});
            break;
        case ClearMode::Nothing:
            break;
    }

    const auto run = [&](CameraCommands::At at) {
        for (const CameraCommands& commands : camera.commands)
            if (commands.at == at) _graphics.Run(*commands.list);
    };
    Collect(camera);
    // The search by halves relies on Collect having sorted by queue first. Queue 2500 still falls
    // into the opaque half, 2501 into the transparent one.
    const auto transparent =
        std::ranges::partition_point(_items, [](const Item& item) { return item.queue <= LastOpaqueQueue; });
    run(CameraCommands::At::BeforeOpaque);
    std::for_each(_items.begin(), transparent, [&](const Item& item) { Run(item, camera); });
    run(CameraCommands::At::BeforeTransparent);
    std::for_each(transparent, _items.end(), [&](const Item& item) { Run(item, camera); });
    _lighting.DrawFlares(camera);
    run(CameraCommands::At::AfterTransparent);
}

// Gathers three kinds of items: the materials of seen renderers, meshes drawn for this frame
// alone, and canvases. A canvas stores its nearness negated as distance, so nearness 1 and 3
// become -1 and -3, and sorting from far to near puts the nearer canvas on top.
void CameraDrawing::Collect(const Camera& camera) {
    _items.clear();
    const Vector3 eye = camera.GetTransform().Position();
    for (const Renderer* renderer : camera.Seen()) {
        if (renderer->shadowCasting == ShadowCasting::ShadowOnly) continue;
        const float distance = Distance(renderer->WorldBounds().center, eye);
        const int layer = _layers.Index(renderer->sortingLayer.Get());
        // Each material makes an item of its own, as the parts of one renderer may belong to
        // different queues. Empty slots are skipped, but the part keeps its index.
        for (std::size_t part = 0; part < renderer->materials.Size(); ++part)
            if (const Material* material = renderer->materials[part].Get().get())
                _items.push_back({renderer, nullptr, material, int(part), material->queue, layer,
                                  renderer->sortingOrder, distance, renderer->GetId(), renderer->GetObject().layer});
    }
    for (const Graphics::LayerDrawing& drawn : _graphics.DrawnInFrame()) {
        const DrawMesh& mesh = drawn.drawing;
        // These meshes have not gone through the culling that filled Seen, so the layer mask is
        // applied here. Their place in the list serves as age, which keeps equal ones in the order
        // they were given.
        if (Holds(camera.cullingMask, drawn.layer) && mesh.material)
            _items.push_back({nullptr, &mesh, mesh.material.get(), mesh.part, mesh.material->queue, _layers.Index(""),
                              0, Distance(mesh.placement.Point({}), eye), _items.size(), drawn.layer});
    }
    // A view of depths or shadows has no use for the interface.
    if (!camera.replacementShader)
        for (const auto& [order, canvas] : _canvases.SeenBy(&camera))
            _items.push_back({nullptr, nullptr, nullptr, 0, Shader::Transparent, order.layer, order.number,
                              -order.nearness, order.enabled, 0, canvas});
    std::ranges::sort(_items, [](const Item& a, const Item& b) {
        if (a.queue != b.queue) return a.queue < b.queue;
        if (a.layer != b.layer) return a.layer < b.layer;
        if (a.order != b.order) return a.order < b.order;
        // Both items have the same queue here, so asking one is enough. In queue 2000 distance 2
        // comes before 8; in queue 3000 the comparison turns round and 8 comes first, so that
        // nearer things blend over farther ones.
        if (a.distance != b.distance) return (a.distance < b.distance) == (a.queue <= LastOpaqueQueue);
        // The sort is not stable by itself; age and part give ties a fixed order, so that they do
        // not flicker from frame to frame.
        return std::pair(a.age, a.part) < std::pair(b.age, b.part);
    });
}

void CameraDrawing::Run(const Item& item, const Camera& camera) {
    if (item.canvas) return _canvases.Draw(*item.canvas, &camera);
    // The light is chosen for each item before its drawing command, because neighbours in the list
    // may lie on different layers. A mesh without a renderer has no setting for shadows and
    // receives them.
    _lighting.ShineOn(item.objectLayer, !item.renderer || item.renderer->receivesShadows);
    if (item.renderer)
        _graphics.Run(DrawRenderer{item.renderer, item.material, item.part});
    else
        _graphics.Run(*item.mesh);
}

}  // namespace Engine
