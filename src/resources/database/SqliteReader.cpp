/*
 * Runs one prepared statement and walks its rows. The constructor makes the first step, so a
 * statement without rows has done its work, or thrown, before the caller holds the reader; Read
 * then moves along the rows.
 */
#include "resources/database/SqliteReader.h"

#include <sqlite3.h>

namespace Utility::Database {

SqliteReader::SqliteReader(std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement)
    : _reader(std::move(statement)) {
    // Already fetched but not yet asked for, so the next Read hands it out without a step.
    if (Step() == Row::Present) _row = Row::First;
}

SqliteReader::Row SqliteReader::Step() {
    const int result = sqlite3_step(_reader.get());
    if (result == SQLITE_ROW) return _row = Row::Present;
    _row = Row::None;
    // Copied before the reset, which may change the connection's message.
    const std::string error = result == SQLITE_DONE ? "" : sqlite3_errmsg(sqlite3_db_handle(_reader.get()));
    sqlite3_reset(_reader.get());
    if (!error.empty()) throw SqliteError(error);
    return _row;
}

bool SqliteReader::Read() {
    // No step follows the end: after the reset it would run the statement again, such as a second
    // INSERT.
    if (_row == Row::Present) return Step() == Row::Present;
    if (_row == Row::First) _row = Row::Present;
    return _row == Row::Present;
}

std::vector<std::string> SqliteReader::GetStructName() {
    std::vector<std::string> names;
    if (!_reader) return names;
    // On a fresh reader this uses up the first row, so a following loop over Read begins with the
    // second.
    Read();
    for (int column = 0; column < sqlite3_column_count(_reader.get()); ++column)
        names.emplace_back(sqlite3_column_name(_reader.get(), column));
    return names;
}

int SqliteReader::Column(std::string_view colName) const {
    for (int column = 0; column < sqlite3_column_count(_reader.get()); ++column)
        if (colName == sqlite3_column_name(_reader.get(), column)) return column;
    throw SqliteError("The result has no column " + std::string(colName));
}

std::string SqliteReader::GetString(std::string_view colName) const {
    if (!_reader) return {};
    const int column = Column(colName);
    // Text first, then length: the conversion can change the byte count.
    const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(_reader.get(), column));
    return text ? std::string(text, std::size_t(sqlite3_column_bytes(_reader.get(), column))) : std::string();
}

std::int32_t SqliteReader::GetInt(std::string_view colName) const {
    return _reader ? sqlite3_column_int(_reader.get(), Column(colName)) : -1;
}

float SqliteReader::GetFloat(std::string_view colName) const {
    return _reader ? float(sqlite3_column_double(_reader.get(), Column(colName))) : -1;
}

}  // namespace Utility::Database
