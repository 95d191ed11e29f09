/*
 * Finds the name of a value by binary search; entries must ascend by value, and the first of
 * equals wins.
 */
#include "core/types/EnumNames.h"

#include <algorithm>

namespace Core {

std::string_view FindEnumName(std::span<const EnumEntry> entries, std::int64_t value) {
    const auto found = std::ranges::lower_bound(entries, value, {}, &EnumEntry::value);
    return found != entries.end() && found->value == value ? found->name : std::string_view();
}

}  // namespace Core
