/*
 * Draws the scene into a borrowed square texture through the camera of its object. SetRTTManager
 * prepares the camera, then calls the manager's SetUpRtt, from which a subclass gets to Bind.
 * After that RenderRT draws on request, with OnPreCull placing the camera just before and
 * OnPostRender following. DestroyRTT undoes the texture and its bindings, but leaves the manager
 * and the handlers in place.
 */
#include "render/ocean/BaseRTT.h"

#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/post/PostDrawing.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(BaseRTT);

void BaseRTT::SetRTTManager(IRTTManager* manager) {
    HOTFIX(SetRTTManager, manager);
    _manager = manager;
    planeTransform = GetTransform().Parent();
    selfCamera = Get<Engine::Camera>();
    if (!selfCamera)
        return CommonUtility::Debug::LogErrorFormat("The ocean view {0} has no camera", GetObject().Name());
    // Needs selfCamera to be set already, since an override of GetClearColor may read the camera's
    // own colour.
    selfCamera->backgroundColor = GetClearColor();
    SetupReplacementShader();
    selfCamera->SetEnabled(false);
    selfCamera->targetTexture = GetRTTTexture();

    Engine::CameraMoments& moments = selfCamera->moments;
    // A view is attached again at each opening. Without the removal, OnPreCull and OnPostRender
    // would run once more per drawing each time.
    moments.beforeCulling.RemoveOwnedBy(this);
    moments.beforeCulling.Add(this, &BaseRTT::OnPreCull);
    moments.afterDrawing.RemoveOwnedBy(this);
    moments.afterDrawing.Add(this, &BaseRTT::OnPostRender);
    if (manager) manager->SetUpRtt(*this);
}

void BaseRTT::SetupReplacementShader() {
    HOTFIX(SetupReplacementShader);
    if (!selfCamera || !_targetShader.Get()) return;
    selfCamera->replacementShader = _targetShader;
    selfCamera->replacementTag = "RenderType";
    selfCamera->SetEnabled(false);
}

void BaseRTT::DestroyRTT() {
    HOTFIX(DestroyRTT);
    if (selfCamera) selfCamera->targetTexture = nullptr;
    // The exchange empties _bindings at once, while the list it returns lives until the loop ends.
    // A second call therefore finds nothing to clear.
    for (const auto& [material, name] : std::exchange(_bindings, {})) material->Set(name, RenderTexturePtr());
    PostDrawing::GiveBack(selfRtt);
}

void BaseRTT::Bind(const std::shared_ptr<Engine::Material>& material, Engine::NameId name) {
    HOTFIX(Bind, material, name);
    if (!material) return;
    material->Set(name, GetRTTTexture());
    // Remembered so that DestroyRTT can clear the same name. One texture may be listed under
    // several names.
    _bindings.emplace_back(material, name);
}

void BaseRTT::RenderRT() {
    HOTFIX(RenderRT);
    // Without a texture the camera would draw on the screen.
    if (IsEnabled() && selfCamera && selfRtt) selfCamera->Render();
}

RenderTexturePtr BaseRTT::GetRTTTexture() {
    HOTFIX(GetRTTTexture);
    if (!selfRtt) selfRtt = BuildRTT();
    return selfRtt;
}

RenderTexturePtr BaseRTT::BuildRTT() const {
    HOTFIX(BuildRTT);
    return PostDrawing::Borrow(_rttSize, _rttSize, 32);
}

Engine::Camera* BaseRTT::GetTargetCamera() const {
    HOTFIX(GetTargetCamera);
    return RenderSystem::GetTargetCamera();
}

float BaseRTT::ClipPlaneOffset() const {
    HOTFIX(ClipPlaneOffset);
    return _manager ? _manager->GetClipPlaneOffset() : 0;
}

bool BaseRTT::FollowTargetCamera() {
    HOTFIX(FollowTargetCamera);
    const Engine::Camera* const target = GetTargetCamera();
    if (!selfCamera || !target) return false;
    PostDrawing::Follow(*selfCamera, *target);
    return true;
}

void BaseRTT::OnPreCull() {
    HOTFIX(OnPreCull);
    // Without a parent the projection taken from the main camera stays, and nothing is clipped.
    if (!FollowTargetCamera() || !planeTransform) return;
    const Engine::Camera& target = *GetTargetCamera();
    selfCamera->SetProjection(
        target.ObliqueProjection(CameraSpacePlane(target, planeTransform->Position(), GetClipPlaneNormal(), 1)));
}

// Gives the plane as normal and w, where a point p lies on it when Dot(normal, p) + w is 0. Take a
// level camera at height 10, water at 0, the normal (0, -1, 0) and an offset of 0.5: the point is
// 10.5 below the eye, so w is -10.5. The eye itself then yields -10.5 and is on the side cut off,
// while a point 12 below it yields 1.5 and is kept. A sideSign of -1 swaps the sides.
Engine::Vector4 BaseRTT::CameraSpacePlane(const Engine::Camera& targetCamera, Engine::Vector3 planePosition,
                                          Engine::Vector3 planeNormal, float sideSign) const {
    HOTFIX(CameraSpacePlane, targetCamera, planePosition, planeNormal, sideSign);
    const Engine::Matrix toCamera = targetCamera.WorldToCamera();
    const Engine::Vector3 point = toCamera.Point(planePosition + planeNormal * ClipPlaneOffset());
    const Engine::Vector3 normal = Engine::Normalized(toCamera.Direction(planeNormal)) * sideSign;
    const float distance = Dot(point, normal);
    // A plane through the eye gives no projection.
    return {normal.x, normal.y, normal.z, distance == 0 ? -0.00001f : -distance};
}
