/*
 * Cuts a table's text into columns and rows without copying the cells. The constructor reads the
 * two header lines; a loaded file then splits its lines into owned rows indexed by their first
 * cell, while a streamed one refills `_current` whenever the iterator asks RowAfter. `_rest` is
 * the shared cursor, and the reading steps take their part off its front. Cells and keys are views
 * into `_config.Content` and rows point to `_headers`, so neither may change once rows exist.
 * After OnException the code goes on if a handler took the report, so callers need a result for
 * that case too.
 */
#include "tables/TableFile.h"

#include <algorithm>
#include <stdexcept>

#include "core/log/Debug.h"
#include "engine/text/Trimmed.h"
#include "tables/ReadFile.h"

namespace Tavrin::Table {

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace {

constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";

constexpr std::string_view NameOf(TableFileExceptionType type) {
    switch (type) {
        case TableFileExceptionType::DuplicatedKey:
            return "DuplicatedKey";
        case TableFileExceptionType::HeadLineNull:
            return "HeadLineNull";
        case TableFileExceptionType::MetaLineNull:
            return "MetaLineNull";
        case TableFileExceptionType::NotFoundHeader:
            return "NotFoundHeader";
        case TableFileExceptionType::NotFoundGetMethod:
            return "NotFoundGetMethod";
        case TableFileExceptionType::NotFoundPrimaryKey:
            return "NotFoundPrimaryKey";
        case TableFileExceptionType::NotFoundRow:
            return "NotFoundRow";
    }
    return "";
}

/// Takes a line that ends with LF, CR LF or CR off the front of the text.
std::string_view TakeLine(std::string_view& text) {
    // Without a line end find_first_of answers npos, which min turns into the length, so the last
    // line needs no line break.
    const std::size_t end = std::min(text.find_first_of("\r\n"), text.size());
    const std::string_view line = text.substr(0, end);
    text.remove_prefix(end);
    // CR LF has to be tried first: taken as a lone CR, "a\r\nb" would yield an extra empty line
    // between "a" and "b".
    if (text.starts_with("\r\n"))
        text.remove_prefix(2);
    else if (!text.empty())
        text.remove_prefix(1);
    return line;
}

}  // namespace

TableFile::TableFile(std::string content) : TableFile(TableFileConfig{.Content = std::move(content)}) {}

TableFile::TableFile(TableFileConfig config) : TableFile(std::move(config), Mode::Streaming) {}

TableFile::TableFile(TableFileConfig config, Mode mode) : _config(std::move(config)), _mode(mode) {
    // A plain char may be negative, so the cast keeps bytes from 128 up inside the table of 256
    // flags.
    for (const char separator : _config.Separators) _isSeparator[static_cast<unsigned char>(separator)] = true;
    _rest = _config.Content;
    if (_rest.starts_with(ByteOrderMark)) _rest.remove_prefix(ByteOrderMark.size());
    // An empty text ends here without a report and leaves a table with no columns and no rows.
    if (_rest.empty() || !ParseContentHeader()) return;
    if (_mode == Mode::ScanAllRows) {
        ParseContentRows();
    } else if (_rest.find('\r') != _rest.npos) {
        // Below the header a CR counts for nothing, wherever it stands.
        const std::size_t begin = _config.Content.size() - _rest.size();
        // Closes the gaps in place, which is possible because the headers are already copies and
        // no row has been cut yet. The string keeps its length, so `_rest` must stop at the new
        // end, before the leftover characters.
        const auto end = std::remove(_config.Content.begin() + std::ptrdiff_t(begin), _config.Content.end(), '\r');
        _rest = std::string_view(_config.Content.begin() + std::ptrdiff_t(begin), end);
    }
}

TableFile TableFile::LoadFromFile(const std::filesystem::path& fileFullPath, TableFileConfig config) {
    config.Content = ReadFile(fileFullPath);
    // The result is built directly in the caller's object, so the views and the rows' pointer to
    // `_headers` stay valid although the class cannot be copied.
    return TableFile(std::move(config), Mode::ScanAllRows);
}

void TableFile::OnException(TableFileExceptionType type, std::vector<std::string> arguments) const {
    if (TableFileStaticConfig::GlobalExceptionEvent) TableFileStaticConfig::GlobalExceptionEvent(type, arguments);
    if (_config.OnExceptionEvent) _config.OnExceptionEvent(type, arguments);
    // Both handlers hear the report, the global one first, and either of them is enough to prevent
    // the throw. With none, row 7 gives the message "NotFoundRow - 7".
    if (TableFileStaticConfig::GlobalExceptionEvent || _config.OnExceptionEvent) return;
    std::string message = std::string(NameOf(type)) + " - ";
    for (std::size_t i = 0; i < arguments.size(); ++i) message += (i ? "|" : "") + arguments[i];
    throw std::runtime_error(message);
}

bool TableFile::IsParserIndexMatchHeader(std::span<const std::string_view> names) const {
    for (std::size_t i = 0; i < names.size(); ++i) {
        const HeaderInfo* header = FindHeader(_headers, names[i]);
        // FindHeader knows a repeated name by its last column, so for the columns id, hp, id the
        // names {"id", "hp"} do not match: id is at 2, not 0.
        if (!header || header->ColumnIndex != int(i)) return false;
    }
    return true;
}

bool TableFile::ParseContentHeader() {
    std::vector<std::string_view> names = SplitCells(TakeLine(_rest));
    // A text that is used up after its first line has no type line, even if that first line ended
    // with a line break.
    if (_rest.empty()) {
        OnException(TableFileExceptionType::MetaLineNull);
        return false;
    }
    std::vector<std::string_view> types = SplitCells(TakeLine(_rest));
    while (!names.empty() && names.back().empty()) names.pop_back();
    // Follows the dropping of unnamed columns at the end: the type line is padded with empty words
    // or cut, so that types[i] exists for each name.
    types.resize(names.size());
    _columnCount = int(names.size());
    for (std::size_t i = 0; i < names.size(); ++i) {
        HeaderInfo header{int(i), std::string(names[i]), std::string(types[i])};
        // A repeated name replaces the earlier entry in its place. The columns id, hp, id leave
        // two headers, id with index 2 and hp with index 1, while `_columnCount` stays 3; use
        // ColumnIndex, not the position in `_headers`.
        const auto same = std::ranges::find(_headers, header.HeaderName, &HeaderInfo::HeaderName);
        if (same == _headers.end())
            _headers.push_back(std::move(header));
        else
            *same = std::move(header);
    }
    return true;
}

std::string_view TableFile::TakeCell(std::string_view& line) const {
    std::size_t end = 0;
    while (end < line.size() && !_isSeparator[static_cast<unsigned char>(line[end])]) ++end;
    const std::string_view cell = line.substr(0, end);
    // Drops the cell and its separator; min covers the last cell, which has no separator behind
    // it.
    line.remove_prefix(std::min(end + 1, line.size()));
    return cell;
}

std::vector<std::string_view> TableFile::SplitCells(std::string_view line) const {
    std::vector<std::string_view> cells;
    for (;;) {
        const std::size_t length = line.size();
        cells.push_back(TakeCell(line));
        // A cell shorter than the remaining line was ended by a separator, so another one follows,
        // perhaps empty: "a\tb\t" gives "a", "b" and "". Even an empty line gives one cell, which
        // lets ParseContentRows read cells[0].
        if (cells.back().size() == length) return cells;  // no separator behind it
    }
}

void TableFile::ParseContentRows() {
    while (!_rest.empty()) {
        std::vector<std::string_view> cells = SplitCells(TakeLine(_rest));
        const std::string_view key = cells[0];
        // A line whose first cell is blank is no row, whatever its other cells hold, and it uses
        // up no row number.
        if (key.find_first_not_of(" \t\n\v\f\r") == key.npos) continue;
        if (_rowsByKey.contains(key)) {
            // The first row with a key stays. If a handler takes the report the later line is
            // skipped, otherwise the exception leaves the constructor.
            OnException(TableFileExceptionType::DuplicatedKey, {std::string(key)});
            continue;
        }
        auto row = std::make_unique<TableRow>();
        // AttachTable clears the cells, so it has to come before Parse.
        row->AttachTable(int(_rows.size()) + 1, _headers);
        row->Parse(std::move(cells));
        // The map takes the pointer before the row is moved into `_rows`; the row itself stays put
        // when that vector grows.
        _rowsByKey.emplace(key, row.get());
        _rows.push_back(std::move(row));
    }
    Debug::LogFormat("Parsed {0} rows in file", _rows.size());
}

/// Fills the current row with the line's cells, one per column, and answers how many of them hold text.
int TableFile::CutCells(std::string_view line) {
    std::vector<std::string_view>& cells = _current.Cells();
    // AttachTable has just emptied the cells, so resize makes them all empty views, and columns
    // that the line does not reach read as empty text. Cells beyond the last column are ignored.
    cells.resize(std::size_t(_columnCount));
    int cut = 0, filled = 0;
    for (; cut < _columnCount && !line.empty(); ++cut) {
        const std::string_view cell = Engine::Trimmed(TakeCell(line));
        cells[std::size_t(cut)] = cell;
        filled += !cell.empty();
    }
    if (cut < _columnCount && filled == 0)
        Debug::LogWarningFormat("index != col: {0} != {1}, id = {2}", cut, _columnCount, cells[0], LogTag::System);
    return filled;
}

bool TableFile::ParseNextContentRow() {
    while (!_rest.empty()) {
        const std::size_t end = std::min(_rest.find('\n'), _rest.size());
        const std::string_view line = Engine::Trimmed(_rest.substr(0, end));
        _rest.remove_prefix(std::min(end + 1, _rest.size()));
        if (line.empty()) continue;
        // The number is only counted up once the line proves to hold text, so skipped lines leave
        // no gap. Refilling also replaces the cells of the row yielded before.
        _current.AttachTable(_rowsStreamed + 1, _headers);
        if (CutCells(line) == 0) continue;
        ++_rowsStreamed;
        return true;
    }
    return false;
}

TableRow* TableFile::RowAfter(int rowsSeen) {
    if (_mode == Mode::Streaming) return ParseNextContentRow() ? &_current : nullptr;
    // `rowsSeen` counts from 0 and thus indexes the next row directly, whereas GetRow takes
    // numbers from 1.
    return rowsSeen < GetRowCount() ? _rows[std::size_t(rowsSeen)].get() : nullptr;
}

const TableRow* TableFile::GetRow(int row) const {
    if (row >= 1 && row <= GetRowCount()) return _rows[std::size_t(row) - 1].get();
    OnException(TableFileExceptionType::NotFoundRow, {std::to_string(row)});
    return nullptr;
}

const TableRow* TableFile::FindByPrimaryKey(std::string_view key) const {
    const auto found = _rowsByKey.find(key);
    return found == _rowsByKey.end() ? nullptr : found->second;
}

const TableRow* TableFile::GetByPrimaryKey(std::string_view key) const {
    const TableRow* row = FindByPrimaryKey(key);
    if (!row) OnException(TableFileExceptionType::NotFoundPrimaryKey, {std::string(key)});
    return row;
}

}  // namespace Tavrin::Table
