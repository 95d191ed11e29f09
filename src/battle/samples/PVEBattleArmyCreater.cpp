/*
 * Makes two encoded messages for a stage: the attacker's army, and the timed input that puts its
 * fleets into battle. The constructor does all the work. Building the army also collects the
 * indexes of the ship kinds that the stage allows, and the input is then drawn from these. Both
 * steps use the same random generator, so their order and number of draws decide the result for a
 * seed.
 */
#include "battle/samples/PVEBattleArmyCreater.h"

#include <stdexcept>

#include "battle/driver/hosting/BattleFiles.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/navigation/StaticBattleInfo.h"
#include "battle/samples/OneShipData.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ReadFile.h"
#include "tables/world/StageSettings.h"

std::string PVEBattleArmyCreater::rootPath = BattleRunner::DefaultRootPath;

PVEBattleArmyCreater::PVEBattleArmyCreater(int randomSeed, int stageID, Ship bt, Ship ds, Ship sub, Ship ac)
    : BattleArmyCreater(randomSeed),
      _stage(GameLogic::RequireStage(stageID)),
      _ships{bt, ds, sub, ac},
      _needAutoInput(!_ships.front()) {
    // This must come before GeneratePlayerInput: it fills _stageCanInput, without which automatic
    // input would throw.
    result = Protocol::Encode(*CreateFakeAllArmy());
    const std::string description =
        Tavrin::ReadFile(rootPath + "/BattleUseData/" + GameLogic::StageFileKey(_stage.Chapter, _stage.Unit) + ".txt");
    inputResult = Protocol::Encode(*GeneratePlayerInput(_stage.MaxFleetCount, description));
}

std::shared_ptr<Wire::AllArmy> PVEBattleArmyCreater::CreateFakeAllArmy() {
    auto record = CreateFirstRecord(600);
    record->army = CreateRandomArmy(GameLogic::CampType::Attacker);
    return record;
}

std::shared_ptr<Wire::Army> PVEBattleArmyCreater::CreateRandomArmy(GameLogic::CampType type) {
    struct Kind {
        int firstShipID;
        int isAllowed;
    };
    // The order must match _ships, because the position here is also the index written into the
    // input.
    const std::array<Kind, 4> kinds{{{401, _stage.UseBattleShip},
                                     {201, _stage.UseDestroyerShip},
                                     {101, _stage.UseSubmarineShip},
                                     {301, _stage.UseAirCarrierShip}}};
    auto army = CreateArmy(type);
    for (std::size_t index = 0; index < kinds.size(); ++index) {
        // A missing description and a ship id of 0 are treated alike: the ship is drawn from the
        // kind's row of ids. For the first kind, a remainder of 3 gives 401 + 3 = 404. Such a
        // fleet has the stage's base size and gets no equipment.
        if (const Ship ship = _ships[index]; ship && ship->ShipID != 0)
            HandleShipData(*ship, *army);
        else
            army->fleets.push_back(
                CreateFleet(kinds[index].firstShipID + _usedRandom.NextInt() % 5, _stage.ArmySizeBase));
        // A kind that the stage forbids still gets its fleet in the army; it is just never chosen
        // for automatic input.
        if (kinds[index].isAllowed == 1) _stageCanInput.push_back(int(index));
    }
    return army;
}

void PVEBattleArmyCreater::HandleShipData(const OneShipData& shipData, Wire::Army& army) {
    const OneShipData::AddintionAbility& more = *shipData.additionAbility;
    // The fleet starts from the ship's table values at the enlarged size, and the additions below
    // go on top of them. The reference stays good because the list holds pointers.
    Wire::Fleet& fleet =
        *army.fleets.emplace_back(CreateFleet(shipData.ShipID, _stage.ArmySizeBase + more.AdditionArmySize));
    fleet.attack += more.Attack;
    fleet.defense += more.Defense;
    fleet.hp += more.Durable;
    fleet.battleSpeed += more.BattleSpeed;
    fleet.dodge += more.Dodge;
    fleet.accuracy += more.Accuracy;
    fleet.damageReduceRate += more.DamageReduceRate;
    fleet.detect += more.Detect;
    fleet.criticalDamageRate += more.CriticalDamageRate;
    fleet.antidetect += more.Antidetect;
    fleet.critical += more.Critical;
    fleet.antiCritical += more.AntiCritical;
    fleet.damageAddRate += more.DamageAddRate;
    fleet.penetrationRate += more.PenetrationRate;

    Wire::ArmyEquipmentUnit& equipment = AddEquipment(army, shipData.ShipID);
    for (const auto& part : shipData.parts) AddPart(equipment, part->partID, int(part->quality.Get()));
}

std::shared_ptr<Wire::AllUserInputData> PVEBattleArmyCreater::GeneratePlayerInput(int needCount,
                                                                                  std::string_view formationData) {
    const StaticBattleInfo battlefield(formationData);
    // Checked even when no input will be made, so a described battleship does not spare the stage
    // from needing a region.
    if (battlefield.staticSpawnRegion.empty()) throw std::invalid_argument("The stage has no region to spawn in");
    const GameLogic::Vector3 centre = battlefield.staticSpawnRegion.front().Center();

    auto all = std::make_shared<Wire::AllUserInputData>();
    all->battleTime = 3000;
    int frame = 15;
    // Without automatic input the loop is skipped and the message has an empty list.
    for (int i = 0; _needAutoInput && i < needCount; ++i) {
        if (_stageCanInput.empty()) throw std::invalid_argument("The stage allows no kind of ship");
        Wire::UserInputData& input = *all->userInputData.emplace_back(std::make_shared<Wire::UserInputData>());
        // Gaps widen as i grows, and frames add up. From 15, a remainder of 2 at i = 0 gives 15 +
        // 1 + 2 = 18; a remainder of 0 at i = 1 then gives 18 + 2 = 20.
        frame += i + 1 + _usedRandom.NextInt() % 3;
        input.frame = frame;
        const std::size_t kinds = _stageCanInput.size();
        // With a single kind no number is drawn; drawing one anyway would shift all later values
        // for the same seed. With the indexes 0 and 2 allowed, a remainder of 1 picks index 2.
        input.index = _stageCanInput[kinds > 1 ? std::size_t(_usedRandom.NextInt()) % kinds : 0];
        input.type = Wire::UserInputData::UserInputType::CreateUnit;
        input.triggerPoint = std::make_shared<Wire::UserInputData::Vector3>();
        // A draw of 0.75 gives 0.75 * 0.5 * 2 - 0.5 = 0.25. The x offset is drawn before the z
        // offset, and the height is that of the region's centre.
        input.triggerPoint->x = centre.x() + RandomOffset(0.5f);
        input.triggerPoint->y = centre.y();
        input.triggerPoint->z = centre.z() + RandomOffset(0.5f);
    }
    return all;
}
