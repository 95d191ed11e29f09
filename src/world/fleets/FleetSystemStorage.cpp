// The last fleet against each kind of alien, as the device keeps it.

#include "engine/script/Hotfix.h"
#include "resources/database/DataBaseManager.h"
#include "world/fleets/FleetSystem.h"

using Utility::Database::DataBaseManager;

namespace {

constexpr auto FleetTable = DataBaseManager::SqliteTableName::FleetTable;
// Creating, loading and saving share this name, and the rows are told apart by it.
constexpr const char* AlienColumn = "ID";

/// Gives the name of each column after the first, in their order, with the fleet's value for it.
void ForEachColumn(Fleet& fleet, const auto& visit) {
    // Numbers start at 1: Captain1 and so on, then ShipID1, ShipCount1, ShipID2. The values are
    // passed by reference, so that the same walk can read a fleet or fill one, and the table, the
    // loading and the saving can't disagree on names.
    for (int slot = 1; std::int32_t & captainID : fleet.CaptainList)
        visit("Captain" + std::to_string(slot++), captainID);
    for (int slot = 1; FleetShip & ship : fleet.ShipList) {
        visit("ShipID" + std::to_string(slot), ship.ShipID);
        visit("ShipCount" + std::to_string(slot++), ship.ShipCount);
    }
}

}  // namespace

void FleetSystem::CreateTable() {
    HOTFIX(CreateTable);
    DataBaseManager* const database = usedDataBaseSystem();
    if (!database) return;
    DataBaseManager::SqliteArrayCreate columns;
    columns.AddContent(AlienColumn, DataBaseManager::SqliteDataType::Integer);
    // Lends only its column names; the values are ignored.
    Fleet any;
    ForEachColumn(any, [&](std::string name, int) {
        columns.AddContent(std::move(name), DataBaseManager::SqliteDataType::Integer);
    });
    DataBaseManager::Attempt([&] { database->CreateTable(FleetTable, columns, true); });
}

void FleetSystem::LoadFleetFromSql() {
    HOTFIX(LoadFleetFromSql);
    DataBaseManager* const database = LocalSqlite ? usedDataBaseSystem() : nullptr;
    if (!database) return;
    DataBaseManager::Attempt([&] {
        auto rows = database->ReadAllTableData(FleetTable);
        if (!rows) return;
        // Cleared only after the read gave a result, so a failed one leaves the fleets in memory.
        _alienFleet.clear();
        while (rows.Read()) {
            const auto fleet = std::make_shared<Fleet>();
            // Writes through the reference into the new fleet.
            ForEachColumn(*fleet, [&](const std::string& name, std::int32_t& value) { value = rows.GetInt(name); });
            _alienFleet[rows.GetInt(AlienColumn)] = fleet;
        }
    });
}

// Hands out the fleet that the map itself holds: a change to it shows in later calls, but reaches
// the database only through SaveFleetToSql.
std::shared_ptr<Fleet> FleetSystem::GetAlienFleet(int id) const {
    HOTFIX(GetAlienFleet, id);
    const auto found = _alienFleet.find(id);
    return found == _alienFleet.end() ? nullptr : found->second;
}

void FleetSystem::SaveFleetToSql(int id, std::shared_ptr<Fleet> fleet) {
    HOTFIX(SaveFleetToSql, id, fleet);
    if (!fleet) return;
    // Kept in memory first, so that GetAlienFleet finds it even without a database. The map shares
    // the caller's object and makes no copy.
    _alienFleet[id] = fleet;
    DataBaseManager* const database = LocalSqlite ? usedDataBaseSystem() : nullptr;
    if (!database) return;
    DataBaseManager::SqliteArrayUpdate row;
    row.AddContent(AlienColumn, id);
    ForEachColumn(*fleet, [&](std::string name, int value) { row.AddContent(std::move(name), value); });
    // Limits the replacement to this alien's row.
    DataBaseManager::SqliteOperates isThisAlien;
    isThisAlien.AddOperation(AlienColumn, DataBaseManager::SqliteOperate::Equal, id);
    DataBaseManager::Attempt([&] { database->ReplaceTable(FleetTable, row, isThisAlien); });
}
