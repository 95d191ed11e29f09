/*
 * Builds the ship infos of a stage from its static data. HandlePVESingleArmy goes through the
 * placed units slot by slot, has GetPVEShipInfo turn a ship group into army and fleet data, and
 * then adds team, patrol offset, position and battle events. The results collect in _unitInfo,
 * from which HandleUnitData later makes the settings, so the stage has to be read before that
 * call. GetPVEShipInfo also serves ships that a skill summons during the battle.
 */
#include "battle/driver/BattleModuleDriver.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/log/Debug.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"

// The ships that the designers have placed in a stage. The player's own come with the input.

namespace GameLogic {

using CommonUtility::Debug;

namespace {

// Starts from the values of the ship's own row and adds the group's on top: a Durable of 100 with
// a MaxHP of 20 gives 120. Speed, Detect and Antidetect differ, as their base is the row for
// stages, which replaces what ToFleetBind has set; a ship without that row is refused.
Utility::MemoryManagement::Counted<FleetBind> FleetOfGroup(const TableManager::ShipGroupSetting& group,
                                                           const TableManager::ShipSetting& ship) {
    const TableManager::ShipPVESetting* const inStages = TableManager::ShipPVESettings::Get(group.ShipID);
    if (!inStages) throw std::invalid_argument(Core::Format("Ship {0} has no values for stages", group.ShipID));
    auto fleet = ship.ToFleetBind(group.Amount);
    fleet->BattleSpeed = inStages->Speed;
    fleet->Durable += group.MaxHP;
    fleet->Attack += group.Attack;
    fleet->Defense += group.Defense;
    fleet->Accuracy += group.Accuracy;
    fleet->Dodge += group.Dodge;
    fleet->Critical += group.Critical;
    fleet->AntiCritical += group.AntiCritical;
    fleet->CriticalDamageRate += group.CriticalDamageRate;
    fleet->DamageAddRate += group.DamageAddRate;
    fleet->DamageReduceRate += group.DamageReduceRate;
    fleet->PenetrationRate += group.PenetrationRate;
    fleet->Detect = inStages->Detect + group.Detect;
    fleet->Antidetect = inStages->Antidetect + group.Antidetect;
    return fleet;
}

/// Without the detour over a message, since ships are also summoned within a frame.
Utility::MemoryManagement::Counted<ArmyEquipmentUnitBind> EquipmentOfGroup(const TableManager::ShipGroupSetting& group,
                                                                           const TableManager::ShipSetting& ship) {
    auto equipment = ArmyEquipmentUnitBind::AllocateSelf();
    equipment->shipType = ship.Type;
    // The two lists run in parallel: a quality belongs to the part at the same index, so their
    // order may only be changed together.
    equipment->equipmentList = {group.Weapon, group.ArmorPart, group.Engine, group.Bridge, group.Support};
    equipment->equipQuality = {group.WeaponQuality, group.ArmorQuality, group.EngineQuality, group.BridgeQuality,
                               group.SupportQuality};
    return equipment;
}

}  // namespace

// Points into the table of _staticData, or is null if the camp has no units there.
const BattleModuleDriver::SlotMap* BattleModuleDriver::SlotsOf(CampType camp) const {
    const auto& table = _staticData->GetBattleUnitTable();
    const auto found = table.find(int(camp));
    return found == table.end() ? nullptr : &found->second;
}

void BattleModuleDriver::HandlePVEBattle() {
    if (const SlotMap* const slots = SlotsOf(CampType::Defender)) HandlePVESingleArmy(*slots);
}

void BattleModuleDriver::HandlePVESingleArmy(const SlotMap& slots) {
    Core::OrderedMap<int, Vector3> firstPositionOfTeam;
    for (const auto& [slotId, units] : slots)
        for (const UnitStaticSetting& placed : units) {
            const auto config = _staticData->staticShipConfig.find(placed);
            // A placed unit without a ship config is logged and left out; the rest of the stage is
            // still built.
            if (config == _staticData->staticShipConfig.end()) {
                Debug::Log("if (_staticData.staticShipConfig.ContainsKey(cur)) false!!!");
                continue;
            }
            const Handle<ShipInfo> info = GetPVEShipInfo(config->second.shipGroupId, placed.slotId, placed.sequence);
            // Placed ships keep the sequence as their id and do not enter _usedInfoIds. Raising
            // the counter keeps later ids clear of them: after the sequences 3, 7 and 5 it is at
            // least 7, so TakeUnitId tries 8 or higher.
            _unitsSerialId = std::max(_unitsSerialId, placed.sequence);
            // Has to come before the patrol code, which groups the ships by the final TeamId.
            JoinTeam(*info, 0);

            const auto [first, isFirst] = firstPositionOfTeam.try_emplace(info->TeamId, placed.position);
            info->hasPatrolPoint = true;
            // The offset from the team's first ship. If that one stands at (10, 0, 5) and the next
            // at (13, 0, 5), they get (0, 0, 0) and (3, 0, 0).
            info->patrolRefPoint = isFirst ? Vector3::zero() : placed.position - first->second;
            _battleModule.AddPartolCheck(info->TeamId, *info);

            info->PlacementPosition = placed.position;
            info->PlacementRotation = placed.rotation;
            HandleBattleEventInfo(*info, placed);
            _unitInfo.push_back(info);
            // A repeated serial is only logged here, while RegisterShip throws. The map keeps the
            // first ship.
            if (!_serialIdxToShipInfo.try_emplace(info->SerialIdx, info).second)
                Debug::LogError("ERROR _serialIdxToShipInfo.Add(shipInfo.SerialIdx, shipInfo);");
        }
}

// Follows the table id to the ship group and from there to the ship, and throws if either is
// unknown. The result belongs to the defender and has the slot as its team, so callers set another
// camp if needed and then call JoinTeam.
Handle<ShipInfo> BattleModuleDriver::GetPVEShipInfo(int tableId, int slotId, int sequenceId) {
    const TableManager::ShipGroupSetting* const group = TableManager::ShipGroupSettings::Get(tableId);
    if (!group) throw std::invalid_argument(Core::Format("Wroing ship group Id: {0}", tableId));
    const TableManager::ShipSetting* const ship = TableManager::ShipSettings::Get(group->ShipID);
    if (!ship) throw std::invalid_argument(Core::Format("Wroing ship Id: {0}", group->ShipID));

    const FleetHandle fleet = FleetOfGroup(*group, *ship);
    fleet->serialIdx = sequenceId;
    if (slotId == 0) throw std::invalid_argument("u64PlayerId = 0");
    const auto army = ArmyBind::AllocateSelf();
    army->CampType = int(CampType::Defender);
    army->playerName = StageEnemyName;
    army->u64PlayerId = std::uint64_t(slotId);
    army->ArmyEquipmentUnits.push_back(EquipmentOfGroup(*group, *ship));
    return CreateStageShipInfo(*army, *fleet, slotId, sequenceId);
}

Handle<ShipInfo> BattleModuleDriver::CreateStageShipInfo(const ArmyBind& army, const FleetBind& fleet, int teamId,
                                                         int sequenceId) {
    // Stage ships appear at once, and their id is the given sequence instead of one from
    // TakeUnitId.
    return MakeShipInfo(army, fleet, teamId, true, sequenceId);
}

// Listener and handler become separate entries, and a unit may have both, one or none. A listener
// that finishes the battle also makes the unit the main target, which AddPreparedUnit later
// recognises by this info; if several do, the last one counts.
void BattleModuleDriver::HandleBattleEventInfo(IUnitInfo& info, const UnitStaticSetting& setting) {
    const auto& listeners = _staticData->staticEventListenerConfig;
    if (const auto listener = listeners.find(setting); listener != listeners.end()) {
        info.EventInfo.push_back({.EventListener = listener->second});
        if (listener->second.EventAction == EventAction::BattleFinish) mainTargetInfo = Handle<IUnitInfo>(&info);
    }
    const auto& handlers = _staticData->staticEventHandlerConfig;
    if (const auto handler = handlers.find(setting); handler != handlers.end())
        info.EventInfo.push_back({.EventHandler = handler->second});
}

}  // namespace GameLogic
