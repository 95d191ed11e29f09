#include "render/devtools/DebugDrawRuntime.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(DebugDrawRuntime);

using Engine::Vector3;

namespace {

/// A thin bar from the origin to z = 1.
struct DebugLine {
    DebugLine() {
        mesh->vertices = {{-1, 0, 0}, {1, 0, 0}, {0, 1, 0}, {-1, 0, 1}, {1, 0, 1}, {0, 1, 1}};
        mesh->triangles = {{0, 1, 4, 0, 4, 3, 1, 2, 5, 1, 5, 4, 2, 0, 3, 2, 3, 5,    // from outside
                            4, 1, 0, 3, 4, 0, 5, 2, 1, 4, 5, 1, 3, 0, 2, 5, 3, 2}};  // and from inside
        mesh->FitBounds();
    }

    std::shared_ptr<Engine::Mesh> mesh = std::make_shared<Engine::Mesh>();
    std::shared_ptr<Engine::Material> material = std::make_shared<Engine::Material>("CustomShader/AlphaBlending");
};

}  // namespace

Engine::Color DebugDrawRuntime::GetColorLabel(int index) const {
    HOTFIX(GetColorLabel, index);
    return std::size_t(index) < ColorLabels.Size() ? ColorLabels[std::size_t(index)]->color : Default;
}

void DebugDrawRuntime::DrawLine(const Vector3& start, const Vector3& vector, const Engine::Color& color) {
    HOTFIX_STATIC(DebugDrawRuntime, DrawLine, start, vector, color);
    constexpr float HalfWidth = 0.02f;
    if (vector == Vector3()) return;
    const auto& line = Engine::Service<DebugLine>();
    const Engine::Quaternion along = Engine::Quaternion::LookRotation(vector);
    Engine::DrawMesh drawing;
    drawing.mesh = line.mesh;
    drawing.material = line.material;
    drawing.placement =
        Engine::Matrix::FromAxes(along * Vector3{HalfWidth, 0, 0}, along * Vector3{0, HalfWidth, 0}, vector, start);
    drawing.values.Set("_Color", color);
    Engine::Service<Engine::Graphics>().DrawInFrame(std::move(drawing));
}

void DebugDrawRuntime::DrawCircle(float radius, const Vector3& center, int lineCount, const Engine::Color& color) {
    HOTFIX_STATIC(DebugDrawRuntime, DrawCircle, radius, center, lineCount, color);
    const auto corner = [&](int index) {
        return Engine::Quaternion::Euler({0, 360 * float(index) / float(lineCount), 0}) * Vector3{0, 0, radius};
    };
    for (int i = 0; i < lineCount; ++i) DrawLine(center + corner(i), corner(i + 1) - corner(i), color);
}
