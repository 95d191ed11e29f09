/*
 * Turns the rows of a table file into row objects and keeps the tables that own them. Reload asks
 * SettingModule for the file; for each answer ReadRows has a Layout match the columns to the
 * header, and each Column writes its cells through a member pointer. _rows owns the rows and fixes
 * their order, while _rowsByKey points at the same rows for Find, so the two must change together.
 * The tables belong to one Registry, which MakeOnce fills and DropAll empties under its lock.
 */
#include "tables/Table.h"

#include <algorithm>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <utility>

#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "tables/SettingModule.h"
#include "tables/TableFile.h"

namespace TableManager {

using CommonUtility::Debug;
using Tavrin::Table::TableFile;
using Tavrin::Table::TableRow;
using Tavrin::Table::TableRowParser;

// --- Columns ---------------------------------------------------------------------------------------------------------

void Column::Read(TableRowParser& row, const TableRow& cells, int position) const {
    // std::visit picks the overload for the field's type; a type added to the variant does not
    // compile until it gets one here.
    struct Reader {
        TableRowParser& row;
        const TableRow& cells;
        int position;
        void operator()(Field<int> field) const { row.*field = cells.GetField_int(position); }
        void operator()(Field<float> field) const { row.*field = cells.GetField_float(position); }
        void operator()(Field<bool> field) const { row.*field = cells.GetField_Boolean(position); }
        void operator()(Field<std::string> field) const { row.*field = cells.GetField_string(position); }
        void operator()(Field<std::vector<int>> field) const { row.*field = cells.GetField_int_array(position); }
    };
    std::visit(Reader{row, cells, position}, _field);
}

bool Column::CanFail() const {
    return std::holds_alternative<Field<std::vector<int>>>(_field);
}

// A list {5, 0, 9} with only row 5 present gives {9}. Float, bool and text fields give nothing,
// and neither does a column without a test.
std::vector<int> Column::BrokenIds(const TableRowParser& row) const {
    std::vector<int> ids;
    if (const auto* number = std::get_if<Field<int>>(&_field)) ids = {row.**number};
    if (const auto* numbers = std::get_if<Field<std::vector<int>>>(&_field)) ids = row.**numbers;
    std::erase_if(ids, [&](int id) { return id == 0 || !_exists || _exists(row, id); });
    return ids;
}

const std::string* Column::TextKeyOf(const TableRowParser& row) const {
    // Only the constructor for text fields sets _isTextKey, so std::get cannot throw here.
    return _isTextKey ? &(row.*std::get<Field<std::string>>(_field)) : nullptr;
}

int& Column::Key(TableRowParser& row) const {
    return row.*std::get<Field<int>>(_field);
}

// --- Loading ---------------------------------------------------------------------------------------------------------

namespace {

/// Where the columns of a row class stand in one file.
class Layout {
public:
    Layout(const std::vector<Column>& columns, const TableFile& file) : _keyColumn(columns.front()) {
        std::vector<std::string_view> names;
        for (const Column& column : columns) {
            // Leaving out a missing optional column keeps the numbering right: for columns A, B, C
            // and a file without B, A gets 0 and C gets 1.
            if (column.IsOptional() && !FindHeader(file.Headers(), column.name)) continue;
            names.push_back(column.name);
            _cells.push_back({&column, int(_cells.size())});
        }
        if (!file.IsParserIndexMatchHeader(names))
            for (Cell& cell : _cells) cell.position = PositionOf(cell.column->name, file);
        // Taken before the partition below, which may move list columns ahead of the key.
        _keyPosition = _cells.front().position;
        // A row that is refused keeps its old values: what can fail comes first.
        std::ranges::stable_partition(_cells, [](const Cell& cell) { return cell.column->CanFail(); });
    }

    int Key(const TableRow& row) const { return TableRowParser::Get_int(row.Get(_keyPosition)); }

    void Read(TableRowParser& row, const TableRow& cells, int key) const {
        for (const Cell& cell : _cells) cell.column->Read(row, cells, cell.position);
        _keyColumn.Key(row) = key;
    }

private:
    struct Cell {
        const Column* column;
        int position;
    };

    static int PositionOf(std::string_view name, const TableFile& file) {
        const Tavrin::Table::HeaderInfo* header = FindHeader(file.Headers(), name);
        if (!header) throw std::runtime_error("not found header: " + std::string(name));
        return header->ColumnIndex;
    }

    const Column& _keyColumn;
    int _keyPosition = 0;
    std::vector<Cell> _cells;
};

}  // namespace

TableBase::TableBase(std::string_view fileName, std::initializer_list<Column> columns)
    : _fileName(fileName), _columns(columns) {}

void TableBase::LoadTable(TableFile& tableFile, Duplicates duplicates) {
    ReadRows(tableFile, duplicates);
}

std::vector<int> TableBase::ReadRows(TableFile& tableFile, Duplicates duplicates) {
    std::vector<int> keys;
    std::optional<Layout> layout;
    int rowNumber = 0;
    try {
        for (const TableRow& cells : tableFile) {
            rowNumber = cells.RowNumber();
            // Made once, at the first row, and inside the try so that a missing header is reported
            // with the file's name.
            if (!layout) layout.emplace(_columns, tableFile);
            const int key = keys.emplace_back(layout->Key(cells));
            if (const auto known = _rowsByKey.find(key); known != _rowsByKey.end()) {
                // _rowsByKey also holds the keys of earlier loads, so Refuse rejects those as well
                // as repeats within the file.
                if (duplicates == Duplicates::Refuse)
                    throw std::runtime_error(Core::Format("DuplicateKey, Class: {0}, File: {1}, Key: {2}",
                                                          Core::SimpleName(typeid(*this)), _fileName, key));
                layout->Read(*known->second, cells, key);
            } else {
                std::unique_ptr<TableRowParser> row = NewRow();
                layout->Read(*row, cells, key);
                // Filed only after the whole row was read, so a new row that fails leaves no
                // trace. The raw pointer is taken before the move empties row.
                _rowsByKey.emplace(key, row.get());
                _rows.push_back({key, std::move(row)});
            }
        }
    } catch (const std::exception& error) {
        throw std::runtime_error(Core::Format("{0}, row {1}: {2}", _fileName, rowNumber, error.what()));
    }
    return keys;
}

void TableBase::KeepOnly(const std::vector<int>& keys) {
    std::unordered_map<int, std::size_t> places;
    // A repeated key keeps its first place: {7, 3, 7} gives 7 place 0 and 3 place 1.
    for (const int key : keys) places.try_emplace(key, places.size());
    const auto gone = std::ranges::stable_partition(_rows, [&](const Entry& row) { return places.contains(row.key); });
    for (Entry& row : gone) {
        _rowsByKey.erase(row.key);
        // Only the owning pointer moves, so the row keeps its address. If its key returns in a
        // later load, it gets a new row.
        _goneRows.push_back(std::move(row));
    }
    _rows.erase(gone.begin(), gone.end());
    // Must follow the erase, since at() throws for a dropped key. Rows 3, 5, 7 with the keys {7,
    // 3} end as 7, 3.
    std::ranges::sort(_rows, {}, [&](const Entry& row) { return places.at(row.key); });
}

void TableBase::ReloadAll(std::function<void()> onLoaded, Duplicates duplicates) {
    Reload(std::move(onLoaded), duplicates, true);
}

void TableBase::ReplaceAll(std::function<void()> onLoaded) {
    Reload(std::move(onLoaded), Duplicates::Overwrite, false);
}

void TableBase::Reload(std::function<void()> onLoaded, Duplicates duplicates, bool keepsOthers) {
    // Several loaders may answer one request: all answers are read, and the first one reports.
    auto waiting = std::make_shared<std::function<void()>>(std::move(onLoaded));
    // Captures this, so the table must still exist when a loader answers later.
    const auto load = [this, waiting, duplicates, keepsOthers](TableFile& file) {
        try {
            const std::vector<int> keys = ReadRows(file, duplicates);
            if (!keepsOthers) KeepOnly(keys);
        } catch (const std::exception& error) {
            Debug::LogError(error.what());
            // The report stays in waiting, so a good answer from another loader can still use it.
            return;
        }
        // The exchange empties waiting before the call, so a second answer finds nothing to
        // report, yet still runs OnReload.
        if (const auto report = std::exchange(*waiting, nullptr)) report();
        _isLoaded = true;
        try {
            OnReload();
        } catch (const std::exception& error) {
            Debug::LogErrorFormat("{0}: its indexes cannot be built: {1}", _fileName, error.what());
        }
    };
    Tavrin::Modules::SettingModule::Get(_fileName, load, false);
}

// --- Rows ------------------------------------------------------------------------------------------------------------

const TableRowParser* TableBase::Find(int key) const {
    const auto found = _rowsByKey.find(key);
    return found == _rowsByKey.end() ? nullptr : found->second;
}

std::vector<TableBase::BrokenReference> TableBase::BrokenReferences() const {
    std::vector<BrokenReference> broken;
    for (const Column& column : _columns)
        for (const auto& [key, row] : _rows)
            for (const int id : column.BrokenIds(*row)) broken.push_back({key, column.name, id});
    return broken;
}

// Each textKey is a view into a row's own string, so the result must be used before the next load
// changes the rows.
std::vector<TableBase::TextReference> TableBase::TextReferences() const {
    std::vector<TextReference> texts;
    for (const Column& column : _columns)
        for (const auto& [key, row] : _rows)
            if (const std::string* text = column.TextKeyOf(*row); text && !text->empty())
                texts.push_back({key, column.name, *text});
    return texts;
}

// --- All tables of the process ---------------------------------------------------------------------------------------

namespace {

struct Registry {
    std::mutex lock;
    std::vector<std::pair<std::atomic<TableBase*>*, std::unique_ptr<TableBase>>> tables;
};

Registry& AllTables() {
    // Never destroyed: rows outlive everything that may hold them at the end of the process.
    static Registry& registry = *new Registry;
    return registry;
}

}  // namespace

// The lock is held while make runs and is not recursive: a table's constructor must not ask for
// another table that is not made yet.
TableBase& TableBase::MakeOnce(Slot& slot, std::unique_ptr<TableBase> (*make)()) {
    const std::lock_guard guard(AllTables().lock);
    // Another thread may have made the table between the caller's check and the lock.
    if (TableBase* made = slot.load(std::memory_order_relaxed)) return *made;
    TableBase& table = *AllTables().tables.emplace_back(&slot, make()).second;
    // Pairs with the acquire load in GetInstance: whoever sees the pointer also sees the finished
    // table.
    slot.store(&table, std::memory_order_release);
    return table;
}

void TableBase::DropAll() {
    const std::lock_guard guard(AllTables().lock);
    // Slots are cleared before the tables are destroyed, so the next GetInstance makes a new table
    // instead of finding a dead one.
    for (const auto& [slot, table] : AllTables().tables) slot->store(nullptr);
    AllTables().tables.clear();
}

}  // namespace TableManager
