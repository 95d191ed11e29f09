#pragma once

#include <gmock/gmock.h>

#include "battle/BattleData.h"
#include "battle/TestBattle.h"
#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"

namespace GameLogic {

/// A driver with the content's data, and armies for it. It checks that nothing of a battle outlives it.
class DrivenBattle : public testing::Test {
protected:
    static constexpr int Submarines = 101, Destroyers = 201, Carriers = 301, Battleships = 401;

    void TearDown() override {
        Simulator::LOG_BATTLE = false;
        const Handle<BattleContext> context(&driver->Module().Context());
        driver.reset();
        EXPECT_EQ(context->LiveObjects(), 0);
    }

    /// So many fleets of one size. Players and fleets are counted from 1 on.
    std::shared_ptr<Wire::Army> ArmyOf(CampType camp, int fleets, int size = 10, int shipId = Battleships) {
        auto army = std::make_shared<Wire::Army>();
        army->u64PlayerId = ++_lastPlayer;
        army->campType = camp;
        for (int i = 0; i < fleets; ++i) AddFleet(*army, size, shipId);
        return army;
    }
    Wire::Fleet& AddFleet(Wire::Army& army, int size, int shipId = Battleships) {
        Wire::Fleet& fleet = *army.fleets.emplace_back(TableManager::ShipSettings::Get(shipId)->ToFleet(size));
        fleet.id = ++_lastFleet;
        return fleet;
    }
    /// One fleet against one.
    Wire::AllArmy Duel() {
        Wire::AllArmy armies;
        armies.attacker = {ArmyOf(CampType::Attacker, 1, 20)};
        armies.army = ArmyOf(CampType::Defender, 1, 10);
        return armies;
    }

    int Load(const Wire::AllArmy& armies) {
        driver->InitBattleModule(30, 6000, 5, 1, 0, 0);
        return driver->InitBattleInfo(armies);
    }
    /// The player has a battleship, a destroyer and a submarine fleet of this size to spawn.
    Wire::AllArmy LoadStage(int chapter, int unit, int spawns, int size = 100) {
        Wire::AllArmy armies;
        armies.nRandomSeed = 5;
        armies.n64BattleId = 77;
        driver->InitBattleModule(30, 6000, 10, 3, chapter, unit);
        EXPECT_EQ(driver->InitBattleInfo(armies), driver->Loaded);
        armies.army = ArmyOf(CampType::Attacker, 0);
        for (const int shipId : {Battleships, Destroyers, Submarines}) AddFleet(*armies.army, size, shipId);
        driver->SetSpawnUnitCount(spawns);
        driver->SetSpawnUnits(armies);
        driver->SetTacticsPoint(10);
        return armies;
    }

    void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) driver->UpdateOneFrame();
    }
    /// In the middle of the first spawn region, unless it is moved aside. Null when it is refused.
    IUnit* Spawn(int index, float aside = 0) {
        IUnit* spawned = nullptr;
        const Vector3 point = driver->StaticData()->staticSpawnRegion.front().Center() + Vector3(aside, 0, 0);
        driver->UserInput({UserInputType::CreateUnit, index, point, nullptr, [&](IUnit* unit) { spawned = unit; }});
        Step();
        return spawned;
    }

    /// In the order in which their units were made.
    std::vector<ShipInfo*> Ships(const std::function<bool(ShipInfo&)>& fits = [](ShipInfo&) { return true; }) {
        std::vector<ShipInfo*> ships;
        for (const IUnit* const unit : driver->Module().Container())
            if (ShipInfo* const info = unit->GetUnitInfo<ShipInfo>(); info && fits(*info)) ships.push_back(info);
        return ships;
    }
    int CountOnField(UnitInvolveType role) {
        return int(Ships([&](ShipInfo& ship) { return ship.IsAppear && ship.ShipBattleAbility->type == role; }).size());
    }
    std::string Result() { return Protocol::Encode(*driver->DumpCurrentBattleInfoToResult()); }

    const BattleData data;
    Lent<BattleModuleDriver> driver = BattleModuleDriver::Allocate();

private:
    std::uint64_t _lastPlayer = 0;
    int _lastFleet = 0;
};

}  // namespace GameLogic
