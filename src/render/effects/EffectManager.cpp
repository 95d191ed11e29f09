/*
 * Plays effects by key, from the request to the recycling. PlayEffect makes a proxy and files it
 * under a new key, then plays it at once if its template is preloaded or starts a routine that
 * loads it first. DirectPlay creates the instance and enters its EffectRoot in the update list,
 * which OnFrame walks. At intervals OnFrame also decides which effects are rendered, the nearest
 * first. TakeProxy is the one way by which a single key leaves the dictionary, whether the effect
 * is recycled or its root is destroyed.
 */
#include "render/effects/EffectManager.h"

#include <ranges>

#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/object/ShortLived.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "render/effects/EffectInfos.h"
#include "render/effects/EffectProxy.h"
#include "render/effects/EffectRoot.h"
#include "resources/loading/LoadManager.h"
#include "services/animation/EffectSource.h"
#include "services/settings/QualitySettingDB.h"

namespace Utility::Effect {

using CommonUtility::Debug;

using Resource::KeepUntil;
using Resource::LoadManager;

ENGINE_COMPONENT(EffectManager);

EffectManager::EffectManager() : _keyToEffectProxieyDic(&Engine::ShortLivedMemory()) {}
EffectManager::~EffectManager() = default;

void EffectManager::OnAwake() {
    HOTFIX(OnAwake);
    // Other code plays effects through this service. The instance is looked up at each call, so
    // without a manager a play is refused and a recycle does nothing.
    Engine::Service<EffectSource>() = {
        [](PlayEffectParameter param) { return Instance() ? Instance()->PlayEffect(param) : Refused; },
        [](int key, bool immediately) {
            if (Instance()) Instance()->RecycleEffect(key, immediately);
        }};
    Initialize();
}

void EffectManager::OnSingletonDestroy() {
    HOTFIX(OnSingletonDestroy);
    if (auto* const scenes = Scene::SceneManager::Instance()) scenes->RemoveSceneChangeListener(_changeSceneListener);
    _keyToEffectProxieyDic.clear();
}

void EffectManager::Initialize() {
    HOTFIX(Initialize);
    // The listener is added once only, while the settings below are read again at each call.
    if (!std::exchange(_isInitialized, true)) {
        // Templates are preloaded to last until the scene changes, so the names noted here must go
        // too, or CanDirectPlay would count on templates that are no longer held.
        _changeSceneListener.OnEnterEmptyScene = {this, [this](auto, auto, const auto&) { _preloadedEffect.clear(); }};
        Scene::SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
    }
    _renderEffectList.resize(_maxRenderGroup);
    for (auto& group : _renderEffectList) group.reserve(_oneGroupMaxAlloc);
    const QualitySettingDB* const qualities = QualitySettingDB::Instance();
    if (const QualitySettingData* const quality = qualities ? qualities->GetNowQualitySettingData() : nullptr) {
        _updateEffectVisibleTime = quality->_updateBattleEffectVisibleTimer;
        _maxEnableCount = quality->_maxBattleEffectCount;
    }
    _nowUpdateEffectVisibleTime = 0;
    StartRoutine(LoadEffectInfo());
}

Engine::Routine EffectManager::LoadEffectInfo() {
    HOTFIX_ROUTINE(LoadEffectInfo);
    // The load belongs to the manager, so that it ends well even if this routine is stopped.
    if (!std::exchange(_isLoadingEffectInfo, true))
        LoadManager::Instance()->LoadResourceWithCallback<EffectInfos>(
            std::string(EffectInfos::Path).append(EffectInfos::FileNameWithExtension),
            {this, [this](auto& request) {
                 if (auto infos = request.LoadedAsset())
                     _effectInfos = std::move(infos);
                 else
                     Debug::LogError("effect infos loading failed!!!!!!!!", Log::LogTagEx::Effect);
                 // Cleared on failure as well, so that the wait below ends. _effectInfos is then
                 // still unset, and PlayWhenLoaded goes on waiting for it.
                 _isLoadingEffectInfo = false;
             }});
    co_await Engine::Until([this] { return !_isLoadingEffectInfo; });
}

const std::string& EffectManager::GetShortEffectPath(const std::string& path) {
    HOTFIX(GetShortEffectPath, path);
    // Each path is worked out once and then served from the cache.
    const auto [entry, isNew] = _getShortPath.try_emplace(path);
    if (isNew) {
        std::string_view name = path;
        // Prefix and extension are cut off separately and only where present, so a full path and a
        // short name both yield the same short name.
        if (name.starts_with(PrefixPath)) name.remove_prefix(PrefixPath.size());
        if (name.ends_with(PostfixExtension)) name.remove_suffix(PostfixExtension.size());
        entry->second = name;
    }
    return entry->second;
}

const std::string& EffectManager::GetFullEffectPath(const std::string& path) {
    HOTFIX(GetFullEffectPath, path);
    const auto [entry, isNew] = _getFullPath.try_emplace(path);
    // Going through the short name first keeps a path that is already full from getting its prefix
    // and extension twice.
    if (isNew) entry->second.append(PrefixPath).append(GetShortEffectPath(path)).append(PostfixExtension);
    return entry->second;
}

bool EffectManager::CanDirectPlay(const std::string& shortPath) const {
    HOTFIX(CanDirectPlay, shortPath);
    return _effectInfos && _preloadedEffect.contains(shortPath);
}

void EffectManager::PreloadEffectWithCallback(const std::string& path,
                                              Engine::Callback<void(Resource::PreloadTemplateRequest&)> callback) {
    HOTFIX(PreloadEffectWithCallback, path, callback);
    LoadManager::Instance()->PreloadTemplateWithCallback(GetFullEffectPath(path), KeepUntil::SceneChange,
                                                         {this, [this, path, callback](auto& request) {
                                                              _preloadedEffect.insert(GetShortEffectPath(path));
                                                              callback(request);
                                                          }});
}

int EffectManager::PlayEffect(PlayEffectParameter& param) {
    HOTFIX(PlayEffect, param);
    // Culling happens here only once: an effect that starts outside the viewport is refused, not
    // postponed. Without an active camera nothing is refused.
    if (!param.withoutCull && HasViewingCamera()) {
        const Engine::Vector3 origin = param.target ? param.target->GetTransform().Position() : Engine::Vector3();
        if (!_viewport.Contains(Engine::Vector2(_viewingCamera->WorldToViewportPoint(origin + param.position))))
            return Refused;
    }
    if (param.path.empty()) {
        Debug::LogError("if(string.IsNullOrEmpty(param.path)) ");
        return Refused;
    }
    const int key = ++_effectKey;
    // From here on the parameter holds the short name, which is the form _preloadedEffect is
    // searched by.
    param.path = GetShortEffectPath(param.path);
    const Proxy proxy = EffectProxy::Allocate(key, param);
    // Filed before the play begins, so that the key can already be recycled while the template is
    // loading.
    _keyToEffectProxieyDic.emplace(key, proxy);
    if (CanDirectPlay(param.path))
        DirectPlay(proxy);
    else
        proxy->waiting = StartRoutine(PlayWhenLoaded(proxy));
    return key;
}

Engine::Routine EffectManager::PlayWhenLoaded(Proxy proxy) {
    HOTFIX_ROUTINE(PlayWhenLoaded, proxy);
    co_await Engine::Until([this] { return _effectInfos != nullptr; });
    const std::string& name = proxy->Parameter().path;
    // Looked up only after the wait, since another request may have loaded the template by then.
    if (!_preloadedEffect.contains(name)) {
        const auto request = LoadManager::Instance()->PreloadTemplate(GetFullEffectPath(name), KeepUntil::SceneChange);
        co_await request;
        // A failed load is not noted, so the next play of this effect tries again.
        if (request->LoadedAsset) _preloadedEffect.insert(name);
    }
    // The handle is dropped before playing. Play may end the key, and TakeProxy would then stop
    // the very routine that is running here.
    proxy->waiting = {};
    DirectPlay(proxy);
}

void EffectManager::DirectPlay(Proxy proxy) {
    HOTFIX(DirectPlay, proxy);
    LoadManager* const loader = LoadManager::Instance();
    if (!loader) return;
    const std::string& name = proxy->Parameter().path;
    Engine::SceneObject* const instance = loader->InstantiateFromPreloadTemplate(GetFullEffectPath(name));
    if (!instance) return Debug::LogErrorFormat("effect loading failed !!! path: {0}", name);
    EffectRoot* const root = instance->Get<EffectRoot>();
    // OnFrame can only drive an EffectRoot, so an instance without one goes straight back to the
    // loader.
    if (!root) {
        Debug::LogErrorFormat("effect object doesn't have EffectRoot Component !!! path: {0}", name);
        return loader->Recycle(instance);
    }
    root->SetTimeScale(proxy->Parameter().timeScale);
    RegisterUpdate(*root);
    proxy->SetEffectRoot(*root);
    proxy->Play();
}

EffectManager::Proxy EffectManager::TakeProxy(int key) {
    HOTFIX(TakeProxy, key);
    // The entry leaves the dictionary before anything else happens, so a nested call with the same
    // key finds nothing and the effect is not ended twice.
    const auto entry = _keyToEffectProxieyDic.extract(key);
    if (!entry) return nullptr;
    // An effect recycled while it loads must not appear afterwards.
    entry.mapped()->waiting.Stop();
    return entry.mapped();
}

float EffectManager::RecycleEffect(int key, bool immediately) {
    HOTFIX(RecycleEffect, key, immediately);
    const Proxy proxy = TakeProxy(key);
    return proxy ? proxy->Recycle(immediately) : 0;
}

void EffectManager::ReplayEffect(int key) {
    HOTFIX(ReplayEffect, key);
    const auto entry = _keyToEffectProxieyDic.find(key);
    if (entry != _keyToEffectProxieyDic.end()) Proxy(entry->second)->Play();  // which may end the key
}

void EffectManager::EffectRootDestroy(EffectRoot& root) {
    HOTFIX(EffectRootDestroy, root);
    // The proxy is only taken out, not recycled, because its root is already being destroyed.
    TakeProxy(root.Key());
}

void EffectManager::UpdateCameraPlanes(Engine::Camera* camera) {
    HOTFIX(UpdateCameraPlanes, camera);
    // A null camera leaves the last one in use.
    if (camera) _viewingCamera = camera;
}

bool EffectManager::HasViewingCamera() const {
    HOTFIX(HasViewingCamera);
    return _viewingCamera && _viewingCamera->IsActiveAndEnabled();
}

void EffectManager::RegisterUpdate(EffectRoot& root) {
    HOTFIX(RegisterUpdate, root);
    // Clears an earlier place first, so that a root is updated only once per frame.
    UnRegisterUpdate(root);
    root._updatePlace = _registedDatas.size();
    _registedDatas.emplace_back(root);
}

void EffectManager::UnRegisterUpdate(EffectRoot& root) {
    HOTFIX(UnRegisterUpdate, root);
    const std::size_t place = root._updatePlace;
    // The place may be out of date, so the entry must also be this root. It is emptied and not
    // erased, which keeps the places of the others right and lets a root unregister in the middle
    // of OnFrame's loop.
    if (place < _registedDatas.size() && _registedDatas[place] == &root) _registedDatas[place] = nullptr;
}

void EffectManager::OnFrame() {
    HOTFIX(OnFrame);
    const float seconds = GetRuntime().Time().delta;
    // Walks backwards by index, so roots registered during an update land behind the loop and get
    // their first update in the next frame. An index also survives the list growing, which an
    // iterator might not.
    for (std::size_t place = _registedDatas.size(); place-- > 0;)
        if (EffectRoot* const root = _registedDatas[place]) root->OnUpdate(seconds);
    // Must come before UpdateEffectVisible, which uses the entries without checking them for null.
    SweepUpdateList();
    _nowUpdateEffectVisibleTime += seconds;
    if (_nowUpdateEffectVisibleTime < _updateEffectVisibleTime) return;
    UpdateEffectVisible();
    _nowUpdateEffectVisibleTime = 0;
}

void EffectManager::SweepUpdateList() {
    HOTFIX(SweepUpdateList);
    // If nothing was removed, the stored places are still right and need no renumbering.
    if (std::erase_if(_registedDatas, [](const auto& root) { return !root; }) == 0) return;
    for (std::size_t place = 0; place < _registedDatas.size(); ++place) _registedDatas[place]->_updatePlace = place;
}

void EffectManager::UpdateEffectVisible() {
    HOTFIX(UpdateEffectVisible);
    if (!HasViewingCamera()) return;
    constexpr float LastGroup = _maxRenderGroup - 1;
    for (EffectRoot* const root : _registedDatas | std::views::reverse) {
        const Engine::Vector3 seen = _viewingCamera->WorldToViewportPoint(root->GetTransform().Position());
        // Depth decides the group, cut down to a whole number: with a factor of 0.1, a depth of 25
        // gives 2.5 and so group 2. What is too far or outside the viewport shares the last group.
        const float group = _viewport.Contains(Engine::Vector2(seen))
                                ? std::min(LastGroup, std::abs(seen.z * _renderGroupBucketFactory))
                                : LastGroup;
        _renderEffectList[std::size_t(group)].push_back(root);
    }
    int shown = 0;
    for (auto& group : _renderEffectList) {
        for (EffectRoot* const root : group) {
            // The groups are visited from near to far, so when the limit is reached it is the
            // distant and unseen effects that are hidden.
            const bool isShown = root->EffectCantCulling() || shown <= _maxEnableCount;
            root->SetRenderVisible(isShown);
            // Effects that cannot be culled count as well, and so leave less room for those in
            // later groups.
            shown += isShown;
        }
        // Emptied for the next pass, so that no pointer to a root is kept between passes.
        group.clear();
    }
}

}  // namespace Utility::Effect
