/*
 * Finds the route record of a building by searching the list in order, so the first of several
 * equal ids wins.
 */
#include "base/scene/ambience/folk/BuildingFolkRouteInfo.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(BuildingFolkRouteInfo);

const BuildingFolkRouteBind* BuildingFolkRouteInfo::GetFolkRouteBind(int buildingId) const {
    HOTFIX(GetFolkRouteBind, buildingId);
    for (const auto& bind : _routeBinds)
        if (bind->buildingId == buildingId) return &*bind;
    return nullptr;
}
