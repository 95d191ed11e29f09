/*
 * Puts calls on whole tables in front of one SQLite connection. InitDataBaseManager comes first
 * and creates the helper; CreateTable then makes the tables, and the reading and changing calls
 * ask Exists before they pass their lists on. The text of the enum entry serves as the table's
 * name. Without an open connection Exists answers false, which is how those calls come to do
 * nothing.
 */
#include "resources/database/DataBaseManager.h"

#include <algorithm>

#include "core/log/Debug.h"

namespace Utility::Database {

ENGINE_COMPONENT(DataBaseManager);

DataBaseManager& DataBaseManager::Allocate() {
    Engine::SceneObject& object = Engine::SceneObject::Create("DataBaseManager");
    object.SetActive(false);  // it would take the place of the singleton, or end beside it
    auto& database = object.Add<DataBaseManager>();
    // The helper receives this value when a file is opened, so it must be set before
    // InitDataBaseManager is called.
    database._sync = SqLiteHelper::Sync::Never;
    return database;
}

void DataBaseManager::InitDataBaseManager() {
    if (!_sql) InitDataBaseManager("Bowsprit");
}

void DataBaseManager::InitDataBaseManager(const std::string& sqlName) {
    DataBaseOnDestroy();
    _sql.emplace(sqlName, _sync);
}

void DataBaseManager::DataBaseOnDestroy() {
    if (_sql) _sql->CloseConnection();
}

bool DataBaseManager::Exists(SqliteTableName tables) const {
    return _sql && _sql->TableExists(Core::EnumText(tables));
}

bool DataBaseManager::CreateTable(SqliteTableName tables, const SqliteArrayCreate& array, bool updateTableStruct) {
    // Exists is also false for a closed connection; without the IsOpen test the table would then
    // be created, which throws.
    if (array.Size() == 0 || !_sql || !_sql->IsOpen()) return false;
    const std::string name = Core::EnumText(tables);
    if (!Exists(tables))
        _sql->CreateTable(name, array);
    else if (updateTableStruct)
        UpdateTableStruct(name, array);
    return true;
}

void DataBaseManager::UpdateTableStruct(const std::string& tableName, const SqliteArrayCreate& array) {
    const std::vector<std::string> present = _sql->ReadFullTable(tableName).GetStructName();
    // Equal counts end the work without a look at the names. New columns must therefore lengthen
    // the list: ID, Name in the table against ID, Level adds nothing.
    if (int(present.size()) == array.Size()) return;
    for (const SqliteColContent& column : array)
        if (!std::ranges::count(present, column.colName)) _sql->AddColumn(tableName, column);
}

SqliteReader DataBaseManager::ReadAllTableData(SqliteTableName tables) {
    return Exists(tables) ? _sql->ReadFullTable(Core::EnumText(tables)) : SqliteReader();
}

SqliteReader DataBaseManager::ReadTableData(SqliteTableName tables, const SqliteArrayRead& array,
                                            const SqliteOperates& operates) {
    if (array.Size() == 0 || !Exists(tables)) return {};
    return _sql->ReadTable(Core::EnumText(tables), array, operates);
}

bool DataBaseManager::InsertTable(SqliteTableName tables, const SqliteArrayInsert& array, bool ifUnique) {
    if (array.Size() == 0 || !Exists(tables)) return false;
    // A single row of whatever content is enough to refuse; the values are not compared.
    if (ifUnique && ReadAllTableData(tables).Read()) return false;
    _sql->InsertValues(Core::EnumText(tables), array);
    return true;
}

bool DataBaseManager::UpdateTable(SqliteTableName tables, const SqliteArrayUpdate& array,
                                  const SqliteOperates& operates) {
    if (array.Size() == 0 || !Exists(tables)) return false;
    _sql->UpdateValues(Core::EnumText(tables), array, operates);
    return true;
}

bool DataBaseManager::ReplaceTable(SqliteTableName tables, const SqliteArrayUpdate& array,
                                   const SqliteOperates& operates) {
    // Without a condition the update would change all rows, so an empty list is refused here,
    // though UpdateTable accepts it.
    if (array.Size() == 0 || operates.Size() == 0 || !Exists(tables)) return false;
    const std::string name = Core::EnumText(tables);
    // SQLite counts the rows that meet the conditions even if the new values equal the old ones,
    // so 0 means that there is no such row.
    if (_sql->UpdateValues(name, array, operates) == 0) _sql->InsertValues(name, array);
    return true;
}

bool DataBaseManager::DeleteTableData(SqliteTableName tables, const SqliteOperates& operates, bool isOperateAnd) {
    if (!Exists(tables)) return false;
    if (isOperateAnd)
        _sql->DeleteValuesUseAnd(Core::EnumText(tables), operates);
    else
        _sql->DeleteValuesUseOr(Core::EnumText(tables), operates);
    return true;
}

void DataBaseManager::DeleteAllTables() {
    // Without conditions the rows go but the tables and their columns stay; Exists passes over
    // tables that were never created.
    for (const auto& table : Core::EnumEntries<SqliteTableName>()) DeleteTableData(SqliteTableName(table.value));
}

void DataBaseManager::Attempt(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        CommonUtility::Debug::LogErrorFormat("The database refuses: {0}", error.what());
    }
}

SqliteReader DataBaseManager::ExecuteQuery(const std::string& queryString) {
    // Throws where the table calls would quietly answer false.
    if (!_sql) throw SqliteError("The database is not open");
    return _sql->ExecuteQuery(queryString);
}

}  // namespace Utility::Database
