/*
 * Finds a message's result through its schema at run time, so callers need not know the concrete
 * class.
 */
#include "net/messages/ResultField.h"

#include <algorithm>

#include "protocol/codec/Schema.h"

namespace NetSystem {

Protocol::Field<std::int32_t>* FindResult(Protocol::Object& message) {
    constexpr std::uint32_t ResultNumber = 99;
    const auto& fields = message.Type().fields;
    const auto field = std::ranges::find(fields, ResultNumber, &Protocol::FieldSchema::Number);
    // The cast below fits Int32 fields only; offset counts bytes from the object's start.
    if (field == fields.end() || field->kind != Protocol::FieldKind::Int32) return nullptr;
    return reinterpret_cast<Protocol::Field<std::int32_t>*>(reinterpret_cast<char*>(&message) + field->offset);
}

}  // namespace NetSystem
