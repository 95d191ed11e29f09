#pragma once

#include "engine/loop/Routine.h"
#include "resources/loading/ObjectFieldSaveAsString.h"
#include "world/scene/marches/WorldMapShipBattleGroup.h"
#include "world/scene/marches/WorldMapShipSingleView.h"

/// Lends the ships that are seen on the world map, and makes the groups that arrange them around battles. The shared
/// resources of the world scene hold it. It is not built yet: there are none.
class WorldMapShipFactory : public BaseComponent {
public:
    using WorldMapShipSingleViewWarp = Utility::ObjectFieldSaveAsString<WorldMapShipSingleView>;
    using WorldMapShipBattleGroupWrap = Utility::ObjectFieldSaveAsString<WorldMapShipBattleGroup>;

    Engine::Field<WorldMapShipSingleViewWarp> shipSingleViewTemplate{this, "shipSingleViewTemplate"};
    Engine::Field<WorldMapShipBattleGroupWrap> shipBattleGroupTemplate{this, "shipBattleGroupTemplate"};

    /// Ends when the templates are loaded.
    Engine::Routine Initialize() { co_return; }

    /// Null without a template.
    WorldMapShipSingleView* GetView(Engine::Transform&) { return nullptr; }
    void ReturnView(WorldMapShipSingleView&) {}
    /// Null without a template. It ends with DoRelease.
    WorldMapShipBattleGroup* GetBattleGroup() { return nullptr; }
};
