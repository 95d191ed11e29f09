/*
 * Has a second camera capture the scene into textures, runs the passes over the picture and shows
 * the result through the main camera. Initialize sets up the capture, and ResetTargetcamera moves
 * the main camera's view to it and leaves that camera blank. In each frame OnPreCull readies the
 * capture, which draws first; the main camera's relay then calls OnTargetPostRender, which runs
 * the passes and draws a full quad. _isCaptured connects the two: without a new capture, the
 * passes rest and the last picture is shown again.
 */
#include "render/post/PostRenderManager.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/device/Device.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WindowEvents.h"
#include "render/camera/CameraEventHandler.h"
#include "render/ocean/IRTTManager.h"
#include "render/post/PostDrawing.h"
#include "render/post/PostEffect.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(PostRenderManager);

namespace {

/// It can be asked for without making a manager.
struct PostRenderState {
    bool _enable = false;
};

bool IsSizeOfScreen(int width, int height) {
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    return width == screen.width && height == screen.height;
}

// Used in both directions: ResetTargetcamera moves these values to the capture, and LetGoOfTarget
// brings them back.
void CopyWhatIsDrawn(const Engine::Camera& from, Engine::Camera& to) {
    to.cullingMask = from.cullingMask.Get();
    to.clearMode = from.clearMode.Get();
    to.backgroundColor = from.backgroundColor.Get();
}

void DrawNothing(Engine::Camera& camera, Engine::ClearMode clearMode) {
    camera.cullingMask = 0;
    camera.clearMode = clearMode;
    camera.backgroundColor = Engine::Color::Clear();
}

/// Also drops those that are gone.
template <class T>
bool IsListed(std::vector<Engine::Ref<T>>& list, T& entry) {
    std::erase_if(list, [](const Engine::Ref<T>& listed) { return !listed; });
    return std::ranges::find(list, &entry, &Engine::Ref<T>::Get) != list.end();
}

/// Removes the first of its entries.
template <class T>
bool Unlist(std::vector<Engine::Ref<T>>& list, T& entry) {
    if (!IsListed(list, entry)) return false;
    // IsListed has just confirmed the entry, so the search cannot end at end(), which must not be
    // erased.
    list.erase(std::ranges::find(list, &entry, &Engine::Ref<T>::Get));
    return true;
}

}  // namespace

bool PostRenderManager::IsEnable() {
    HOTFIX_STATIC(PostRenderManager, IsEnable);
    return Engine::Service<PostRenderState>()._enable;
}

bool PostRenderManager::Initialize(int width, int height) {
    HOTFIX(Initialize, width, height);
    // A second call ignores its size; ReInitialize is the way to change it.
    if (IsEnable()) return false;
    Debug::LogFormat("RTT Width:{0} RTT Height:{1}", width, height, LogTag::System);
    Engine::Service<PostRenderState>()._enable = true;
    Listen();
    _cameraEventHandler = GetObject().Add<CameraEventHandler>();
    _selfCaptureCamera = GetObject().GetOrAdd<Engine::Camera>();
    _selfCaptureCamera->moments.beforeCulling.Add(this, &PostRenderManager::OnPreCull);
    // Until ResetTargetcamera finds a target, the capture has nothing to draw.
    DrawNothing(*_selfCaptureCamera, Engine::ClearMode::Nothing);
    // AllocateTextures fills both this material and the command list, so they must exist before it
    // runs.
    _fullscreenQuadMaterial = std::make_shared<Engine::Material>("Quad/Fullscreen");
    _setRenderTargetCommand = std::make_shared<Engine::CommandList>();
    _rttWidth = width;
    _rttHeight = height;
    _followsScreen = IsSizeOfScreen(width, height);
    AllocateTextures();
    return true;
}

// The capture rests from entering the empty or the target scene until the transition is about to
// close, or until the change finishes.
void PostRenderManager::Listen() {
    HOTFIX(Listen);
    _listener.OnEnterEmptyScene = {this, [this](auto&&...) { SetChangingScene(true); }};
    _listener.OnEnterTargetScene = _listener.OnEnterEmptyScene;
    _listener.OnTransitionCloseBefore = {this, [this](auto&&...) { SetChangingScene(false); }};
    // Not every change has a transition.
    _listener.OnFinish = {this, [this](auto&&...) {
                              // The flag is tested so that a capture stopped for another reason
                              // after the transition, such as a full-screen window, is not woken
                              // here.
                              if (_isChangingScene) SetChangingScene(false);
                          }};
    SceneManager::Instance()->AddSceneChangeListener(_listener);
    GetRuntime().GetScenes().onActiveChanged.Add(this, &PostRenderManager::OnChangeScene);
    EventSystem::Instance().RegisterListenerWithObject<FullScreenEvent>(
        [this](FullScreenEvent& evt) { OnFullScreen(evt); }, this);
    RenderSystem::onChangeMainCameraDelegates().Add(this, &PostRenderManager::ProcessChangeTargetCamera);
}

bool PostRenderManager::ReInitialize(int width, int height) {
    HOTFIX(ReInitialize, width, height);
    if (!IsEnable()) return Initialize(width, height);
    // Set even when the size stays the same, since the screen may have changed around it.
    _followsScreen = IsSizeOfScreen(width, height);
    if (width == _rttWidth && height == _rttHeight) return false;
    _rttWidth = width;
    _rttHeight = height;
    // Releasing comes first: it gives back the textures that allocation would overwrite, and
    // empties the command list, which would otherwise gain a second entry.
    ReleaseTextures();
    AllocateTextures();
    return true;
}

void PostRenderManager::OnFrame() {
    HOTFIX(OnFrame);
    // While the capture rests, the old textures hold the last picture.
    if (!_followsScreen || !_selfCaptureCamera || !_selfCaptureCamera->IsEnabled()) return;
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    if (ReInitialize(screen.width, screen.height) && _targetMainCamera)
        _selfCaptureCamera->SetAspect(_targetMainCamera->Aspect());
}

void PostRenderManager::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The command list exists only after Initialize. An instance that was never initialised must
    // not clear the flag that all of them share.
    if (_setRenderTargetCommand) {
        Engine::Service<PostRenderState>()._enable = false;
        LetGoOfTarget();
        ReleaseTextures();
    }
    Singleton::OnDestroyed();
}

void PostRenderManager::AllocateTextures() {
    HOTFIX(AllocateTextures);
    using Format = Engine::RenderTexture::Format;
    const auto borrow = [this](const char* name, int depthBits, Format format) {
        RenderTexturePtr texture = PostDrawing::Borrow(_rttWidth, _rttHeight, depthBits, format);
        texture->name = name;
        return texture;
    };
    _selfRTT = borrow("MainRTT", 32, Format::Color);
    _resultRTT = borrow("PostRTT", 32, Format::Color);
    _nativeDepthRT = borrow("DepthRTT", 32, Format::Depth);
    // Without support this stays empty, and BindTargets then gives the capture no further target.
    if (PostDrawing::HasDepthNormals()) _depthNormalRTT = borrow("DepthNormalRTT", 16, Format::Color);
    _fullscreenQuadMaterial->Set("_MainTex", _selfRTT);
    // Only colour and depth are named. Once this command runs, before the transparent objects,
    // later drawing no longer reaches the depth and normal texture.
    _setRenderTargetCommand->Add(Engine::RenderTargets{{_selfRTT}, _nativeDepthRT});
    BindTargets();
}

void PostRenderManager::ReleaseTextures() {
    HOTFIX(ReleaseTextures);
    for (RenderTexturePtr* texture : {&_selfRTT, &_depthNormalRTT, &_resultRTT, &_nativeDepthRT})
        PostDrawing::GiveBack(*texture);
    _setRenderTargetCommand->Clear();
    BindTargets();
}

void PostRenderManager::BindTargets() {
    HOTFIX(BindTargets);
    if (!_selfCaptureCamera) return;
    _selfCaptureCamera->targetTexture = _selfRTT;
    _selfCaptureCamera->furtherTargets.assign(_depthNormalRTT ? 1 : 0, _depthNormalRTT);
    _selfCaptureCamera->depthTarget = _nativeDepthRT;
}

// Null stands for the main camera. A camera without a relay changes nothing, and the earlier
// target stays.
void PostRenderManager::ResetTargetcamera(Engine::Camera* camera) {
    HOTFIX(ResetTargetcamera, camera);
    if (!camera) camera = Engine::Service<Engine::Cameras>().Main();
    CameraEventHandler* const relay = camera ? camera->Get<CameraEventHandler>() : nullptr;
    if (!relay || !IsEnable()) return;
    // This must precede the copying below. If the same camera is set again, it is blank with a
    // mask of 0, and it gets its own values back here; otherwise the capture would copy the blank
    // ones.
    LetGoOfTarget();
    _targetMainCamera = camera;
    relay->OnCallPostRender = {this, &PostRenderManager::OnTargetPostRender};

    Engine::Camera& capture = *_selfCaptureCamera;
    CopyWhatIsDrawn(*camera, capture);
    // Cameras of lower depth draw first: for a main camera at 0 the capture is at -1, so its
    // picture is ready in time.
    capture.depth = camera->depth - 1;
    capture.flat = camera->flat.Get();
    capture.fieldOfView = camera->fieldOfView.Get();
    capture.SetAspect(camera->Aspect());
    capture.flatSize = camera->flatSize.Get();
    capture.nearDistance = camera->nearDistance.Get();
    capture.farDistance = camera->farDistance.Get();

    // Going by index stays valid even if a pass changes the list during the call, which would
    // break iterators.
    for (std::size_t i = 0; i < _interfaces.size(); ++i)
        if (PostEffect* const pass = _interfaces[i]) pass->OnResetTargetcamera(*camera);
    // Last, because the capture has to copy the camera's values, and the passes are handed the
    // camera, before it is blanked.
    DrawNothing(*camera, Engine::ClearMode::Color);
}

void PostRenderManager::LetGoOfTarget() {
    HOTFIX(LetGoOfTarget);
    if (!_targetMainCamera) return;
    if (auto* const relay = _targetMainCamera->Get<CameraEventHandler>()) relay->OnCallPostRender = nullptr;
    if (_selfCaptureCamera) CopyWhatIsDrawn(*_selfCaptureCamera, *_targetMainCamera);
    _targetMainCamera = nullptr;
}

bool PostRenderManager::AddInterface(PostEffect& pass) {
    HOTFIX(AddInterface, pass);
    if (IsListed(_interfaces, pass)) return false;
    // A pass that joins late missed the call in ResetTargetcamera, so it gets the current camera
    // here.
    if (_targetMainCamera) pass.OnResetTargetcamera(*_targetMainCamera);
    _interfaces.emplace_back(pass);
    // Higher priorities run first, and equal ones keep the order in which they were added.
    // IsListed has dropped dead entries, so each can be dereferenced. A priority changed later
    // counts only from the next addition.
    std::ranges::stable_sort(_interfaces, std::greater(), [](const auto& listed) { return listed->Priority.Get(); });
    return true;
}

bool PostRenderManager::RemoveInterface(PostEffect& pass) {
    HOTFIX(RemoveInterface, pass);
    return Unlist(_interfaces, pass);
}

void PostRenderManager::AddRTTManager(IRTTManager& manager) {
    HOTFIX(AddRTTManager, manager);
    if (!IsListed(_RTTManagerList, manager)) _RTTManagerList.emplace_back(manager);
}

void PostRenderManager::RemoveRTTManager(IRTTManager& manager) {
    HOTFIX(RemoveRTTManager, manager);
    Unlist(_RTTManagerList, manager);
}

void PostRenderManager::AddCameraEventHandlerInterface(ICameraEventHandler& handler) {
    HOTFIX(AddCameraEventHandlerInterface, handler);
    // Duplicates are not checked: a handler added twice needs two removals. Without a relay the
    // call has no effect.
    if (CameraEventHandler* const relay = Relay()) relay->EventHandlerList.emplace_back(handler);
}

void PostRenderManager::RemoveCameraEventHandlerInterface(ICameraEventHandler& handler) {
    HOTFIX(RemoveCameraEventHandlerInterface, handler);
    if (CameraEventHandler* const relay = Relay()) Unlist(relay->EventHandlerList, handler);
}

CameraEventHandler* PostRenderManager::Relay() const {
    HOTFIX(Relay);
    // Once initialised, the manager's own relay is used; before that, the one on the main camera.
    // Handlers do not move from one to the other.
    if (_cameraEventHandler) return _cameraEventHandler;
    const Engine::Camera* const main = Engine::Service<Engine::Cameras>().Main();
    return main ? main->Get<CameraEventHandler>() : nullptr;
}

float PostRenderManager::GetTargetDepth() const {
    HOTFIX(GetTargetDepth);
    const Engine::Camera* const camera =
        _selfCaptureCamera ? _selfCaptureCamera.Get() : Engine::Service<Engine::Cameras>().Main();
    return camera ? camera->depth.Get() : 0;
}

void PostRenderManager::SetCapturing(bool capturing) {
    HOTFIX(SetCapturing, capturing);
    if (_selfCaptureCamera) _selfCaptureCamera->SetEnabled(capturing);
}

void PostRenderManager::SetChangingScene(bool changing) {
    HOTFIX(SetChangingScene, changing);
    _isChangingScene = changing;
    SetCapturing(!changing);
}

void PostRenderManager::OnChangeScene() {
    HOTFIX(OnChangeScene);
    ResetTargetcamera(Engine::Service<Engine::Cameras>().Main());
}

void PostRenderManager::ProcessChangeTargetCamera(Engine::Camera* camera) {
    HOTFIX(ProcessChangeTargetCamera, camera);
    ResetTargetcamera(camera);
}

void PostRenderManager::OnFullScreen(const FullScreenEvent& evt) {
    HOTFIX(OnFullScreen, evt);
    // Only a full-screen window without 3D stops the capture.
    SetCapturing(evt.IsWith3D || !evt.IsFullScreen);
}

void PostRenderManager::OnPreCull() {
    HOTFIX(OnPreCull);
    Engine::Camera& capture = *_selfCaptureCamera;
    if (!_targetMainCamera) {
        // Nobody would see the picture.
        capture.commands.clear();
        // Returning here leaves _isCaptured unset, so no passes run for this frame.
        return DrawNothing(capture, Engine::ClearMode::Nothing);
    }
    static const Engine::NameId depthBuffer = "_DepthBufferTexture";
    Engine::Service<Engine::Graphics>().values.Set(depthBuffer, _nativeDepthRT);
    BindTargets();
    // OnTargetPostRender clears the capture's commands after each picture, so they are attached
    // anew every time and do not pile up.
    PostDrawing::Attach(capture, Engine::CameraCommands::At::BeforeTransparent, _setRenderTargetCommand);
    for (std::size_t i = 0; i < _RTTManagerList.size(); ++i)
        if (IRTTManager* const manager = _RTTManagerList[i]) manager->CameraPreCull();
    PostDrawing::Follow(capture, *_targetMainCamera);
    for (std::size_t i = 0; i < _interfaces.size(); ++i)
        if (PostEffect* const pass = _interfaces[i]; pass && pass->IsEnable()) pass->OnPreCull();
    _isCaptured = true;
}

void PostRenderManager::OnTargetPostRender() {
    HOTFIX(OnTargetPostRender);
    static const Engine::NameId mainTexture = "_MainTex";
    if (_selfCaptureCamera) _selfCaptureCamera->commands.clear();
    // The passes write over their own input, so a picture must not go through them twice.
    if (std::exchange(_isCaptured, false)) _fullscreenQuadMaterial->Set(mainTexture, RunPasses());
    // Drawn even without a new capture; the material still holds the last result, or the capture
    // texture if the textures were just made.
    Engine::Service<Engine::Graphics>().Run(
        Engine::DrawMesh{.mesh = PostEffect::QuadMesh(), .material = _fullscreenQuadMaterial, .pass = 0});
}

RenderTexturePtr PostRenderManager::RunPasses() {
    HOTFIX(RunPasses);
    const PostDrawing::KeptTargets kept;
    // The two textures swap roles after each pass. One pass leaves the result in _resultRTT, two
    // bring it back to _selfRTT, and with none the captured picture is returned unchanged.
    RenderTexturePtr written = _selfRTT, free = _resultRTT;
    for (std::size_t i = 0; i < _interfaces.size(); ++i)
        if (PostEffect* const pass = _interfaces[i]; pass && pass->IsEnable()) {
            pass->OnPostRender(written, free);
            std::swap(written, free);
        }
    return written;
}
