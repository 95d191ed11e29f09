#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "resources/database/SqliteReader.h"
#include "resources/database/SqliteRecords.h"

struct sqlite3;

namespace Utility::Database {

/// One database file and the statements on it. Values travel beside the statements, never inside them; the names of
/// tables and columns are those of the code.
///
/// What a call has changed survives the end of the process at any moment, and no call waits for the disk to have it.
/// Statements throw SqliteError.
class SqLiteHelper {
public:
    /// Whether the file must outlast a crash of the device.
    enum class Sync { ToDisk, Never };

    /// Opens the file of this name in the data folder, or makes it. A damaged one is put aside. A failure is logged;
    /// then there are no tables, and statements throw.
    explicit SqLiteHelper(const std::string& sqlName, Sync sync = Sync::ToDisk);

    bool IsOpen() const { return _dbConnection != nullptr; }
    void CloseConnection() { _dbConnection.reset(); }

    bool TableExists(std::string_view tableName) const;
    void CreateTable(const std::string& tableName, const SqliteArrayCreate& columns) const;
    void AddColumn(const std::string& tableName, const SqliteColContent& column) const;
    SqliteReader ReadFullTable(const std::string& tableName) const;
    /// Rows that meet all conditions.
    SqliteReader ReadTable(const std::string& tableName, const SqliteArrayRead& items,
                           const SqliteOperates& operates) const;
    void InsertValues(const std::string& tableName, const SqliteArray& values) const;
    /// In rows that meet all conditions; answers how many there are.
    int UpdateValues(const std::string& tableName, const SqliteArrayUpdate& values,
                     const SqliteOperates& operates) const;
    // Without conditions every row goes.
    void DeleteValuesUseAnd(const std::string& tableName, const SqliteOperates& operates) const;
    void DeleteValuesUseOr(const std::string& tableName, const SqliteOperates& operates) const;

    /// Runs one statement; each "?" in it stands for a value.
    SqliteReader ExecuteQuery(const std::string& queryString, std::span<const std::string> values = {}) const;

private:
    void Open(const std::string& sqlName, Sync sync);
    bool IsDamaged() const;
    void DeleteValues(const std::string& tableName, const SqliteOperates& operates, std::string_view join) const;

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _dbConnection;
};

}  // namespace Utility::Database
