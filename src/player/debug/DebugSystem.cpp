/*
 * Serves the developers' windows that compare the server's figures for abilities and power with
 * the client's own. A window's request arrives as an event and goes out as a message or a command;
 * the server's message comes back through RouteMessage, and its handler sends a state event with
 * the answer. For power, the handlers first add what the client's subsystems compute. A subsystem
 * that is absent contributes zero or no records, so the answer still goes out.
 */
#include "player/debug/DebugSystem.h"

#include "app/CommonNames.h"
#include "app/commands/PmSystem.h"
#include "app/subsystems/SubsystemClasses.h"
#include "base/model/BuildingSystem.h"
#include "captains/CaptainSystem.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "research/talents/TalentSystem.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "world/fleets/FleetSystem.h"

REGISTER_SUBSYSTEM(DebugSystem);

namespace {

template <class Record>
Record& Append(std::vector<std::shared_ptr<Record>>& list) {
    // The record lives on the heap behind its shared_ptr, so the returned reference stays valid
    // when the list grows.
    return *list.emplace_back(std::make_shared<Record>());
}

void AppendShips(auto& list, int state, int shipId, int count, int power) {
    auto& ships = Append(list);
    ships.state = state;
    ships.id = shipId;
    ships.count = count;
    ships.power = power;
}

}  // namespace

void DebugSystem::OnAttached() {
    HOTFIX(OnAttached);
    // Three handlers for messages from the server, then three listeners for requests from the
    // windows.
    Handle(&DebugSystem::OnAbilities);
    Handle(&DebugSystem::OnPower);
    Handle(&DebugSystem::OnPowerDetail);
    EventSystem::Instance().RegisterListenerWithObject(&DebugSystem::OnRequestAbilityData, this);
    EventSystem::Instance().RegisterListenerWithObject(&DebugSystem::OnRequestPowerData, this);
    EventSystem::Instance().RegisterListenerWithObject(&DebugSystem::OnRequestPowerDetailData, this);
}

void DebugSystem::OnDetached() {
    HOTFIX(OnDetached);
    // The listeners were registered with this object's address, so they must go before the object
    // does.
    EventSystem::Instance().UnregisterAll(this);
}

void DebugSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Ready at once, because it waits for no data from the server.
    SetReady(true);
}

void DebugSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void DebugSystem::OnRequestAbilityData(const EventQueryAbilityRequest& event) {
    HOTFIX(OnRequestAbilityData, event);
    // Abilities are asked for by a text command instead of a message of their own. Without
    // PmSystem the request is dropped.
    if (auto* const commands = GetOtherSystem<PmSystem>()) commands->ProcessCommand("pm queryability");
}

void DebugSystem::OnRequestPowerData(const EventQueryPowerRequest& event) {
    HOTFIX(OnRequestPowerData, event);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_QUERY_POWER_REQUEST>());
}

void DebugSystem::OnRequestPowerDetailData(const EventQueryPowerDetailRequest& event) {
    HOTFIX(OnRequestPowerDetailData, event);
    const auto request = std::make_shared<Wire::MSG_CL2GS_QUERY_POWER_DETAIL_REQUEST>();
    // The type chooses the module, and OnPowerDetail reads it again from the response to decide
    // which client list to fill.
    request->type = event.Type;
    SendAndShowLoadingMask(request);
}

void DebugSystem::OnAbilities(const Wire::MSG_GS2CL_PM_QUERY_PLAYER_ABILITY_NOTIFY& notify) {
    HOTFIX(OnAbilities, notify);
    EventSystem::Instance().SendEvent(EventQueryAbilityState::Alloc(notify));
}

void DebugSystem::OnPower(const Wire::MSG_GS2CL_QUERY_POWER_RESPONSE& response) {
    HOTFIX(OnPower, response);
    // Takes a pointer to a member, finds the subsystem from the pointer's class and reads the
    // member from it. An absent subsystem counts as 0 power.
    const auto of = [this]<class System, class Power>(Power System::*power) {
        System* const system = GetOtherSystem<System>();
        return system ? int(std::invoke(power, system)) : 0;
    };
    // The position in the list below becomes the record's type, so an entry moved or left out
    // would shift the types of those after it. Ships and the troops of fleets share one entry, the
    // fourth, with type 3.
    EventQueryPowerState::List own;
    // In the order of EPowerModuleType.
    for (const int power :
         {of(&BuildingSystem::BuildingPower), of(&ShipSystem::AllPartPower), of(&PowerTowerSystem::PowerTowerPower),
          int(std::int64_t(of(&ShipSystem::ShipPower)) + of(&FleetSystem::TroopPower)), of(&TalentSystem::TalentPower),
          of(&TechSystem::TechPower), of(&CaptainSystem::CaptainPower), of(&PlayerSystem::QuestPower)}) {
        auto& source = Append(own);
        // Append has already lengthened the list, hence the minus one: the first record gets type
        // 0.
        source.type = int(own.size()) - 1;
        source.power = power;
    }
    EventSystem::Instance().SendEvent(EventQueryPowerState::Alloc(response.powers, own));
}

void DebugSystem::OnPowerDetail(const Detail& response) {
    HOTFIX(OnPowerDetail, response);
    using enum EPowerModuleType;
    // The lists are filled inside the event itself, so it may be sent only after the branches
    // below. For a type without a branch it goes out with nothing added by the client.
    const auto state = DetailState::Alloc(response);
    if (response.type == ePOWER_MODULE_TYPE_CITY) ListBuildings(state->ClientCities);
    if (response.type == ePOWER_MODULE_TYPE_PART) ListParts(state->ClientParts);
    if (response.type == ePOWER_MODULE_TYPE_SHIP) ListShips(state->ClientShips);
    if (response.type == ePOWER_MODULE_TYPE_PLAYER_LV) ListTalents(state->ClientTalent);
    if (response.type == ePOWER_MODULE_TYPE_TECH) ListTechs(state->ClientTech);
    if (response.type == ePOWER_MODULE_TYPE_CAPTAIN) ListCaptains(state->ClientCaptain, state->ClientCaptainSkill);
    EventSystem::Instance().SendEvent(state);
}

void DebugSystem::ListBuildings(DetailState::List<Detail::City>& list) {
    HOTFIX(ListBuildings, list);
    const auto* const port = GetOtherSystem<BuildingSystem>();
    if (!port) return;
    for (const auto& [spaceId, space] : port->GetAllSpaceInfo()) {
        // Power towers are a module of their own in OnPower and would otherwise be mixed with the
        // city's buildings.
        if (space->IsPowerTowerSpace()) continue;
        const auto* const level = space->BuildingInfo->BuildingLevelUpSetting;
        Detail::City& record = Append(list);
        record.spaceId = spaceId;
        record.buildingId = space->BuildingInfo->TableId;
        // A building without a level row is still listed, with 0 power, so that it can be seen
        // beside the server's record.
        record.power = level ? level->BasePower : 0;
    }
}

void DebugSystem::ListParts(DetailState::List<Detail::Part>& list) {
    HOTFIX(ListParts, list);
    const auto* const military = GetOtherSystem<MilitarySystem>();
    if (!military) return;
    for (const auto& part : military->Parts()) {
        Detail::Part& record = Append(list);
        record.id = part->Id;
        record.enhancementLv = part->Level();
        record.quality = part->Quality();
        record.power = part->Power();
    }
}

void DebugSystem::ListShips(DetailState::List<Detail::Ship>& list) {
    HOTFIX(ListShips, list);
    // Does not return early when ships are absent, since the fleets below come from another
    // subsystem. Records are not merged across states: a ship type that is idle, in upgrade, in
    // the shelter and outside appears four times.
    if (const auto* const ships = GetOtherSystem<ShipSystem>()) {
        AddClientShipPowerDetail(list, ships->ShipSet(), int(EArmyState::eIdle));
        AddClientShipPowerDetail(list, ships->ShipInUpgradeSet(), int(EArmyState::eUpgrade));
        AddClientShipPowerDetail(list, ships->ShipInShelter(), int(EArmyState::eHide));
    }
    const auto* const fleets = GetOtherSystem<FleetSystem>();
    if (!fleets) return;
    // Fills the member dictionary with the number of ships by id, which the loop then reads.
    fleets->GetTroopShipDict(_fleetShipCountDict, true);
    // Power is looked up by the last digit of the id, while the record keeps the whole id: 1203 is
    // listed as 1203 and asks for the power of 3.
    for (const auto& [shipId, count] : _fleetShipCountDict)
        AppendShips(list, int(EArmyState::eOutside), shipId, count, ShipSetInfo::GetShipPower(shipId % 10, count));
}

void DebugSystem::AddClientShipPowerDetail(DetailState::List<Detail::Ship>& list, const ShipSet& shipSet, int state) {
    HOTFIX_STATIC(DebugSystem, AddClientShipPowerDetail, list, shipSet, state);
    // Here each stack knows its own count and power, unlike the ships in fleets, whose power
    // ListShips has to compute.
    for (const auto& [shipId, stack] : shipSet) AppendShips(list, state, shipId, stack->Count(), stack->Power());
}

void DebugSystem::ListTalents(DetailState::List<Detail::PlayerLevel>& list) {
    HOTFIX(ListTalents, list);
    const auto* const talents = GetOtherSystem<TalentSystem>();
    if (!talents) return;
    // A talent whose level has no row is left out altogether, whereas ListTechs keeps such an
    // entry with 0 power.
    for (const auto& [talentId, levelId] : talents->GetAllTalent())
        if (const auto* const level = TableManager::TalentLevelSettings::Get(levelId)) {
            Detail::PlayerLevel& record = Append(list);
            // This is the id of the level's row, not the number of the level.
            record.lv = levelId;
            record.power = level->BasePower;
        }
}

void DebugSystem::ListTechs(DetailState::List<Detail::Tech>& list) {
    HOTFIX(ListTechs, list);
    const auto* const research = GetOtherSystem<TechSystem>();
    if (!research) return;
    for (const auto& [techId, levelId] : research->GetAllTech()) {
        const auto* const level = TableManager::TechLevelSettings::Get(levelId);
        Detail::Tech& record = Append(list);
        // The record carries the id of the level's row; the tech's own id is not passed on.
        record.id = levelId;
        record.power = level ? level->BasePower : 0;
    }
}

void DebugSystem::ListCaptains(DetailState::List<Detail::Captain>& list,
                               std::map<int, DetailState::List<Detail::CaptainSkill>>& skillsById) {
    HOTFIX(ListCaptains, list, skillsById);
    const auto* const captains = GetOtherSystem<CaptainSystem>();
    if (!captains) return;
    // Each captain yields one record in the list, and his skills go into the map under the same
    // id.
    for (const auto& [id, captain] : captains->CaptainGroupInst().CaptainDict) {
        Detail::Captain& record = Append(list);
        record.id = id;
        record.level = captain->Level;
        record.rank = captain->Rank;
        record.power = captain->Power();
        // Indexing creates the entry, so a captain without skills still has an empty list in the
        // map.
        auto& skills = skillsById[id];
        // Guards the index below: quality 3 reads entry 2, and a quality of 0 or above the maximum
        // gives the skill 0 power instead of reading outside the row.
        const bool hasQuality = captain->Quality >= 1 && captain->Quality <= Captain::MaxQuality;
        // Skills without a table row are passed over, so the list may be shorter than the
        // captain's own.
        for (const int skillId : captain->GetSkillList(true))
            if (const auto* const row = TableManager::CaptainSkillSettings::Get(skillId)) {
                Detail::CaptainSkill& skill = Append(skills);
                skill.id = row->CaptainSkillID;
                skill.power = hasQuality ? row->BasePower()[std::size_t(captain->Quality - 1)] : 0;
            }
    }
}
