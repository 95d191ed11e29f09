/*
 * Carries one load from its start to its callback, either through the routes or by waiting for
 * another request. Both ways end in Finish, with the asset left null when nothing suitable was
 * found.
 */
#include "resources/loading/AssetRequest.h"

#include "core/log/Debug.h"
#include "core/types/Stopwatch.h"
#include "resources/loading/LoadManager.h"

namespace Utility::Resource {

void IAssetRequest::Initialize(std::string path, int tag, int index, int priority) {
    _assetObject.reset();
    _isDone = false;
    _tag = tag;
    _path = std::move(path);
    _index = index;
    _priority = priority;
}

Engine::Routine IAssetRequest::LoadBy(const AssetRoutes& routes, AssetClass assetClass) {
    // Keeps the request in use until the routine ends, even when the caller lets go of it.
    const Counted<IAssetRequest> self(this);
    const Core::Stopwatch watch;
    co_await routes.Load(_path, assetClass, _assetObject);
    LoadManager::AddInfo(LoadManager::LoadManagerType::Asset, _assetObject ? _assetObject->name : _path + " Not Found",
                         watch.Elapsed());
    Finish();
}

Engine::Routine IAssetRequest::ShareResultOf(Counted<IAssetRequest>& other, AssetClass assetClass) {
    const Counted<IAssetRequest> self(this);
    // Moved out of the member, so this hold on the other request ends with the routine.
    const Counted<IAssetRequest> awaited = std::move(other);
    co_await Engine::NextFrame();
    co_await awaited;
    if (assetClass.isIn(awaited->AssetObject()))
        _assetObject = awaited->AssetObject();
    else if (awaited->AssetObject())
        CommonUtility::Debug::LogWarning("type error!!!", Log::LogTagEx::Resource);
    Finish();
}

void IAssetRequest::Finish() {
    // Set first, so that the manager and the callback already see a finished request.
    _isDone = true;
    if (auto* const loadManager = LoadManager::Instance()) loadManager->LoadFinish(*this);
    LoadFinished();
}

}  // namespace Utility::Resource
