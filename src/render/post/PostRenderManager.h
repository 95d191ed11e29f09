#pragma once

#include <array>
#include <memory>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "render/post/IPostRenderManager.h"

namespace Engine {
struct CommandList;
}
class CameraEventHandler;
class FullScreenEvent;
class ICameraEventHandler;
class IRTTManager;
class PostEffect;

/// Draws the scene into textures, runs the full-screen passes over it, and shows the result.
///
/// The target camera, the game's main one, draws nothing: its layers move to the manager's capture camera, which
/// follows it. Before that one culls, the oceans draw their views; after the target camera has drawn, the passes run.
/// The capture camera rests during a change of scenes and behind full-screen windows, and the last picture stays.
///
/// A resize replaces all textures: ask for them in each frame. Whoever is registered leaves by being destroyed, too.
class PostRenderManager : public Singleton<PostRenderManager> {
public:
    /// The size of the textures, in pixels. If it is the screen's, they follow the screen from then on; any other
    /// stays. Only the first call acts; answers whether this was it.
    bool Initialize(int width, int height);
    /// Takes the size in the same way. Answers whether there are new textures.
    bool ReInitialize(int width, int height);
    static bool IsEnable();

    /// Null stands for the engine's main camera. One without a CameraEventHandler is passed over.
    void ResetTargetcamera(Engine::Camera* camera);

    /// Answers whether it was new.
    bool AddInterface(PostEffect& pass);
    /// Answers whether it was registered.
    bool RemoveInterface(PostEffect& pass);
    void AddRTTManager(IRTTManager& manager);
    void RemoveRTTManager(IRTTManager& manager);
    /// It hears of the capture camera, as often as it is added; before Initialize, of the engine's main camera.
    void AddCameraEventHandlerInterface(ICameraEventHandler& handler);
    void RemoveCameraEventHandlerInterface(ICameraEventHandler& handler);

    /// The capture camera.
    Engine::Camera* SelfCamera() const { return _selfCaptureCamera; }
    /// The colours of the scene.
    const RenderTexturePtr& SelfRT() const { return _selfRTT; }
    /// Null on devices below shader model 3.
    const RenderTexturePtr& DepthNormalRT() const { return _depthNormalRTT; }
    /// Shaders find it as _DepthBufferTexture.
    const RenderTexturePtr& NativeDepthRT() const { return _nativeDepthRT; }
    /// Where the capture camera stands in the order of cameras.
    float GetTargetDepth() const;
    int Width() const { return _rttWidth; }
    int Height() const { return _rttHeight; }
    int GetRTTSize() const { return std::max(_rttWidth, _rttHeight); }

    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Listen();
    void AllocateTextures();
    void ReleaseTextures();
    void BindTargets();
    void LetGoOfTarget();
    CameraEventHandler* Relay() const;
    void SetCapturing(bool capturing);
    void SetChangingScene(bool changing);

    void OnChangeScene();
    void ProcessChangeTargetCamera(Engine::Camera* camera);
    void OnFullScreen(const FullScreenEvent& evt);
    void OnPreCull();
    void OnTargetPostRender();
    /// Answers the texture that was written last.
    RenderTexturePtr RunPasses();

    Utility::Scene::ChangeSceneListener _listener;
    Engine::Ref<CameraEventHandler> _cameraEventHandler;
    Engine::Ref<Engine::Camera> _targetMainCamera, _selfCaptureCamera;
    RenderTexturePtr _selfRTT, _resultRTT, _depthNormalRTT, _nativeDepthRT;
    int _rttWidth = 1024, _rttHeight = 1024;
    bool _followsScreen = false;
    /// In falling priority.
    std::vector<Engine::Ref<PostEffect>> _interfaces;
    std::shared_ptr<Engine::Material> _fullscreenQuadMaterial;
    std::vector<Engine::Ref<IRTTManager>> _RTTManagerList;
    /// Keeps transparent things out of the second target.
    std::shared_ptr<Engine::CommandList> _setRenderTargetCommand;
    /// The scene was drawn, and the passes have not run over it yet.
    bool _isCaptured = false;
    bool _isChangingScene = false;
};
