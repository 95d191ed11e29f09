#pragma once

#include <chrono>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "core/types/EnumNames.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/Assets.h"
#include "engine/object/Scene.h"
#include "resources/loading/AssetRequest.h"
#include "resources/loading/InstancePool.h"
#include "resources/loading/PreloadRequest.h"

namespace Utility::Resource {

class LoadSceneRequest;
class ReuseableSceneObject;

/// May keep instances of templates from being handed out, and adjust new ones.
class IFiterInterface {
public:
    virtual ~IFiterInterface() = default;
    /// Whether no instance of the template may be handed out.
    virtual bool IsFilter(std::string_view path) const = 0;
    virtual void OnAfterObject(const std::string& path, Engine::SceneObject& sceneObject) = 0;
};

struct LoadOptions {
    int tag = -1;                 ///< comes back with the request
    bool isFromResource = false;  ///< from the built-in content, even where bundles are in use
    int priority = 0;             ///< anything but 0 goes before all normal loads
};

/// How long something that was loaded ahead is kept.
enum class KeepUntil { SceneChange, Unloaded };

/// Loads assets by path, keeps them until the scene changes, and lends instances of templates.
///
///     LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(
///         path, {this, [this](auto& request) { icon->SetSprite(request.LoadedAsset()); }});
///
///     const auto request = LoadManager::Instance()->LoadResource<Engine::TextAsset>(path);
///     co_await request;
///     if (const auto text = request->LoadedAsset()) ...
///
/// Loads are queued, and a bounded number of them starts in each frame. Those of one path that overlap share the work.
class LoadManager : public Singleton<LoadManager> {
public:
    // Assets. T is a class of assets, or a component class: then it is the component on the template at the path.

    /// Never null; the request always ends.
    template <class T>
    Counted<AssetRequestBase<T>> LoadResource(const std::string& path, const LoadOptions& options = {}) {
        return StartRequest<T>(path, options, {});
    }
    /// Calls back once, also when there is no such asset. An empty path is ignored.
    template <class T>
    void LoadResourceWithCallback(const std::string& path, typename AssetRequestBase<T>::FinishEventHandler onLoaded,
                                  const LoadOptions& options = {}) {
        if (!path.empty()) StartRequest<T>(path, options, std::move(onLoaded));
    }
    /// Inside the call, from the built-in content. Null when there is no such asset.
    template <class T>
    static std::shared_ptr<T> LoadResourceDirectly(const std::string& path) {
        return AssetAs<T>(Engine::Service<Engine::Assets>().LoadNow<StoredAs<T>>(BuiltInNameOf(path)));
    }
    /// The built-in content is asked without the extension. A path to a member, "Fleet.model#Tug", stays whole.
    static std::string_view BuiltInNameOf(std::string_view path) {
        return path.find('#') == path.npos ? Engine::WithoutExtension(path) : path;
    }

    /// While the game is made, a window or a stage may come as a scene of its own and not as a template.
    static bool ComesAsScene(const std::string& name);
    using SceneCallback = Engine::Callback<void(bool isOk, const std::string& scenePath, Engine::LoadScene mode)>;
    Counted<LoadSceneRequest> LoadScene(const std::string& sceneName, Engine::LoadScene mode,
                                        SceneCallback callback = {});

    // Assets that are kept, by path in any case of letters. What comes from a bundle is kept until the scene changes.

    template <class T>
    std::shared_ptr<T> GetPreloadedResource(const std::string& path) const {
        return AssetAs<T>(GetPreloadedResource(path, AssetClass::Of<T>()));
    }
    /// Null, with an error in the log, when the asset is of another class.
    std::shared_ptr<Engine::Asset> GetPreloadedResource(const std::string& path, const AssetClass& assetClass) const;
    /// An asset that is kept under the path already stays.
    void AddPreloadedResource(const std::string& path, std::shared_ptr<Engine::Asset> asset, KeepUntil keepUntil);
    void UnloadPreloadedResource(const std::string& path);
    /// Null for an empty path.
    Counted<PreloadResourceRequest> PreloadResource(const std::string& path, KeepUntil keepUntil);
    void PreloadResourceWithCallback(const std::string& path, KeepUntil keepUntil,
                                     Engine::Callback<void(PreloadResourceRequest&)> onLoaded);

    // Templates that are kept, by their exact path.

    /// Null for an empty path.
    Counted<PreloadTemplateRequest> PreloadTemplate(const std::string& path, KeepUntil keepUntil);
    void PreloadTemplateWithCallback(const std::string& path, KeepUntil keepUntil,
                                     Engine::Callback<void(PreloadTemplateRequest&)> onLoaded);
    /// Null for an empty list. Empty paths are passed over.
    Counted<PreloadTemplatesRequest> PreloadTemplates(std::vector<std::string> paths, KeepUntil keepUntil);
    void PreloadTemplatesWithCallback(std::vector<std::string> paths, KeepUntil keepUntil,
                                      Engine::Callback<void(PreloadTemplatesRequest&)> onLoaded);
    std::shared_ptr<Engine::Template> GetPreloadedTemplate(const std::string& path) const;
    bool IsTemplatePreloaded(const std::string& path) const { return GetPreloadedTemplate(path) != nullptr; }
    /// False when a template is kept under the path already; that one stays.
    bool AddPreloadedTemplate(const std::string& path, std::shared_ptr<Engine::Template> loaded, KeepUntil keepUntil);
    /// Ends the instances as well: idle ones at once, others when they are given back.
    void UnloadTemplates(const std::string& path);

    /// Drops all assets and templates that are kept.
    void UnloadAllPreload();

    // Instances of the templates that are kept.

    /// An instance that was given back, or a new one, at the root of the active scene. Null without a template.
    Engine::SceneObject* InstantiateFromPreloadTemplate(std::string_view path);
    /// Takes the instance back at the end of the frame.
    void Recycle(ReuseableSceneObject* reuseableSceneObject);
    /// The same; an object that was never lent is destroyed.
    void Recycle(Engine::SceneObject* sceneObject);
    /// The instance is then like any other object.
    void RemoveReuseableSceneObject(ReuseableSceneObject* reuseableSceneObject);
    void RemoveReuseableSceneObject(Engine::SceneObject* sceneObject);

    Engine::Ref<IFiterInterface> FilterInterface;

    // For developers.
    int TemplateCount() const { return int(_pathToTemplateRecordMap.size()); }
    int ResourceCount() const { return int(_pathToResourceRecordMap.size()); }
    int LoadedInstanceTypeCount() const { return _instances->TypeCount(); }
    int LoadedAssetCount() const { return int(_pathToCachedRequest.size()); }
    int LoadedInstancePoolCount() const { return _instances->Count(); }

    // For what loads on behalf of the manager.
    NESTED_NAMED_ENUM(LoadManagerType, Asset = 0, Bundle = 1, Scene = 2);
    /// Logs how long a load took.
    static void AddInfo(LoadManagerType loadType, const std::string& assetName, std::chrono::nanoseconds time);
    /// Every load that was started tells its end, which makes room for others.
    void LoadFinish(const IAssetRequestExcute& request);

    void OnFrame() override;
    void OnLateFrame() override { _instances->TakeBack(); }

protected:
    void OnAwake() override;

private:
    using RequestList = std::deque<Counted<IAssetRequestExcute>>;
    /// An asset in the care of the manager.
    template <class T>
    struct Record {
        std::shared_ptr<T> asset;
        KeepUntil keepUntil;
    };
    template <class T>
    using RecordMap = std::map<std::string, Record<T>>;

    template <class T>
    Counted<AssetRequestBase<T>> StartRequest(const std::string& path, const LoadOptions& options,
                                              typename AssetRequestBase<T>::FinishEventHandler onLoaded) {
        auto request = CreateRequest<T>(path, options, std::move(onLoaded));
        Enqueue(request, options.priority);
        return request;
    }
    template <class T>
    Counted<AssetRequestBase<T>> CreateRequest(const std::string& path, const LoadOptions& options,
                                               typename AssetRequestBase<T>::FinishEventHandler onLoaded) {
        ++_uniqueKey;
        if (auto running = FindRequestToShare(path, typeid(T), options.priority))
            return WaitRequest<T>::Allocate(std::move(running), std::move(onLoaded));
        auto request = AssetRequest<T>::Allocate(path, options.tag, _uniqueKey, options.priority,
                                                 options.isFromResource, std::move(onLoaded));
        _pathToCachedRequest.try_emplace(path, request);
        return request;
    }
    Counted<IAssetRequest> FindRequestToShare(const std::string& path, std::type_index type, int priority);
    void Enqueue(Counted<IAssetRequestExcute> request, int priority);
    /// Starts the first request of the waiting list.
    void StartFirst(RequestList& waiting, RequestList& running);

    template <class T>
    Counted<PreloadRequest<T>> StartPreload(RecordMap<T>& records, const std::string& key, const std::string& path,
                                            KeepUntil keepUntil, Engine::Callback<void(PreloadRequest<T>&)> onLoaded);
    template <class T>
    Engine::Routine Preload(RecordMap<T>& records, std::string key, Counted<PreloadRequest<T>> request,
                            KeepUntil keepUntil, Engine::Callback<void(PreloadRequest<T>&)> onLoaded);
    Engine::Routine PreloadInTurn(Counted<PreloadTemplatesRequest> request, KeepUntil keepUntil,
                                  Engine::Callback<void(PreloadTemplatesRequest&)> onLoaded);

    void OnEnterEmptyScene();

    Scene::ChangeSceneListener _changeSceneListener;

    RequestList _waitExecuteAssetRequestList, _waitExecuteAssetRequestList_HighPriority;
    RequestList _nowExecuteAssetRequestList, _nowExecuteAssetRequestList_HighPriority;
    std::unordered_map<std::string, Counted<IAssetRequest>> _pathToCachedRequest;  ///< those that others can share
    int _uniqueKey = 0;

    RecordMap<Engine::Asset> _pathToResourceRecordMap;  ///< by paths in lower case
    RecordMap<Engine::Template> _pathToTemplateRecordMap;
    std::unique_ptr<InstancePool> _instances;
};

}  // namespace Utility::Resource
