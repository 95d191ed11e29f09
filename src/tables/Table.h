#pragma once

#include <atomic>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <variant>
#include <vector>

#include "tables/IReloadableSettings.h"
#include "tables/TableRowParser.h"

namespace Tavrin::Table {
class TableFile;
class TableRow;
}  // namespace Tavrin::Table

/// The game's data tables. A table is a pair of classes, one pair for each file:
///
///     class PriceSetting : public Tavrin::Table::TableRowParser {  // a row: one plain field per column
///     public:
///         int Index = 0;
///         int CashFlowID = 0;
///     };
///     class PriceSettings : public Table<PriceSettings, PriceSetting> {  // the table
///     public:
///         PriceSettings();
///     };
///
/// The constructor stands in the .cpp file and names the file and its columns, the key first:
///
///     PriceSettings::PriceSettings()
///         : Table("Price.bytes", {{"Index", &PriceSetting::Index},
///                                 {"CashFlowID", &PriceSetting::CashFlowID, CashFlowSettings::Has}}) {}
///
/// Rows live for ever and keep their place: a reload writes new values into them and removes none, so a pointer to a
/// row stays good, also after ReplaceAll. Look-ups may run on any thread, battles included, but not while a table
/// loads.
namespace TableManager {

/// Marks a column whose cells are keys of the language files: bare, or in braces as parts of a longer text.
struct TextKeyMark {};
inline constexpr TextKeyMark TextKey;
/// Marks a column that a file may lack; the field keeps its first value then.
struct OptionalColumnMark {};
inline constexpr OptionalColumnMark OptionalColumn;

/// One column: its name in the file and the field that takes its cells. The type of the field decides how they are
/// read. A column that holds ids of rows elsewhere may say how to test them; 0 is no id. Where another column decides
/// what the id means, the test takes the whole row:
///
///     {"Value1", &Row::Value1, [](const Row& row) { return row.Type != Ship || ShipSettings::Has(row.Value1); }}
class Column {
public:
    template <class Row, class Value>
    Column(std::string_view name, Value Row::*field)
        : name(name), _field(static_cast<Value Tavrin::Table::TableRowParser::*>(field)) {}
    template <class Row>
    Column(std::string_view name, std::string Row::*field, TextKeyMark) : Column(name, field) {
        _isTextKey = true;
    }
    template <class Row, class Value>
    Column(std::string_view name, Value Row::*field, OptionalColumnMark) : Column(name, field) {
        _isOptional = true;
    }
    template <class Row, class Value>
    Column(std::string_view name, Value Row::*field, bool (*exists)(int id)) : Column(name, field) {
        _exists = [exists](const Tavrin::Table::TableRowParser&, int id) { return exists(id); };
    }
    template <class Row, class Value>
    Column(std::string_view name, Value Row::*field, bool (*exists)(const std::type_identity_t<Row>& row))
        : Column(name, field) {
        _exists = [exists](const Tavrin::Table::TableRowParser& row, int) {
            return exists(static_cast<const Row&>(row));
        };
    }

    void Read(Tavrin::Table::TableRowParser& row, const Tavrin::Table::TableRow& cells, int position) const;
    /// Whether a cell can be refused.
    bool CanFail() const;
    bool IsOptional() const { return _isOptional; }
    /// The ids in a row's field that lead nowhere.
    std::vector<int> BrokenIds(const Tavrin::Table::TableRowParser& row) const;
    /// The row's key of the language files; null for other columns.
    const std::string* TextKeyOf(const Tavrin::Table::TableRowParser& row) const;
    /// The field of a key column.
    int& Key(Tavrin::Table::TableRowParser& row) const;

    std::string_view name;

private:
    template <class Value>
    using Field = Value Tavrin::Table::TableRowParser::*;
    std::variant<Field<int>, Field<float>, Field<bool>, Field<std::string>, Field<std::vector<int>>> _field;
    std::function<bool(const Tavrin::Table::TableRowParser& row, int id)> _exists;
    bool _isTextKey = false;
    bool _isOptional = false;
};

enum class Duplicates { Overwrite, Refuse };

/// What all tables share: it loads the file and keeps the rows.
class TableBase : public Tavrin::Modules::IReloadableSettings {
public:
    struct Entry {
        int key;
        std::unique_ptr<Tavrin::Table::TableRowParser> row;
    };
    struct BrokenReference {
        int key;
        std::string_view column;
        int id;
    };
    struct TextReference {
        int key;
        std::string_view column;
        std::string_view textKey;
    };

    /// Calls onLoaded after the last row, then the table's own OnReload. An error in the file is logged with its row,
    /// and the table stays unfinished: the rows before the error are there, neither of the two is called.
    void ReloadAll(std::function<void()> onLoaded) override { ReloadAll(std::move(onLoaded), Duplicates::Overwrite); }
    void ReloadAll(std::function<void()> onLoaded, Duplicates duplicates);
    /// The same, but look-ups and lists then have the rows of the file alone, in its order.
    void ReplaceAll(std::function<void()> onLoaded);
    /// Only reads the rows; an error is thrown.
    void LoadTable(Tavrin::Table::TableFile& tableFile, Duplicates duplicates = Duplicates::Overwrite);

    int Count() const override { return int(_rows.size()); }
    /// Whether a load was ever completed. Not yet true for onLoaded, which runs before there are indexes.
    bool IsLoaded() const { return _isLoaded; }
    const std::vector<Column>& Columns() const { return _columns; }
    const std::string& FileName() const { return _fileName; }
    /// The ids that lead nowhere, of the columns that can tell.
    std::vector<BrokenReference> BrokenReferences() const;
    /// Every key of the language files that the rows name.
    std::vector<TextReference> TextReferences() const;

    /// For tests: forgets all tables of the process with their rows, which nobody may use any more.
    static void DropAll();

protected:
    TableBase(std::string_view fileName, std::initializer_list<Column> columns);

    /// Runs after each completed ReloadAll: the place to build the table's indexes anew.
    virtual void OnReload() {}
    virtual std::unique_ptr<Tavrin::Table::TableRowParser> NewRow() const = 0;

    const Tavrin::Table::TableRowParser* Find(int key) const;
    const std::vector<Entry>& Entries() const { return _rows; }

    using Slot = std::atomic<TableBase*>;
    static TableBase& MakeOnce(Slot& slot, std::unique_ptr<TableBase> (*make)());

private:
    /// Answers the keys in the order of the file.
    std::vector<int> ReadRows(Tavrin::Table::TableFile& tableFile, Duplicates duplicates);
    void Reload(std::function<void()> onLoaded, Duplicates duplicates, bool keepsOthers);
    void KeepOnly(const std::vector<int>& keys);

    const std::string _fileName;
    const std::vector<Column> _columns;
    std::vector<Entry> _rows;  ///< in table order: as the keys were first read
    std::unordered_map<int, Tavrin::Table::TableRowParser*> _rowsByKey;
    std::vector<Entry> _goneRows;  ///< somebody may still point at them
    bool _isLoaded = false;
};

/// The rows of a table in table order: for (const PriceSetting& price : PriceSettings::GetAll()) ...
template <class Row>
class Rows {
public:
    class Iterator {
    public:
        using difference_type = std::ptrdiff_t;
        using value_type = Row;

        Iterator() = default;
        explicit Iterator(const TableBase::Entry* entry) : _entry(entry) {}
        const Row& operator*() const { return static_cast<const Row&>(*_entry->row); }
        const Row* operator->() const { return &**this; }
        Iterator& operator++() { return ++_entry, *this; }
        Iterator operator++(int) { return Iterator(_entry++); }
        bool operator==(const Iterator&) const = default;

    private:
        const TableBase::Entry* _entry = nullptr;
    };

    explicit Rows(const std::vector<TableBase::Entry>& entries) : _entries(&entries) {}
    Iterator begin() const { return Iterator(_entries->data()); }
    Iterator end() const { return Iterator(_entries->data() + _entries->size()); }
    bool empty() const { return _entries->empty(); }
    std::size_t size() const { return _entries->size(); }

private:
    const std::vector<TableBase::Entry>* _entries;
};

template <class Self, class RowClass>
class Table : public TableBase {
public:
    using Row = RowClass;

    /// The one table of the process, made on first use.
    static Self& GetInstance() {
        TableBase* made = s_instance.load(std::memory_order_acquire);
        return static_cast<Self&>(made ? *made : MakeOnce(s_instance, &Make));
    }
    /// Null when there is no such row.
    static const Row* Get(int primaryKey) { return static_cast<const Row*>(GetInstance().TableBase::Find(primaryKey)); }
    static bool Has(int primaryKey) { return Get(primaryKey) != nullptr; }
    static Rows<Row> GetAll() { return Rows<Row>(GetInstance().Entries()); }

protected:
    using TableBase::TableBase;
    std::unique_ptr<Tavrin::Table::TableRowParser> NewRow() const override { return std::make_unique<Row>(); }

private:
    /// Names only the base's pointer, whose users need not compile the end of every table that they ask.
    static std::unique_ptr<TableBase> Make() { return std::unique_ptr<TableBase>(new Self); }

    static inline Slot s_instance;
};

}  // namespace TableManager
