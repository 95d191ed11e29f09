/*
 * Answers requests for ship model data out of AvatarShipLevelInfo assets, cached by path. A
 * request builds the path and a serve function, then runs it at once on a kept asset or hands it
 * to Load, which waits for the asset, caches it and runs the same function. GetAvatarPartData only
 * looks in the cache, so it depends on an earlier request having filled it. The part lists are
 * members shared between requests, and they are emptied together with the cache when the empty
 * scene is entered.
 */
#include "ships/scene/models/AvatarResourceManager.h"

#include "app/scenes/SceneManager.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"
#include "ships/scene/models/AvatarShipLevelInfo.h"

ENGINE_COMPONENT(AvatarResourceManager);

namespace {

/// A copy of the configuration with its defaults, which the caller's own gets as well.
std::optional<AvatarConfig> Completed(AvatarConfig* config, GameLogic::UnitType unitType) {
    // Without a configuration the result is empty, which later means normal detail and a null
    // pointer for CollectTemplates.
    if (!config) return {};
    config->HandleDefaultValue(unitType);
    // A copy is needed because the answer may come frames later, when the caller's object may have
    // changed or gone.
    return *config;
}

bool AsksForHighDetail(const std::optional<AvatarConfig>& config) {
    return config && config->useHighPoly;
}

/// One model that cannot be built must not stop whoever asks for many.
template <class Serve>
auto DroppingExceptions(Serve serve) {
    // The guard covers both the collecting of templates and the caller's callback inside serve.
    return [serve = std::move(serve)](const AvatarShipLevelInfo& info) {
        try {
            serve(info);
        } catch (const std::exception&) {
        }
    };
}

}  // namespace

void AvatarResourceManager::Initialize() {
    HOTFIX(Initialize);
    // The flag is set only on the instance that is the singleton. A repeated call returns here, so
    // the listener is not added twice.
    if (Instance() != this || std::exchange(_isInitialized, true)) return;
    _listener.OnEnterEmptyScene = {this, [this](auto&&...) { OnEnterEmptyScene(); }};
    Utility::Scene::SceneManager::Instance()->AddSceneChangeListener(_listener);
}

void AvatarResourceManager::OnSingletonDestroy() {
    HOTFIX(OnSingletonDestroy);
    // The scene manager may already be gone when this singleton ends.
    if (auto* const scenes = Utility::Scene::SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
}

void AvatarResourceManager::OnEnterEmptyScene() {
    HOTFIX(OnEnterEmptyScene);
    for (auto* list : {&_staticParts, &_dynamicParts, &_weaponParts, &_armorParts, &_otherParts, &_engineParts})
        list->clear();
    // From here GetAvatarPartData returns false until a new load has filled the cache.
    _cache.clear();
}

void AvatarResourceManager::GetAvatarData(GameLogic::UnitType unitType, int shipLevel, DataCallback finishCallback,
                                          AvatarConfig* config) {
    HOTFIX(GetAvatarData, unitType, shipLevel, finishCallback, config);
    const std::optional<AvatarConfig> wanted = Completed(config, unitType);
    const auto serve = DroppingExceptions([this, wanted, finishCallback](const AvatarShipLevelInfo& info) {
        if (!finishCallback) return;
        // Emptied first, so that nothing from the previous request is passed on.
        _staticParts.clear();
        _dynamicParts.clear();
        info.CollectTemplates(_staticParts, _dynamicParts, wanted ? &*wanted : nullptr);
        finishCallback(AsksForHighDetail(wanted) ? info.BaseShip_high : info.BaseShip, _staticParts, _dynamicParts,
                       info.OtherGO);
    });
    const std::string path = AvatarShipLevelInfo::PathOf(unitType, shipLevel, AsksForHighDetail(wanted));
    // The local pointer shares ownership, so the asset outlives the callback even if the cache is
    // cleared meanwhile.
    if (const InfoPtr info = Kept(path)) return serve(*info);
    StartRoutine(Load(path, serve));
}

void AvatarResourceManager::GetSeparateAvatarData(GameLogic::UnitType unitType, int shipLevel, ActionT6 finishCallback,
                                                  AvatarConfig* config) {
    HOTFIX(GetSeparateAvatarData, unitType, shipLevel, finishCallback, config);
    const std::optional<AvatarConfig> wanted = Completed(config, unitType);
    const auto serve = [this, wanted, finishCallback](const AvatarShipLevelInfo& info) {
        if (!finishCallback) return;
        for (auto* list : {&_weaponParts, &_armorParts, &_otherParts, &_engineParts}) list->clear();
        info.CollectTemplates(_weaponParts, _armorParts, _otherParts, _engineParts, wanted ? &*wanted : nullptr);
        finishCallback(AsksForHighDetail(wanted) ? info.BaseShip_high : info.BaseShip, _weaponParts, _armorParts,
                       _otherParts, _engineParts, info.OtherGO);
    };
    const std::string path = AvatarShipLevelInfo::PathOf(unitType, shipLevel, AsksForHighDetail(wanted));
    if (const InfoPtr info = Kept(path)) return serve(*info);
    // Only the loaded answer is guarded here; when the asset was kept, an exception from serve
    // reaches the caller, unlike in GetAvatarData.
    StartRoutine(Load(path, DroppingExceptions(serve)));
}

bool AvatarResourceManager::GetAvatarPartData(GameLogic::UnitType unitType, int shipLevel, int partID, int quality,
                                              ModelTemplates& templates, bool useHighPoly) const {
    HOTFIX(GetAvatarPartData, unitType, shipLevel, partID, quality, templates, useHighPoly);
    const InfoPtr info = Kept(AvatarShipLevelInfo::PathOf(unitType, shipLevel, useHighPoly));
    if (info) info->CollectPartTemplates(templates, partID, quality, useHighPoly);
    return info != nullptr;
}

void AvatarResourceManager::GetAvatarUsedMaterial(GameLogic::UnitType unitType, int shipLevel, bool useHighPoly,
                                                  MaterialsCallback onMaterials) {
    HOTFIX(GetAvatarUsedMaterial, unitType, shipLevel, useHighPoly, onMaterials);
    // The callback gets a reference to the asset's own list, so whoever needs the materials later
    // must copy them.
    const auto serve = [onMaterials](const AvatarShipLevelInfo& info) { onMaterials(info.usedMaterials); };
    const std::string path = AvatarShipLevelInfo::PathOf(unitType, shipLevel, useHighPoly);
    if (const InfoPtr info = Kept(path)) return serve(*info);
    StartRoutine(Load(path, serve));
}

AvatarResourceManager::InfoPtr AvatarResourceManager::Kept(const std::string& path) const {
    const auto found = _cache.find(path);
    return found == _cache.end() ? nullptr : found->second;
}

// Both parameters are taken by value because the routine goes on after its caller has returned;
// references to the caller's locals would dangle after the wait.
Engine::Routine AvatarResourceManager::Load(std::string path, Serve serve) {
    HOTFIX_ROUTINE(Load, path, serve);
    const auto request = Utility::Resource::LoadManager::Instance()->LoadResource<AvatarShipLevelInfo>(path);
    co_await request;
    if (const InfoPtr info = request->LoadedAsset()) {
        // If two requests load the same path at once, the first entry stays and the second emplace
        // changes nothing. Caching comes before serving, so a callback that swaps parts at once
        // already finds the asset.
        _cache.emplace(path, info);
        serve(*info);
    } else {
        // A failed load is not cached, so the next request for the path tries again.
        GetRuntime().GetLog().Write(Engine::LogLevel::Error,
                                    "AvatarShipLevelInfo if (request.LoadedAsset == null) " + path);
        // The loading of a battle counts the answers.
        serve(AvatarShipLevelInfo());
    }
}
