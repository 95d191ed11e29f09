#pragma once

#include <cstdint>
#include <forward_list>
#include <string>
#include <string_view>
#include <vector>

namespace Tavrin::Table {

struct HeaderInfo {
    int ColumnIndex = 0;
    std::string HeaderName;
    std::string HeaderMeta;  ///< the column's cell in the type line; nobody interprets it
};

/// The columns of one file. Of two columns with one name the later is kept.
using HeaderInfos = std::vector<HeaderInfo>;

/// Null when there is no such column.
const HeaderInfo* FindHeader(const HeaderInfos& headers, std::string_view name);

/// One row of cell texts. The cells are parts of the file's text: a row lives no longer than its file.
///
/// The GetField_ readings are tolerant: a text of another kind reads as 0 or false. Only a list of numbers fails,
/// as TableRowParser::Get_int_array does. An unknown column throws std::out_of_range.
class TableRow {
public:
    virtual ~TableRow() = default;

    /// Makes this the row with that number of the file with these columns, without cells.
    void AttachTable(int rowNumber, const HeaderInfos& headerInfos);
    void Parse(std::vector<std::string_view> cells) { _values = std::move(cells); }

    int RowNumber() const { return _rowNumber; }
    int Count() const { return int(_values.size()); }
    /// The text of the first cell.
    std::string_view PrimaryKey() const { return Get(0); }
    std::string_view Get(int index) const;
    std::string_view Get(std::string_view headerName) const { return Get(IndexOf(headerName)); }
    void Set(int index, std::string text);
    void Set(std::string_view headerName, std::string text) { Set(IndexOf(headerName), std::move(text)); }

    std::string_view GetField_string(int index) const { return Get(index); }
    virtual std::int32_t GetField_int(int index) const;
    std::int64_t GetField_Int64(int index) const;
    float GetField_float(int index) const;
    virtual bool GetField_Boolean(int index) const;
    std::vector<int> GetField_int_array(int index) const;

    std::string_view GetField_string(std::string_view headerName) const { return Get(headerName); }
    std::int32_t GetField_int(std::string_view headerName) const { return GetField_int(IndexOf(headerName)); }
    std::int64_t GetField_Int64(std::string_view headerName) const { return GetField_Int64(IndexOf(headerName)); }
    float GetField_float(std::string_view headerName) const { return GetField_float(IndexOf(headerName)); }
    bool GetField_Boolean(std::string_view headerName) const { return GetField_Boolean(IndexOf(headerName)); }
    std::vector<int> GetField_int_array(std::string_view headerName) const {
        return GetField_int_array(IndexOf(headerName));
    }

protected:
    int IndexOf(std::string_view headerName) const;
    void CheckIndex(int index) const;
    /// Runs before a cell that the row does not have is refused.
    virtual void OnOverflow() const {}

    std::vector<std::string_view> _values;

private:
    int _rowNumber = 0;
    const HeaderInfos* _headerInfos = nullptr;
    std::forward_list<std::string> _written;  ///< texts of the cells that were set
};

/// The row that a file refills for each line while it is enumerated. Its numbers are plain digits with an optional
/// minus sign, and its booleans are true when the cell begins with 1.
class TableRowBuffer final : public TableRow {
public:
    using TableRow::GetField_Boolean;
    using TableRow::GetField_int;
    std::int32_t GetField_int(int index) const override;
    bool GetField_Boolean(int index) const override;

    /// The cells, to be refilled.
    std::vector<std::string_view>& Cells() { return _values; }

private:
    void OnOverflow() const override;
};

}  // namespace Tavrin::Table
