#pragma once

#include "engine/render/GraphicsOrder.h"
#include "engine/template/Field.h"
#include "render/post/IPostRenderManager.h"

/// Draws one quad over the whole picture of the scene, after all transparent things and before the passes. Its material
/// gets the scene's depths and normals, so it can cast something on whatever is seen. It begins in its second frame.
class ScreenSpaceProjector : public Engine::Component, public IMaterialInterface {
public:
    /// A square with sides of one unit, facing backwards.
    Engine::Field<std::shared_ptr<Engine::Mesh>> _quadMesh{this, "_quadMesh"};
    Engine::Field<std::shared_ptr<Engine::Material>> _selfMaterial{this, "_selfMaterial"};

    std::shared_ptr<Engine::Material> GetMaterial() const override { return _selfMaterial; }
    void ResetTargetCamera(Engine::Camera* camera);

    void OnStart() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void BindTextures();
    Engine::Matrix QuadPlacement() const;

    Engine::Ref<Engine::Camera> _targetMainCamera;
    std::shared_ptr<Engine::CommandList> _commandBuffer;
    bool _isUpdateOneFrame = false;
};
