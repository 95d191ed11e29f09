#include "world/scene/entry/WorldMapPreloadData.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(WorldMapPreloadData);

void WorldMapPreloadData::Unload() {
    const auto unload = [](auto&... references) { (references->Unload(), ...); };
    unload(worldMapData, empireObject, staticObjectController, worldSceneCamera, worldMapShipFactory, AircraftCarrier,
           BattleShip, Destroyer, Submarine, Scout, Cargo, MarchCtrlTemplate, LineRenderTemplate, MeshRenderTemplate);
}
