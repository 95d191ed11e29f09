#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3_stmt;

namespace Utility::Database {

/// What the database refuses. The message is its own.
class SqliteError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The rows that a statement found; empty when it was not run.
///
///     auto groups = DataBaseManager::Instance()->ReadAllTableData(SqliteTableName::MailGroupTable);
///     while (groups.Read()) AddGroup(groups.GetString("ID"), groups.GetInt("Type"));
class SqliteReader {
public:
    SqliteReader() = default;
    /// Runs the statement.
    explicit SqliteReader(std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement);

    explicit operator bool() const { return _reader != nullptr; }

    /// Goes to the next row; false when there is none.
    bool Read();
    /// Goes to the first row and answers the names of all columns.
    std::vector<std::string> GetStructName();

    // The value in the column of the present row. Throw SqliteError when there is no such column.
    /// Empty for no value.
    std::string GetString(std::string_view colName) const;
    // 0 for no value, -1 for an empty reader.
    std::int32_t GetInt(std::string_view colName) const;
    float GetFloat(std::string_view colName) const;

private:
    enum class Row { First, Present, None };

    Row Step();
    int Column(std::string_view colName) const;

    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> _reader{nullptr, nullptr};
    Row _row = Row::None;
};

}  // namespace Utility::Database
