#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/CampType.h"
#include "engine/template/Field.h"
#include "world/map/WorldMapBattleInfo.h"

struct CombatFleetBind;
class WorldMapBattleInfoView;
class WorldMapObject;
class WorldMapShipBattleGroup;
class WorldMapShipModel;

/// Shows the battle on a tile: ships around it and, while the place is in sight, a bar with what is left of both sides.
class WorldMapObjectBattleController : public Engine::Component {
public:
    using Flag = std::shared_ptr<const ProtocolDefine::GuildFlag>;

    Engine::Field<WorldMapObject> worldMapObject{this, "worldMapObject"};

    /// A battle without fleets is over.
    void HandleBattleInfo(const WorldMapBattleInfo& info);
    void HandleBattleInfo(const WorldMapBattleInfo::Units& combats, const std::string& attackerName,
                          const std::string& defenderName, const Flag& attackerFlag, const Flag& defenderFlag);
    /// Adds the ships that stand for the fleets of one side: a few of each type, however many there are. The first of a
    /// type has all that it counts.
    static void HandleMapBattleShip(GameLogic::CampType camp, const std::vector<CombatFleetBind>& fleets,
                                    std::vector<std::shared_ptr<WorldMapShipModel>>& models);
    void Clear();
    void DoBecameVisible();
    void DoBecameInvisible();

private:
    /// Of this tile, where other things may have put one. Null without one.
    WorldMapShipBattleGroup* ShipGroup() const;
    WorldMapShipBattleGroup* MakeShipGroup();

    Engine::Ref<WorldMapBattleInfoView> _battleInfoView;  ///< while it is shown
};
