// The models of all that may stand on the world map, which the tile objects find ready.

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "resources/loading/LoadManager.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"

using Utility::Resource::LoadManager;

namespace {

/// What the whole process shares.
struct TileModels {
    // Holds the requests of the last PreLoadObject; both progress counts are read from it.
    std::vector<Utility::Resource::Counted<Utility::Resource::PreloadTemplateRequest>> requests;
    bool hasPrecreated = false;
};

void Preload(const TableManager::BuildingResourcesSetting* model) {
    if (!model) return;
    auto request = LoadManager::Instance()->PreloadTemplate(model->Path, Utility::Resource::KeepUntil::Unloaded);
    // A missing model or an empty request adds nothing, so the total counts just what was really
    // asked for.
    if (request) Engine::Service<TileModels>().requests.push_back(std::move(request));
}

/// Instances come back at the end of the frame, so this leaves as many in the pool.
void MakeReady(const TableManager::BuildingResourcesSetting* model, int count) {
    LoadManager& loader = *LoadManager::Instance();
    // Stops at once for a model that is not preloaded, so nothing is instantiated from a template
    // that is not there.
    for (; model && count > 0 && loader.IsTemplatePreloaded(model->Path); --count)
        loader.Recycle(loader.InstantiateFromPreloadTemplate(model->Path));
}

bool StandsOnMap(const TableManager::WorldBuildingSetting& building) {
    // Both ends belong to the range, which relies on the order of the enumerators: a new type
    // takes part if its value falls between them.
    return building.Type >= int(EWorldBuildingType::ePLAYER_CAPITAL) &&
           building.Type <= int(EWorldBuildingType::eFACILITIES_RANK_5);
}

}  // namespace

void DynamicObjectInWorldController::PreLoadObject() {
    HOTFIX_STATIC(DynamicObjectInWorldController, PreLoadObject);
    // Starting over drops the earlier requests, so the counts do not add up over several calls. It
    // leaves hasPrecreated as it is.
    Engine::Service<TileModels>().requests.clear();
    for (const auto& level : TableManager::WorldBuildingLevelSettings::GetAll()) Preload(level.ResourcesSetting());
    const auto preloadFields = [](const auto& fields) {
        for (const auto& field : fields) {
            Preload(field.ResourcesSetting());
            Preload(field.ResourcesSetting2());
        }
    };
    preloadFields(TableManager::ResourceTileSettings::GetAll());
    preloadFields(TableManager::SuperResourceTileSettings::GetAll());
}

// Meant to be set against TotalPreloadCount. Both are 0 before PreLoadObject has run, so a caller
// that divides them must allow for that.
int DynamicObjectInWorldController::PreloadedCount() {
    HOTFIX_STATIC(DynamicObjectInWorldController, PreloadedCount);
    return int(std::ranges::count_if(Engine::Service<TileModels>().requests,
                                     [](const auto& request) { return request->IsDone(); }));
}

int DynamicObjectInWorldController::TotalPreloadCount() {
    HOTFIX_STATIC(DynamicObjectInWorldController, TotalPreloadCount);
    return int(Engine::Service<TileModels>().requests.size());
}

void DynamicObjectInWorldController::PreCreateObject() {
    HOTFIX_STATIC(DynamicObjectInWorldController, PreCreateObject);
    // The flag is set on the first call, whatever that call manages to make. It should therefore
    // come after the preloads are done: models that are not ready are skipped, and a later call
    // does not make up for them.
    if (std::exchange(Engine::Service<TileModels>().hasPrecreated, true)) return;
    constexpr int Few = 1, Many = 3;  // ports, towers and fields are common
    for (const auto& level : TableManager::WorldBuildingLevelSettings::GetAll()) {
        const auto* const building = TableManager::WorldBuildingSettings::Get(level.WorldBuildingId());
        if (!building || !StandsOnMap(*building)) continue;
        // Types up to eTOWER get three instances and the later ones one, so this too depends on
        // the enumerators' order. Levels are handled row by row: two rows that share a common
        // model ask for 3 + 3 = 6 of it.
        MakeReady(level.ResourcesSetting(), building->Type <= int(EWorldBuildingType::eTOWER) ? Many : Few);
    }
    for (const auto& field : TableManager::ResourceTileSettings::GetAll()) {
        MakeReady(field.ResourcesSetting(), Many);
        MakeReady(field.ResourcesSetting2(), Few);
    }
    for (const auto& field : TableManager::SuperResourceTileSettings::GetAll()) {
        // One of either model here, so a row asks for two instances at most, against 3 + 1 = 4 for
        // an ordinary field.
        MakeReady(field.ResourcesSetting(), Few);
        MakeReady(field.ResourcesSetting2(), Few);
    }
}
