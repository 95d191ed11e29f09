#pragma once

#include "battle/units/ships/BaseShip.h"
#include "tools/battle_tests/display/BattleTester.h"
#include "tools/battle_tests/display/SimpleShipInfo.h"

/// Shows the fight of a few fleets, each of which is described by hand.
class WeaponDisplayTester : public BattleTester {
public:
    struct FleetInfo : SimpleShipInfo {
        // For other scripts of the scene, while there is a battle.
        std::uint64_t playerID = 0;
        GameLogic::Handle<GameLogic::BaseShip> unit;
        float coolDown = 0, attackTimer = 0;  ///< seconds
    };

    Engine::Field<float> timeScale{this, "timeScale", 1};
    Engine::Field<bool> needDamage{this, "needDamage"};
    // An army for each entry. The first defender is the one whose port it is.
    Engine::FieldList<FleetInfo> attackerInfo{this, "attackerInfo"};
    Engine::FieldList<FleetInfo> defenderInfo{this, "defenderInfo"};

    WeaponDisplayTester() : BattleTester({.needsClones = true}) {}

protected:
    void CreateFakeData() override;
    void EndBattle() override;
    void UpdateBattle() override;

private:
    void BindShips();
    static void Bind(FleetInfo& info, GameLogic::BaseShip& ship);
};
