/*
 * Draws a template's mesh from its prototype. Create fetches mesh and material once, UpdateState
 * turns a placement into a matrix, and Draw hands over all three for the current frame only, so it
 * has to be called in each frame that should show the mesh.
 */
#include "render/grid/DrawMeshObject.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"

namespace GridMap {

std::optional<DrawMeshObject> DrawMeshObject::Create(const std::shared_ptr<Engine::Template>& go) {
    HOTFIX_STATIC(DrawMeshObject, Create, go);
    const auto* const source =
        go ? go->Prototype().GetInChildren<Engine::MeshRenderer>(Engine::Inactive::Include) : nullptr;
    if (!source || !source->mesh.Get()) return {};
    DrawMeshObject preview;
    preview._template = go;
    preview._mesh = source->mesh.Get();
    preview._material = source->SharedMaterial();
    return preview;
}

void DrawMeshObject::UpdateState(Engine::Vector3 p, Engine::Quaternion q, Engine::Vector3 s) {
    HOTFIX(UpdateState, p, q, s);
    using Engine::Vector3;
    // Each axis is turned first and then stretched, so the scale acts along the mesh's own axes:
    // s.x = 2 doubles its width however q turns it.
    _matrix =
        Engine::Matrix::FromAxes(q * Vector3::Right() * s.x, q * Vector3::Up() * s.y, q * Vector3::Forward() * s.z, p);
}

void DrawMeshObject::Draw() const {
    HOTFIX(Draw);
    if (_material) Engine::Service<Engine::Graphics>().DrawInFrame({_mesh, _material, _matrix});
}

}  // namespace GridMap
