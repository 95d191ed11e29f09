#pragma once

#include "engine/assets/Asset.h"
#include "render/camera/LineRenderAnimatedArrow.h"
#include "render/grid/MapData.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/marches/MarchController.h"
#include "world/scene/marches/MarchManager.h"
#include "world/scene/marches/MeshRenderAnimatedArrow.h"
#include "world/scene/marches/WorldMapShipFactory.h"

/// What the world scene needs before it can show the map: references that are loaded one by one.
class WorldMapPreloadData : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr const char* Path = "Assets/PublicAssets/Templates/WorldScene/WorldMapPreloadData.asset";

    Engine::Field<WorldSceneEntry::WorldSceneMapDataWrap> worldMapData{this, "worldMapData"};
    Engine::Field<WorldSceneEntry::WorldSceneEnviroment> empireObject{this, "empireObject"};
    Engine::Field<WorldSceneEntry::StaticObjectInWorldControllerWrap> staticObjectController{this,
                                                                                             "staticObjectController"};
    Engine::Field<WorldSceneEntry::WorldSceneEnviroment> worldSceneCamera{this, "worldSceneCamera"};
    Engine::Field<WorldSceneEntry::WorldMapShipFactoryWrap> worldMapShipFactory{this, "worldMapShipFactory"};

    // The ships of a march, by their kind.
    Engine::Field<MarchManager::SpriteShipControllerWrap> AircraftCarrier{this, "AircraftCarrier"};
    Engine::Field<MarchManager::SpriteShipControllerWrap> BattleShip{this, "BattleShip"};
    Engine::Field<MarchManager::SpriteShipControllerWrap> Destroyer{this, "Destroyer"};
    Engine::Field<MarchManager::SpriteShipControllerWrap> Submarine{this, "Submarine"};
    Engine::Field<MarchManager::SpriteShipControllerWrap> Scout{this, "Scout"};
    Engine::Field<MarchManager::SpriteShipControllerWrap> Cargo{this, "Cargo"};

    Engine::Field<MarchManager::MarchControllerWrap> MarchCtrlTemplate{this, "MarchCtrlTemplate"};
    Engine::Field<MarchManager::LineRenderAnimatedArrowWrap> LineRenderTemplate{this, "LineRenderTemplate"};
    Engine::Field<MarchManager::MeshRenderAnimatedArrowWrap> MeshRenderTemplate{this, "MeshRenderTemplate"};

    /// Whether everything that it names was loaded.
    bool IsWhole() const;
    /// Forgets everything that was loaded; it can be loaded again.
    void Unload() override;

private:
    /// Visits all references in one call.
    template <class Self, class Visit>
    static auto ForAll(Self& self, Visit visit);
};
