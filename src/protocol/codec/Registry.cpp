/*
 * Looks types up in the constant tables: messages by a binary search that relies on their order by
 * id, names by a linear scan that skips enumerations, so the cast to RecordSchema holds.
 */
#include "protocol/codec/Registry.h"

namespace Protocol {

const RecordSchema* FindMessage(int id) {
    const auto found = std::ranges::lower_bound(Messages, id, {}, &RecordSchema::messageId);
    return found != Messages.end() && (*found)->messageId == id ? *found : nullptr;
}

const RecordSchema* FindRecord(std::string_view name) {
    const auto found = std::ranges::find_if(Registry, [&](const Schema* schema) {
        return !schema->isEnumeration && (schema->name == name || schema->ShortName() == name);
    });
    return found != Registry.end() ? static_cast<const RecordSchema*>(*found) : nullptr;
}

}  // namespace Protocol
