#pragma once

#include <memory>

#include "engine/render/Material.h"
#include "engine/template/Field.h"

namespace Engine {
class Camera;
class RenderTexture;
class Transform;
}  // namespace Engine

/// The camera that draws the hole of a lesson's veil into a mask, which the veil's material then reads. It draws only
/// when it is told to.
class CaptureGUIProcessor : public Engine::Component {
public:
    /// Together with the veil.
    void SetActive(bool state);
    /// Widgets are seen without perspective.
    void ResetTarget(Engine::Transform& target);
    /// Sees as this camera does from now on.
    void UpdateCamera(const Engine::Camera& parentCamera);
    void UpdateQuad(const Engine::Vector3& center, const Engine::Vector3& size);
    void UpdateRenderMask();
    /// Empties the mask.
    void Clear();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Initialize();
    /// As large as the screen is now.
    void MakeMask();

    Engine::Field<Engine::SceneObject> _viewGo{this, "_viewGo"};
    Engine::Field<std::shared_ptr<Engine::Material>> _targetMaterial{this, "_targetMaterial"};
    Engine::Field<std::shared_ptr<Engine::Material>> _scopeMaterial{this, "_scopeMaterial"};
    Engine::Field<Engine::Transform> _quadTransform{this, "_quadTransform", Engine::Unset::StaysEmpty};
    Engine::Ref<Engine::Camera> _selfCamera;
    std::shared_ptr<Engine::RenderTexture> _renderTexture;
};
