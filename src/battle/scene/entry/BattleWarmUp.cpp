/*
 * Makes the objects of a battle once during loading, so that the fight finds them prepared.
 * DoLoadUnitTemplate leads: it preloads the driver's templates and creates one of each, and
 * outside PvE it then warms up units, shots and planes, whose effect paths gather in
 * _cachedEffectPath. From these follow the requests for effects and ship models. Their callbacks
 * count down and raise _effectPreloadFinish and _unitTemplateLoadFinish, possibly after the
 * routine itself has ended.
 */
#include "battle/scene/entry/BattleWarmUp.h"

#include <set>

#include "app/CommonNames.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/scene/views/ships/PlaneClient.h"
#include "battle/scene/views/ships/ShipClient.h"
#include "battle/scene/views/weapons/WeaponBase.h"
#include "battle/units/settings/BattleBuildingSetting.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/settings/ShipKindSettings.h"
#include "core/log/Debug.h"
#include "engine/loop/Log.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"
#include "resources/loading/LoadManager.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "tables/ships/ShipGroupSettings.h"

using Utility::Effect::EffectManager;
using Utility::Resource::KeepUntil;

namespace {

/// Instances of templates that exist side by side until this ends.
class Instances {
public:
    // Gives the instances back together at the end of the scope. Returned one by one, the same
    // object could serve the next request, and six shots would warm up just one.
    ~Instances() {
        for (Engine::SceneObject* const instance : _lent) LoadManager::Instance()->Recycle(instance);
    }

    /// What cannot be made is missing in the fight, which begins all the same.
    void Add(std::string_view path, int count, const std::function<void(Engine::SceneObject&)>& use = {}) {
        try {
            for (; count > 0; --count) {
                Engine::SceneObject* const instance = LoadManager::Instance()->InstantiateFromPreloadTemplate(path);
                // Stops at the first miss, as the same path would fail for the rest of the count
                // too.
                if (!instance) return Debug::LogErrorFormat("cachedShipFunc if (go != null) {0}", path);
                // Noted before it is used, so that it is recycled even if use throws.
                _lent.push_back(instance);
                if (use) use(*instance);
            }
        } catch (const std::exception&) {
            Debug::LogErrorFormat("The view {0} cannot be made: {1}", path, Engine::ExceptionText());
        }
    }
    /// Notes the effects that each may play, too.
    template <class View>
    void Add(std::string_view path, int count, std::vector<std::string>& effects) {
        Add(path, count, [&effects](Engine::SceneObject& instance) {
            if (auto* const view = instance.Get<View>()) view->CollectEffectPath(effects);
        });
    }

private:
    std::vector<Engine::SceneObject*> _lent;
};

}  // namespace

Engine::Routine BattleWarmUp::DoLoadUnitTemplate() {
    HOTFIX_ROUTINE(DoLoadUnitTemplate);
    constexpr int workerShip = 10005;
    Core::Stopwatch timer;
    const int countBefore = _loadingCount;
    const Engine::RoutineHandle preloading = _entry.StartTask(_battleModuleDriver->PreloadTemplates());
    // Polled frame by frame instead of awaited, so that the progress moves meanwhile.
    while (!preloading.IsDone()) {
        // Set from the starting count, not added to, because the driver reports a running total:
        // with 4 before and 10 preloaded it is 14, however often it is read.
        _loadingCount = countBefore + _battleModuleDriver->PreloadedCount();
        co_await Engine::NextFrame();
    }
    BattleLoading::LogTime("PreloadTemplates", timer);
    DoCreateCachedTemplate();
    // Gives the loading screen a frame after the instances were made in one go.
    co_await Engine::NextFrame();
    BattleLoading::LogTime("DoCreateCachedTemplate", timer);

    ++_loadingCount;
    if (const auto* const worker = TableManager::ShipResourcesSettings::Get(workerShip))
        LoadManager::Instance()->PreloadTemplate(worker->Path, KeepUntil::SceneChange);
    if (_battleModuleDriver->IsPVE()) {
        // A PvE battle makes no further requests, so no callback would raise these flags.
        _effectPreloadFinish = _unitTemplateLoadFinish = true;
        co_return;
    }
    std::vector<UnitPair> pairs;
    _battleModuleDriver->GetAllUnitPairs(pairs);
    const auto& configuration = GameLogic::BattleModule::ModuleConfiguration::SharedInstance;
    // Without pairs, WarmUpUnits adds no effects, and PreloadShips finds no models and raises its
    // flag at once.
    if (configuration && configuration->serverInstanceMode) pairs.clear();
    WarmUpUnits(pairs);
    BattleLoading::LogTime("WarmUpUnits", timer);
    // Has to follow WarmUpUnits, which gathers the effect paths.
    PreloadEffects();
    PreloadShips(pairs);
}

void BattleWarmUp::DoCreateCachedTemplate() {
    HOTFIX(DoCreateCachedTemplate);
    Instances instances;
    for (const std::string& path : _battleModuleDriver->PreloadTemplatesList()) instances.Add(path, 1);
}

/// Without units of the simulation: those would take numbers that the server's run gives to others.
void BattleWarmUp::WarmUpUnits(const std::vector<UnitPair>& pairs) {
    HOTFIX(WarmUpUnits, pairs);
    // Lives through the whole loop, so two ships of one template need two instances side by side.
    Instances instances;
    const auto addShots = [&](const GameLogic::WeaponSetting* weapon, int count) {
        if (weapon) instances.Add<BattleField::WeaponBase>(weapon->TemplatePath, count, _cachedEffectPath);
    };
    for (const auto& [info, setting] : pairs) {
        if (info->UnitType == GameLogic::UnitType::AttackableBuilding)
            addShots(GameLogic::As<GameLogic::BattleBuildingSetting>(setting.Get())->WeaponSetting.Get(), 1);
        const auto* const ship = GameLogic::As<GameLogic::ShipInfo>(info.Get());
        if (!ship) continue;
        instances.Add<ShipClient>(setting->TemplatePath, 1, _cachedEffectPath);
        // Counts what a ship may have in the air at once: a carrier with 4 planes adds 1 + 4 = 5
        // instances, a submarine 1 + 1 = 2 if it has a weapon, another armed ship 1 + 6 = 7.
        if (const auto* const carrier = GameLogic::As<GameLogic::AirCraftCarrierSetting>(setting.Get()))
            instances.Add<PlaneClient>(carrier->AirplaneSetting->TemplatePath, carrier->AirplaneSetting->PlaneCount,
                                       _cachedEffectPath);
        else
            addShots(ship->WeaponSetting.Get(), ship->UnitType == GameLogic::UnitType::Submarine ? 1 : 6);
    }
}

void BattleWarmUp::PreloadEffects() {
    HOTFIX(PreloadEffects);
    // The set drops duplicates: of the paths a, b, a, two are requested.
    const std::set<std::string> paths(_cachedEffectPath.begin(), _cachedEffectPath.end());
    // Flag and count are set before the first request, since a callback could come from within it.
    // With no paths no callback comes, so the flag goes up here.
    _effectPreloadFinish = paths.empty();
    _totalEffectCount = int(paths.size());
    for (const std::string& path : paths)
        EffectManager::Instance()->PreloadEffectWithCallback(path,
                                                             {&_entry, [this](auto&&...) { EffectPreloadDone(); }});
}

void BattleWarmUp::EffectPreloadDone() {
    HOTFIX(EffectPreloadDone);
    ++_loadingCount;
    if (--_totalEffectCount > 0) return;
    Instances instances;
    // Goes through the list with its duplicates, not the set: an effect noted three times gets
    // three instances side by side.
    for (const std::string& path : _cachedEffectPath)
        instances.Add(EffectManager::Instance()->GetFullEffectPath(path), 1);
    _effectPreloadFinish = true;
}

void BattleWarmUp::PreloadShips(const std::vector<UnitPair>& pairs) {
    HOTFIX(PreloadShips, pairs);
    // Models that are kept are answered inside the request, so all are counted first.
    std::set<std::pair<GameLogic::UnitType, int>> models;
    // Ships of the same type and level share one request, so three alike count as one model.
    for (const auto& [info, setting] : pairs)
        if (const auto* const ship = GameLogic::As<GameLogic::ShipInfo>(info.Get()))
            models.emplace(ship->UnitType, ship->ShipLevel);
    // With no ships there is nothing to wait for, and no callback to raise the flag.
    _unitTemplateLoadFinish = models.empty();
    _totalShipDataCount = int(models.size());
    for (const auto& [type, level] : models)
        AvatarResourceManager::Instance()->GetAvatarData(type, level,
                                                         {&_entry, [this](auto&&...) { DoCheckAvatarLoadDone(); }});
}

void BattleWarmUp::DoCheckAvatarLoadDone() {
    HOTFIX(DoCheckAvatarLoadDone);
    ++_loadingCount;
    // With two models, the first callback leaves 1 and the flag false, the second leaves 0 and
    // raises it.
    _unitTemplateLoadFinish = --_totalShipDataCount == 0;
}
