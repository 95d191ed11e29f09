#include "render/devtools/DebugMeshDrawer.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"

using Engine::Vector3;

namespace {

struct DebugMeshes {
    std::shared_ptr<const Engine::Material> s_material;
    std::shared_ptr<const Engine::Mesh> s_solidSphere;
};

}  // namespace

void DebugMeshDrawer::Setup() {
    HOTFIX_STATIC(DebugMeshDrawer, Setup);
    auto& meshes = Engine::Service<DebugMeshes>();
    if (meshes.s_material) return;
    meshes.s_material = std::make_shared<Engine::Material>("CustomShader/AlphaBlending");
    const auto ball = Engine::AssetAt<Engine::Template>("Models/Marker.model");
    meshes.s_solidSphere = ball->Prototype().GetInChildren<Engine::MeshRenderer>(Engine::Inactive::Include)->mesh.Get();
}

void DebugMeshDrawer::DrawSphere(Vector3 position, float radius, Engine::Color color) {
    HOTFIX_STATIC(DebugMeshDrawer, DrawSphere, position, radius, color);
    const auto& meshes = Engine::Service<DebugMeshes>();
    if (!meshes.s_solidSphere) return;
    Engine::DrawMesh drawing;
    drawing.mesh = meshes.s_solidSphere;
    drawing.material = meshes.s_material;
    drawing.placement = Engine::Matrix::FromAxes({radius, 0, 0}, {0, radius, 0}, {0, 0, radius}, position);
    drawing.values.Set("_Color", color);
    Engine::Service<Engine::Graphics>().DrawInFrame(std::move(drawing));
}
