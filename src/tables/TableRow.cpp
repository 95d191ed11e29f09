/*
 * Gives access to a row's cells by index or column name and reads them as numbers, flags or lists.
 * Names become indices through IndexOf, and Get and Set both pass CheckIndex before they touch a
 * cell. The plain row reads through the shared parser, while the streaming buffer has narrower
 * rules of its own for int and bool.
 */
#include "tables/TableRow.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "core/log/Debug.h"
#include "tables/TableRowParser.h"

namespace Tavrin::Table {

const HeaderInfo* FindHeader(const HeaderInfos& headers, std::string_view name) {
    const auto found = std::ranges::find(headers, name, &HeaderInfo::HeaderName);
    return found == headers.end() ? nullptr : &*found;
}

void TableRow::AttachTable(int rowNumber, const HeaderInfos& headerInfos) {
    _rowNumber = rowNumber;
    _headerInfos = &headerInfos;
    // Cells that were set are views into `_written`, so both are emptied together. The row keeps a
    // pointer to the headers, which must outlive it.
    _values.clear();
    _written.clear();
}

int TableRow::IndexOf(std::string_view headerName) const {
    const HeaderInfo* header = _headerInfos ? FindHeader(*_headerInfos, headerName) : nullptr;
    if (!header) throw std::out_of_range("not found header: " + std::string(headerName));
    return header->ColumnIndex;
}

void TableRow::CheckIndex(int index) const {
    // Count is the number of cells, which in a loaded file may be less than the columns: a line
    // with two cells refuses index 2 even if the header names a third column.
    if (index >= 0 && index < Count()) return;
    OnOverflow();
    throw std::out_of_range("Overflow index `" + std::to_string(index) + "`");
}

std::string_view TableRow::Get(int index) const {
    CheckIndex(index);
    return _values[std::size_t(index)];
}

void TableRow::Set(int index, std::string text) {
    CheckIndex(index);
    // A list node never moves, so views of texts set earlier stay valid as more are added. A text
    // that is set over stays in the list until AttachTable.
    _values[std::size_t(index)] = _written.emplace_front(std::move(text));
}

std::int32_t TableRow::GetField_int(int index) const {
    std::int32_t number = 0;
    // TryParse writes only on success, so the 0 stands for "12x" or an empty cell, while " +12 "
    // reads as 12.
    TryParse(Get(index), number);
    return number;
}

std::int64_t TableRow::GetField_Int64(int index) const {
    std::int64_t number = 0;
    TryParse(Get(index), number);
    return number;
}

float TableRow::GetField_float(int index) const {
    float number = 0;
    TryParse(Get(index), number);
    return number;
}

bool TableRow::GetField_Boolean(int index) const {
    bool value = false;
    // Only the words count here: "1" reads as false, unlike in TableRowBuffer.
    TryParse(Get(index), value);
    return value;
}

std::vector<int> TableRow::GetField_int_array(int index) const {
    return TableRowParser::Get_int_array(Get(index));
}

std::int32_t TableRowBuffer::GetField_int(int index) const {
    const std::string_view cell = Get(index);
    std::int32_t number = 0;
    const auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), number);
    // The whole cell has to be used up, and from_chars takes neither white space nor a plus sign:
    // "+5" is 0 here but 5 in the base class.
    return end == cell.data() + cell.size() && error == std::errc() ? number : 0;
}

bool TableRowBuffer::GetField_Boolean(int index) const {
    return Get(index).starts_with('1');
}

void TableRowBuffer::OnOverflow() const {
    CommonUtility::Debug::LogError("TableRowParser out of range!");
}

}  // namespace Tavrin::Table
