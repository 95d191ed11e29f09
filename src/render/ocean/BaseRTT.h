#pragma once

#include <vector>

#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "render/ocean/IRTTManager.h"
#include "render/ocean/OceanTypes.h"
#include "render/post/IPostRenderManager.h"

/// A further view of the scene, which the camera of its object draws into a square texture for the material of the
/// ocean. Its parent is the plane of the water. The camera draws only when the ocean asks, and must not see "Water".
class BaseRTT : public Engine::Component {
public:
    /// Draws in place of the scene's own shaders, by their tag "RenderType"; may be null.
    Engine::Field<std::shared_ptr<Engine::Shader>> _targetShader{this, "_targetShader"};
    Engine::Field<int> _rttSize{this, "_rttSize", 512};

    /// Attaches the view to an ocean. One without a camera is logged and stays detached.
    void SetRTTManager(IRTTManager* manager);
    /// Detaches it: the texture leaves camera and material and goes back to the pool.
    void DestroyRTT();
    /// Draws inside the call, unless the view is disabled.
    void RenderRT();
    /// Borrowed on first need.
    RenderTexturePtr GetRTTTexture();
    IRTTManager* RTTInterface() const { return _manager; }

    virtual RTTType GetRttType() const = 0;
    virtual void SetRTT(const std::shared_ptr<Engine::Material>& material) = 0;

    /// A plane of the world, moved along its normal by the ocean's offset, as a camera sees it.
    Engine::Vector4 CameraSpacePlane(const Engine::Camera& targetCamera, Engine::Vector3 planePosition,
                                     Engine::Vector3 planeNormal, float sideSign) const;

protected:
    /// Here: follows the main camera, and leaves out what lies above the water.
    virtual void OnPreCull();
    virtual void OnPostRender() {}
    virtual Engine::Color GetClearColor() const { return Engine::Color::Clear(); }
    virtual Engine::Vector3 GetClipPlaneNormal() const { return {0, -1, 0}; }

    Engine::Camera* GetTargetCamera() const;
    float ClipPlaneOffset() const;
    /// Takes place, rotation and projection of the main camera, and answers whether there is one.
    bool FollowTargetCamera();
    /// Hands the texture to the material until the view is detached.
    void Bind(const std::shared_ptr<Engine::Material>& material, Engine::NameId name);

    Engine::Ref<Engine::Camera> selfCamera;
    Engine::Ref<Engine::Transform> planeTransform;

private:
    RenderTexturePtr BuildRTT() const;
    void SetupReplacementShader();

    RenderTexturePtr selfRtt;
    Engine::Ref<IRTTManager> _manager;
    std::vector<std::pair<std::shared_ptr<Engine::Material>, Engine::NameId>> _bindings;
};
