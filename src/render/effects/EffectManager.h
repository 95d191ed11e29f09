#pragma once

#include <memory>
#include <memory_resource>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"
#include "engine/maths/Geometry.h"
#include "resources/loading/PreloadRequest.h"
#include "services/animation/PlayEffectParameter.h"

class EffectRoot;
namespace Engine {
class Camera;
}

namespace Utility::Effect {

class EffectInfos;
class EffectProxy;

/// Plays the visual effects of the game: templates with an EffectRoot, each with a record in the EffectInfos.
///
///     const int key = EffectManager::Instance()->PlayEffect({.path = "Battle/Burning", .target = ship});
///     ...
///     EffectManager::Instance()->RecycleEffect(key, true);
///
/// The first play of an effect in a scene waits for its template; its key serves at once. Keys are never used again,
/// and one whose effect is over is ignored. With a viewing camera, effects out of sight are refused, and only the
/// nearest ones are shown, as many as the level of quality allows.
class EffectManager : public Singleton<EffectManager> {
public:
    static constexpr int Refused = -1;
    static constexpr std::string_view PrefixPath = "Assets/PublicAssets/Effects/", PostfixExtension = ".prefab";

    EffectManager();
    ~EffectManager() override;

    /// Reads the level of quality and the infos anew.
    void Initialize();
    /// Ends when the infos are loaded or known to be missing.
    Engine::Routine LoadEffectInfo();
    /// Null until they are loaded.
    const std::shared_ptr<EffectInfos>& GetEffectInfos() const { return _effectInfos; }
    void SetEffectInfos(std::shared_ptr<EffectInfos> infos) { _effectInfos = std::move(infos); }

    /// Answers the key of the effect, which is above 0, or Refused. Writes the short name into the parameter.
    int PlayEffect(PlayEffectParameter& param);
    int PlayEffect(PlayEffectParameter&& param) { return PlayEffect(param); }
    /// Answers the seconds that its particles need to die out, for which it stays unless it is to go immediately; -1
    /// when it has none or has not begun, and 0 for an unknown key.
    float RecycleEffect(int key, bool immediately);
    void ReplayEffect(int key);

    /// The template stays until the scene changes.
    void PreloadEffectWithCallback(const std::string& path,
                                   Engine::Callback<void(Resource::PreloadTemplateRequest&)> callback = {});
    /// Whether a play of this short name would begin inside the call.
    bool CanDirectPlay(const std::string& shortPath) const;
    // Both take a name with or without the folder and the ending.
    const std::string& GetShortEffectPath(const std::string& path);
    const std::string& GetFullEffectPath(const std::string& path);

    /// Makes it the viewing camera, as long as it is active; null changes nothing.
    void UpdateCameraPlanes(Engine::Camera* camera);

    // For the effects themselves.
    void RegisterUpdate(EffectRoot& root);
    void UnRegisterUpdate(EffectRoot& root);
    void EffectRootDestroy(EffectRoot& root);

    void OnFrame() override;

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    using Proxy = MemoryManagement::Counted<EffectProxy>;
    static constexpr int _maxRenderGroup = 20, _oneGroupMaxAlloc = 200;
    static constexpr float _renderGroupBucketFactory = _maxRenderGroup / 100.0f;
    static constexpr Engine::Rect _viewport{{0, 0}, {1, 1}};

    Engine::Routine PlayWhenLoaded(Proxy proxy);
    void DirectPlay(Proxy proxy);
    /// Forgets the key and ends its wait. Null for an unknown one.
    Proxy TakeProxy(int key);
    void SweepUpdateList();
    void UpdateEffectVisible();
    bool HasViewingCamera() const;

    bool _isInitialized = false, _isLoadingEffectInfo = false;
    Scene::ChangeSceneListener _changeSceneListener;
    std::shared_ptr<EffectInfos> _effectInfos;
    std::unordered_set<std::string> _preloadedEffect;
    std::unordered_map<std::string, std::string> _getFullPath, _getShortPath;

    int _effectKey = 0;
    std::pmr::unordered_map<int, Proxy> _keyToEffectProxieyDic;
    /// The newest last. Those that leave only empty their place, since they may do so while the list is walked.
    std::vector<Engine::Ref<EffectRoot>> _registedDatas;

    Engine::Ref<Engine::Camera> _viewingCamera;
    std::vector<std::vector<EffectRoot*>> _renderEffectList;  ///< by distance; empty between the passes
    int _maxEnableCount = 100;
    float _updateEffectVisibleTime = 0.1f, _nowUpdateEffectVisibleTime = 0;
};

}  // namespace Utility::Effect
