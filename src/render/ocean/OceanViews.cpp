/*
 * Decides under which names each view's texture reaches the ocean's material, and where its camera
 * stands when it draws. Most views copy the main camera, while the reflection mirrors it at the
 * water. For the reflection, OnPreCull and OnPostRender form a pair around one drawing, since they
 * switch a global setting on and off.
 */
#include "render/ocean/OceanViews.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "render/environment/QdrShaderDefine.h"

ENGINE_COMPONENT(FollowingRTT);
ENGINE_COMPONENT(OceanRefractionRTT);
ENGINE_COMPONENT(FFTRefractionRTT);
ENGINE_COMPONENT(SimpleRefractionRTT);
ENGINE_COMPONENT(OceanDecalRTT);
ENGINE_COMPONENT(OceanReflectionRTT);

void FollowingRTT::OnPreCull() {
    HOTFIX(OnPreCull);
    // Leaves out the base version's clip plane, so what rises above the water stays in the
    // picture.
    FollowTargetCamera();
}

void OceanRefractionRTT::SetRTT(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(SetRTT, material);
    // Both names get the same texture, as it is borrowed once and then handed out again.
    Bind(material, QdrShaderDefine::T_RefractionMap);
    Bind(material, QdrShaderDefine::T_OceanHeightDepthMap);
}

void FFTRefractionRTT::SetRTT(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(SetRTT, material);
    Bind(material, QdrShaderDefine::T_WaterHeightDepthMap);
}

void SimpleRefractionRTT::SetRTT(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(SetRTT, material);
    Bind(material, QdrShaderDefine::T_OceanHeightDepthMap);
}

void OceanDecalRTT::SetRTT(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(SetRTT, material);
    Bind(material, QdrShaderDefine::T_DecalMap);
}

Engine::Color OceanDecalRTT::GetClearColor() const {
    HOTFIX(GetClearColor);
    // Keeps the colour the camera already has, in place of the white of the other following views.
    return selfCamera->backgroundColor;
}

void OceanReflectionRTT::SetRTT(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(SetRTT, material);
    Bind(material, QdrShaderDefine::T_ReflectionMap);
}

// Moves a point by twice its distance along the normal. The plane y = 2 is (0, 1, 0, -2), which
// makes the second row (0, -1, 0, 4), so height 5 goes to -1.
Engine::Matrix OceanReflectionRTT::CalculateReflectionMatrix(Engine::Vector4 plane) {
    HOTFIX_STATIC(OceanReflectionRTT, CalculateReflectionMatrix, plane);
    using Engine::Vector4;
    const auto [a, b, c, d] = plane;
    return {{Vector4{1 - 2 * a * a, -2 * a * b, -2 * a * c, -2 * a * d},
             Vector4{-2 * a * b, 1 - 2 * b * b, -2 * b * c, -2 * b * d},
             Vector4{-2 * a * c, -2 * b * c, 1 - 2 * c * c, -2 * c * d}, Vector4{0, 0, 0, 1}}};
}

void OceanReflectionRTT::OnPreCull() {
    HOTFIX(OnPreCull);
    if (!planeTransform || !selfCamera) return;
    if (const IRTTManager* const manager = RTTInterface()) {
        selfCamera->backgroundColor = manager->GetDeepWaterColor();
        // Cleared after the copy, because the colour of the material brings its own alpha.
        selfCamera->backgroundColor->a = 0;
    }
    const Engine::Camera* const target = GetTargetCamera();
    if (!target) return;

    const Engine::Vector3 point{planeTransform->Position().x, _planeOffest, planeTransform->Position().z};
    const Engine::Vector3 up = planeTransform->Up();
    // Adding the offset lowers the mirror: with a level plane, a height of 1 and an offset of 0.2
    // it lies at 0.8, where CameraSpacePlane also puts the clip plane.
    const Engine::Matrix mirror = CalculateReflectionMatrix({up.x, up.y, up.z, -Dot(up, point) + ClipPlaneOffset()});
    selfCamera->SetWorldToCamera(target->WorldToCamera() * mirror);
    GetTransform().SetPosition(mirror.Point(target->GetTransform().Position()));
    // Mirroring puts what stands above the water below it, so the downward normal keeps just that
    // and cuts off what is under water.
    selfCamera->SetProjection(target->ObliqueProjection(CameraSpacePlane(*target, point, GetClipPlaneNormal(), 1)));
    // A mirrored view reverses the winding of triangles. OnPostRender has to reset this, or later
    // drawings would show the wrong faces.
    Engine::Service<Engine::Graphics>().settings.facesAreInverted = true;
}

void OceanReflectionRTT::OnPostRender() {
    HOTFIX(OnPostRender);
    Engine::Service<Engine::Graphics>().settings.facesAreInverted = false;
}
