#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/types/EnumNames.h"

// How callers of the local database describe columns, values and conditions.

namespace Utility::Database {

NAMED_ENUM(SqliteTableName, AllTableNamesTable = 0, PatchBundleTable = 1, MailGroupTable = 2, MailDataTable = 3,
           MailUpdateTime = 4, FleetTable = 5);
NAMED_ENUM(SqliteDataType, Integer = 0, Real = 1, Text = 2);
NAMED_ENUM(SqliteOperate, BigEqual = 0, Big = 1, Equal = 2, Small = 3, SmallEqual = 4);

/// As it stands in a statement; empty for an unknown value.
std::string_view GetOperateString(SqliteOperate operate);

/// A text or number. The database turns its text into the type of the column.
struct SqliteValue {
    SqliteValue(std::string content = {}) : text(std::move(content)) {}
    SqliteValue(std::string_view content) : text(content) {}
    SqliteValue(const char* content) : text(content) {}
    template <std::integral T>
    SqliteValue(T number) : text(std::to_string(number)) {}
    SqliteValue(double number);

    std::string text;
};

struct SqliteColContent {
    std::string colName;
    SqliteDataType type = SqliteDataType::Integer;
    SqliteValue value = {};
};

/// Columns or their values, in order.
class SqliteArray {
public:
    int Size() const { return int(args.size()); }
    /// Null past the end.
    const SqliteColContent* Content(int index) const {
        return index >= 0 && index < Size() ? &args[std::size_t(index)] : nullptr;
    }
    auto begin() const { return args.begin(); }
    auto end() const { return args.end(); }

protected:
    std::vector<SqliteColContent> args;
};

/// The columns of a table.
class SqliteArrayCreate : public SqliteArray {
public:
    void AddContent(std::string colName, SqliteDataType type) { args.push_back({std::move(colName), type}); }
};
/// A value for each column, in the table's order.
class SqliteArrayInsert : public SqliteArray {
public:
    void AddContent(SqliteValue value) { args.push_back({{}, SqliteDataType::Integer, std::move(value)}); }
};
/// New values of columns.
class SqliteArrayUpdate : public SqliteArray {
public:
    void AddContent(std::string colName, SqliteValue value) {
        args.push_back({std::move(colName), SqliteDataType::Text, std::move(value)});
    }
};
/// The columns to read.
class SqliteArrayRead : public SqliteArray {
public:
    void AddContent(std::string colName) { args.push_back({std::move(colName), SqliteDataType::Text}); }
};

/// Conditions on rows, such as ID = 3.
class SqliteOperates {
public:
    struct Condition {
        std::string key;  ///< the column
        std::string_view operation;
        SqliteValue value;
    };

    void AddOperation(std::string key, SqliteOperate operate, SqliteValue value) {
        conditions.push_back({std::move(key), GetOperateString(operate), std::move(value)});
    }
    int Size() const { return int(conditions.size()); }
    auto begin() const { return conditions.begin(); }
    auto end() const { return conditions.end(); }

private:
    std::vector<Condition> conditions;
};

}  // namespace Utility::Database
