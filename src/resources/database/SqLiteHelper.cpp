/*
 * Opens a SQLite file and turns lists of entries and conditions into statements. The constructor
 * opens the file, tests it and puts a new one in place of a damaged one. After that the methods
 * build their SQL and send it through ExecuteQuery, which binds the values to the question marks
 * by position and hands the statement to a reader. Only values are bound; names of tables and
 * columns go into the SQL as they are.
 */
#include "resources/database/SqLiteHelper.h"

#include <sqlite3.h>

#include <filesystem>

#include "core/log/Debug.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"

namespace Utility::Database {

namespace fs = std::filesystem;
using CommonUtility::Debug;

namespace {

/// The condition clause, whose values go behind the others.
std::string Where(const SqliteOperates& operates, std::string_view join, std::vector<std::string>& values) {
    // Conditions ID = 3 and Level > 5 joined by " AND " give " WHERE ID = ? AND Level > ?" and
    // append "3" and "5". Without conditions the clause is empty and the statement covers all
    // rows.
    std::string clause;
    for (const auto& [key, operation, value] : operates) {
        clause += clause.empty() ? " WHERE " : join;
        clause += key + " " + std::string(operation) + " ?";
        values.push_back(value.text);
    }
    return clause;
}

std::string Definition(const SqliteColContent& column) {
    return column.colName + " " + Core::EnumText(column.type);
}

/// The texts of all entries with commas between them.
template <class Text>
std::string List(const SqliteArray& entries, const Text& textOf) {
    std::string list;
    // The comma depends on the text so far, so three unnamed entries give an empty text and not
    // two commas.
    for (const SqliteColContent& entry : entries) list += (list.empty() ? "" : ", ") + textOf(entry);
    return list;
}

}  // namespace

// With sqlite3_close_v2 a reader may outlive the helper: SQLite keeps the connection until its
// last statement is finalized.
SqLiteHelper::SqLiteHelper(const std::string& sqlName, Sync sync) : _dbConnection(nullptr, &sqlite3_close_v2) {
    const auto open = [&] {
        try {
            Open(sqlName, sync);
            return;
        } catch (const std::exception& error) {
            Debug::Log(error.what());
        }
        // A damaged file keeps its connection, because IsDamaged is asked again below and answers
        // false without one. After other failures the helper stays closed.
        if (!IsDamaged()) CloseConnection();
    };
    open();
    if (!IsDamaged()) return;
    CloseConnection();
    const fs::path file = Engine::Service<Engine::Folders>().data / (sqlName + ".s3db");
    std::error_code failure;
    // The connection is closed before the file is moved. A ".broken" file from an earlier time is
    // replaced.
    fs::rename(file, file.string() + ".broken", failure);
    Debug::LogErrorFormat("{0} was damaged. A new one takes its place.", file.filename().string());
    // If the rename failed, the damaged file is still in its place and would only be opened again.
    if (!failure) open();
}

// SQLite reads the file only when a statement needs it, so damage may first show in the settings
// at the end. Automatic checkpoints are turned off there, so the log grows while the file is in
// use; the checkpoint must come after the switch to WAL, and it empties what an earlier session
// left.
void SqLiteHelper::Open(const std::string& sqlName, Sync sync) {
    const fs::path& folder = Engine::Service<Engine::Folders>().data;
    const fs::path file = sqlName + ".s3db";
    // "a/b" becomes "a/b.s3db", whose file name is "b.s3db"; the two differ, so the name is
    // refused and files stay directly in the data folder.
    if (file != file.filename()) throw SqliteError("A database cannot be called " + sqlName);
    Debug::LogFormat("persistentDataPath Path : {0}", folder.string());
    Debug::LogFormat("DB Path : URI=file:{0}", (folder / file).string());

    fs::create_directories(folder);
    sqlite3* connection = nullptr;
    const int result = sqlite3_open((folder / file).c_str(), &connection);
    // SQLite usually gives a connection even when opening fails, so it is owned before the result
    // is looked at.
    _dbConnection.reset(connection);
    if (result != SQLITE_OK) throw SqliteError(sqlite3_errstr(result));
    // A statement that meets a lock waits up to 1000 milliseconds before it fails.
    sqlite3_busy_timeout(connection, 1000);
    // Changes are appended to a log, which costs no waiting for the disk. They are put in their places here, where a
    // moment more does no harm, and not while the player plays.
    for (const char* const setting : {sync == Sync::Never ? "synchronous = OFF" : "synchronous = NORMAL",
                                      "journal_mode = WAL", "wal_autocheckpoint = 0", "wal_checkpoint(TRUNCATE)"})
        ExecuteQuery(std::string("PRAGMA ") + setting);
}

bool SqLiteHelper::IsDamaged() const {
    if (!_dbConnection) return false;
    try {
        // The argument 1 ends the check at the first finding; a sound file gives a single row,
        // "ok".
        SqliteReader finding = ExecuteQuery("PRAGMA quick_check(1)");
        return finding.Read() && finding.GetString("quick_check") != "ok";
    } catch (const SqliteError&) {
        const int error = sqlite3_errcode(_dbConnection.get());
        // Only these codes speak of the file's content. Others, such as a lock, must not lead to a
        // new file in place of the player's data.
        return error == SQLITE_CORRUPT || error == SQLITE_NOTADB;
    }
}

SqliteReader SqLiteHelper::ExecuteQuery(const std::string& queryString, std::span<const std::string> values) const {
    if (!_dbConnection) throw SqliteError("The database is not open");
    sqlite3_stmt* prepared = nullptr;
    // Only the first statement in the text is compiled; what follows its semicolon is ignored.
    const int result = sqlite3_prepare_v2(_dbConnection.get(), queryString.c_str(), -1, &prepared, nullptr);
    if (result != SQLITE_OK) throw SqliteError(sqlite3_errmsg(_dbConnection.get()));
    // Owned from here on, so the statement is finalized even if something below throws.
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, &sqlite3_finalize);
    // SQLite counts the marks from 1, so values[0] goes to mark 1. SQLITE_TRANSIENT makes it copy
    // the texts, which is needed because the callers' vectors end while a reader may still be in
    // use.
    for (std::size_t i = 0; i < values.size(); ++i)
        sqlite3_bind_text(prepared, int(i) + 1, values[i].data(), int(values[i].size()), SQLITE_TRANSIENT);
    return SqliteReader(std::move(statement));
}

bool SqLiteHelper::TableExists(std::string_view tableName) const {
    const std::string name(tableName);
    // The connection is tested first because ExecuteQuery throws without one, while callers expect
    // a plain false.
    return _dbConnection &&
           ExecuteQuery("SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?", {&name, 1}).Read();
}

void SqLiteHelper::CreateTable(const std::string& tableName, const SqliteArrayCreate& columns) const {
    ExecuteQuery("CREATE TABLE " + tableName + " (" + List(columns, Definition) + ")");
}

void SqLiteHelper::AddColumn(const std::string& tableName, const SqliteColContent& column) const {
    ExecuteQuery("ALTER TABLE " + tableName + " ADD COLUMN " + Definition(column));
}

SqliteReader SqLiteHelper::ReadFullTable(const std::string& tableName) const {
    return ExecuteQuery("SELECT * FROM " + tableName);
}

SqliteReader SqLiteHelper::ReadTable(const std::string& tableName, const SqliteArrayRead& items,
                                     const SqliteOperates& operates) const {
    std::vector<std::string> values;
    const std::string query = "SELECT " + List(items, [](const auto& item) { return item.colName; }) + " FROM " +
                              tableName + Where(operates, " AND ", values);
    Debug::Log(query);
    return ExecuteQuery(query, values);
}

void SqLiteHelper::InsertValues(const std::string& tableName, const SqliteArray& entries) const {
    // The table is read only for its number of columns: two entries for a table of three throw.
    // This also stops an empty list before begin() is dereferenced below.
    if (int(ReadFullTable(tableName).GetStructName().size()) != entries.Size())
        throw SqliteError("values.Length!=fieldCount");
    std::vector<std::string> values;
    for (const SqliteColContent& entry : entries) values.push_back(entry.value.text);
    const std::string places = List(entries, [](const auto&) { return std::string("?"); });
    // A column that came later stands at the table's end, wherever the entries have it.
    const bool areNamed = !entries.begin()->colName.empty();
    const std::string names = List(entries, [](const auto& entry) { return entry.colName; });
    ExecuteQuery("INSERT INTO " + tableName + (areNamed ? " (" + names + ")" : "") + " VALUES (" + places + ")",
                 values);
}

int SqLiteHelper::UpdateValues(const std::string& tableName, const SqliteArrayUpdate& entries,
                               const SqliteOperates& operates) const {
    std::vector<std::string> values;
    // The new values must come before those that Where appends, as in the statement: with one
    // change and one condition they take marks 1 and 2.
    for (const SqliteColContent& entry : entries) values.push_back(entry.value.text);
    const std::string changes = List(entries, [](const auto& entry) { return entry.colName + " = ?"; });
    const std::string query = "UPDATE " + tableName + " SET " + changes + Where(operates, " AND ", values);
    ExecuteQuery(query, values);
    // SQLite keeps the count of the latest change on the connection, so no other change may come
    // between.
    return sqlite3_changes(_dbConnection.get());
}

void SqLiteHelper::DeleteValuesUseAnd(const std::string& tableName, const SqliteOperates& operates) const {
    DeleteValues(tableName, operates, " AND ");
}

void SqLiteHelper::DeleteValuesUseOr(const std::string& tableName, const SqliteOperates& operates) const {
    DeleteValues(tableName, operates, " OR ");
}

void SqLiteHelper::DeleteValues(const std::string& tableName, const SqliteOperates& operates,
                                std::string_view join) const {
    std::vector<std::string> values;
    // Without conditions there is no WHERE, whichever join was passed, and all rows are deleted.
    const std::string query = "DELETE FROM " + tableName + Where(operates, join, values);
    Debug::Log(query);
    ExecuteQuery(query, values);
}

}  // namespace Utility::Database
