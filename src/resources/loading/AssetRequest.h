#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <utility>

#include "core/memory/RefCountedObject.h"
#include "engine/loop/Routine.h"
#include "engine/object/Callback.h"
#include "resources/loading/AssetClass.h"
#include "resources/loading/AssetRoutes.h"

namespace Utility::Resource {

using MemoryManagement::Counted;

/// What the queues of the load manager hold and start.
class IAssetRequestExcute : public MemoryManagement::IYieldable {
public:
    virtual Engine::Routine Execute() = 0;
    /// For the log.
    virtual const std::string& LoadAssetName() const = 0;
};

/// The load of one asset, whatever its class.
class IAssetRequest : public IAssetRequestExcute {
public:
    /// The class that was asked for.
    virtual std::type_index AssetType() const = 0;
    bool IsDone() const final { return _isDone; }
    /// Null until the load is done, and when there is no such asset. For a component it is the template.
    const std::shared_ptr<Engine::Asset>& AssetObject() const { return _assetObject; }
    /// As given by the caller.
    int Tag() const { return _tag; }
    const std::string& Path() const { return _path; }
    /// Tells the loads of this process apart.
    int Index() const { return _index; }
    /// 0 is normal, anything else goes first.
    int Priority() const { return _priority; }

    const std::string& LoadAssetName() const final { return _path; }

protected:
    void Initialize(std::string path, int tag, int index, int priority);
    void ForgetAsset() { _assetObject.reset(); }
    /// The routine of a load of its own.
    Engine::Routine LoadBy(const AssetRoutes& routes, AssetClass assetClass);
    /// The routine of a load that takes over what another one finds.
    Engine::Routine ShareResultOf(Counted<IAssetRequest>& other, AssetClass assetClass);
    virtual void LoadFinished() = 0;

private:
    void Finish();

    std::shared_ptr<Engine::Asset> _assetObject;
    bool _isDone = false;
    int _tag = -1;
    std::string _path;
    int _index = 0;
    int _priority = 0;
};

/// The load of an asset or component of class T: `co_await` it or give a callback. It always ends, also without an
/// asset, and cannot be cancelled; whoever does not need the result any more just lets go of it.
template <class T>
class AssetRequestBase : public IAssetRequest {
public:
    using FinishEventHandler = Engine::Callback<void(AssetRequestBase&)>;

    std::type_index AssetType() const final { return typeid(T); }
    /// Null until the load is done, and when there is no such asset.
    std::shared_ptr<T> LoadedAsset() const { return AssetAs<T>(AssetObject()); }

protected:
    void LoadFinished() final { std::exchange(loadFinishDelegate, {})(*this); }

    FinishEventHandler loadFinishDelegate;
};

/// A pooled request of the class Request, which says how it loads.
template <class Request, class T>
class AssetRequestExecuteBase : public MemoryManagement::YieldableRefCountedObject<Request, AssetRequestBase<T>> {
public:
    static constexpr int ReserveSize = 100;

private:
    void OnRelease() override {
        if (this->UseCount() == 0) this->ForgetAsset();
        AssetRequestExecuteBase::RefCountedObject::OnRelease();
    }
};

/// Finds the asset by the routes of the load configuration.
template <class T>
class AssetRequest final : public AssetRequestExecuteBase<AssetRequest<T>, T> {
public:
    static Counted<AssetRequest> Allocate(std::string path, int tag, int uniqueKey, int priority, bool isFromResource,
                                          typename AssetRequestBase<T>::FinishEventHandler onFinish) {
        auto request = AssetRequest::RefCountedObject::Allocate();
        request->Initialize(std::move(path), tag, uniqueKey, priority);
        request->_routes.Initialize(isFromResource);
        request->loadFinishDelegate = std::move(onFinish);
        return request;
    }

    Engine::Routine Execute() override { return this->LoadBy(_routes, AssetClass::Of<T>()); }

private:
    AssetRoutes _routes;
};

/// Stands in for a further load of a path that is being loaded.
template <class T>
class WaitRequest final : public AssetRequestExecuteBase<WaitRequest<T>, T> {
public:
    static Counted<WaitRequest> Allocate(Counted<IAssetRequest> assetRequest,
                                         typename AssetRequestBase<T>::FinishEventHandler onFinish) {
        auto request = WaitRequest::RefCountedObject::Allocate();
        request->Initialize(assetRequest->Path(), assetRequest->Tag(), assetRequest->Index(), assetRequest->Priority());
        request->_assetRequest = std::move(assetRequest);
        request->loadFinishDelegate = std::move(onFinish);
        return request;
    }

    Engine::Routine Execute() override { return this->ShareResultOf(_assetRequest, AssetClass::Of<T>()); }

private:
    Counted<IAssetRequest> _assetRequest;
};

}  // namespace Utility::Resource
