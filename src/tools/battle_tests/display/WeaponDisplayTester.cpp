/*
 * Stages a fight between the fleets in defenderInfo and attackerInfo. CreateFakeData turns each
 * entry into an army and notes the army's player ID in the entry. Once FightBetween has run,
 * BindShips uses that ID to find the entry's ship among the units. UpdateBattle then advances the
 * fight until EndBattle lets the ships go.
 */
#include "tools/battle_tests/display/WeaponDisplayTester.h"

#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/ShipInfo.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "protocol/messages/Battles.h"
#include "tools/battle_tests/display/SimpleArmyCreater.h"

ENGINE_COMPONENT(WeaponDisplayTester);

using GameLogic::CampType;

void WeaponDisplayTester::CreateFakeData() {
    if (defenderInfo.Empty()) throw std::invalid_argument("defenderInfo needs a fleet");
    _battleModuleDriver->Module().Context().switches.NO_DAMAGE_FLAG = !needDamage;
    SimpleArmyCreater creater(SimpleArmyCreater::Fleets::Fighting);
    const auto createArmy = [&creater](CampType camp, FleetInfo& info) {
        info.Correct();
        auto army = creater.CreateArmy(camp, info);
        // BindShips has no other link from a ship back to its entry.
        info.playerID = army->u64PlayerId;
        return army;
    };
    const auto armies = creater.CreateBattle();
    for (auto& info : defenderInfo) {
        auto army = createArmy(CampType::Defender, *info);
        // With three defenders, the first becomes army and the other two go into defender.
        armies->army ? armies->defender.push_back(std::move(army)) : void(armies->army = std::move(army));
    }
    for (auto& info : attackerInfo) armies->attacker.push_back(createArmy(CampType::Attacker, *info));
    FightBetween(*armies);
    BindShips();
}

void WeaponDisplayTester::BindShips() {
    GameLogic::BattleModuleDriver::UnitList units;
    _battleModuleDriver->GetAllUnits(units);
    for (const auto& unit : units) {
        GameLogic::BaseShip* const ship = unit->AsShip();
        if (!ship) continue;
        for (auto* const side : {&defenderInfo, &attackerInfo})
            for (auto& info : *side)
                if (info->playerID == ship->UnitInfo()->u64PlayerId) Bind(*info, *ship);
    }
}

void WeaponDisplayTester::Bind(FleetInfo& info, GameLogic::BaseShip& ship) {
    auto& random = Engine::Service<Engine::Random>();
    info.unit = GameLogic::Handle<GameLogic::BaseShip>(&ship);
    info.coolDown = ship.UnitSetting()->Cooldown + float(random.Between(0, 2));
    // A Cooldown of 0 and a draw of 0 would leave no wait at all, so a longer one is drawn.
    if (info.coolDown <= 0) info.coolDown = float(random.Between(3, 5));
    info.attackTimer = info.coolDown / 2;
}

void WeaponDisplayTester::EndBattle() {
    // The handles are cleared before the base class ends the battle their ships belong to.
    for (auto* const side : {&defenderInfo, &attackerInfo})
        for (auto& info : *side) info->unit = nullptr;
    BattleTester::EndBattle();
}

void WeaponDisplayTester::UpdateBattle() {
    const float step = TimeStep(pauseGame ? 0 : timeScale);
    if (!pauseGame) Advance(step);
}
