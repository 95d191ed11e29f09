/*
 * Finds the members of an enumeration: by value with a binary search that relies on the sorted
 * table, by name with a scan from its start.
 */
#include "protocol/codec/Schema.h"

#include <algorithm>

namespace Protocol {

const EnumerationSchema::Member* EnumerationSchema::Find(std::int32_t value) const {
    const auto found = std::ranges::lower_bound(members, value, {}, &Member::value);
    return found != members.end() && found->value == value ? &*found : nullptr;
}

const EnumerationSchema::Member* EnumerationSchema::Find(std::string_view name) const {
    const auto found = std::ranges::find(members, name, &Member::name);
    return found != members.end() ? &*found : nullptr;
}

}  // namespace Protocol
