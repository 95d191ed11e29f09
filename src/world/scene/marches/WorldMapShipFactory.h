#pragma once

#include <vector>

#include "battle/maths/XorShiftRandom.h"
#include "engine/loop/Routine.h"
#include "resources/loading/ObjectFieldSaveAsString.h"
#include "world/scene/marches/WorldMapShipBattleGroup.h"
#include "world/scene/marches/WorldMapShipSingleView.h"

/// Lends the ships that are seen on the world map, and makes the groups that arrange them around battles. The shared
/// resources of the world scene hold it.
class WorldMapShipFactory : public BaseComponent {
public:
    using WorldMapShipSingleViewWarp = Utility::ObjectFieldSaveAsString<WorldMapShipSingleView>;
    using WorldMapShipBattleGroupWrap = Utility::ObjectFieldSaveAsString<WorldMapShipBattleGroup>;

    Engine::Field<WorldMapShipSingleViewWarp> shipSingleViewTemplate{this, "shipSingleViewTemplate"};
    Engine::Field<WorldMapShipBattleGroupWrap> shipBattleGroupTemplate{this, "shipBattleGroupTemplate"};
    XorShiftRandom Random;  ///< for the places of ships

    /// Ends when the templates are loaded.
    Engine::Routine Initialize();

    /// At the middle of its new parent; call its InitView. Null without a template.
    WorldMapShipSingleView* GetView(Engine::Transform& parent);
    void ReturnView(WorldMapShipSingleView& view);
    /// Null without a template. It ends with DoRelease.
    WorldMapShipBattleGroup* GetBattleGroup();

private:
    std::vector<Engine::Ref<WorldMapShipSingleView>> cachedQueue;  ///< given back, and below this object
};
