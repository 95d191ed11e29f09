/*
 * Pairs sorted enumeration values with names by position and looks the names up by value. init
 * decides once between direct indexing and a binary search, and GetEnumNameByValue relies on that
 * choice.
 */
#include "core/collections/EnumCache.h"

#include <algorithm>

#include "core/log/Debug.h"

void EnumNameTable::init(std::span<const Core::EnumEntry> entries, std::vector<std::string> names) {
    if (names.size() != entries.size())
        CommonUtility::Debug::LogWarningFormat(
            "Enum Cache Name/Count {0}/{1} Count Mismatch! It will lead unpaired cache result!", names.size(),
            entries.size());
    _names = std::move(names);
    _values.clear();
    for (const Core::EnumEntry& entry : entries) _values.push_back(std::int32_t(entry.value));
    _paired = std::min(_names.size(), _values.size());
    std::size_t inPlace = 0;
    while (inPlace < _paired && _values[inPlace] == std::int32_t(inPlace)) ++inPlace;
    // Compared with all values, not just the paired ones: 3 names for the values 0 to 3 stop at 3,
    // not 4, so direct indexing cannot run past the names.
    _isDense = inPlace == _values.size();
}

std::string_view EnumNameTable::GetEnumNameByValue(std::int32_t value) const {
    if (_isDense) return value >= 0 && value < Count() ? std::string_view(_names[std::size_t(value)]) : UNDEFINED;
    const std::span values = std::span(_values).first(_paired);
    // With the values 0, 1, 1, 5 a search for 1 lands on index 3, and the step back finds the last
    // alias at 2.
    const auto next = std::ranges::upper_bound(values, value);
    if (next == values.begin() || next[-1] != value) return UNDEFINED;
    return _names[std::size_t(next - values.begin() - 1)];
}

void EnumNameTable::ApplyEnumNameMods(const std::function<std::string(const std::string& name)>& func) {
    _nameMods.clear();
    for (const std::string& name : _names) _nameMods.push_back(func(name));
}
