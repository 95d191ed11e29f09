#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "tables/TableRow.h"

namespace Tavrin::Table {

enum class TableFileExceptionType {
    DuplicatedKey = 0,
    HeadLineNull = 1,
    MetaLineNull = 2,
    NotFoundHeader = 3,
    NotFoundGetMethod = 4,
    NotFoundPrimaryKey = 5,
    NotFoundRow = 6,
};

/// Takes a report about a file, with texts such as the key in question.
using TableFileExceptionDelegate = std::function<void(TableFileExceptionType, std::span<const std::string>)>;

struct TableFileConfig {
    std::string Content;
    std::string Separators = "\t";  ///< each character ends a cell
    TableFileExceptionDelegate OnExceptionEvent;
};

struct TableFileStaticConfig {
    /// Hears the reports about all files. Set it before any file is read.
    static inline TableFileExceptionDelegate GlobalExceptionEvent;
};

/// The text of one table: a line of column names, a line of type words, then one row per line.
///
/// A file made from a text streams: it is enumerated once, and the one row that it yields is refilled for each line.
/// A file loaded from disk with LoadFromFile keeps all rows and finds them by number and by key.
///
/// A report goes to the handlers of the configuration; without one it is thrown as a std::runtime_error.
class TableFile {
public:
    TableFile() = default;
    explicit TableFile(std::string content);
    explicit TableFile(TableFileConfig config);
    TableFile(const TableFile&) = delete;
    TableFile& operator=(const TableFile&) = delete;

    static TableFile LoadFromString(std::string content) { return TableFile(std::move(content)); }
    static TableFile LoadFromFile(const std::filesystem::path& fileFullPath, TableFileConfig config = {});

    // Columns.
    const HeaderInfos& Headers() const { return _headers; }
    bool HasColumn(std::string_view name) const { return FindHeader(_headers, name) != nullptr; }
    int GetColumnCount() const { return _columnCount; }
    int GetWidth() const { return _columnCount; }
    /// Whether the file's first columns are these, in this order.
    bool IsParserIndexMatchHeader(std::span<const std::string_view> names) const;

    // Rows, in the order of the lines.
    class Iterator;
    Iterator begin();
    std::default_sentinel_t end() const { return {}; }

    // The rows of a file loaded from disk, numbered from 1; a streamed file has none.
    int GetRowCount() const { return int(_rows.size()); }
    int GetHeight() const { return GetRowCount(); }
    /// Reports NotFoundRow and answers null when there is none.
    const TableRow* GetRow(int row) const;
    bool HasPrimaryKey(std::string_view key) const { return FindByPrimaryKey(key) != nullptr; }
    /// Null when there is none.
    const TableRow* FindByPrimaryKey(std::string_view key) const;
    /// Reports NotFoundPrimaryKey and answers null when there is none.
    const TableRow* GetByPrimaryKey(std::string_view key) const;

private:
    enum class Mode { Streaming, ScanAllRows };
    TableFile(TableFileConfig config, Mode mode);

    void OnException(TableFileExceptionType type, std::vector<std::string> arguments = {}) const;
    bool ParseContentHeader();
    void ParseContentRows();
    bool ParseNextContentRow();
    int CutCells(std::string_view line);
    TableRow* RowAfter(int rowsSeen);
    std::string_view TakeCell(std::string_view& line) const;
    std::vector<std::string_view> SplitCells(std::string_view line) const;

    TableFileConfig _config;
    Mode _mode = Mode::Streaming;
    std::array<bool, 256> _isSeparator{};
    HeaderInfos _headers;
    int _columnCount = 0;
    std::string_view _rest;  ///< the lines not read yet
    TableRowBuffer _current;
    int _rowsStreamed = 0;
    std::vector<std::unique_ptr<TableRow>> _rows;
    std::unordered_map<std::string_view, const TableRow*> _rowsByKey;
};

class TableFile::Iterator {
public:
    using difference_type = std::ptrdiff_t;
    using value_type = TableRow;

    explicit Iterator(TableFile& file) : _file(&file) { ++*this; }
    TableRow& operator*() const { return *_row; }
    TableRow* operator->() const { return _row; }
    Iterator& operator++() {
        _row = _file->RowAfter(_rowsSeen++);
        return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return !_row; }

private:
    TableFile* _file;
    TableRow* _row = nullptr;
    int _rowsSeen = 0;
};

inline TableFile::Iterator TableFile::begin() {
    return Iterator(*this);
}

}  // namespace Tavrin::Table
