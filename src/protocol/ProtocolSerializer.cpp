/*
 * Turns a key into a schema from the registry and then takes one of two paths. Messages go to
 * Encode and Merge, while single enumeration values are read and written here as bare varints.
 * Both directions look the key up first, so an unknown key ends the call before the value is
 * examined. Faults in a value or in its bytes surface as a Protocol::Error that names the type.
 */
#include "protocol/ProtocolSerializer.h"

#include <protozero/varint.hpp>

#include <utility>

#include "protocol/codec/Registry.h"

using Protocol::EnumerationSchema;
using Protocol::Error;
using Protocol::Object;
using Protocol::RecordSchema;
using Protocol::Schema;

namespace {

const Schema* FindSchema(int key) {
    const bool known = key >= 0 && static_cast<std::size_t>(key) < Protocol::Registry.size();
    return known ? Protocol::Registry[static_cast<std::size_t>(key)] : nullptr;
}

// A record pointer that is null counts as missing, just like the empty state. This has to be asked
// before AsRecord, which follows the pointer to learn the type.
bool IsNothing(const ProtocolSerializer::Value& value) {
    const auto* const object = std::get_if<std::shared_ptr<Object>>(&value);
    return std::holds_alternative<std::monostate>(value) || (object && !*object);
}

[[noreturn]] void FailCast(const Schema& type) {
    throw Error("the value is no " + std::string(type.name));
}

const std::shared_ptr<Object>& AsRecord(const ProtocolSerializer::Value& value, const Schema& type) {
    const auto* const object = std::get_if<std::shared_ptr<Object>>(&value);
    // Types are the same only if they share one schema object; the addresses are compared, not the
    // names.
    if (!object || &(*object)->Type() != &type) FailCast(type);
    return *object;
}

/// Any boxed enumeration fits as long as it has the same width.
std::int32_t AsChoice(const ProtocolSerializer::Value& value, const Schema& type) {
    const auto* const box = std::get_if<ProtocolSerializer::Box>(&value);
    if (!box || !std::holds_alternative<std::int32_t>(*box)) FailCast(type);
    return std::get<std::int32_t>(*box);
}

void CheckDeclared(const Schema& type, std::int32_t value) {
    if (!static_cast<const EnumerationSchema&>(type).Find(value))
        throw Error(std::string(type.name) + " has no value " + std::to_string(value));
}

std::int32_t ReadChoice(const Schema& type, std::string_view& reader) {
    const char* at = reader.data();
    std::int32_t value = 0;
    try {
        value = static_cast<std::int32_t>(protozero::decode_varint(&at, reader.data() + reader.size()));
    } catch (const protozero::exception& error) {
        throw Error(std::string(type.name) + ": " + error.what());
    }
    // The number is taken off before it is checked: after an undeclared value the reader stands
    // behind it, after a malformed one it has not moved.
    reader.remove_prefix(static_cast<std::size_t>(at - reader.data()));
    CheckDeclared(type, value);
    return value;
}

}  // namespace

int ProtocolSerializer::GetKeyImpl(const Schema* type) const {
    if (!type) throw std::invalid_argument("no type was given");
    return type->key;
}

void ProtocolSerializer::Serialize(int key, const Value& value, std::string& writer) const {
    const Schema* const type = FindSchema(key);
    if (!type) return;
    if (IsNothing(value)) throw Error("there is no " + std::string(type->name) + " to write");
    if (!type->isEnumeration) return Encode(*AsRecord(value, *type), writer);

    const std::int32_t choice = AsChoice(value, *type);
    writer += '\x08';
    CheckDeclared(*type, choice);
    // Widening with the sign first makes -1 a number of ten bytes; ReadChoice gets -1 back by
    // keeping the low 32 bits.
    protozero::write_varint(std::back_inserter(writer), static_cast<std::uint64_t>(std::int64_t{choice}));
}

ProtocolSerializer::Value ProtocolSerializer::Deserialize(int key, const Value& value, std::string_view& reader) const {
    const Schema* const type = FindSchema(key);
    if (!type) return {};
    if (type->isEnumeration) {
        // The old value is not used, but one of the wrong kind still throws.
        if (!IsNothing(value)) AsChoice(value, *type);
        return Box(ReadChoice(*type, reader));
    }
    auto record = IsNothing(value) ? static_cast<const RecordSchema*>(type)->create() : AsRecord(value, *type);
    // A message has no length of its own, so it takes all that is left. The reader is emptied
    // before Merge starts and stays empty even if Merge throws.
    Merge(*record, std::exchange(reader, {}));
    return record;
}
