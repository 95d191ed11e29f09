#pragma once

#include <optional>
#include <string>

#include "core/singleton/Singleton.h"
#include "resources/database/SqLiteHelper.h"

namespace Utility::Database {

/// Keeps data of the present player on the device, in a database file of its own. Whoever needs a table creates it.
///
///     SqliteArrayUpdate fleet;
///     fleet.AddContent("ID", 3);
///     ...
///     SqliteOperates isIt;
///     isIt.AddOperation("ID", SqliteOperate::Equal, 3);
///     DataBaseManager::Instance()->ReplaceTable(SqliteTableName::FleetTable, fleet, isIt);
///
/// All operations do nothing and answer false, or an empty reader, when the table does not exist, a list is empty or no
/// file could be opened. They throw SqliteError when the database refuses a statement.
class DataBaseManager : public Singleton<DataBaseManager> {
public:
    using SqliteTableName = Database::SqliteTableName;
    using SqliteDataType = Database::SqliteDataType;
    using SqliteOperate = Database::SqliteOperate;
    using SqliteColContent = Database::SqliteColContent;
    using SqliteArray = Database::SqliteArray;
    using SqliteArrayCreate = Database::SqliteArrayCreate;
    using SqliteArrayInsert = Database::SqliteArrayInsert;
    using SqliteArrayUpdate = Database::SqliteArrayUpdate;
    using SqliteArrayRead = Database::SqliteArrayRead;
    using SqliteOperates = Database::SqliteOperates;
    using SqliteReader = Database::SqliteReader;

    /// One more database, for a simulated player beside the present one; it ends with its scene object. Its files
    /// never wait for the disk.
    static DataBaseManager& Allocate();

    /// Opens the file that serves before the player is known, unless another one is open.
    void InitDataBaseManager();
    /// Closes the open file and opens this one, named without folder and extension.
    void InitDataBaseManager(const std::string& sqlName);
    void DataBaseOnDestroy();

    /// Makes the table, or adds the columns that a present one lacks if `updateTableStruct` says so.
    bool CreateTable(SqliteTableName tables, const SqliteArrayCreate& array, bool updateTableStruct);
    SqliteReader ReadAllTableData(SqliteTableName tables);
    /// Rows that meet all conditions.
    SqliteReader ReadTableData(SqliteTableName tables, const SqliteArrayRead& array,
                               const SqliteOperates& operates = {});
    /// With `ifUnique` only into a table without rows; otherwise false.
    bool InsertTable(SqliteTableName tables, const SqliteArrayInsert& array, bool ifUnique);
    /// Changes all rows that meet all conditions.
    bool UpdateTable(SqliteTableName tables, const SqliteArrayUpdate& array, const SqliteOperates& operates);
    /// The same, or inserts a row when none meets them; then there must be a value for each column. False without a
    /// condition.
    bool ReplaceTable(SqliteTableName tables, const SqliteArrayUpdate& array, const SqliteOperates& operates);
    /// Deletes the rows that meet all conditions or, unless `isOperateAnd`, any; without conditions all rows.
    bool DeleteTableData(SqliteTableName tables, const SqliteOperates& operates = {}, bool isOperateAnd = true);
    /// Empties them.
    void DeleteAllTables();

    /// For what can be had again or does without: a database that refuses it costs a line in the log.
    static void Attempt(const std::function<void()>& work);

    /// For statements without values.
    SqliteReader ExecuteQuery(const std::string& queryString);

protected:
    void OnSingletonInitialize() override { InitDataBaseManager(); }
    void OnSingletonDestroy() override { DataBaseOnDestroy(); }

private:
    bool Exists(SqliteTableName tables) const;
    void UpdateTableStruct(const std::string& tableName, const SqliteArrayCreate& array);

    std::optional<SqLiteHelper> _sql;
    SqLiteHelper::Sync _sync = SqLiteHelper::Sync::ToDisk;
};

}  // namespace Utility::Database
